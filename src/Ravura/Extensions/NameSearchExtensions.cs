using System.Text.RegularExpressions;

namespace Extensions;

public static class NameSearchExtensions
{
    /// <summary>What is looked for when this was typed: "@robin " means robin.</summary>
    public static string ToSearchedName(this string? typed) => typed?.Trim().TrimStart('@', '#') ?? "";

    public static bool HasPart(this string? name, string? typed) =>
        name?.Contains(typed.ToSearchedName(), StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>Finds what was typed at the beginning of a word.</summary>
    public static Regex ToWordStart(this string typed) =>
        new($@"\b(?=\w){Regex.Escape(typed.Trim())}", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);

    /// <summary>The very name first, then those that begin with what was typed; otherwise the order stays.</summary>
    public static IEnumerable<T> OrderByCloseness<T>(this IEnumerable<T> found, string? typed, Func<T, string?> nameOf)
    {
        var wanted = typed.ToSearchedName();
        return found.OrderBy(item => nameOf(item) switch
        {
            { } name when name.Equals(wanted, StringComparison.OrdinalIgnoreCase) => 0,
            { } name when name.StartsWith(wanted, StringComparison.OrdinalIgnoreCase) => 1,
            _ => 2,
        });
    }
}
