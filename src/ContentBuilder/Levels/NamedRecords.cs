using Newtonsoft.Json.Linq;
using Ravura.Models.ClientServer.Level.Full;

namespace ContentBuilder.Levels;

/// <summary>Finds records of the sample world by their names, written small and with hyphens: "club-stage".</summary>
internal sealed class NamedRecords(string content)
{
    private const long MAIN_CHARACTERS = 1000;

    private readonly Dictionary<string, ILookup<string, JToken>> _tables = [];

    public static string Shorten(string name) => name.ToLowerInvariant().Replace(' ', '-');

    /// <summary>Several records share a name when they belong together, as the parts of a dance for two do.</summary>
    public long[] Find(string table, string name) => [.. Records(table, name).Select(record => (long)record["Id"]!)];

    /// <summary>The main character of a person, by nickname.</summary>
    public long FindCharacter(string nickname) => MAIN_CHARACTERS + (long)Records("people/people", nickname)[0]["Id"]!;

    /// <summary>The outfit of this name that belongs to a character's owner.</summary>
    public long FindOutfit(string name, long character) =>
        (long)Records("wardrobe/outfits", name).Single(outfit => (long?)outfit["OwnerId"] == character - MAIN_CHARACTERS)["Id"]!;

    public CameraFilterControllerFullInfo MakeFilter(long id, long filter) => new()
    {
        Id = id,
        CameraFilterId = filter,
        CameraFilterVariantId = (long)_tables["filters/camera-filters"].SelectMany(group => group)
            .First(record => (long)record["Id"]! == filter)["CameraFilterVariants"]![0]!["Id"]!,
        CameraFilterValue = 100,
    };

    private JToken[] Records(string table, string name)
    {
        if (!_tables.TryGetValue(table, out var records))
        {
            records = WorldRecords.Read<JToken>(content, table)
                .ToLookup(record => Shorten((string?)(record["Name"] ?? record["Nickname"] ?? record["Title"]) ?? ""));
            _tables[table] = records;
        }

        return records[name] is var found && found.Any() ? [.. found] : throw new FormatException($"'{name}' is not in {table}.json");
    }
}
