using System.Globalization;
using System.Numerics;

namespace ContentBuilder.Shapes;

/// <summary>
/// A plain text table: one statement a line, words apart by blanks. Indented lines continue the one before; "#" as a word begins a comment.
/// </summary>
public sealed class Table(string name, IReadOnlyList<Row> rows)
{
    public string Name => name;

    public IReadOnlyList<Row> Rows => rows;

    public static Table Read(string path) => Parse(path, File.ReadLines(path));

    /// <param name="path">Gives the table its name, also in messages.</param>
    public static Table Parse(string path, IEnumerable<string> lines)
    {
        var statements = new List<(int Line, List<string> Words)>();
        foreach (var (index, line) in lines.Index())
        {
            var words = line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries).TakeWhile(word => word != "#").ToList();
            if (words.Count == 0) continue;
            if (line[0] is ' ' or '\t' && statements.Count > 0) statements[^1].Words.AddRange(words);
            else statements.Add((index + 1, words));
        }

        return new Table(Path.GetFileNameWithoutExtension(path),
            [.. statements.Select(statement => new Row(Path.GetFileName(path), statement.Line, [.. statement.Words]))]);
    }
}

/// <summary>One statement of a table, read from left to right.</summary>
public sealed class Row(string file, int line, string[] words)
{
    private int _next;

    public bool IsAtEnd => _next >= words.Length;

    public string Word() => IsAtEnd ? throw Wrong("something is missing at the end") : words[_next++];

    /// <summary>The next word unless it is a number.</summary>
    public string Name() =>
        !IsAtEnd && !float.TryParse(words[_next], NumberStyles.Float, CultureInfo.InvariantCulture, out _) ? words[_next++] : "";

    public float Number() => float.TryParse(Word(), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        ? number
        : throw Wrong($"'{words[_next - 1]}' is no number");

    public Vector3 Vector() => new(Number(), Number(), Number());

    /// <summary>Takes the next word when it is this one.</summary>
    public bool Takes(string word)
    {
        if (IsAtEnd || words[_next] != word) return false;
        _next++;
        return true;
    }

    /// <summary>The number after a word such as "soft", anywhere in the rest of the line.</summary>
    public float Option(string word, float otherwise = 0)
    {
        var at = Array.IndexOf(words, word, _next);
        return at < 0 ? otherwise : At(at + 1).Number();
    }

    public Vector3 VectorOption(string word, Vector3 otherwise = default)
    {
        var at = Array.IndexOf(words, word, _next);
        return at < 0 ? otherwise : At(at + 1).Vector();
    }

    public string TextOption(string word, string otherwise = "")
    {
        var at = Array.IndexOf(words, word, _next);
        return at < 0 ? otherwise : At(at + 1).Word();
    }

    /// <summary>Looks for a word in the rest of the line and reads on behind it.</summary>
    public bool TryFind(string word, out Row behind)
    {
        var at = Array.IndexOf(words, word, _next);
        behind = At(at + 1);
        return at >= 0;
    }

    /// <summary>All further words.</summary>
    public string Rest() => string.Join(' ', words.Skip(_next));

    public bool Has(string word) => Array.IndexOf(words, word, _next) >= 0;

    public FormatException Wrong(string what) => new($"{file}, line {line}: {what}");

    /// <summary>Starts reading again at a word, counted from the left.</summary>
    public Row Again(int word) => At(word);

    private Row At(int word) => new(file, line, words) { _next = word };
}
