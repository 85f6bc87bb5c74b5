using LocalServer.Economy;
using LocalServer.Storage;
using LocalServer.Web;
using Ravura.Models.VideoServer;

namespace LocalServer.Videos;

/// <summary>What others thought of a video: its stars from ratings, and its place in a style battle.</summary>
public class VideoScores(EconomyRules rules, Ledger ledger, Session session, Caller caller, TimeProvider clock)
{
    public const int ENOUGH_RATINGS = 3;

    public sealed record Entry(long Video, long Owner, double Score);

    /// <summary>The entries of a battle, best first; one for each person.</summary>
    public List<Entry> Rank(long task) =>
    [
        .. session.Rows($"select id, owner from videos where task = {task} and is_shown and access = 0",
            row => new Entry(row.GetInt64(0), row.GetInt64(1), StarsOf(row.GetInt64(0))))
            .OrderByDescending(entry => entry.Score).ThenBy(entry => entry.Video).DistinctBy(entry => entry.Owner),
    ];

    /// <summary>One to five stars by the share of votes won. A few votes alone make nobody the best.</summary>
    public double StarsOf(long video) => session.Rows(
        $"select count(*) filter (where voted = {video}), count(*) from battles where voted is not null and {video} in (first, second)",
        row => 1 + 4 * (row.GetInt32(0) + 2) / (row.GetInt32(1) + 4.0))[0];

    public VotingResult? PlaceOf(long video, TaskRound task)
    {
        if (task.ResultAt is not { } ready || ready > clock.GetUtcNow().UtcDateTime) return null;

        var entries = Rank(task.Id);
        var place = entries.FindIndex(entry => entry.Video == video);
        return place < 0 ? null : new VotingResult { Place = place + 1, Score = (float)entries[place].Score };
    }

    public int CountRatings(long video) => session.Value<int>($"select count(*) from ratings where video = {video}");

    /// <summary>Null without stars, and for what would wait for more in vain, as only few may see it.</summary>
    public RatingResult? RatingOf(long video)
    {
        var count = CountRatings(video);
        var canGetMore = session.Value<bool>($"select access = 0 from videos where id = {video}");
        if (count == 0 || count < ENOUGH_RATINGS && !canGetMore) return null;

        var rating = (int)Math.Round(session.Value<double>($"select avg(rating) * 10 from ratings where video = {video}"));
        return new RatingResult
        {
            Rating = rating,
            IsCompleted = count >= ENOUGH_RATINGS,
            SoftCurrency = rules.RatedSoftCurrency[rating switch { < 25 => 0, < 35 => 1, _ => 2 }],
            IsRewardAvailable = count >= ENOUGH_RATINGS && !ledger.Has(caller.Id, ReasonOf(video)),
        };
    }

    public static string ReasonOf(long video) => $"rated video {video}";
}
