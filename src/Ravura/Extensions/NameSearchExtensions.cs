using System.Text;
using System.Text.RegularExpressions;

namespace Extensions;

public static class NameSearchExtensions
{
    /// <summary>
    /// As searches compare texts: capitals, accents and joined letters don't matter, so whoever types "ecole" finds "École", and
    /// "strasse" finds "Straße". Where a long word may be broken doesn't matter either.
    /// </summary>
    public static string Fold(this string text) =>
        (Ascii.IsValid(text) ? text : string.Concat(text.Select(ToPlainLetters))).ToUpperInvariant();

    /// <summary>What is looked for when this was typed: "@robin " means ROBIN.</summary>
    public static string ToSearchedName(this string? typed) => typed?.Trim().TrimStart('@', '#').Fold() ?? "";

    public static bool HasPart(this string? name, string? typed) =>
        name?.Fold().Contains(typed.ToSearchedName(), StringComparison.Ordinal) == true;

    /// <summary>Finds what was typed at the beginning of a word.</summary>
    public static Predicate<string> ToWordStart(this string typed)
    {
        var wordStart = new Regex($@"\b(?=\w){Regex.Escape(typed.Trim().Fold())}", RegexOptions.CultureInvariant);
        return name => wordStart.IsMatch(name.Fold());
    }

    /// <summary>The very name first, then those that begin with what was typed; otherwise the order stays.</summary>
    public static IEnumerable<T> OrderByCloseness<T>(this IEnumerable<T> found, string? typed, Func<T, string?> nameOf)
    {
        var wanted = typed.ToSearchedName();
        return found.OrderBy(item => nameOf(item)?.Fold() switch
        {
            { } name when name == wanted => 0,
            { } name when name.StartsWith(wanted, StringComparison.Ordinal) => 1,
            _ => 2,
        });
    }

    /// <summary>Only Latin letters have accents that one leaves out. Those of other scripts make another letter.</summary>
    private static string ToPlainLetters(char letter) => letter switch
    {
        '\u00AD' => "",
        'ß' or 'ẞ' => "ss",
        'œ' or 'Œ' => "oe",
        'æ' or 'Æ' => "ae",
        'ø' or 'Ø' => "o",
        'ł' or 'Ł' => "l",
        (>= '\u00C0' and <= '\u024F') or (>= '\u1E00' and <= '\u1EFF') => letter.ToString().Normalize(NormalizationForm.FormD)[..1],
        _ => letter.ToString(),
    };
}
