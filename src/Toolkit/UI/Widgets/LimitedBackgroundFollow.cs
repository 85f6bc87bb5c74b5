/*
 * Keeps the distance to the scroller's container that was measured at the start, and after each
 * move pushes the background back inside the edges chosen in the limits.
 */
using System.Numerics;

namespace UIManaging.Common;

/// <summary>A background that moves with a list, but never past the chosen edges of its frame.</summary>
public sealed class LimitedBackgroundFollow : Component
{
    [Expected] private RecyclingScroller _followTarget = null!;

    /// <summary>The frame; the parent when left out.</summary>
    [Optional] private RectTransform? _followContainer;

    [Optional] private Limits _limits;

    private Vector3 _startOffset;

    [Flags]
    public enum Limits
    {
        Top = 1,
        Bottom = 2,
        Left = 4,
        Right = 8,
    }

    protected override void OnStarted()
    {
        // The pivot is changed before the offset is measured, because later positions refer to the
        // new pivot.
        SceneObject.Rect!.SetPivotInPlace(_followTarget.Container.Pivot);
        _startOffset = Transform.Position - _followTarget.Container.Position;
    }

    protected override void OnLateUpdate()
    {
        // Starts afresh from the container each frame, so earlier corrections do not add up.
        Transform.Position = _followTarget.Container.Position + _startOffset;
        var (own, frame) = (SceneObject.Rect!.GetWorldRect(), (_followContainer ?? (RectTransform)Transform.Parent!).GetWorldRect());
        // A left edge at -30 in a frame that begins at 0 overhangs by 30 and is pushed right by
        // 30; the right edge pushes the other way.
        var x = Overhang(Limits.Left, frame.XMin - own.XMin) - Overhang(Limits.Right, own.XMax - frame.XMax);
        var y = Overhang(Limits.Bottom, frame.YMin - own.YMin) - Overhang(Limits.Top, own.YMax - frame.YMax);
        Transform.Position += new Vector3(x, y, 0);
    }

    private float Overhang(Limits edge, float distance) => _limits.HasFlag(edge) ? Math.Max(distance, 0) : 0;
}
