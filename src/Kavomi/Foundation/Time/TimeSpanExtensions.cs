namespace Common.TimeManaging;

/// <summary>The short texts of task and season countdowns.</summary>
public static class TimeSpanExtensions
{
    // A countdown never shows a single minute: it would read as if it had stopped.
    private const int FEWEST_MINUTES = 2;

    public static string ToFormattedString(this TimeSpan span)
    {
        if (span > TimeSpan.FromDays(1)) return $"{Math.Ceiling(span.TotalDays)} days";
        if (span > TimeSpan.FromHours(1)) return $"{Math.Ceiling(span.TotalHours)} hours";

        return $"{Math.Max(FEWEST_MINUTES, Math.Ceiling(span.TotalMinutes))} mins";
    }

    public static string ToHoursMinutesString(this TimeSpan span) =>
        span > TimeSpan.FromHours(1)
            ? $"{Math.Floor(span.TotalHours)}h{span.Minutes}m"
            : $"{Math.Max(FEWEST_MINUTES, Math.Floor(span.TotalMinutes))}m";
}
