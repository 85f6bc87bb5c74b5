/*
 * Stores each record as one JSON tree in one row, found by type, id and owner, so nobody reaches
 * the records of somebody else. Add and Change both end in Settle, which gives ids, parent links
 * and saved files to the whole tree, and then Keep, which writes it. Change first loads the stored
 * tree and merges the difference into it. Children have no rows of their own: they are read,
 * changed and deleted with the tree that holds them.
 */
using LocalServer.Files;
using LocalServer.Storage;
using LocalServer.Web;
using LocalServer.World;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace LocalServer.Manager;

/// <summary>Keeps the client's own models as they come: whole trees, whose parts get ids, links to what holds them, and files.</summary>
public class EntityStore(RecordFiles files, Session session, Caller caller)
{
    private const string FILES = "files";

    public JObject Get(string type, long id) => Find(type, id) ?? throw Refusal.NotFound("This record");

    public List<JObject> Find(string type, EntityQuery query)
    {
        var all = session.Rows($"select data from entities where type = {type} and owner = {caller.Id} order by id",
            row => JObject.Parse(row.GetString(0))).AsEnumerable();
        // Filtering happens in memory, on all the caller's records of this type. The text is
        // parsed once, before the first record is looked at.
        if (query.Filter is { } filter) all = all.Where(EntityFilter.Parse(filter));
        if (query.OrderBy?.Split(' ', StringSplitOptions.RemoveEmptyEntries) is [var path, .. var direction])
            all = direction is ["desc"]
                ? all.OrderByDescending(entity => EntityFilter.Find(entity, path))
                : all.OrderBy(entity => EntityFilter.Find(entity, path));
        // Members are cut away last, so a query can filter and sort by some that it doesn't ask
        // for. Sorting is stable: equal records stay in the order of their ids.
        return [.. all.Skip(query.Skip ?? 0).Take(Page.Limit(query.Top ?? int.MaxValue)).Select(entity => Select(entity, query.Select))];
    }

    public JObject Add(string type, JObject entity)
    {
        // With neither a former version nor a parent, the record gets a new id, even if the client
        // sent one.
        Settle(type, entity, former: null, parent: null);
        return Keep(type, entity);
    }

    /// <summary>Takes whole models, single members and differences alike: what isn't named stays as it is.</summary>
    public JObject Change(string type, JObject change)
    {
        var entity = Get(type, IdOf(change));
        Merge(entity, change);
        // Settle only looks at whether there is a former version: that makes the record keep its
        // id.
        Settle(type, entity, Get(type, IdOf(entity)), parent: null);
        return Keep(type, entity);
    }

    public void Delete(string type, long id)
    {
        // No deleted row means that the id is unknown or belongs to somebody else; the answer is
        // the same for both.
        if (session.Run($"delete from entities where type = {type} and id = {id} and owner = {caller.Id}") == 0)
            throw Refusal.NotFound("This record");
    }

    private static long IdOf(JObject entity) => entity.Read<long?>("id") ?? entity.Read<long?>("Id") ?? 0;

    private static string Camel(string name) => char.ToLowerInvariant(name[0]) + name[1..];

    private static JObject Select(JObject entity, string? members)
    {
        if (members is null) return entity;

        var wanted = members.Split(',').Append("id").ToHashSet(StringComparer.OrdinalIgnoreCase);
        return new JObject(entity.Properties().Where(member => wanted.Contains(member.Name)));
    }

    private JObject? Find(string type, long id) =>
        session.Value<string>($"select data from entities where type = {type} and id = {id} and owner = {caller.Id}") is { } data
            ? JObject.Parse(data)
            : null;

    private JObject Keep(string type, JObject entity)
    {
        // Serves new and changed records alike: a new id inserts a row, a known one only has its
        // data replaced.
        session.Run(
            $"""
            insert into entities values ({type}, {IdOf(entity)}, {caller.Id}, {entity.ToString(Formatting.None)})
            on conflict do update set data = excluded.data
            """);
        return entity;
    }

    private static void Merge(JObject entity, JObject change)
    {
        foreach (var member in change.Properties())
        {
            // Objects merge member by member, and lists of objects child by child. Everything else
            // is replaced whole: plain values, files, and also an empty list, which therefore
            // removes all children.
            if (member.Value is JObject part && entity[member.Name] is JObject known) Merge(known, part);
            else if (member.Name != FILES && member.Value is JArray { First: JObject } parts && entity[member.Name] is JArray children)
                MergeChildren(children, parts);
            else entity[member.Name] = member.Value.DeepClone();
        }
    }

    /// <summary>Children are told apart by their ids; a negated id removes its child.</summary>
    private static void MergeChildren(JArray children, JArray changes)
    {
        // Children without an id all count as 0, and a repeated key would make ToDictionary throw,
        // so only the first of each id is kept here.
        var known = children.OfType<JObject>().DistinctBy(IdOf).ToDictionary(IdOf);
        foreach (var change in changes.OfType<JObject>())
        {
            var id = IdOf(change);
            // The smallest long has no positive counterpart, so Math.Abs below would throw on it.
            if (id == long.MinValue) throw BodyRules.Unreadable();

            // With children 1 and 2, a change with id 1 is merged into the first, -2 removes the
            // second, and 0 or an unknown id adds a child.
            if (id == 0 || !known.TryGetValue(Math.Abs(id), out var former)) children.Add(change);
            else if (id > 0) Merge(former, change);
            else if (known.Remove(-id)) former.Remove();
        }
    }

    private void Settle(string type, JObject entity, JObject? former, (string Type, long Id)? parent)
    {
        // A child keeps an id above 0; with 0 or a negative one it gets a new id. This comes first
        // because files and children below are tied to it.
        var id = former is not null || parent is not null && IdOf(entity) > 0 ? IdOf(entity) : session.NewId();
        entity["id"] = id;
        // For a child of a "Level" this writes "levelId".
        if (parent is var (parentType, parentId)) entity[Camel(parentType) + "Id"] = parentId;
        if (entity[FILES] is JArray)
            entity[FILES] = JArray.FromObject(files.Save(AssetKind.Named(type), id, entity.Read<List<FileInfo>>(FILES)));

        foreach (var member in entity.Properties().Where(member => member.Name != FILES).ToArray())
        {
            // The member's name serves as the child's type, and so names the link in the
            // grandchildren.
            foreach (var child in ChildrenIn(member.Value)) Settle(member.Name, child, former: null, (type, id));
        }
    }

    /// <summary>Only what has an id is a record of its own; other objects are plain data.</summary>
    private static IEnumerable<JObject> ChildrenIn(JToken member) => member switch
    {
        JArray list => list.OfType<JObject>(),
        JObject one when one["id"] is not null => [one],
        _ => [],
    };
}

/// <summary>What a read of the store can ask for; children always come along.</summary>
public record EntityQuery(
    [property: Microsoft.AspNetCore.Mvc.FromQuery(Name = "$select")] string? Select,
    [property: Microsoft.AspNetCore.Mvc.FromQuery(Name = "$orderby")] string? OrderBy,
    [property: Microsoft.AspNetCore.Mvc.FromQuery(Name = "$filter")] string? Filter,
    [property: Microsoft.AspNetCore.Mvc.FromQuery(Name = "$top")] int? Top,
    [property: Microsoft.AspNetCore.Mvc.FromQuery(Name = "$skip")] int? Skip);
