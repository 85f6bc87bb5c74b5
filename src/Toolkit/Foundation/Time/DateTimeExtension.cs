/*
 * Turns a moment into a short text by measuring its distance from Time.UtcNow, so the elapsed and
 * remaining times expect UTC input. The methods test their limits in order and return at the first
 * that fits, which means that reordering the checks changes the result. Wording comes from the
 * shared TEXTS, while dates are written with format strings. GetFormattedUntilDate differs in that
 * it converts to local time first, and Age leaves the calculation to UserAge.
 */
using System.Globalization;
using UIManaging.Localization;

namespace Extensions;

/// <summary>Short texts of how long ago something was, or how long it still takes.</summary>
public static class DateTimeExtension
{
    private const string ONLINE_DATE_FORMAT = "yyyy-MM-dd";
    private const int FEWEST_MINUTES_LEFT = 2;

    /// <summary>
    /// Read once from the culture that is current when the class is initialized; a later change of
    /// culture doesn't reach it. "M/d/yyyy" becomes "M-d-yyyy".
    /// </summary>
    private static readonly string FULL_DATE_FORMAT = DateTimeFormatInfo.CurrentInfo.ShortDatePattern
        .Replace(DateTimeFormatInfo.CurrentInfo.DateSeparator, "-");

    /// <summary>
    /// Drops a year at either end together with its dash: "M-d-yyyy" becomes "M-d". It must stay
    /// below FULL_DATE_FORMAT, because static fields are initialized in the order in which they are
    /// written.
    /// </summary>
    private static readonly string SHORT_DATE_FORMAT = FULL_DATE_FORMAT.Trim('y', 'Y').Trim('-');

    private static readonly DateTimeLocalization TEXTS = new();

    /// <summary>The time since then, or the date when it was more than a month ago.</summary>
    public static string ElapsedTimeText(this DateTime currentTime)
    {
        // A moment in the future gives a negative span, passes every check and reads as just now.
        var span = Time.UtcNow - currentTime;
        var days = (int)span.TotalDays;
        if (days >= 365) return currentTime.ToString(FULL_DATE_FORMAT);
        if (days >= 30) return currentTime.ToString(SHORT_DATE_FORMAT);
        // Integer division drops the started week: 20 days read as 2 weeks.
        if (days >= 7) return string.Format(TEXTS.WeeksShortFormat, days / 7);
        if (days >= 1) return string.Format(TEXTS.DaysShortFormat, days);
        if (span.TotalHours >= 1) return string.Format(TEXTS.HoursShortFormat, (int)span.TotalHours);
        if (span.TotalMinutes >= 1) return string.Format(TEXTS.MinutesShortFormat, (int)span.TotalMinutes);

        return TEXTS.JustNow;
    }

    /// <summary>When someone was last online.</summary>
    public static string OnlineTimeText(this DateTime currentTime)
    {
        var span = Time.UtcNow - currentTime;
        if (span.TotalDays >= 7) return TEXTS.OnlineLongTimeAgo;
        if (span.TotalHours >= 48) return currentTime.ToString(ONLINE_DATE_FORMAT, CultureInfo.InvariantCulture);
        // The check above has taken everything from 48 hours on, so the number of days here can
        // only be 1.
        if (span.TotalHours >= 24) return string.Format(TEXTS.OnlineDaysShortFormat, 1);
        if (span.TotalHours >= 1) return string.Format(TEXTS.OnlineHoursShortFormat, (int)span.TotalHours);
        if (span.TotalMinutes >= 1) return string.Format(TEXTS.OnlineMinutesShortFormat, (int)span.TotalMinutes);
        if (span.TotalSeconds >= 1) return string.Format(TEXTS.OnlineSecondsShortFormat, (int)span.TotalSeconds);

        return TEXTS.OnlineNow;
    }

    public static string GetVideoPostedFormattedTime(this DateTime dateTimeUtc)
    {
        var span = Time.UtcNow - dateTimeUtc;
        if (span.TotalMinutes < 5) return TEXTS.FewMinutesAgo;
        // F0 rounds to the nearest number where the methods above cut off: 7.6 minutes read as 8.
        if (span.TotalHours < 1) return string.Format(TEXTS.MinutesVideoPostedFormat, span.TotalMinutes.ToString("F0"));
        if (span.TotalHours < 24) return string.Format(TEXTS.HoursVideoPostedFormat, span.TotalHours.ToString("F0"));

        return dateTimeUtc.ToString("MMM d, yyyy", CultureInfo.InvariantCulture);
    }

    public static string GetFormattedTimeLeft(this DateTime endDate)
    {
        var span = endDate - Time.UtcNow;
        // Days and Hours are the parts of the span, not its totals: 29 hours left give 1 day and 5
        // hours.
        if (span > TimeSpan.FromDays(1))
            return $"{string.Format(TEXTS.DaysShortFormat, span.Days)} {string.Format(TEXTS.HoursShortFormat, span.Hours)}";
        if (span > TimeSpan.FromHours(1))
            return $"{string.Format(TEXTS.HoursShortFormat, span.Hours)} {string.Format(TEXTS.MinutesShortFormat, span.Minutes)}";

        // The last minute and a passed end both show 2: a countdown that reads 1 or 0 looks broken.
        return string.Format(TEXTS.MinutesShortFormat, Math.Max(FEWEST_MINUTES_LEFT, (int)Math.Ceiling(span.TotalMinutes)));
    }

    /// <summary>The clock time on this device, with the date when it is not today.</summary>
    public static string GetFormattedUntilDate(this DateTime time)
    {
        var local = Time.ToLocal(time);
        // Both dates are local. A UTC date could name the wrong day around midnight.
        var isToday = local.Date == Time.LocalNow.Date;
        return local.ToString(isToday ? "HH:mm" : "dd/MM HH:mm", CultureInfo.InvariantCulture);
    }

    public static UserAge Age(this DateTime dateOfBirth) => UserAge.Between(dateOfBirth, Time.UtcNow);
}
