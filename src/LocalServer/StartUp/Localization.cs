using System.Security.Cryptography;
using System.Text;
using Engine.Files;
using LocalServer.Web;
using LocalServer.World;

namespace LocalServer.StartUp;

/// <summary>The texts of the app, one table for each language, from "content/texts". A missing translation shows English.</summary>
public class Localization
{
    private static readonly string[] LANGUAGES = ["eng", "fra", "deu", "por", "spa"];

    private const string CATALOGUE_NAME = "CATALOGUE_NAME_";

    private readonly Dictionary<string, (string Version, string Table)> _tables = new(StringComparer.OrdinalIgnoreCase);
    private readonly ILookup<string, string> _catalogueNames;

    public Localization(WorldFolder content)
    {
        var texts = new TextTable(Path.Combine(content.Path, "texts"));
        foreach (var language in LANGUAGES)
        {
            var table = new StringBuilder($"key,{language}\n");
            foreach (var (key, term) in texts.In(language)) table.Append($"{Csv.Quote(key)},{Csv.Quote(term)}\n");
            var text = table.ToString();
            _tables[language] = (Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8)), text);
        }
        var english = texts.In(TextTable.ENGLISH);
        _catalogueNames = LANGUAGES.SelectMany(texts.In).Where(term => term.Key.StartsWith(CATALOGUE_NAME, StringComparison.Ordinal))
            .ToLookup(term => english[term.Key], term => term.Value);
    }

    /// <summary>What the app calls a thing of the catalogue in its languages.</summary>
    public IEnumerable<string> TranslateCatalogueName(string name) => _catalogueNames[name];

    public (string Version, string Table) Get(string language) =>
        _tables.TryGetValue(language, out var table) ? table : throw Refusal.NotFound("This language");
}
