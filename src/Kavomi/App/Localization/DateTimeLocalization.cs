/*
 * Holds the texts as plain data: nothing here computes, formats or picks one. The private setters
 * keep other classes from changing them, and null! only quiets the compiler, so a text that has
 * not been filled in yet reads as null.
 */
using Engine;

namespace UIManaging.Localization;

/// <summary>The texts of elapsed and remaining time; one whose name ends in Format holds a placeholder.</summary>
public class DateTimeLocalization : DataAsset
{
    [Expected] public string JustNow { get; private set; } = null!;
    /// <summary>
    /// Handed out with its placeholder still in it, like the others ending in Format; whoever reads
    /// it must put in the number before showing it.
    /// </summary>
    [Expected] public string MinutesShortFormat { get; private set; } = null!;
    [Expected] public string HoursShortFormat { get; private set; } = null!;
    [Expected] public string DaysShortFormat { get; private set; } = null!;
    [Expected] public string WeeksShortFormat { get; private set; } = null!;
    [Expected] public string OnlineNow { get; private set; } = null!;
    [Expected] public string OnlineLongTimeAgo { get; private set; } = null!;
    [Expected] public string OnlineSecondsShortFormat { get; private set; } = null!;
    [Expected] public string OnlineMinutesShortFormat { get; private set; } = null!;
    [Expected] public string OnlineHoursShortFormat { get; private set; } = null!;
    [Expected] public string OnlineDaysShortFormat { get; private set; } = null!;
    [Expected] public string FewMinutesAgo { get; private set; } = null!;
    [Expected] public string MinutesVideoPostedFormat { get; private set; } = null!;
    [Expected] public string HoursVideoPostedFormat { get; private set; } = null!;
}
