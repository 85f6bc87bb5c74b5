namespace Kavomi.Tests;

/// <summary>It is always the same moment, so that no test depends on the time of day at which it runs.</summary>
internal sealed class StoppedCalendar(DateTime utcNow) : TimeProvider
{
    /// <summary>The machine that runs the tests may lie in any zone, also in that of UTC.</summary>
    public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.CreateCustomTimeZone("two hours on", TimeSpan.FromHours(2), null, null);

    public override DateTimeOffset GetUtcNow() => utcNow;

    public override long GetTimestamp() => utcNow.Ticks;
}
