using System.Numerics;

namespace Engine.UI;

/// <summary>A touch target under a point. Depth counts the graphics of its canvas from the lowest on.</summary>
public readonly record struct Hit(Graphic Graphic, int SortingOrder, int Depth)
{
    public SceneObject SceneObject => Graphic.SceneObject;
}

internal static class HitTest
{
    public static void Collect(Canvas canvas, Vector2 point, List<Hit> hits)
    {
        var first = hits.Count;
        CollectUpwards(canvas, point, hits);
        hits.Reverse(first, hits.Count - first);
    }

    /// <summary>The lowest comes first.</summary>
    public static void CollectUpwards(Canvas canvas, Vector2 point, List<Hit> hits)
    {
        var depth = 0;
        Visit(canvas.Rect, canvas, new Vector2(point.X, Screen.HEIGHT - point.Y), hits, ref depth, true);
    }

    private static void Visit(RectTransform rect, Canvas root, Vector2 point, List<Hit> hits, ref int depth, bool takesTouches)
    {
        if (!rect.SceneObject.IsActive || rect.SceneObject.IsDying) return;
        if (rect.Canvas is { } canvas && canvas != root && canvas.IsRoot) return;

        if (rect.Group is { BlocksTouches: false }) takesTouches = false;
        if (rect.Graphic is { } graphic)
        {
            depth++;
            if (takesTouches && graphic.IsTouchTarget && IsHit(rect, graphic, point)) hits.Add(new Hit(graphic, root.SortingOrder, depth));
            if (takesTouches && root.IsOnScreen && graphic is RawImage { Texture: RenderTexture } viewport)
                VisitShown(viewport, point, hits);
        }

        if (rect.Mask is not null && !IsInside(rect, point, default, out _)) return;

        foreach (var child in rect.Children)
        {
            if (child is RectTransform inner) Visit(inner, root, point, hits, ref depth, takesTouches);
        }
    }

    /// <summary>What lies over a camera's picture takes touches where the picture is shown.</summary>
    private static void VisitShown(RawImage viewport, Vector2 point, List<Hit> hits)
    {
        if (IsInside((RectTransform)viewport.Transform, point, default, out var local))
            CanvasList.Current.CollectHitsOn(viewport.Texture!, viewport.ToTextureShare(local), hits);
    }

    private static bool IsHit(RectTransform rect, Graphic graphic, Vector2 point) =>
        IsInside(rect, point, graphic.TouchMargin, out var local, graphic.IsGivingWay) && graphic.IsHit(local);

    private static bool IsInside(RectTransform rect, Vector2 point, Padding margin, out Vector2 local, bool ignoresOwnScale = false)
    {
        local = default;
        if (!Matrix3x2.Invert(CanvasPainter.DrawingMatrix(rect), out var inverse)) return false;

        local = Vector2.Transform(point, inverse);
        if (ignoresOwnScale)
        {
            var pivot = new Vector2(rect.Pivot.X, 1 - rect.Pivot.Y) * rect.Size;
            local = pivot + (local - pivot) * new Vector2(rect.LocalScale.X, rect.LocalScale.Y);
        }

        return local.X >= -margin.Left && local.Y >= -margin.Top && local.X < rect.Width + margin.Right
            && local.Y < rect.Height + margin.Bottom;
    }
}
