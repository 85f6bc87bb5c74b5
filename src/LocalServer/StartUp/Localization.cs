using System.Security.Cryptography;
using System.Text;
using Engine.Files;
using LocalServer.Web;
using LocalServer.World;

namespace LocalServer.StartUp;

/// <summary>The texts of the app, one table for each language, from "content/texts/terms.csv". A missing translation shows English.</summary>
public class Localization
{
    private static readonly string[] LANGUAGES = ["eng", "fra", "deu", "por", "spa"];

    private readonly Dictionary<string, (string Version, string Table)> _tables = new(StringComparer.OrdinalIgnoreCase);

    public Localization(WorldFolder content)
    {
        var path = Path.Combine(content.Path, "texts", "terms.csv");
        var rows = File.Exists(path) ? Csv.Read(File.ReadAllText(path)) : [["key", "note", .. LANGUAGES]];
        var english = rows[0].IndexOf("eng");
        foreach (var language in LANGUAGES)
        {
            var column = rows[0].IndexOf(language);
            var table = new StringBuilder($"key,{language}\n");
            foreach (var row in rows.Skip(1))
                table.Append(Csv.Quote(row[0])).Append(',').Append(Csv.Quote(row[column] == "" ? row[english] : row[column])).Append('\n');
            var text = table.ToString();
            _tables[language] = (Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8)), text);
        }
    }

    public (string Version, string Table) Get(string language) =>
        _tables.TryGetValue(language, out var table) ? table : throw Refusal.NotFound("This language");
}
