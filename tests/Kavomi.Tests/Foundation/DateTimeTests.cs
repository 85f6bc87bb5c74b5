/*
 * Tests the short texts for past and coming moments, and the counting of ages. The calendar of the
 * app's clock is stopped at noon UTC on 5 March 2026, so that spans taken from Time.UtcNow give
 * the same text on every run.
 */
using Extensions;

namespace Kavomi.Tests.Foundation;

public sealed class DateTimeTests : IDisposable
{
    private readonly AppWorld _app = new();

    public DateTimeTests() => _app.World.Clock.Calendar = new StoppedCalendar(new DateTime(2026, 3, 5, 12, 0, 0, DateTimeKind.Utc));

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Units are cut down, not rounded: 13 days are 1w. A moment in the future counts as now. 31
    /// days back is still 2026 and shows two numbers, 400 days back is 2025 and shows three.
    /// </summary>
    [Theory]
    [InlineData("0:00:30", "^Just now$")]
    [InlineData("-1:00:00", "^Just now$")]
    [InlineData("0:01:30", "^1m$")]
    [InlineData("6.23:00:00", "^6d$")]
    [InlineData("13.00:00:00", "^1w$")]
    [InlineData("29.00:00:00", "^4w$")]
    [InlineData("31.00:00:00", @"^\d+-\d+$")]
    [InlineData("400.00:00:00", @"^\d+-\d+-\d+$")]
    public void Elapsed_time_is_short(string ago, string expected) =>
        Assert.Matches(expected, (Time.UtcNow - TimeSpan.Parse(ago)).ElapsedTimeText());

    [Theory]
    [InlineData("-0:00:30", "^just now$")]
    [InlineData("0:10:30", "^10m ago$")]
    [InlineData("1.06:00:00", "^1d ago$")]
    [InlineData("3.00:00:00", @"^\d{4}-\d\d-\d\d$")]
    [InlineData("8.00:00:00", "^long ago$")]
    public void People_see_when_someone_was_online(string ago, string expected) =>
        Assert.Matches(expected, (Time.UtcNow - TimeSpan.Parse(ago)).OnlineTimeText());

    /// <summary>
    /// Here minutes are rounded, so 59:40 gives 60m and not yet an hour.
    /// </summary>
    [Theory]
    [InlineData("0:04:50", "A few minutes ago")]
    [InlineData("0:59:40", "60m ago")]
    [InlineData("5:10:00", "5h ago")]
    public void Videos_tell_when_they_were_posted(string ago, string expected) =>
        Assert.Equal(expected, (Time.UtcNow - TimeSpan.Parse(ago)).GetVideoPostedFormattedTime());

    [Fact]
    public void Old_videos_carry_their_date() =>
        Assert.Equal("Mar 5, 2024", new DateTime(2024, 3, 5, 12, 0, 0, DateTimeKind.Utc).GetVideoPostedFormattedTime());

    /// <summary>
    /// With hours left, the seconds are dropped; below an hour they count upwards, so 10:30 gives
    /// 11m. The text does not go below 2m, even when the time has run out.
    /// </summary>
    [Theory]
    [InlineData("2.05:10:30", "2d 5h")]
    [InlineData("3:07:30", "3h 7m")]
    [InlineData("0:10:30", "11m")]
    [InlineData("0:00:30", "2m")]
    [InlineData("-1:00:00", "2m")]
    public void People_see_how_much_time_is_left(string left, string expected) =>
        Assert.Equal(expected, (Time.UtcNow + TimeSpan.Parse(left)).GetFormattedTimeLeft());

    /// <summary>
    /// The expected text shows the local clock two hours ahead of UTC.
    /// </summary>
    [Fact]
    public void An_evening_is_told_by_the_clock_of_this_device() =>
        Assert.Equal("22:00", new DateTime(2026, 3, 5, 20, 0, 0, DateTimeKind.Utc).GetFormattedUntilDate());

    [Fact]
    public void The_same_day_of_another_year_is_not_today() =>
        Assert.Equal("05/03 22:00", Time.LocalNow.Date.AddYears(1).AddHours(22).GetFormattedUntilDate());

    /// <summary>
    /// Missing days fit a loan of the birth month's length: from 31 January to 1 March, 1 - 31 + 31
    /// leaves 1 day and one month fewer. A birth after today gives zeros.
    /// </summary>
    [Theory]
    [InlineData("2000-01-31", "2001-03-01", 1, 1, 1)]
    [InlineData("2020-02-29", "2021-02-28", 0, 11, 28)]
    [InlineData("2001-05-10", "2011-05-10", 10, 0, 0)]
    [InlineData("2001-12-31", "2011-01-01", 9, 0, 1)]
    [InlineData("2030-01-01", "2011-05-10", 0, 0, 0)]
    public void An_age_counts_whole_years_months_and_days(string birth, string today, int years, int months, int days) =>
        Assert.Equal(new UserAge(years, months, days), UserAge.Between(DateTime.Parse(birth), DateTime.Parse(today)));
}
