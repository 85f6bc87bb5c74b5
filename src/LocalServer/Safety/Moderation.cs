using System.Text.RegularExpressions;
using LocalServer.World;

namespace LocalServer.Safety;

/// <summary>Whether a text or a name may be shown to others.</summary>
public partial class Moderation(ServerSettings settings, WorldTables tables)
{
    /// <param name="Anywhere">Also refused inside of others.</param>
    /// <param name="AsWords">Harmless inside of others, such as Japanese names.</param>
    private sealed record RefusedWords(List<string> Anywhere, HashSet<string> AsWords);

    private readonly RefusedWords _refused = tables.One<RefusedWords>("safety/refused-words");

    public bool Passes(string? text) => text is null || !HasRefusedPart(text) && !HasRefusedWord(text);

    private bool HasRefusedPart(string text) => _refused.Anywhere.Append(settings.RefusedWord)
        .Any(part => part != "" && text.Contains(part, StringComparison.OrdinalIgnoreCase));

    private bool HasRefusedWord(string text) =>
        Word().Matches(text).Any(word => _refused.AsWords.Contains(word.Value.ToLowerInvariant()));

    /// <summary>Names have digits and underscores where texts have spaces.</summary>
    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Word();
}
