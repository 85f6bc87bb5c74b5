using Newtonsoft.Json;

namespace ContentBuilder;

/// <summary>The records of the sample world, by tables such as "wardrobe/items".</summary>
internal static class WorldRecords
{
    public static T[] Read<T>(string content, string table) =>
        JsonConvert.DeserializeObject<T[]>(File.ReadAllText(Path.Combine(content, "world", table + ".json")))!;
}
