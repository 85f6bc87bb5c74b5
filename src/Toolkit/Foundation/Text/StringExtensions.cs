/*
 * Changes the case of a first character and breaks text at given positions.
 */
using System.Text;

namespace Extensions;

public static class StringExtensions
{
    /// <summary>
    /// FirstChar runs before the slice, so null and empty input end in its exception; a single
    /// letter leaves an empty rest.
    /// </summary>
    public static string FirstCharToUpper(this string input) => char.ToUpper(FirstChar(input)) + input[1..];

    public static string FirstCharToLower(this string input) => char.ToLower(FirstChar(input)) + input[1..];

    /// <summary>Breaks the line before each of the positions, unless a line feed stands there already.</summary>
    public static string InsertNewLinesIfNotAdded(this string originalString, ICollection<int> indexes)
    {
        if (indexes.Count == 0) return originalString;

        var text = new StringBuilder(originalString);
        var inserted = 0;
        foreach (var index in indexes)
        {
            if (index >= originalString.Length || originalString[index] == '\n') continue;

            // Positions count in the original text, and each earlier break shifts them by one, so
            // they must come in ascending order.
            text.Insert(index + inserted, '\n');
            inserted++;
        }

        return text.ToString();
    }

    private static char FirstChar(string input) =>
        string.IsNullOrEmpty(input) ? throw new ArgumentNullException(nameof(input)) : input[0];
}
