using LocalServer.World;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.Common;

namespace LocalServer.Economy;

/// <summary>The seasons of the sample world, one after the other without end: each begins again from its table with new dates.</summary>
public class Seasons(WorldTables tables, WorldClock world, TimeProvider clock)
{
    /// <summary>How far the running season had come when the server first started.</summary>
    private static readonly TimeSpan HEAD_START = TimeSpan.FromDays(7);

    /// <summary>
    /// Counts on with every season, so that what belongs to one is told from what belongs to the next. There is none before the first,
    /// however wrong the machine's clock is.
    /// </summary>
    public int Number => Math.Max(0, (int)((clock.GetUtcNow().UtcDateTime - FirstStart) / Length));

    /// <summary>Crews compete from Monday to Monday; the weeks are counted from the server's first start.</summary>
    public int Week => WeekOf(clock.GetUtcNow().UtcDateTime);

    public int WeekOf(DateTime day) => (int)((day - FirstMonday).TotalDays / 7) + 1;

    public DateTime EndOf(int week) => FirstMonday.AddDays(7 * week);

    public CurrentSeason Current => At(Number);

    public CurrentSeason At(int number)
    {
        // The first table is the season before the first one.
        var season = tables.All<CurrentSeason>("economy/seasons")[(number + 1) % Count];
        var start = FirstStart + number * Length;
        return new CurrentSeason
        {
            Id = season.Id,
            Title = season.Title,
            Description = season.Description,
            StartDate = start,
            EndDate = start + Length,
            PremiumPrice = season.PremiumPrice,
            LevelHardCurrencyPrice = season.LevelHardCurrencyPrice,
            MarketingScreenshots = season.MarketingScreenshots,
            Levels = season.Levels,
            Quests = season.Quests,
        };
    }

    private int Count => tables.All<CurrentSeason>("economy/seasons").Count;

    private TimeSpan Length => TimeSpan.FromDays(tables.All<SeasonPlan>("economy/seasons")[0].LengthInDays);

    private DateTime FirstStart => (world.OpenedAt - HEAD_START).Date;

    /// <summary>The week before the first start's, so that there is a last week from the beginning.</summary>
    private DateTime FirstMonday => world.OpenedAt.Date.AddDays(-7 - ((int)world.OpenedAt.DayOfWeek + 6) % 7);

    private sealed class SeasonPlan : IEntity
    {
        public long Id { get; set; }
        public int LengthInDays { get; set; }
    }
}
