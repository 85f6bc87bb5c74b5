/*
 * Supplies the wording for DateTimeExtension and TimeSpanExtensions, which put one number into
 * each format they use. Properties ask Text() at every read and keep nothing here.
 */
namespace UIManaging.Localization;

/// <summary>The texts of elapsed and remaining time; one whose name ends in Format holds a placeholder.</summary>
public class DateTimeLocalization : LocalizedTexts
{
    /// <summary>January first.</summary>
    public string[] Months => Text().Split(' ');

    public string JustNow => Text();
    /// <summary>
    /// The short minute, hour and day formats serve both elapsed time and countdowns, so their
    /// wording has to suit both directions.
    /// </summary>
    public string MinutesShortFormat => Text();
    public string HoursShortFormat => Text();
    public string DaysShortFormat => Text();
    public string WeeksShortFormat => Text();
    /// <summary>
    /// ToFormattedString fills the three Left formats with numbers rounded up.
    /// </summary>
    public string MinutesLeftFormat => Text();
    public string HoursLeftFormat => Text();
    public string DaysLeftFormat => Text();
    public string OnlineNow => Text();
    public string OnlineLongTimeAgo => Text();
    public string OnlineSecondsShortFormat => Text();
    public string OnlineMinutesShortFormat => Text();
    public string OnlineHoursShortFormat => Text();
    public string OnlineDaysShortFormat => Text();
    public string FewMinutesAgo => Text();
    public string MinutesVideoPostedFormat => Text();
    public string HoursVideoPostedFormat => Text();
}
