/*
 * Gives each character of a paragraph a level of 0, 1 or 2 in one pass from start to end.
 * FirstStrong sets the paragraph's direction, KindOf sorts characters by looking at their direct
 * neighbours as well, and FindLevels carries the direction of what came before, so that numbers
 * and neutral characters can take theirs from it. FindLevels treats its whole input as one
 * paragraph, whereas IsRightToLeftAt cuts out the paragraph itself at line feeds.
 */
using System.Globalization;

namespace Engine.UI;

/// <summary>
/// The reading direction of each letter of a paragraph, as levels: even ones run to the right, odd ones to the left.
/// Covers letters, numbers and what stands between them, not explicit embeddings.
/// </summary>
internal static class Bidi
{
    private enum Kind
    {
        Neutral,
        Left,
        Right,
        Number,
        Mark,
    }

    /// <summary>
    /// When this is false, FindLevels would give 0 throughout, since KindOf finds Right only by the
    /// same test.
    /// </summary>
    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var letter in text)
        {
            if (IsRightToLeft(letter)) return true;
        }

        return false;
    }

    /// <summary>Whether the paragraph around a place is read from right to left.</summary>
    public static bool IsRightToLeftAt(string text, int index)
    {
        // With no line feed before the place, -1 + 1 gives 0, the start of the text. A line feed
        // belongs to the paragraph that it ends.
        var start = text.AsSpan(0, index).LastIndexOf('\n') + 1;
        var rest = text.AsSpan(start);
        var length = rest.IndexOf('\n');
        return FirstStrong(length < 0 ? rest : rest[..length]) == Kind.Right;
    }

    /// <summary>
    /// Levels needs at least as much room as the text. With X for a Hebrew letter, "X 12 b" gets 1
    /// 1 2 2 1 2.
    /// </summary>
    public static void FindLevels(ReadOnlySpan<char> text, Span<byte> levels)
    {
        var paragraph = FirstStrong(text) == Kind.Right ? (byte)1 : (byte)0;
        var before = paragraph == 1 ? Kind.Right : Kind.Left;
        // Starts as the paragraph's direction, so a number ahead of all letters has one to follow.
        var lastStrong = before;
        var i = 0;
        while (i < text.Length)
        {
            var kind = KindOf(text, i);
            if (kind == Kind.Neutral)
            {
                var end = i + 1;
                while (end < text.Length && KindOf(text, end) is Kind.Neutral or Kind.Mark) end++;
                // The end of the text counts as a neighbour with the paragraph's direction.
                var after = end < text.Length ? DirectionOf(KindOf(text, end), lastStrong) : paragraph == 1 ? Kind.Right : Kind.Left;
                // Neutrals between two sides of one direction join them; between different ones
                // they fall back to the paragraph's level.
                levels[i..end].Fill(before == after ? LevelOf(before, paragraph) : paragraph);
                i = end;
                continue;
            }

            if (kind == Kind.Mark)
            {
                // A mark stays with its letter and changes neither direction that is carried on.
                levels[i] = i > 0 ? levels[i - 1] : paragraph;
                i++;
                continue;
            }

            if (kind is Kind.Left or Kind.Right) lastStrong = kind;
            before = DirectionOf(kind, lastStrong);
            // Digits run to the right even among letters that run to the left, hence 2 and not 1.
            levels[i] = kind == Kind.Number && before == Kind.Right ? (byte)2 : LevelOf(before, paragraph);
            i++;
        }
    }

    /// <summary>
    /// Left letters in a right-to-left paragraph need 2, the next even level above the paragraph's
    /// 1.
    /// </summary>
    private static byte LevelOf(Kind direction, byte paragraph) => direction == Kind.Right ? (byte)1 : paragraph == 1 ? (byte)2 : (byte)0;

    /// <summary>Numbers go with the letters before them.</summary>
    private static Kind DirectionOf(Kind kind, Kind lastStrong) => kind == Kind.Number ? lastStrong : kind;

    /// <summary>
    /// Numbers do not decide: "12 X", with X a Hebrew letter, is read from right to left.
    /// </summary>
    private static Kind FirstStrong(ReadOnlySpan<char> text)
    {
        for (var i = 0; i < text.Length; i++)
        {
            if (KindOf(text, i) is var kind and (Kind.Left or Kind.Right)) return kind;
        }

        return Kind.Left;
    }

    private static Kind KindOf(ReadOnlySpan<char> text, int index)
    {
        var letter = text[index];
        if (char.IsAsciiLetter(letter)) return Kind.Left;
        // Digits and marks must be tested before IsRightToLeft, whose range also holds Arabic
        // digits and the marks of Hebrew and Arabic.
        if (IsDigit(letter) || IsPartOfNumber(text, index)) return Kind.Number;
        if (char.IsSurrogate(letter)) return Kind.Neutral;

        var category = char.GetUnicodeCategory(letter);
        if (category is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark) return Kind.Mark;
        if (IsRightToLeft(letter)) return Kind.Right;
        // The categories up to OtherLetter are the letters, so spaces and punctuation end up
        // neutral.
        return category <= UnicodeCategory.OtherLetter ? Kind.Left : Kind.Neutral;
    }

    private static bool IsDigit(char letter) => char.IsAsciiDigit(letter) || letter is >= '\u0660' and <= '\u0669';

    /// <summary>As in "1,250", "12:30" and "50%".</summary>
    private static bool IsPartOfNumber(ReadOnlySpan<char> text, int index)
    {
        var isAfterDigit = index > 0 && IsDigit(text[index - 1]);
        var isBeforeDigit = index + 1 < text.Length && IsDigit(text[index + 1]);
        // A separator needs digits on both sides, a sign just one: the comma in "1, 2" is neutral,
        // the sign in "$5" part of the number.
        return text[index] switch
        {
            ',' or '.' or ':' or '/' => isAfterDigit && isBeforeDigit,
            '%' or '$' or '\u20AC' or '#' => isAfterDigit || isBeforeDigit,
            _ => false,
        };
    }

    /// <summary>
    /// U+200F is the invisible right-to-left mark, which can set a paragraph's direction without a
    /// visible letter.
    /// </summary>
    private static bool IsRightToLeft(char letter) =>
        letter is >= '\u0590' and <= '\u08FF' or '\u200F' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';
}
