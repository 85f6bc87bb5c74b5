using System.Runtime;

namespace Engine;

/// <summary>
/// Takes just-in-time compilation (JIT) out of the startup: writes down which code the first seconds of a start needed. The next start has
/// it compiled on other threads before the main thread comes to it.
/// </summary>
public static class StartRehearsal
{
    private const string PROFILE = "start";

    public static readonly TimeSpan RECORDED = TimeSpan.FromSeconds(8);

    /// <summary>A start goes its usual way also without a profile, so nothing that fails here may hold it up.</summary>
    public static async void Begin(string dataFolder)
    {
        try
        {
            ProfileOptimization.SetProfileRoot(Directory.CreateDirectory(Path.Combine(dataFolder, "start")).FullName);
            ProfileOptimization.StartProfile(PROFILE);
            await Task.Delay(RECORDED).ConfigureAwait(false);
            ProfileOptimization.StartProfile(null!);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The next start takes a little longer.
        }
    }
}
