/*
 * Reads the CSV files of one folder once, in the constructor, and stores each row after the header
 * as a Term under its key. Each Term keeps the header of its own file, so files may order their
 * language columns differently. In and KeysWithout only query that table.
 */
namespace Engine.Files;

/// <summary>The translated texts of a folder of CSV files, each with the columns "key", "note" and one for each language.</summary>
public sealed class TextTable
{
    public const string ENGLISH = "eng";

    private readonly Dictionary<string, Term> _terms = [];

    public TextTable(string folder)
    {
        foreach (var file in Directory.Exists(folder) ? Directory.GetFiles(folder, "*.csv").Order(StringComparer.Ordinal).ToArray() : [])
        {
            var rows = Csv.Read(File.ReadAllText(file));
            // The header is read only when a second row exists, so a file without rows adds
            // nothing.
            foreach (var row in rows.Skip(1)) Add(new Term(Path.GetFileName(file), rows[0], row));
        }
    }

    /// <summary>All texts by key; English stands in for a missing translation.</summary>
    public Dictionary<string, string> In(string language) =>
        _terms.ToDictionary(term => term.Key, term => term.Value.In(language) is { Length: > 0 } text ? text : term.Value.In(ENGLISH));

    public IEnumerable<string> KeysWithout(string language) =>
        _terms.Values.Where(term => term.In(language) == "").Select(term => term.Key);

    private void Add(Term term)
    {
        if (term.Cells.Count != term.Columns.Count)
            throw new InvalidDataException($"{term.File}: {term.Key} has {term.Cells.Count} cells instead of {term.Columns.Count}.");
        if (!_terms.TryAdd(term.Key, term))
            throw new InvalidDataException($"The text {term.Key} stands in {_terms[term.Key].File} and again in {term.File}.");
    }

    private sealed record Term(string File, List<string> Columns, List<string> Cells)
    {
        public string Key => Cells[0];

        /// <summary>
        /// An unknown language gives an empty text, as an empty cell does, so the table falls back
        /// to English and KeysWithout lists the key.
        /// </summary>
        public string In(string language) => Columns.IndexOf(language) is >= 0 and var column ? Cells[column] : "";
    }
}
