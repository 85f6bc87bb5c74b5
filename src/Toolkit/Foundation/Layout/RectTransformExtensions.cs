/*
 * Extends rectangles with short ways to read and set size, margins, anchors and pivot, and with
 * conversions between local, normalized and world places. Sizes are either set as such or as a
 * size delta, which counts from the span between the anchors. The conversions to and from a
 * fraction need a parent that is a rectangle; without one they log an error and return zero, while
 * the methods that fit a rectangle to its parent throw. The overlap test builds on the world
 * bounds.
 */
using System.Numerics;

namespace Extensions;

/// <summary>Reads and sets single measures of a rectangle, and converts between places in it and in the world.</summary>
public static class RectTransformExtensions
{
    private const string NO_PARENT_ERROR =
        "Invalid parameters. Make sure both transforms are not null, and the second transform is a child of the first.";

    public static float GetWidth(this RectTransform trans) => trans.Width;

    public static float GetHeight(this RectTransform trans) => trans.Height;

    public static Vector2 GetSize(this RectTransform trans) => trans.Size;

    /// <summary>
    /// Zero stands for a missing rectangle only. A height of zero isn't caught: the float division
    /// then gives infinity, or NaN when the width is zero too.
    /// </summary>
    public static float GetAspectRatio(this RectTransform? trans) => trans != null ? trans.Width / trans.Height : 0;

    /// <summary>
    /// The delta is the size itself only where the anchors coincide; with anchors apart it is added
    /// to their span.
    /// </summary>
    public static void SetSizeDelta(this RectTransform trans, Vector2 newSize) => trans.SizeDelta = newSize;

    /// <summary>
    /// Keeps the height, and does nothing when the rectangle is null.
    /// </summary>
    public static void SetSizeX(this RectTransform? trans, float sizeX)
    {
        if (trans != null) trans.SetSize(trans.Size with { X = sizeX });
    }

    public static void SetSizeY(this RectTransform? trans, float sizeY)
    {
        if (trans != null) trans.SetSize(trans.Size with { Y = sizeY });
    }

    public static void SetSizeToFitParent(this RectTransform trans) => trans.SetSize(GetParentRect(trans).Size);

    /// <summary>
    /// Gives the parent's size only while the anchors coincide. With anchors from 0 to 1 in a
    /// parent 100 wide, the delta of 100 comes on top of the span of 100 and makes 200.
    /// </summary>
    public static void AdjustSizeDeltaToParentSize(this RectTransform trans) => trans.SizeDelta = GetParentRect(trans).Size;

    public static void SetAnchoredX(this RectTransform trans, float x) => trans.AnchoredPosition = trans.AnchoredPosition with { X = x };

    public static void SetAnchoredY(this RectTransform trans, float y) => trans.AnchoredPosition = trans.AnchoredPosition with { Y = y };

    public static float GetLeft(this RectTransform trans) => trans.OffsetMin.X;

    public static void SetLeft(this RectTransform trans, float left) => trans.OffsetMin = trans.OffsetMin with { X = left };

    public static float GetBottom(this RectTransform trans) => trans.OffsetMin.Y;

    public static void SetBottom(this RectTransform trans, float bottom) => trans.OffsetMin = trans.OffsetMin with { Y = bottom };

    /// <summary>
    /// The sign is turned so that a margin inside the anchor is positive: an offset of -20 reads as
    /// 20. The setter turns it back, and the top works likewise.
    /// </summary>
    public static float GetRight(this RectTransform trans) => -trans.OffsetMax.X;

    public static void SetRight(this RectTransform trans, float right) => trans.OffsetMax = trans.OffsetMax with { X = -right };

    public static float GetTop(this RectTransform trans) => -trans.OffsetMax.Y;

    public static void SetTop(this RectTransform trans, float top) => trans.OffsetMax = trans.OffsetMax with { Y = -top };

    /// <summary>
    /// Both anchors land on the same point, so the size no longer follows the parent's.
    /// </summary>
    public static void SetPivotAndAnchors(this RectTransform trans, Vector2 vec) => trans.SetPivotAndAnchors(vec, vec, vec);

    public static void SetPivotAndAnchors(this RectTransform trans, Vector2 pivot, Vector2 anchorMin, Vector2 anchorMax)
    {
        trans.Pivot = pivot;
        trans.AnchorMin = anchorMin;
        trans.AnchorMax = anchorMax;
    }

    /// <summary>
    /// With the anchors in the parent's corners, a delta of zero means exactly the parent's size,
    /// and it follows when the parent changes. Pivot and scale are overwritten as well.
    /// </summary>
    public static void FillParent(this RectTransform trans)
    {
        trans.SetPivotAndAnchors(new Vector2(0.5f), Vector2.Zero, Vector2.One);
        trans.SizeDelta = Vector2.Zero;
        trans.AnchoredPosition = Vector2.Zero;
        trans.LocalScale = Vector3.One;
    }

