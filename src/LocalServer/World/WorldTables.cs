using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using LocalServer.Web;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.Common;

namespace LocalServer.World;

/// <summary>
/// The records of the sample world, from the JSON tables in "content/world". One table serves every record class that shows
/// its kind: each takes the members that it knows.
/// </summary>
public class WorldTables(WorldFolder content, WorldFiles files)
{
    private readonly ConcurrentDictionary<(string, Type), object> _read = new();

    public IReadOnlyList<T> All<T>(string table) => ((Table<T>)_read.GetOrAdd((table, typeof(T)), _ => ReadTable<T>(table))).Records;

    public T? Find<T>(string table, long id) where T : class, IEntity
    {
        All<T>(table);
        return ((Table<T>)_read[(table, typeof(T))]).ById.GetValueOrDefault(id);
    }

    public T Get<T>(string table, long id) where T : class, IEntity => Find<T>(table, id) ?? throw Refusal.NotFound("This");

    /// <summary>A table that holds one record.</summary>
    public T One<T>(string table) where T : notnull =>
        (T)_read.GetOrAdd((table, typeof(T)), _ => AttachFiles(Parse(PathOf(table)).ToObject<T>()!));

    /// <summary>A copy of a table's one record, with some members changed.</summary>
    public T OneWith<T>(string table, JObject? changes) where T : notnull
    {
        var record = (JObject)Parse(PathOf(table));
        record.Merge(changes);
        return AttachFiles(record.ToObject<T>()!);
    }

    /// <summary>The records without their files, for those who keep them elsewhere.</summary>
    public List<T> ReadPlain<T>(string table) => Parse(PathOf(table)).ToObject<List<T>>()!;

    /// <summary>One record whose members stand in several files of a folder.</summary>
    public T Merge<T>(string folder)
    {
        var whole = new JObject();
        foreach (var path in Directory.EnumerateFiles(Path.Combine(content.Path, "world", folder), "*.json").Order(StringComparer.Ordinal))
            whole.Merge(Parse(path));
        return AttachFiles(whole.ToObject<T>()!);
    }

    /// <summary>Gives every record inside a record the files that belong to it.</summary>
    public T AttachFiles<T>(T record)
    {
        Visit(record);
        return record;
    }

    private string PathOf(string table) => Path.Combine(content.Path, "world", table + ".json");

    private Table<T> ReadTable<T>(string table)
    {
        var records = ReadPlain<T>(table);
        foreach (var record in records) Visit(record);
        return new Table<T>(records);
    }

    /// <summary>Colours are written as "0xRRGGBBAA" and travel as numbers.</summary>
    private static JToken Parse(string path)
    {
        try
        {
            var token = JToken.Parse(File.ReadAllText(path));
            foreach (var color in token.SelectTokens("$..Colors[*]").OfType<JValue>().Where(value => value.Value is string).ToArray())
                color.Value = Convert.ToInt32((string)color.Value!, 16);
            return token;
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{path}: {exception.Message}", exception);
        }
    }

    private void Visit(object? value)
    {
        if (value is null or string) return;
        if (value is IEnumerable list)
        {
            foreach (var item in list) Visit(item);
            return;
        }

        var type = value.GetType();
        if (type.Namespace?.StartsWith("Ravura.", StringComparison.Ordinal) != true && type.Assembly != GetType().Assembly) return;
        if (value is IFilesAttachedEntity { Files: null } entity) entity.Files = files.Of(KindOf(entity), entity.Id);

        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            var isNested = !property.PropertyType.IsValueType && property.PropertyType != typeof(string)
                && property.GetIndexParameters().Length == 0;
            if (isNested && property.CanRead && property.Name != nameof(IFilesAttached.Files)) Visit(property.GetValue(value));
        }
    }

    private static AssetKind KindOf(IFilesAttachedEntity entity) => entity switch
    {
        AssetInfo asset => AssetKind.Named(asset.AssetType.ToString()),
        LootBoxAsset asset => AssetKind.Named(asset.AssetType.ToString()),
        _ => AssetKind.Of(entity.GetType()),
    };

    private sealed class Table<T>(List<T> records)
    {
        public List<T> Records { get; } = records;

        public Dictionary<long, T> ById { get; } = typeof(T).IsAssignableTo(typeof(IEntity))
            ? records.ToDictionary(record => ((IEntity)record!).Id)
            : [];
    }
}
