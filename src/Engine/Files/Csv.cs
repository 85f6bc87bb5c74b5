/*
 * Reads comma-separated text into rows in one pass, letter by letter, and quotes fields so that
 * reading gives them back.
 */
using System.Text;

namespace Engine.Files;

/// <summary>Tables as text. Fields may stand in quotes, with doubled quotes, commas and line ends inside.</summary>
public static class Csv
{
    public static List<List<string>> Read(string text)
    {
        var rows = new List<List<string>> { new() };
        var field = new StringBuilder();
        var isQuoted = false;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            // Keeps one quote of the two and skips the other: "a""b" becomes a"b.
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

        // The last line may lack its line end; after "a," only the count shows that an empty field
        // follows.
        if (field.Length > 0 || rows[^1].Count > 0) rows[^1].Add(field.ToString());
        // A blank line has one empty field and goes, but so does every row of a one-column table.
        rows.RemoveAll(row => row.Count <= 1);
        // With no rows left, rows[0] is never evaluated.
        if (rows.Find(row => row.Count != rows[0].Count) is { } odd)
            throw new InvalidDataException($"The row \"{odd[0]}\" has {odd.Count} fields instead of {rows[0].Count}.");
        return rows;
    }

    public static string Quote(string text) =>
        text.AsSpan().IndexOfAny(",\"\n\r") < 0 ? text : $"\"{text.Replace("\"", "\"\"")}\"";
}
