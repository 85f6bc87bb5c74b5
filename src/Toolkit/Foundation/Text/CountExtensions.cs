namespace Extensions;

public static class IntExtensions
{
    /// <summary>A count as it stands beside likes and views, like 12K.</summary>
    public static string ToShortenedString(this int intValue) => LongExtensions.ToShortenedString(intValue);
}

public static class LongExtensions
{
    /// <summary>A count as it stands beside likes and views, like 12K.</summary>
    public static string ToShortenedString(this long longValue) => longValue switch
    {
        >= 1_000_000_000 => Shorten(longValue, 1_000_000_000, "B"),
        >= 1_000_000 => Shorten(longValue, 1_000_000, "M"),
        >= 1_000 => Shorten(longValue, 1_000, "K"),
        _ => longValue.ToString(),
    };

    private static string Shorten(float value, float divisor, string suffix) => MathF.Floor(value / divisor) + suffix;
}
