using System.Numerics;

namespace Engine.UI;

/// <summary>A letter on the screen. Distances are measured in the space of the label.</summary>
/// <param name="SourceIndex">Its place in the text as it was set, tags included.</param>
/// <param name="Line">Counted from 0 over all pages.</param>
public readonly record struct LetterInfo(int SourceIndex, int Line, int Page, float Left, float Right, float Ascender, float Descender);

/// <param name="FirstLetter">Place in the label's letters.</param>
/// <param name="LastLetter">Place of the last one; one less than the first when the line is empty.</param>
public readonly record struct LineInfo(int FirstLetter, int LastLetter, int Page);

/// <param name="Id">What the tag names.</param>
/// <param name="Text">What the reader sees.</param>
/// <param name="FirstLetter">Place in the label's letters.</param>
/// <param name="LetterCount">An emoji counts once.</param>
public readonly record struct LinkInfo(string Id, string Text, int FirstLetter, int LetterCount);

/// <summary>Tells where the letters, lines and links of a laid out text are.</summary>
internal static class TextInfo
{
    public static LetterInfo[] LettersOf(TextLayout layout, Vector2 origin) =>
    [
        .. layout.Letters.Select(letter =>
        {
            var line = layout.Lines[letter.Line];
            return new LetterInfo(layout.Markup.SourceIndexOf(letter.Index), letter.Line, line.Page,
                origin.X + letter.Left, origin.X + letter.Right, origin.Y - line.Top, origin.Y - line.Bottom);
        }),
    ];

    public static LineInfo[] LinesOf(TextLayout layout)
    {
        var lines = new LineInfo[layout.Lines.Count];
        var letter = 0;
        for (var i = 0; i < lines.Length; i++)
        {
            var first = letter;
            while (letter < layout.Letters.Count && layout.Letters[letter].Line == i) letter++;
            lines[i] = new LineInfo(first, letter - 1, layout.Lines[i].Page);
        }

        return lines;
    }

    public static LinkInfo[] LinksOf(TextLayout layout) => [.. layout.Markup.Links.Select(link => Describe(layout, link))];

    /// <param name="layout">The text.</param>
    /// <param name="point">From its upper left corner, y up.</param>
    public static LinkInfo? FindLink(TextLayout layout, Vector2 point)
    {
        foreach (var letter in layout.Letters)
        {
            var line = layout.Lines[letter.Line];
            if (point.X < letter.Left || point.X > letter.Right || -point.Y < line.Top || -point.Y > line.Bottom) continue;

            foreach (var link in layout.Markup.Links)
            {
                if (letter.Index >= link.Start && letter.Index < link.Start + link.Length) return Describe(layout, link);
            }
        }

        return null;
    }

    private static LinkInfo Describe(TextLayout layout, LinkSpan link)
    {
        var (first, count) = (-1, 0);
        for (var i = 0; i < layout.Letters.Count; i++)
        {
            var index = layout.Letters[i].Index;
            if (index < link.Start || index >= link.Start + link.Length) continue;

            if (first < 0) first = i;
            count++;
        }

        return new LinkInfo(link.Id, layout.Markup.Text.Substring(link.Start, link.Length), first, count);
    }
}
