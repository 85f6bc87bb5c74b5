using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Where a text stands in its rectangle.</summary>
public enum TextAlignment
{
    TopLeft, Top, TopRight, TopJustified,
    Left, Center, Right, Justified,
    BottomLeft, Bottom, BottomRight, BottomJustified,
}

/// <summary>What happens to text that does not fit into its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>It is drawn beyond the edge.</summary>
    Show,

    /// <summary>The last line that fits ends with three dots.</summary>
    Ellipsis,

    /// <summary>Lines beyond the edge are left out.</summary>
    Truncate,

    /// <summary>As many lines as fit are shown at a time.</summary>
    Page,
}

internal readonly record struct TextPlacement(Vector2 Size, TextAlignment Alignment, TextOverflow Overflow, bool Wraps, int MaxLines,
    float LineHeight, int Page);

/// <summary>A line with its place, y counted downwards from the upper edge of the rectangle.</summary>
/// <param name="Ending">What stands behind it that the text doesn't have: a hyphen, or three dots where it was cut.</param>
internal readonly record struct PlacedLine(
    LineSpan Span, float X, float Top, float Baseline, float Bottom, int Page, string Ending, float SpaceWidening)
{
    public bool IsCut => Ending == TextLayout.ELLIPSIS;
}

/// <summary>A letter with its place: x from the left edge, y from the upper edge of the rectangle downwards.</summary>
internal readonly record struct PlacedLetter(int Index, int Length, int Line, float Left, float Right, bool IsRightToLeft);

/// <summary>The part of a run that lies in one line, or the ending of a line.</summary>
internal readonly record struct LinePiece(TextRun Run, int Start, int End, float X)
{
    public static LinePiece EndingAt(float x) => new(default, -1, -1, x);

    public bool IsEnding => Start < 0;
}

/// <summary>A text broken into lines and put into its rectangle.</summary>
internal sealed class TextLayout
{
    internal const string ELLIPSIS = "\u2026";
    internal const string HYPHEN = "-";

    /// <summary>Left, middle, right and justified, at the top, in the middle and at the bottom.</summary>
    private const int ALIGNMENTS_IN_A_ROW = 4;

    private readonly TextPlacement _frame;
    private readonly List<PlacedLine> _lines = [];
    private PlacedLetter[]? _letters;

    public TextLayout(ShapedText shaped, TextPlacement frame)
    {
        (Shaped, _frame) = (shaped, frame);
        Place(LineBreaker.Break(shaped, frame.Wraps ? Math.Max(frame.Size.X, 1) : float.PositiveInfinity));
    }

    public ShapedText Shaped { get; }

    public IReadOnlyList<PlacedLine> Lines => _lines;

    public Markup Markup => Shaped.Markup;

    public int PageCount { get; private set; } = 1;

    /// <summary>The room that the lines take.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>True when not all of the text is shown.</summary>
    public bool IsCut { get; private set; }

    /// <summary>All shown letters in the order of the text.</summary>
    public IReadOnlyList<PlacedLetter> Letters => _letters ??= PlaceLetters();

    /// <summary>The room that a text takes when no line is wider than the given width.</summary>
    public static Vector2 Measure(ShapedText shaped, float width, float lineHeight, int maxLines = 0)
    {
        var lines = LineBreaker.Break(shaped, width);
        var size = Vector2.Zero;
        for (var i = 0; i < lines.Count && (maxLines == 0 || i < maxLines); i++)
        {
            size.X = Math.Max(size.X, lines[i].Width);
            size.Y += MeasureLine(shaped, lines[i], lineHeight).Height;
        }

        return size;
    }

    /// <summary>False for lines of other pages.</summary>
    internal bool IsShown(PlacedLine line) => _frame.Overflow != TextOverflow.Page || line.Page == _frame.Page;

    private static (float Ascent, float Height) MeasureLine(ShapedText shaped, LineSpan line, float lineHeight)
    {
        var styles = shaped.Markup.Styles;
        var size = 0f;
        for (var i = styles.Count - 1; i >= 0; i--)
        {
            if (styles[i].Start >= line.End && !(line.Start == line.End && styles[i].Start <= line.Start) && i > 0) continue;

            size = Math.Max(size, styles[i].Style.Size);
            if (styles[i].Start <= line.Start) break;
        }

        var face = shaped.MainFace;
        var height = size * lineHeight;
        return ((height - size * (face.Ascender + face.Descender)) / 2f + size * face.Ascender, height);
    }

