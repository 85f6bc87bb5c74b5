/*
 * Holds the four layout values that decide a rectangle's place, so that the animators can hand
 * them over, tween them or write them as one. Outside code sets them only through the public
 * constructor.
 */
using System.Numerics;

namespace UI.UIAnimators;

/// <summary>Where a rectangle hangs in its parent.</summary>
public sealed class PositionSettings
{
    /// <summary>
    /// Leaves all four at zero unless the private setters are used.
    /// </summary>
    private PositionSettings() { }

    public PositionSettings(Vector2 anchoredPosition, Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot)
    {
        (AnchoredPosition, AnchorMin, AnchorMax, Pivot) = (anchoredPosition, anchorMin, anchorMax, pivot);
    }

    [Optional] public Vector2 AnchoredPosition { get; private set; }

    [Optional] public Vector2 AnchorMin { get; private set; }

    [Optional] public Vector2 AnchorMax { get; private set; }

    [Optional] public Vector2 Pivot { get; private set; }

    public override string ToString() =>
        $"anchoredPosition: {AnchoredPosition}, anchorMin: {AnchorMin}, anchorMax: {AnchorMax}, pivot: {Pivot}";
}
