using System.Collections.Concurrent;

namespace LocalServer.Videos;

/// <summary>Remembers in which order somebody gets their videos today.</summary>
public class ForYouOrders
{
    private const int LUCK = 6;

    private readonly ConcurrentDictionary<long, Order> _orders = new();

    public sealed record Order(DateOnly Day, long[] Ids, long NewestId);

    /// <param name="isNewcomer">Has not watched anything yet, and gets the best first.</param>
    public Order Of(long person, DateOnly day, Func<List<(long Id, long Likes, double Age)>> read, bool isNewcomer)
    {
        if (_orders.TryGetValue(person, out var known) && known.Day == day) return known;

        var random = new Random((int)person * 397 ^ day.DayNumber);
        var luck = isNewcomer ? 0 : LUCK;
        var ranked = read().OrderByDescending(video => Math.Log2(1 + video.Likes) - video.Age + random.NextDouble() * luck);
        long[] ids = [.. ranked.Select(video => video.Id)];
        return _orders[person] = new Order(day, ids, ids.DefaultIfEmpty().Max());
    }
}
