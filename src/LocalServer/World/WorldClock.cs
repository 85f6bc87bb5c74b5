/*
 * Turns the short offsets of the sample world, such as "-2d3h", into spans and into times counted
 * from one opening moment. Two offsets can be compared through the static reader alone, without
 * that moment.
 */
using LocalServer.Storage;

namespace LocalServer.World;

/// <summary>When the world opened: the server's first start, from which the times of the sample world are counted.</summary>
public class WorldClock(ServerState facts, TimeProvider clock)
{
    public DateTime OpenedAt { get; } = DateTime.Parse(
        facts.GetOrKeep("opened at", clock.GetUtcNow().UtcDateTime.ToString("O")), null, System.Globalization.DateTimeStyles.RoundtripKind);

    /// <summary>Reads "-2d3h", "+30m" or "-1d".</summary>
    public DateTime Read(string offset) => OpenedAt + ReadOffset(offset);

    public static TimeSpan ReadOffset(string offset)
    {
        // The first character only gives the sign and is skipped below. "-2d3h" adds 2 days, then
        // 3 hours, and the sign makes the sum minus 51 hours.
        var sign = offset[0] == '-' ? -1 : 1;
        var time = TimeSpan.Zero;
        var number = 0;
        foreach (var letter in offset[1..])
        {
            if (char.IsAsciiDigit(letter))
            {
                number = number * 10 + letter - '0';
                continue;
            }
            time += letter switch
            {
                'd' => TimeSpan.FromDays(number),
                'h' => TimeSpan.FromHours(number),
                'm' => TimeSpan.FromMinutes(number),
                _ => throw new InvalidDataException($"\"{offset}\" is no time before or after the first start."),
            };
            // Without this reset "-2d3h" would read its hours as 23.
            number = 0;
        }
        return sign * time;
    }
}
