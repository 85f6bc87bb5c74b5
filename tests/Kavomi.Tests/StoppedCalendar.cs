namespace Kavomi.Tests;

/// <summary>It is always the same moment, so that no test depends on the time of day at which it runs.</summary>
internal sealed class StoppedCalendar(DateTime utcNow) : TimeProvider
{
    public override DateTimeOffset GetUtcNow() => utcNow;
}
