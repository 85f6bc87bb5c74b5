using System.Numerics;

namespace UIManaging.Common;

/// <summary>Gives a list room at its two ends, as fractions of another rectangle. X is the left or lower end, Y the other one.</summary>
public sealed class RecyclingScrollerScaler : Component
{
    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private RectTransform _scrollPaddingReference = null!;
    [Optional] private Vector2 _scrollPaddingAnchors;
    [Optional] private Vector2 _scrollPaddingOffset;

    protected override void OnCreated()
    {
        var length = _recyclingScroller.IsVertical ? _scrollPaddingReference.Height : _scrollPaddingReference.Width;
        var low = MathF.Floor(_scrollPaddingOffset.X + length * _scrollPaddingAnchors.X);
        var high = MathF.Floor(_scrollPaddingOffset.Y + length * (1 - _scrollPaddingAnchors.Y));
        var padding = _recyclingScroller.Padding;
        _recyclingScroller.Padding = _recyclingScroller.IsVertical
            ? padding with { Bottom = low, Top = high }
            : padding with { Left = low, Right = high };
    }
}