    private void Place(List<LineSpan> spans)
    {
        var room = _frame.Size;
        var isLimited = _frame.Overflow is TextOverflow.Ellipsis or TextOverflow.Truncate;
        var y = 0f;
        var page = 0;
        for (var i = 0; i < spans.Count; i++)
        {
            var (ascent, height) = MeasureLine(Shaped, spans[i], _frame.LineHeight);
            var isBeyond = i > 0 && y + height > room.Y + 1f;
            if ((isLimited && isBeyond) || (_frame.MaxLines > 0 && i >= _frame.MaxLines))
            {
                IsCut = true;
                if (_frame.Overflow == TextOverflow.Ellipsis) _lines[^1] = Shorten(_lines[^1]);
                break;
            }

            if (_frame.Overflow == TextOverflow.Page && isBeyond && _lines.Count > 0 && _lines[^1].Page == page) (y, page) = (0, page + 1);
            var line = new PlacedLine(spans[i], 0, y, y + ascent, y + height, page, EndingOf(spans[i]), 0);
            if (_frame.Overflow == TextOverflow.Ellipsis && spans[i].Width > room.X + 0.5f)
            {
                IsCut = true;
                line = Shorten(line);
            }

            _lines.Add(line);
            y += height;
            Size = new Vector2(Math.Max(Size.X, line.Span.Width), Math.Max(Size.Y, y));
        }

        PageCount = page + 1;
        Align();
    }

    private void Align()
    {
        var (row, column) = Math.DivRem((int)_frame.Alignment, ALIGNMENTS_IN_A_ROW);
        var isJustified = column == ALIGNMENTS_IN_A_ROW - 1;
        for (var i = 0; i < _lines.Count; i++)
        {
            var line = _lines[i];
            var height = _frame.Overflow == TextOverflow.Page ? _lines.FindLast(other => other.Page == line.Page).Bottom : Size.Y;
            var down = (_frame.Size.Y - height) * (row / 2f);
            var indent = StyleAt(line.Span.Start).Indent;
            var rest = _frame.Size.X - line.Span.Width - indent;
            var isLast = line.Span.Next >= Shaped.Text.Length || Shaped.Text[Math.Max(line.Span.Next - 1, 0)] == '\n';
            _lines[i] = line with
            {
                X = indent + (isJustified ? 0 : rest * column / 2f),
                Top = line.Top + down, Baseline = line.Baseline + down, Bottom = line.Bottom + down,
                SpaceWidening = isJustified && !isLast && rest > 0
                    ? rest / Math.Max(Shaped.Text.AsSpan(line.Span.Start, line.Span.End - line.Span.Start).Count(' '), 1)
                    : 0,
            };
        }
    }

    /// <summary>Cuts a line so far that three dots fit behind it.</summary>
    private PlacedLine Shorten(PlacedLine line)
    {
        var dots = WidthOfEnding(line.Span, ELLIPSIS);
        var room = _frame.Size.X - dots;
        var (width, end) = (0f, line.Span.Start);
        while (end < line.Span.End)
        {
            var length = LineBreaker.LetterLength(Shaped.Text, end);
            var advance = Shaped.WidthOf(end, end + length);
            if (width + advance > room) break;

            width += advance;
            end += length;
        }

        while (end > line.Span.Start && Shaped.Text[end - 1] == ' ') width -= Shaped.Advances[--end];
        return line with { Span = line.Span with { End = end, Width = width + dots }, Ending = ELLIPSIS };
    }

    private string EndingOf(LineSpan line) =>
        line.End == line.Next && LineBreaker.IsSoftHyphen(Shaped.Text, line.End) ? HYPHEN : "";

    private float WidthOfEnding(LineSpan line, string ending) => Shaped.WidthOfEnding(ending, StyleAt(line.Start).Size);

    internal TextStyle StyleAt(int index) => Shaped.Markup.Styles.FindLast(span => span.Start <= index).Style;

