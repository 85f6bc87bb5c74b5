/*
 * Walks two JSON trees side by side and builds a third that holds only the changes. Diff chooses
 * by the kind of token: objects go through ChildDiff to ObjectDiff, arrays to FilesDiff or
 * ArrayDiff, and these call back into it for what lies deeper. Null means no change at each of
 * these steps, and the caller then leaves the member out.
 */
using Newtonsoft.Json.Linq;
using Ravura.Models.Common;

namespace Ravura.AssetManagerServer;

/// <summary>
/// Writes down what changed between two versions of an entity, as the server takes it: changed values, changed and new
/// children, and of removed children their negated id. What did not change is left out.
/// </summary>
internal sealed class EntityJsonDiff(bool compareFilesData)
{
    private const string ID = "id";
    private const string TYPE = "$type";
    private const string BYTES = "$value";

    private static readonly string[] FILE_MODELS_INDICATOR_FIELDS = ["filePath", "uploadId", "file"];

    /// <summary>Begins with the id of the entity, also when nothing changed.</summary>
    public JObject Compare(JObject origin, JObject modified) => ObjectDiff(origin, modified, ID);

    /// <summary>
    /// The order of the cases matters: wrapped bytes come before plain objects, and file lists
    /// before other arrays. The first item of either array decides whether it is a list of files;
    /// two empty arrays pass on to ArrayDiff, which finds them equal.
    /// </summary>
    private JToken? Diff(JToken left, JToken right, JObject parent) => (left, right) switch
    {
        (JObject before, JObject after) when before[BYTES] is { } bytes => Diff(bytes, after[BYTES]!, parent),
        (JObject before, JObject after) => ChildDiff(before, after, ID),
        (JArray before, JArray after) when (before.Concat(after).FirstOrDefault() as JObject) is { } item && IsFileModel(item) =>
            FilesDiff(before, after),
        (JArray before, JArray after) => ArrayDiff(before, after, parent),
        _ => JToken.DeepEquals(left, right) ? null : right,
    };

    private JObject? ChildDiff(JObject left, JObject right, string key)
    {
        var difference = ObjectDiff(left, right, key);
        return difference.Properties().All(member => member.Name == key) ? null : difference;
    }

    private JObject ObjectDiff(JObject left, JObject right, string key)
    {
        // Another entity has taken the place of this one.
        if (!JToken.DeepEquals(left[key], right[key])) return right;

        var difference = new JObject();
        if (left[key] is { } id) difference[key] = id;
        foreach (var member in left.Properties().Where(member => member.Name != key && member.Name != TYPE))
        {
            // From {id:7, a:1, b:2} to {id:7, b:3} gives {id:7, a:[1,0,0], b:3}. A member that is
            // new on the right is written as an array of one. A JSON null is a value here, not a
            // missing member.
            var change = right[member.Name] is { } newValue ? Diff(member.Value, newValue, left) : new JArray(member.Value, 0, 0);
            if (change is not null) difference[member.Name] = change;
        }

        foreach (var added in right.Properties().Where(member => !left.ContainsKey(member.Name)))
            difference[added.Name] = new JArray(added.Value);
        return difference;
    }

    private JToken? ArrayDiff(JArray left, JArray right, JObject parent)
    {
        if (JToken.DeepEquals(left, right)) return null;

        var links = FindLinks(left.Concat(right).First() as JObject, parent);
        var key = links?.Key ?? ID;
        // Items that are plain values or lack the key cannot be paired, so the whole new array is
        // sent.
        if (left.Concat(right).Any(item => (item as JObject)?.ContainsKey(key) != true)) return right;

        var before = left.Cast<JObject>().OrderBy(item => (long?)item[key]).ToList();
        var difference = new JArray();
        // With ids 1 and 2 before and 2 and 0 after, and 2 unchanged, the result is the item with
        // id 0 in full and {id:-1}. A mere change of order gives null.
        foreach (var item in right.Cast<JObject>().OrderBy(item => (long?)item[key]))
        {
            var former = before.Find(other => JToken.DeepEquals(other[key], item[key]));
            var change = former is null ? Added(item, links) : Changed(former, item, links);
            if (change is not null) difference.Add(change);
        }

        var keptKeys = right.Select(item => (long?)item[key]).ToHashSet();
        foreach (var removed in before.Select(item => (long?)item[key]).Where(id => !keptKeys.Contains(id)))
            difference.Add(new JObject { [key] = -removed });
        return difference.Count > 0 ? difference : null;
    }

    private static JObject Added(JObject item, Links? links)
    {
        if (links is null) return item;

        // Cloned, so that the tree of the modified entity stays as it was.
        var link = (JObject)item.DeepClone();
        link.Remove(TYPE);
        link[links.ParentKey] = 0;
        return link;
    }

    private JObject? Changed(JObject former, JObject item, Links? links)
    {
        var changes = ChildDiff(former, item, links?.Key ?? ID);
        if (changes is null || links is null) return changes;

        // The server finds a link by both of its ends.
        changes.Remove(links.ParentKey);
        changes.Property(links.Key)!.AddAfterSelf(new JProperty(links.ParentKey, former[links.ParentKey]));
        return changes;
    }

    /// <summary>Records without an id of their own tie the parent to another entity, by whose id they are known here.</summary>
    private static Links? FindLinks(JObject? item, JObject parent)
    {
        if (item is null || item.ContainsKey(ID)) return null;

        // "Some.Models.Outfit, Some" becomes Outfit, which matches outfitId when case is ignored.
        // The first other name that ends in Id is taken as the key.
        var parentType = ((string?)parent[TYPE])?.Split(',')[0].Split('.')[^1];
        var keys = item.Properties().Select(member => member.Name).Where(name => name.EndsWith("Id", StringComparison.Ordinal)).ToArray();
        var parentKey = Array.Find(keys, name => name.Equals(parentType + "Id", StringComparison.OrdinalIgnoreCase));
        var key = Array.Find(keys, name => name != parentKey);
        return parentKey is null || key is null ? null : new Links(key, parentKey);
    }

    /// <summary>Only files that the server does not have yet are sent.</summary>
    private JArray? FilesDiff(JArray left, JArray right)
    {
        if (!compareFilesData) return null;

        // The new array holds clones, so removing their type names leaves the right side whole for
        // the comparison below. If the lists differ but no file is unsent, the result is an empty
        // array and not null.
        var unsent = new JArray(right.Cast<JObject>().Where(file => (int)file["state"]! < (int)FileState.Uploading));
        foreach (var file in unsent.Cast<JObject>()) file.Remove(TYPE);
        return unsent.Count == 0 && JToken.DeepEquals(left, right) ? null : unsent;
    }

    private static bool IsFileModel(JObject target) => Array.Exists(FILE_MODELS_INDICATOR_FIELDS, target.ContainsKey);

    private sealed record Links(string Key, string ParentKey);
}
