using System.Security.Cryptography;
using System.Text;
using LocalServer.Web;
using LocalServer.World;

namespace LocalServer.StartUp;

/// <summary>The texts of the app, one table for each language, from "content/texts/terms.csv". A missing translation shows English.</summary>
public class Localization
{
    private static readonly string[] LANGUAGES = ["eng", "fra", "deu", "por", "spa"];

    private readonly Dictionary<string, (string Version, string Table)> _tables = new(StringComparer.OrdinalIgnoreCase);

    public Localization(ContentFolder content)
    {
        var path = Path.Combine(content.Path, "texts", "terms.csv");
        var rows = File.Exists(path) ? ReadCsv(File.ReadAllText(path)) : [["key", "note", .. LANGUAGES]];
        var english = rows[0].IndexOf("eng");
        foreach (var language in LANGUAGES)
        {
            var column = rows[0].IndexOf(language);
            var table = new StringBuilder($"key,{language}\n");
            foreach (var row in rows.Skip(1))
                table.Append(Quote(row[0])).Append(',').Append(Quote(row[column] == "" ? row[english] : row[column])).Append('\n');
            var text = table.ToString();
            _tables[language] = (Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)).AsSpan(0, 8)), text);
        }
    }

    public (string Version, string Table) Get(string language) =>
        _tables.TryGetValue(language, out var table) ? table : throw Refusal.NotFound("This language");

    private static string Quote(string text) =>
        text.AsSpan().IndexOfAny(",\"\n\r") < 0 ? text : $"\"{text.Replace("\"", "\"\"")}\"";

    /// <summary>Fields may stand in quotes, with doubled quotes, commas and line ends inside.</summary>
    private static List<List<string>> ReadCsv(string text)
    {
        var rows = new List<List<string>> { new() };
        var field = new StringBuilder();
        var isQuoted = false;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            if (letter == '"' && isQuoted && i + 1 < text.Length && text[i + 1] == '"') field.Append(text[i++]);
            else if (letter == '"') isQuoted = !isQuoted;
            else if (isQuoted) field.Append(letter);
            else if (letter is ',' or '\n')
            {
                rows[^1].Add(field.ToString());
                field.Clear();
                if (letter == '\n') rows.Add([]);
            }
            else if (letter != '\r') field.Append(letter);
        }
        if (field.Length > 0 || rows[^1].Count > 0) rows[^1].Add(field.ToString());

        rows.RemoveAll(row => row.Count <= 1);
        if (rows.Find(row => row.Count != rows[0].Count) is { } odd) throw new InvalidDataException($"terms.csv: the row \"{odd[0]}\" has {odd.Count} fields instead of {rows[0].Count}.");
        return rows;
    }
}
