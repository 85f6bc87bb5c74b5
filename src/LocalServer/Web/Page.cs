using LocalServer.Storage;
using Microsoft.AspNetCore.Mvc;

namespace LocalServer.Web;

/// <summary>
/// A part of a list around one of its items. "Next" begins with that item itself; "previous" ends right before it. What was
/// deleted keeps its place.
/// </summary>
public record Page
{
    private const int LONGEST = 2000;

    public Page(long? target, int? next, int? previous = null) => (Target, Next, Previous) = (target, Limit(next), Limit(previous));

    public long? Target { get; }
    public int Next { get; }
    public int Previous { get; }

    /// <summary>The end of a statement whose rows are counted from the first one.</summary>
    public static FormattableString Rows(int take, int skip) => $"limit {Limit(take)} offset {Math.Max(0, skip)}";

    public static int Limit(int? count) => Math.Clamp(count ?? 0, 0, LONGEST);

    public List<long> Of(IReadOnlyList<ListedId> list)
    {
        var hidden = list.Where(item => !item.IsShown).Select(item => item.Id).ToHashSet();
        return Of([.. list.Select(item => item.Id)], id => !hidden.Contains(id));
    }

    /// <summary>
    /// Reads no more rows than it needs, in the order of their ids. <paramref name="items"/> names a table and, behind a "where", what
    /// of it belongs to the list.
    /// </summary>
    public List<long> Of(Session session, FormattableString items, FormattableString isShown, bool newestFirst)
    {
        if (Target is not { } target || !session.Value<bool>($"select exists (select 1 from {items} and id = {target})"))
            return Read($"true", newestFirst, Next);
        if (this is { Next: 0, Previous: 0 }) return Read($"id = {target}", newestFirst, 1);

        var before = newestFirst ? Read($"id > {target}", false, Previous) : Read($"id < {target}", true, Previous);
        before.Reverse();
        return [.. before, .. newestFirst ? Read($"id <= {target}", true, Next) : Read($"id >= {target}", false, Next)];

        List<long> Read(FormattableString part, bool isDescending, int count) => isDescending
            ? session.Values<long>($"select id from {items} and {isShown} and {part} order by id desc limit {count}")
            : session.Values<long>($"select id from {items} and {isShown} and {part} order by id limit {count}");
    }

    /// <summary>Asks only of as many items as it needs whether they are shown.</summary>
    public List<long> Of(long[] ids, Func<long, bool> isShown)
    {
        var place = Target is { } target ? Array.IndexOf(ids, target) : -1;
        if (place < 0) return [.. ids.Where(isShown).Take(Next)];
        if (Next == 0 && Previous == 0) return isShown(ids[place]) ? [ids[place]] : [];

        var before = Enumerable.Range(1, place).Select(back => ids[place - back]).Where(isShown).Take(Previous).Reverse();
        return [.. before, .. ids.Skip(place).Where(isShown).Take(Next)];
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
        query.Next ?? (int.TryParse(query.PlainNext, out var count) ? count : null),
        query.Previous);
}
