/*
 * Picks the overload by the type of the input; whole milliseconds are divided by 1000f, since an
 * integer division would lose the fraction: 1500 gives 1.5.
 */
namespace Extensions;

/// <summary>Turns seconds into milliseconds and back.</summary>
public static class TimeExtensions
{
    private const float LONGEST_SECONDS = 999;

    /// <summary>
    /// The cast cuts off what is smaller than a millisecond: 1.2345 seconds give 1234.
    /// </summary>
    public static long ToMilliseconds(this float seconds) => (int)(seconds * 1000);

    public static int ToMilliseconds(this int seconds) => seconds * 1000;

    public static long ToMilliseconds(this long seconds) => seconds * 1000;

    public static float ToSeconds(this float milliseconds) => milliseconds / 1000;

    public static float ToSeconds(this int milliseconds) => milliseconds / 1000f;

    public static float ToSeconds(this long milliseconds) => milliseconds / 1000f;

    /// <summary>Never below 0 and never above 999.</summary>
    public static float ToSecondsClamped(this long milliseconds) => Math.Clamp(milliseconds.ToSeconds(), 0, LONGEST_SECONDS);
}
