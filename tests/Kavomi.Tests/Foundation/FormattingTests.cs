/*
 * Tests how counts, countdowns, wrapped text and stored numbers are converted for showing or
 * saving.
 */
using Common.TimeManaging;
using Extensions;

namespace Kavomi.Tests.Foundation;

public class FormattingTests
{
    /// <summary>
    /// Digits below the unit are cut off, so 1999 is 1K. Negative numbers are not shortened.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1K")]
    [InlineData(1999, "1K")]
    [InlineData(999_999, "999K")]
    [InlineData(12_345_678, "12M")]
    [InlineData(999_999_999, "1000M")]
    [InlineData(2_500_000_000, "2B")]
    [InlineData(-5000, "-5000")]
    public void Counts_are_shortened(long count, string shown) => Assert.Equal(shown, count.ToShortenedString());

    /// <summary>
    /// The rough text counts a begun unit as whole, the exact one drops it: 10:59 gives 11 mins and
    /// 10m. Exactly one hour is still told in minutes, and both texts start at two minutes.
    /// </summary>
    [Theory]
    [InlineData("0:00:30", "2 mins", "2m")]
    [InlineData("0:10:59", "11 mins", "10m")]
    [InlineData("1:00:00", "60 mins", "60m")]
    [InlineData("1:00:01", "2 hours", "1h0m")]
    [InlineData("1.00:00:00", "24 hours", "24h0m")]
    [InlineData("1.02:05:00", "2 days", "26h5m")]
    [InlineData("-1:00:00", "2 mins", "2m")]
    public void Countdowns_are_short(string span, string rough, string exact)
    {
        using var world = new AppWorld();

        Assert.Equal(rough, TimeSpan.Parse(span).ToFormattedString());
        Assert.Equal(exact, TimeSpan.Parse(span).ToHoursMinutesString());
    }

    /// <summary>
    /// Indexes refer to the text before anything is inserted. One that already has a line feed, or
    /// lies past the end, adds nothing.
    /// </summary>
    [Theory]
    [InlineData("abcdef", new[] { 2, 4 }, "ab\ncd\nef")]
    [InlineData("ab\ncd", new[] { 2 }, "ab\ncd")]
    [InlineData("abcdef", new[] { 10 }, "abcdef")]
    [InlineData("abcdef", new int[0], "abcdef")]
    public void Wrapped_lines_become_line_feeds(string text, int[] indexes, string expected) =>
        Assert.Equal(expected, text.InsertNewLinesIfNotAdded(indexes));

    [Fact]
    public void Shares_are_stored_as_whole_percentages()
    {
        Assert.Equal(35, 0.35f.ToHecto());
        Assert.Equal(0.35f, 35.ToHecto());
        Assert.Equal(0f, ((long?)null).ToKilo());
        // 1,500,000 milliseconds are 1500 seconds, which is held at the upper limit of 999.
        Assert.Equal(999f, 1_500_000L.ToSecondsClamped());
        Assert.Equal(0f, (-5L).ToSecondsClamped());
    }
}
