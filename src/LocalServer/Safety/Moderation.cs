using System.Text.RegularExpressions;
using LocalServer.World;

namespace LocalServer.Safety;

/// <summary>Whether a text or a name may be shown to others.</summary>
public class Moderation(ServerSettings settings, WorldTables tables)
{
    /// <summary>
    /// Patterns. Many name what makes a word harmless, since it is an everyday one of another language: a French train has "retard".
    /// A space stands for all that can part two words.
    /// </summary>
    /// <param name="Anywhere">Also refused inside of others.</param>
    /// <param name="AsWords">Harmless inside of others, such as Japanese names.</param>
    private sealed record RefusedWords(List<string> Anywhere, List<string> AsWords);

    private readonly Regex _refused = Read(tables.One<RefusedWords>("safety/refused-words"));

    public bool Passes(string? text) => text is null || !HasRefusedWordOfSettings(text) && !_refused.IsMatch(text);

    private bool HasRefusedWordOfSettings(string text) =>
        settings.RefusedWord != "" && text.Contains(settings.RefusedWord, StringComparison.OrdinalIgnoreCase);

    /// <summary>Names have digits and underscores where texts have spaces.</summary>
    private static Regex Read(RefusedWords words)
    {
        var pattern = $@"{string.Join('|', words.Anywhere)}|(?<!\p{{L}})({string.Join('|', words.AsWords)})(?!\p{{L}})";
        return new Regex(pattern.Replace(" ", @"[\W\d_]+"), RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
    }
}
