using System.Numerics;

namespace Engine.UI;

/// <summary>Moves the text of a field behind the window through which one sees it.</summary>
public sealed class TextScrollArea
{
    /// <summary>Room between the caret and the edge of the window.</summary>
    private const float CARET_ROOM = 4f;

    private readonly Label _label;
    private Vector2 _shift;

    internal TextScrollArea(Label label) => _label = label;

    /// <summary>0 is left and below, 1 is right and above.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var range = Range;
            return new Vector2(range.X > 0 ? -_shift.X / range.X : 0, range.Y > 0 ? 1 + _shift.Y / range.Y : 1);
        }
        set => MoveTo(new Vector2(-value.X, value.Y - 1) * Range);
    }

    private Vector2 Range => Vector2.Max((_label.Layout?.Size ?? Vector2.Zero) - _label.Rect.Size, Vector2.Zero);

    /// <summary>Moves the text as little as needed to have the caret in view, and never past its own end.</summary>
    internal void Reveal(CaretPlace? caret)
    {
        var (room, range) = (_label.Rect.Size, Range);
        var shift = _shift;
        if (caret is { } place)
        {
            if (range.X > 0) shift.X = Math.Clamp(shift.X, -place.X, Math.Max(room.X - CARET_ROOM, 0) - place.X);
            if (range.Y > 0) shift.Y = Math.Clamp(shift.Y, -place.Top, Math.Max(room.Y - place.Bottom, -place.Top));
        }

        MoveTo(new Vector2(Math.Clamp(shift.X, -range.X - CARET_ROOM, 0), Math.Clamp(shift.Y, -range.Y, 0)));
    }

    private void MoveTo(Vector2 shift)
    {
        if (shift == _shift) return;

        _label.Rect.AnchoredPosition += new Vector2(shift.X - _shift.X, _shift.Y - shift.Y);
        _shift = shift;
    }
}
