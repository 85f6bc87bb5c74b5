using System.Globalization;

namespace Engine.UI;

/// <summary>A line of letters from Start to End; what hangs over its edge, spaces and the line feed, counts from End to Next.</summary>
internal readonly record struct LineSpan(int Start, int End, int Next, float Width);

/// <summary>Breaks a text into lines that are no wider than the room, between words where possible.</summary>
internal static class LineBreaker
{
    /// <summary>A space without width: lines may break there.</summary>
    public const char ZERO_WIDTH_SPACE = '\u200B';

    /// <summary>Invisible, unless a long word is broken there.</summary>
    public const char SOFT_HYPHEN = '\u00AD';

    private const char EN_DASH = '\u2013';
    private const char EM_DASH = '\u2014';

    public static List<LineSpan> Break(ShapedText shaped, float room)
    {
        var lines = new List<LineSpan>();
        var text = shaped.Text;
        var start = 0;
        while (true)
        {
            var line = NextLine(shaped, start, room);
            lines.Add(line);
            start = line.Next;
            if (start < text.Length) continue;
            if (text.Length > 0 && text[^1] == '\n' && line.End < text.Length)
                lines.Add(new LineSpan(text.Length, text.Length, text.Length, 0));
            return lines;
        }
    }

    /// <summary>The length of the letter that begins here, with all its marks and joined parts.</summary>
    public static int LetterLength(string text, int index) =>
        text[index] < 0x80 && (index + 1 >= text.Length || text[index + 1] < 0x80)
            ? 1
            : StringInfo.GetNextTextElementLength(text.AsSpan(index));

    /// <summary>Tells whether a line that breaks here shows a hyphen.</summary>
    public static bool IsSoftHyphen(string text, int next) =>
        next > 0 && next < text.Length && text[next - 1] == SOFT_HYPHEN && !char.IsWhiteSpace(text[next]);

    private static LineSpan NextLine(ShapedText shaped, int start, float room)
    {
        var text = shaped.Text;
        var styles = new StyleCursor(shaped.Markup.Styles, start);
        room -= styles.At(start).Indent;
        var width = 0f;
        var inkWidth = 0f;
        var inkEnd = start;
        var fallback = (End: -1, Next: -1, Width: 0f);
        for (var i = start; i < text.Length;)
        {
            if (text[i] == '\n') return new LineSpan(start, i, i + 1, inkWidth);

            var length = LetterLength(text, i);
            var advance = shaped.WidthOf(i, i + length);
            var isSpace = text[i] is ' ' or ZERO_WIDTH_SPACE;
            if (!isSpace && width + advance > room + 0.01f && i > start)
            {
                return fallback.Next > start
                    ? new LineSpan(start, fallback.End, fallback.Next, fallback.Width)
                    : new LineSpan(start, i, i, inkWidth);
            }

            width += advance;
            i += length;
            if (!isSpace) (inkWidth, inkEnd) = (width, i);
            if (i >= text.Length || styles.At(i) is not { KeepsTogether: false } style) continue;

            if (IsSoftHyphen(text, i))
            {
                var hyphenated = width + shaped.WidthOfEnding(TextLayout.HYPHEN, style.Size);
                if (hyphenated <= room + 0.01f) fallback = (i, i, hyphenated);
            }
            else if (CanBreakAfter(text, i, length))
            {
                fallback = (inkEnd, i, inkWidth);
            }
        }

        return new LineSpan(start, text.Length, text.Length, width);
    }

    private static bool CanBreakAfter(string text, int next, int letterLength)
    {
        var (last, following) = (text[next - letterLength], text[next]);
        if (following is ' ' or ZERO_WIDTH_SPACE) return false;
        if (last == ' ' && IsSpacedEnding(following)) return false;
        if (last is ' ' or ZERO_WIDTH_SPACE or EN_DASH or EM_DASH) return true;
        if (last == '-') return char.IsLetter(following);
        return (IsIdeographic(last) || IsIdeographic(following)) && !IsClosing(following);
    }

    /// <summary>French puts a space before these.</summary>
    private static bool IsSpacedEnding(char letter) => letter is '?' or '!' or ':' or ';' or '\u00BB';

    /// <summary>Scripts and emoji that are written without spaces.</summary>
    private static bool IsIdeographic(char letter) =>
        letter is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF' or >= '\uD83C' and <= '\uD83E';

    private static bool IsClosing(char letter) =>
        letter is '!' or '?' or '.' or ',' or ':' or ';' or ')'
            or '\u3001' or '\u3002' or '\uFF0C' or '\uFF01' or '\uFF1F' or '\u300D' or '\uFF09';

    /// <summary>Finds the style of positions that only move forwards.</summary>
    private struct StyleCursor(List<StyleSpan> styles, int start)
    {
        private int _index = IndexAt(styles, start);

        public TextStyle At(int position)
        {
            while (_index + 1 < styles.Count && styles[_index + 1].Start <= position) _index++;
            return styles[_index].Style;
        }

        private static int IndexAt(List<StyleSpan> styles, int position)
        {
            var (low, high) = (0, styles.Count - 1);
            while (low < high)
            {
                var middle = (low + high + 1) / 2;
                if (styles[middle].Start <= position) low = middle;
                else high = middle - 1;
            }

            return low;
        }
    }
}