    /// <summary>Moves the destination to the centre of the source.</summary>
    public static void CopyPosition(this RectTransform destination, RectTransform source) =>
        destination.AnchoredPosition = source.AnchoredPosition + (new Vector2(0.5f) - source.Pivot) * source.Size;

    /// <summary>
    /// Copies from the first argument to the second, the other way round than the method above. The
    /// pivot isn't copied, so rectangles with different pivots end up in different places.
    /// </summary>
    public static void CopyProperties(this RectTransform source, RectTransform dest)
    {
        dest.AnchorMin = source.AnchorMin;
        dest.AnchorMax = source.AnchorMax;
        dest.AnchoredPosition = source.AnchoredPosition;
        dest.SizeDelta = source.SizeDelta;
    }

    public static void ChangePivotWithKeepingPosition(this RectTransform rectTransform, Vector2 pivot) =>
        rectTransform.SetPivotInPlace(pivot);

    /// <summary>
    /// Works the size out from delta and anchors: a delta of -20 with anchors from 0 to 1 in a
    /// parent 200 wide gives 180. Without a rectangle as parent, the delta alone counts.
    /// </summary>
    public static float GetSizeWithCurrentAnchors(this RectTransform trans, Axis axis)
    {
        var parentSize = trans.Parent is RectTransform parent ? parent.Size : Vector2.Zero;
        var size = trans.SizeDelta + parentSize * (trans.AnchorMax - trans.AnchorMin);
        return axis switch
        {
            Axis.Horizontal => size.X,
            Axis.Vertical => size.Y,
            _ => throw new ArgumentOutOfRangeException(nameof(axis), axis, null),
        };
    }

    /// <summary>The place in the world of a point that is given as a fraction of the rectangle.</summary>
    public static Vector3 GetWorldPositionFromNormalized(this RectTransform rt, Vector2 normalizedPos) =>
        rt.TransformPoint(new Vector3(rt.Size * (normalizedPos - rt.Pivot), 0));

    /// <summary>Where the target lies in its parent: (0, 0) at the lower left corner, (1, 1) at the upper right one.</summary>
    public static Vector2 GetNormalizedLocalPosition(this RectTransform? target)
    {
        if (FindParentRect(target) is not { } parent) return Vector2.Zero;

        // The target's position is converted, not its centre. In a parent that reaches from -50 to
        // 50, a local x of 25 gives 0.75; places outside the parent are clamped to its edge.
        var local = parent.InverseTransformPoint(target!.Position);
        var rect = parent.Rect;
        return new Vector2(Fraction(local.X, rect.XMin, rect.XMax), Fraction(local.Y, rect.YMin, rect.YMax));
    }

    /// <summary>The point in the parent's own space that lies at this fraction of the parent.</summary>
    public static Vector2 GetLocalPositionFromNormalized(this RectTransform? target, Vector2 normalized)
    {
        if (FindParentRect(target) is not { } parent) return Vector2.Zero;

        // Fractions outside 0 to 1 are clamped first. With a lower left corner at (-100, -50) and
        // a size of (200, 100), the fraction (0.75, 0.5) gives (50, 0).
        return parent.Rect.Min + Vector2.Clamp(normalized, Vector2.Zero, Vector2.One) * parent.Size;
    }

    /// <summary>The upright box in the world around the rectangle.</summary>
    public static Bounds GetBounds(this RectTransform rectTransform)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rectTransform.GetWorldCorners(corners);
        return Bounds.Of(corners);
    }

    /// <summary>Whether the boxes around both rectangles meet; touching edges count.</summary>
    public static bool Overlaps(this RectTransform a, RectTransform b)
    {
        var (first, second) = (a.GetBounds(), b.GetBounds());
        // The box that both share. Where they are apart on an axis, its lower end exceeds its
        // upper one: 0 to 10 and 12 to 20 give 12 and 10. The depth counts too, so rectangles on
        // different planes don't meet.
        var (min, max) = (Vector3.Max(first.Min, second.Min), Vector3.Min(first.Max, second.Max));
        return min.X <= max.X && min.Y <= max.Y && min.Z <= max.Z;
    }

    /// <summary>
    /// Starts from the centre of the local rectangle, so the pivot doesn't matter.
    /// </summary>
    public static Vector3 GetWorldCenterPosition(this RectTransform rectTransform) =>
        rectTransform.TransformPoint(new Vector3(rectTransform.Rect.Center, 0));

    /// <summary>
    /// Only for rectangles whose parent is known to be one: another kind of parent fails the cast,
    /// and a missing one fails when its size is read.
    /// </summary>
    private static RectTransform GetParentRect(RectTransform trans) => (RectTransform)trans.Parent!;

    private static RectTransform? FindParentRect(RectTransform? target)
    {
        if (target != null && target.Parent is RectTransform parent) return parent;

        Log.Error(NO_PARENT_ERROR);
        return null;
    }

    /// <summary>
    /// A parent without extent gives 0 instead of a division by zero.
    /// </summary>
    private static float Fraction(float value, float min, float max) =>
        min == max ? 0 : Math.Clamp((value - min) / (max - min), 0, 1);
}
