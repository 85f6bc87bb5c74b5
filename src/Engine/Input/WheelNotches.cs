using System.Numerics;

namespace Engine.Input;

/// <summary>
/// Counts the wheel for what moves one by one, such as the videos of a feed. Each notch of a mouse's wheel counts. A touchpad sends small
/// parts of notches for as long as fingers slide over it: all of these together count as one.
/// </summary>
internal sealed class WheelNotches
{
    /// <summary>Seconds without a part that end a gesture; fingers that slide send one every hundredth.</summary>
    private const double PAUSE = 0.12;

    /// <summary>Fingers that only rest on the touchpad send less.</summary>
    private const float LEAST = 0.5f;

    /// <summary>Wheels can send parts too, but only whole ones of this size.</summary>
    private const float PARTS_OF_WHEEL = 120f;

    private Vector2 _turned;
    private double _turnedAt = double.NegativeInfinity;
    private bool _isInParts;
    private bool _hasCounted;

    /// <summary>Fingers slide over a touchpad, as far as what was counted last tells.</summary>
    public bool IsTouchpad { get; private set; }

    public Vector2 Count(Vector2 steps)
    {
        // What came during a slow frame is read only after it, and was no pause.
        var lastFrame = Time.UnscaledNow - Time.UnscaledDeltaTime;
        if (lastFrame - _turnedAt > PAUSE) (_turned, _isInParts, _hasCounted, IsTouchpad) = (Vector2.Zero, false, false, false);
        _turnedAt = Time.UnscaledNow;
        _turned += steps;
        _isInParts |= !float.IsInteger(steps.X) || !float.IsInteger(steps.Y);
        IsTouchpad |= !IsFromWheel(steps.X) || !IsFromWheel(steps.Y);

        var (x, y) = (Math.Abs(_turned.X), Math.Abs(_turned.Y));
        if (_isInParts && (_hasCounted || Math.Max(x, y) < LEAST)) return Vector2.Zero;

        _hasCounted = true;
        if (!_isInParts) return steps;
        return x > y ? new Vector2(Math.Sign(_turned.X), 0) : new Vector2(0, Math.Sign(_turned.Y));
    }

    private static bool IsFromWheel(float steps) => Math.Abs(steps * PARTS_OF_WHEEL - MathF.Round(steps * PARTS_OF_WHEEL)) < 0.01f;
}
