using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Where a caret stands: from the left and from the upper edge of the label.</summary>
internal readonly record struct CaretPlace(float X, float Top, float Bottom);

/// <summary>Leads from places in an edited text to points on its label, and back.</summary>
internal readonly struct CaretMap
{
    private readonly TextLayout? _layout;

    private CaretMap(TextLayout? layout) => _layout = layout;

    public static CaretMap Find(Label label) => new(label.Layout);

    public CaretPlace PlaceOf(int index)
    {
        if (_layout is null) return default;

        var letters = _layout.Letters;
        var at = FirstAt(index);
        if (at < letters.Count) return Beside(letters[at], isBefore: true);

        var last = _layout.Lines[^1];
        if (letters.Count > 0 && letters[^1].Line == _layout.Lines.Count - 1) return Beside(letters[^1], isBefore: false);
        return new CaretPlace(last.X, last.Top, last.Bottom);
    }

    /// <param name="point">From the upper left corner of the label, y up.</param>
    public int IndexAt(Vector2 point)
    {
        if (_layout is null) return 0;

        var lines = _layout.Lines;
        var line = 0;
        while (line + 1 < lines.Count && -point.Y > lines[line].Bottom) line++;
        return IndexInLine(line, point.X);
    }

    /// <summary>The place some lines below another one, or above it, that is nearest to a column.</summary>
    public int IndexInLine(int index, int lines, float column)
    {
        if (_layout is null) return 0;

        var line = LineOf(index) + lines;
        if (line < 0) return 0;
        return line >= _layout.Lines.Count ? End : IndexInLine(line, column);
    }

    /// <summary>Whether the paragraph of a place is read from right to left, as it shows.</summary>
    public bool IsRightToLeft(int index) =>
        _layout is not null && Bidi.IsRightToLeftAt(_layout.Markup.Text, _layout.Lines[LineOf(index)].Span.Start);

    public int LineStart(int index)
    {
        if (_layout is null) return 0;

        var first = _layout.Lines[LineOf(index)].Span.Start;
        return _layout.Markup.SourceIndexOf(first);
    }

    public int LineEnd(int index)
    {
        if (_layout is null) return 0;

        var line = LineOf(index);
        return line == _layout.Lines.Count - 1 ? End : _layout.Markup.SourceIndexOf(Math.Max(_layout.Lines[line].Span.Next - 1, 0));
    }

    /// <summary>The rectangles that cover a stretch of text, one for each line and reading direction.</summary>
    public List<SKRect> AreasOf(int start, int end)
    {
        var areas = new List<SKRect>();
        if (_layout is null) return areas;

        for (var i = FirstAt(start); i < _layout.Letters.Count; i++)
        {
            var letter = _layout.Letters[i];
            if (_layout.Markup.SourceIndexOf(letter.Index) >= end) break;

            var line = _layout.Lines[letter.Line];
            var area = new SKRect(letter.Left, line.Top, Math.Max(letter.Right, letter.Left + 8), line.Bottom);
            if (areas.Count > 0 && areas[^1].Top == area.Top && areas[^1].Right >= area.Left - 0.5f && areas[^1].Left <= area.Right + 0.5f)
                areas[^1] = SKRect.Union(areas[^1], area);
            else areas.Add(area);
        }

        return areas;
    }

    private int End => _layout!.Markup.SourceIndexOf(_layout.Markup.Text.Length);

    private int FirstAt(int index)
    {
        var letters = _layout!.Letters;
        var (low, high) = (0, letters.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_layout.Markup.SourceIndexOf(letters[middle].Index) < index) low = middle + 1;
            else high = middle;
        }

        return low;
    }

    private int LineOf(int index)
    {
        var letters = _layout!.Letters;
        var at = FirstAt(index);
        return at < letters.Count ? letters[at].Line : _layout.Lines.Count - 1;
    }

    private CaretPlace Beside(PlacedLetter letter, bool isBefore)
    {
        var line = _layout!.Lines[letter.Line];
        return new CaretPlace(isBefore == letter.IsRightToLeft ? letter.Right : letter.Left, line.Top, line.Bottom);
    }

    private int IndexInLine(int line, float x)
    {
        var layout = _layout!;
        var (best, distance) = (layout.Markup.SourceIndexOf(layout.Lines[line].Span.Start), float.MaxValue);
        for (var i = 0; i < layout.Letters.Count; i++)
        {
            var letter = layout.Letters[i];
            if (letter.Line != line) continue;

            var before = Beside(letter, isBefore: true).X;
            if (Math.Abs(before - x) < distance) (best, distance) = (layout.Markup.SourceIndexOf(letter.Index), Math.Abs(before - x));

            // Behind the last letter of a wrapped line stands the first place of the next one.
            var isEndOfText = i == layout.Letters.Count - 1;
            var after = Beside(letter, isBefore: false).X;
            if (isEndOfText && layout.Markup.Text[letter.Index] != '\n' && Math.Abs(after - x) < distance)
                (best, distance) = (End, Math.Abs(after - x));
        }

        return best;
    }
}
