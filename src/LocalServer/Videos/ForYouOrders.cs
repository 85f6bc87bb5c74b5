using System.Collections.Concurrent;

namespace LocalServer.Videos;

/// <summary>Remembers in which order somebody gets their videos, so that all pages of a list are of the same.</summary>
public class ForYouOrders
{
    private const int LUCK = 6;

    private readonly ConcurrentDictionary<long, Order> _orders = new();

    public sealed record Order(long[] Ids, long NewestId);

    /// <param name="LastSeen">0 for what the caller has not watched yet. That comes first, then what he has not seen for long.</param>
    public readonly record struct Candidate(long Id, long Likes, double Age, long LastSeen);

    public Order? Find(long person) => _orders.GetValueOrDefault(person);

    /// <summary>Who has not watched anything yet gets the best first.</summary>
    public Order Make(long person, DateOnly day, IReadOnlyCollection<Candidate> videos)
    {
        var random = new Random((int)person * 397 ^ day.DayNumber);
        var luck = videos.All(video => video.LastSeen == 0) ? 0 : LUCK;
        var ranked = videos.OrderBy(video => video.LastSeen)
            .ThenByDescending(video => Math.Log2(1 + video.Likes) - video.Age + random.NextDouble() * luck);
        long[] ids = [.. ranked.Select(video => video.Id)];
        return _orders[person] = new Order(ids, ids.DefaultIfEmpty().Max());
    }
}
