using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace FilmRenderer;

/// <summary>
/// Tells by one hash whether anything has changed that a film shows or plays: its level, and all records in it with their files.
/// </summary>
internal sealed class FilmSources(string content)
{
    private const string CLOTHES = "UmaBundle";

    /// <summary>Bodies have lower ids.</summary>
    private const long FIRST_GARMENT = 1000;

    /// <summary>What a level names by an id alone, with the kind whose files it means.</summary>
    private static readonly Dictionary<string, string> KINDS = new()
    {
        ["SetLocationId"] = "SetLocationBundle", ["SetLocationBackgroundId"] = "SetLocationBackground",
        ["BodyAnimationId"] = "BodyAnimation",
        ["VfxId"] = "Vfx", ["CameraFilterVariantId"] = "CameraFilterVariant", ["SongId"] = "Song", ["ExternalTrackId"] = "ExternalTrack",
    };

    /// <summary>What a level holds as a record of its kind.</summary>
    private static readonly string[] PARTS = ["CameraAnimation", "FaceAnimation", "VoiceTrack", "UserSound"];

    private readonly Dictionary<long, JToken> _levels =
        Read(content, "levels/levels").Concat(Read(content, "levels/video-levels")).ToDictionary(level => (long)level["Id"]!);

    private readonly Dictionary<long, JToken> _looks = Read(content, "people/looks").ToDictionary(look => (long)look["CharacterId"]!);
    private readonly Dictionary<long, JToken> _outfits = Read(content, "wardrobe/outfits").ToDictionary(outfit => (long)outfit["Id"]!);

    public string HashOf(long level)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        AddText(_levels[level]);
        var files = Directory.EnumerateDirectories(Path.Combine(content, "files", CLOTHES))
            .Where(folder => long.Parse(Path.GetFileName(folder)) < FIRST_GARMENT).ToHashSet();
        foreach (var property in ((JContainer)_levels[level]).DescendantsAndSelf().OfType<JProperty>())
        {
            if (KINDS.TryGetValue(property.Name, out var kind)) Add(kind, property.Value);
            else if (PARTS.Contains(property.Name)) Add(property.Name, property.Value["Id"]!);
            else if (property.Name == "CharacterId") Dress(_looks[(long)property.Value], "Wears");
            else if (property.Name == "OutfitId") Dress(_outfits[(long)property.Value], "WardrobeIds");
        }

        foreach (var file in files.Order(StringComparer.Ordinal).SelectMany(Directory.EnumerateFiles).Where(file => file.Contains("MainFile")))
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));

        void AddText(JToken record) => hash.AppendData(Encoding.UTF8.GetBytes(record.ToString()));

        void Add(string kind, object id)
        {
            var folder = Path.Combine(content, "files", kind, $"{id}");
            if (Directory.Exists(folder)) files.Add(folder);
        }

        void Dress(JToken record, string worn)
        {
            AddText(record);
            foreach (var item in record[worn]!) Add(CLOTHES, ((string)item!).Split(' ')[0]);
        }
    }

    /// <summary>The records of one table of the sample world, such as "people/videos".</summary>
    public static JArray Read(string content, string table) =>
        JArray.Parse(File.ReadAllText(Path.Combine(content, "world", table + ".json")));
}
