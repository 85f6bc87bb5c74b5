/*
 * Walks the saved entity and the local one in step by reflection, reading from the first and
 * writing into the second in place. For each pair it settles the id, then the foreign keys with
 * the entities they lead to, then the key back to the parent, then the collections. Related
 * entities and collection elements go through the same steps, with the local entity as their
 * parent.
 */
using System.Collections;
using System.Reflection;
using Engine;
using Newtonsoft.Json;
using Ravura.Models.Common;

namespace Ravura.AssetManagerServer;

/// <summary>
/// Gives a local entity, and everything below it, what the server has assigned: ids, foreign keys and the versions of files. So
/// the next save updates the same records. Children are paired by their order, since new ones have no ids yet.
/// </summary>
internal static class ModelDataSynchronizer
{
    private const string ID = nameof(IEntity.Id);

    public static void Sync<T>(T source, T dest) where T : notnull => Sync(source, dest, parent: null);

    /// <summary>
    /// Properties are looked up on the source's type and used on both objects, so the two must be
    /// of matching types.
    /// </summary>
    private static void Sync(object source, object dest, object? parent)
    {
        if (source is FileInfo savedFile && dest is FileInfo file)
        {
            // An empty version from the server leaves the local one in place, while the extension
            // is always taken over.
            if (!string.IsNullOrEmpty(savedFile.Version)) file.Version = savedFile.Version;
            file.Extension = savedFile.Extension;
            return;
        }

        var properties = source.GetType().GetProperties();
        // Only an id of 0 is replaced. This comes before the descent because children copy their
        // parent's id from dest.
        if (Array.Find(properties, property => property.Name == ID) is { } id && id.GetValue(dest) is 0L)
            id.SetValue(dest, id.GetValue(source));

        foreach (var key in properties.Where(property => property.Name != ID && property.Name.EndsWith(ID, StringComparison.Ordinal)))
        {
            // "LevelId" is paired with a writable "Level"; a key without such a partner is skipped
            // here.
            var navigation = Array.Find(properties, property => property.Name == key.Name[..^ID.Length] && property.CanWrite);
            if (navigation is not null) SyncRelated(key, navigation, source, dest);
        }

        var parentKey = parent is null ? null : Array.Find(properties, property => property.Name == parent.GetType().Name + ID);
        parentKey?.SetValue(dest, IdOf(parent!));

        foreach (var collection in properties.Where(property => property.CanWrite && IsCollectionOfModels(property.PropertyType)))
            SyncCollection(collection, source, dest);
    }

    private static void SyncRelated(PropertyInfo key, PropertyInfo navigation, object source, object dest)
    {
        var savedRelated = navigation.GetValue(source);
        // A saved key that is null or 0 gives way to the id of the nested entity; with neither,
        // the local key stays.
        if (key.GetValue(source) is long savedId and not 0) key.SetValue(dest, savedId);
        else if (savedRelated is not null) key.SetValue(dest, IdOf(savedRelated));

        if (savedRelated is not null && navigation.GetValue(dest) is { } related) Sync(savedRelated, related, dest);
    }

    private static void SyncCollection(PropertyInfo collection, object source, object dest)
    {
        if (collection.GetValue(source) is not IEnumerable saved || collection.GetValue(dest) is not IEnumerable local) return;

        var sources = InOrder(saved);
        var targets = InOrder(local);
        if (sources.Length < targets.Length)
        {
            Log.Warning("RAVURA: SYNC MODELS ID: Mistmatch in arrays:"
                + $"{JsonConvert.SerializeObject(sources)} vs {JsonConvert.SerializeObject(targets)}");
        }

        // Zip ends with the shorter side: with 3 saved and 2 local models the third saved one is
        // ignored, and surplus local ones keep their ids.
        foreach (var (from, to) in sources.Zip(targets)) Sync(from, to, dest);
    }

    /// <summary>
    /// The sort is stable, and models that are not IOrderable all get a null key, so they keep the
    /// order of their collection.
    /// </summary>
    private static object[] InOrder(IEnumerable models) => [.. models.Cast<object>().OrderBy(model => (model as IOrderable)?.OrderNumber)];

    private static bool IsCollectionOfModels(Type type) =>
        type.IsAssignableTo(typeof(IEnumerable)) && type.GetGenericArguments() is [{ IsValueType: false } elementType]
        && elementType != typeof(string);

    private static object? IdOf(object model) => model.GetType().GetProperty(ID)?.GetValue(model);
}
