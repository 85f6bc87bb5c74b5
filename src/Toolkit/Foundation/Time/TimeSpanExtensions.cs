using UIManaging.Localization;

namespace Common.TimeManaging;

/// <summary>The short texts of task and season countdowns.</summary>
public static class TimeSpanExtensions
{
    // A countdown never shows a single minute: it would read as if it had stopped.
    private const int FEWEST_MINUTES = 2;

    private static readonly DateTimeLocalization TEXTS = new();

    public static string ToFormattedString(this TimeSpan span)
    {
        if (span > TimeSpan.FromDays(1)) return string.Format(TEXTS.DaysLeftFormat, Math.Ceiling(span.TotalDays));
        if (span > TimeSpan.FromHours(1)) return string.Format(TEXTS.HoursLeftFormat, Math.Ceiling(span.TotalHours));

        return string.Format(TEXTS.MinutesLeftFormat, Math.Max(FEWEST_MINUTES, Math.Ceiling(span.TotalMinutes)));
    }

    public static string ToHoursMinutesString(this TimeSpan span) =>
        span > TimeSpan.FromHours(1)
            ? $"{Math.Floor(span.TotalHours)}h{span.Minutes}m"
            : $"{Math.Max(FEWEST_MINUTES, Math.Floor(span.TotalMinutes))}m";
}
