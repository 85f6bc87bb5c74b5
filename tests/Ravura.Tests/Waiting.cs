namespace Ravura.Tests;

internal static class Waiting
{
    /// <summary>Fails after three minutes, since the machine may be busy.</summary>
    public static void Until(Func<bool> isTrue) =>
        Assert.True(SpinWait.SpinUntil(isTrue, TimeSpan.FromMinutes(3)), "it did not happen within three minutes");
}
