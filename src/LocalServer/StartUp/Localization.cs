using System.Security.Cryptography;
using System.Text;
using Engine.Files;
using LocalServer.Web;
using LocalServer.World;

namespace LocalServer.StartUp;

/// <summary>The texts of the app, one table for each language, from "content/texts". A missing translation shows English.</summary>
public class Localization
{
    /// <summary>By their names in requests.</summary>
    private static readonly Dictionary<string, string> LANGUAGES =
        new() { ["en"] = "eng", ["fr"] = "fra", ["de"] = "deu", ["pt"] = "por", ["es"] = "spa" };

    private const string CATALOGUE_NAME = "CATALOGUE_NAME_";

    private readonly Dictionary<string, (string Version, string Table)> _tables = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<(string Language, string Name), string> _catalogueNames = [];

    public Localization(WorldFolder content)
    {
        var texts = new TextTable(Path.Combine(content.Path, "texts"));
        var english = texts.In(TextTable.ENGLISH);
        foreach (var (tag, language) in LANGUAGES)
        {
            var table = new StringBuilder($"key,{language}\n");
            foreach (var (key, term) in texts.In(language))
            {
                table.Append($"{Csv.Quote(key)},{Csv.Quote(term)}\n");
                if (key.StartsWith(CATALOGUE_NAME, StringComparison.Ordinal)) _catalogueNames[(tag, english[key])] = term;
            }

            var text = table.ToString();
            _tables[language] = (Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8)), text);
        }
    }

    /// <summary>What the app calls a thing of the catalogue for whoever reads in a language, such as "de-AT".</summary>
    public string TranslateCatalogueName(string name, string language) =>
        _catalogueNames.GetValueOrDefault((language.Split('-', ',', ';')[0], name), name);

    public (string Version, string Table) Get(string language) =>
        _tables.TryGetValue(language, out var table) ? table : throw Refusal.NotFound("This language");
}