    /// <summary>The runs of a line from left to right, each with the part that lies in the line.</summary>
    internal List<LinePiece> PiecesOf(PlacedLine line)
    {
        var pieces = new List<LinePiece>();
        var runs = Shaped.Runs;
        for (var i = FirstRunOf(line.Span.Start); i < runs.Length && runs[i].Start < line.Span.End; i++)
        {
            var (start, end) = (Math.Max(runs[i].Start, line.Span.Start), Math.Min(runs[i].End, line.Span.End));
            if (end > start) pieces.Add(new LinePiece(runs[i], start, end, 0));
        }

        SortVisually(pieces);
        var x = line.X;
        var isRightToLeft = pieces.Count > 0 && pieces[0].Run.IsRightToLeft && pieces[^1].Run.IsRightToLeft;
        if (line.Ending != "" && isRightToLeft) x += WidthOfEnding(line.Span, line.Ending);
        foreach (ref var piece in CollectionsMarshal.AsSpan(pieces))
        {
            piece = piece with { X = x };
            for (var i = piece.Start; i < piece.End; i++) x += AdvanceOf(i, line.SpaceWidening);
        }

        if (line.Ending != "") pieces.Add(LinePiece.EndingAt(isRightToLeft ? line.X : x));
        return pieces;
    }

    private float AdvanceOf(int index, float spaceWidening) => Shaped.Advances[index] + (Shaped.Text[index] == ' ' ? spaceWidening : 0);

    private int FirstRunOf(int index)
    {
        var runs = Shaped.Runs;
        var (low, high) = (0, runs.Length);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (runs[middle].End <= index) low = middle + 1;
            else high = middle;
        }

        return low;
    }

    /// <summary>Turns round whatever is read from right to left, the innermost levels first.</summary>
    private static void SortVisually(List<LinePiece> pieces)
    {
        var highest = 0;
        foreach (var piece in pieces) highest = Math.Max(highest, piece.Run.Level);
        for (var level = highest; level > 0; level--)
        {
            for (var start = 0; start < pieces.Count; start++)
            {
                if (pieces[start].Run.Level < level) continue;

                var end = start;
                while (end < pieces.Count && pieces[end].Run.Level >= level) end++;
                pieces.Reverse(start, end - start);
                start = end;
            }
        }
    }

    private PlacedLetter[] PlaceLetters()
    {
        var letters = new List<PlacedLetter>(Shaped.Text.Length);
        for (var i = 0; i < _lines.Count; i++)
        {
            var first = letters.Count;
            foreach (var piece in PiecesOf(_lines[i]))
            {
                if (!piece.IsEnding) PlaceLetters(letters, piece, i);
            }

            // Spaces at the end of a line hang over its edge, the line feed has no width.
            var line = _lines[i];
            var x = line.X + line.Span.Width;
            for (var hanging = line.Span.End; hanging < line.Span.Next && !line.IsCut; hanging++)
            {
                letters.Add(new PlacedLetter(hanging, 1, i, x, x += Shaped.Advances[hanging], false));
            }

            letters.Sort(first, letters.Count - first, Comparer<PlacedLetter>.Create(static (a, b) => a.Index.CompareTo(b.Index)));
        }

        return [.. letters];
    }

    private void PlaceLetters(List<PlacedLetter> letters, LinePiece piece, int line)
    {
        var widening = _lines[line].SpaceWidening;
        var end = piece.X;
        for (var i = piece.Start; i < piece.End; i++) end += AdvanceOf(i, widening);
        var x = piece.Run.IsRightToLeft ? end : piece.X;
        for (var i = piece.Start; i < piece.End;)
        {
            // A glyph that stands for several letters is shared out among them.
            var clusterEnd = i + 1;
            while (clusterEnd < piece.End && Shaped.Advances[clusterEnd] == 0) clusterEnd++;
            var count = 0;
            for (var each = i; each < clusterEnd; each += LineBreaker.LetterLength(Shaped.Text, each)) count++;

            var width = AdvanceOf(i, widening) / count;
            while (i < clusterEnd)
            {
                var length = Math.Min(LineBreaker.LetterLength(Shaped.Text, i), piece.End - i);
                letters.Add(piece.Run.IsRightToLeft
                    ? new PlacedLetter(i, length, line, x - width, x, true)
                    : new PlacedLetter(i, length, line, x, x + width, false));
                x += piece.Run.IsRightToLeft ? -width : width;
                i += length;
            }
        }
    }
}
