/*
 * Counts full years, months and days between two dates, borrowing as in written subtraction.
 */
namespace Extensions;

/// <summary>How old someone is, by the calendar.</summary>
public readonly record struct UserAge(int Years, int Months, int Days)
{
    internal static UserAge Between(DateTime birth, DateTime today)
    {
        if (birth.Date > today.Date) return default;

        var isBorrowing = today.Day < birth.Day;
        // From 31 January to 1 March the days are 1 - 31 + 31 = 1, and the borrowed month leaves 1
        // month.
        var days = today.Day - birth.Day + (isBorrowing ? DateTime.DaysInMonth(birth.Year, birth.Month) : 0);
        var birthMonth = birth.Month + (isBorrowing ? 1 : 0);
        var years = today.Year - birth.Year;
        return birthMonth > today.Month
            ? new UserAge(years - 1, today.Month + 12 - birthMonth, days)
            : new UserAge(years, today.Month - birthMonth, days);
    }
}
