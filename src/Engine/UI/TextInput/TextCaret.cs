/*
 * Paints either the rounded areas of a selection or, when nothing is selected, a single caret bar.
 * Show hands over places and colours together and asks for a redraw, while IsShown switches only
 * the bar, so blinking needs no new places.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Draws the caret and the selection over a text.</summary>
internal sealed class TextCaret : Graphic
{
    private const float WIDTH = 4f;

    private CaretPlace _place;
    private List<SKRect> _selection = [];
    private Color _selectionColor;
    private bool _isShown;

    public bool IsShown { get => _isShown; set => Change(ref _isShown, value); }

    internal override float Overhang => 4000f;

    public void Show(CaretPlace place, List<SKRect> selection, Color caretColor, Color selectionColor)
    {
        (_place, _selection, _selectionColor, Color) = (place, selection, selectionColor, caretColor);
        Redraw();
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = _selectionColor };
        foreach (var area in _selection) canvas.DrawRoundRect(area, 4, 4, paint);
        // The selection is already painted by now, so it stays visible while the caret blinks off.
        if (!_isShown || _selection.Count > 0) return;

        paint.Color = Color;
        // For a line from 0 to 50 the inset is 4, which leaves a bar 42 high.
        var inset = (_place.Bottom - _place.Top) * 0.08f;
        canvas.DrawRoundRect(
            SKRect.Create(_place.X - WIDTH / 2, _place.Top + inset, WIDTH, _place.Bottom - _place.Top - 2 * inset), 2, 2, paint);
    }
}
