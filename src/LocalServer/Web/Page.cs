using Microsoft.AspNetCore.Mvc;

namespace LocalServer.Web;

/// <summary>
/// A part of a list around one of its items. "Next" begins with that item itself; "previous" ends right before it. What was
/// deleted keeps its place.
/// </summary>
public record Page(long? Target, int Next, int Previous)
{
    private const int LONGEST = 2000;

    public static int Limit(int? count) => Math.Clamp(count ?? 0, 0, LONGEST);

    public List<long> Of(IReadOnlyList<ListedId> list)
    {
        var place = Target is null ? -1 : Enumerable.Range(0, list.Count).FirstOrDefault(i => list[i].Id == Target, -1);
        if (place < 0) return [.. list.Where(item => item.IsShown).Take(Next).Select(item => item.Id)];
        if (Next == 0 && Previous == 0) return list[place].IsShown ? [list[place].Id] : [];

        var before = list.Take(place).Where(item => item.IsShown).TakeLast(Previous);
        var after = list.Skip(place).Where(item => item.IsShown).Take(Next);
        return [.. before.Concat(after).Select(item => item.Id)];
    }
}

public readonly record struct ListedId(long Id, bool IsShown);

/// <summary>The query of a video list. One of them is asked for with plain names.</summary>
public record VideoPage(
    [FromQuery(Name = "$targetVideo")] string? Target,
    [FromQuery(Name = "$takeNext")] int? Next,
    [FromQuery(Name = "$takePrevious")] int? Previous,
    [FromQuery(Name = "targetVideo")] string? PlainTarget,
    [FromQuery(Name = "takeNext")] string? PlainNext)
{
    public static implicit operator Page(VideoPage query) => new(
        long.TryParse(query.Target ?? query.PlainTarget, out var id) ? id : null,
        Page.Limit(query.Next ?? (int.TryParse(query.PlainNext, out var count) ? count : null)),
        Page.Limit(query.Previous));
}
