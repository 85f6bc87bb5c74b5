/*
 * Records a canvas, or one rectangle with what lies below it, into a picture in screen units. Draw
 * walks down the tree, a rectangle's graphic before its children, and hands on a visible area that
 * masks narrow, so that graphics outside it are skipped. Fades and masks open layers and clips on
 * the shared target, which Draw closes again by the save count it noted. Graphics leave their
 * matrix set, so whatever is given in screen units needs it reset first.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Puts the recorded drawings of a canvas together, the last sibling on top.</summary>
internal readonly struct CanvasPainter
{
    private static readonly SKRect SCREEN = new(0, 0, Screen.WIDTH, Screen.HEIGHT);

    private readonly SKCanvas _target;
    private readonly Canvas _canvas;

    private CanvasPainter(SKCanvas target, Canvas canvas) => (_target, _canvas) = (target, canvas);

    /// <summary>
    /// The caller owns the picture; Canvas keeps it until Redraw or OnDisabled disposes of it.
    /// </summary>
    public static SKPicture Record(Canvas canvas)
    {
        using var recorder = new SKPictureRecorder();
        new CanvasPainter(recorder.BeginRecording(SCREEN), canvas).Draw(canvas.Rect, SCREEN);
        return recorder.EndRecording();
    }

    /// <summary>Records only what belongs to one rectangle, at its place on the screen.</summary>
    public static SKPicture Record(RectTransform rect)
    {
        using var recorder = new SKPictureRecorder();
        // FindCanvas has to find a canvas here: Draw compares with it to tell a nested canvas from
        // the one being recorded.
        new CanvasPainter(recorder.BeginRecording(SCREEN), rect.FindCanvas()!).Draw(rect, SCREEN);
        return recorder.EndRecording();
    }

    /// <summary>From the space in which a graphic draws to the upright picture of the screen.</summary>
    public static Matrix3x2 DrawingMatrix(RectTransform rect)
    {
        // Graphics draw from their upper left corner with y down, while y points up in the world,
        // hence the changed signs. Unturned and unscaled at world 540, 960, with XMin -50 and YMax
        // 20, the corner lands at 490, 1920 - 980 = 940.
        var world = rect.LocalToWorld;
        var area = rect.Rect;
        var (x, y) = (area.XMin, area.YMax);
        return new Matrix3x2(
            world.M11, -world.M12,
            -world.M21, world.M22,
            world.M41 + x * world.M11 + y * world.M21, Screen.HEIGHT - (world.M42 + x * world.M12 + y * world.M22));
    }

    private void Draw(RectTransform rect, SKRect visible)
    {
        if (!rect.SceneObject.IsActive || rect.SceneObject.IsDying) return;

        if (rect.Canvas is { } canvas && canvas != _canvas)
        {
            // CanvasList draws root canvases in their own order; drawn here as well, they would
            // show twice.
            if (canvas.IsRoot) return;

            // The nested picture is already in screen units, and an earlier graphic's matrix would
            // displace it.
            _target.ResetMatrix();
            canvas.Draw(_target);
            return;
        }

        var alpha = rect.Group?.Alpha ?? 1f;
        if (alpha <= 0f) return;

        var saved = _target.SaveCount;
        if (alpha < 1f) StartFaded(rect, alpha);
        if (rect.Mask is { } mask) DrawMasked(rect, mask, visible);
        else
        {
            DrawGraphic(rect, visible);
            DrawChildren(rect, visible);
        }

        // Closes whatever fading and masking left open, also when DrawMasked returned early.
        _target.RestoreToCount(saved);
    }

    private void DrawMasked(RectTransform rect, Mask mask, SKRect visible)
    {
        var matrix = DrawingMatrix(rect);
        visible = SKRect.Intersect(visible, BoundsOf(matrix, rect.Size, 0));
        if (visible.IsEmpty) return;

        if (mask.IsPicture)
        {
            DrawThroughPicture(rect, visible);
            return;
        }

        // Drawn before the layer and the clip, so the mask's own graphic is neither cut nor faded.
        DrawGraphic(rect, visible);
        var isFading = mask.SideFades is not (0, 0);
        if (isFading)
        {
            _target.ResetMatrix();
            // Without this layer, FadeSides would also erase what already lies beneath the
            // children.
            _target.SaveLayer(visible, null);
        }

        Clip(matrix, rect.Size, mask.Radius);
        DrawChildren(rect, visible);
        if (isFading) FadeSides(matrix, rect.Size, mask.SideFades);
    }

    private void DrawChildren(RectTransform rect, SKRect visible)
    {
        var children = rect.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is RectTransform child) Draw(child, visible);
        }
    }

    private void DrawGraphic(RectTransform rect, SKRect visible)
    {
        if (rect.Graphic is not { } graphic) return;

        var matrix = DrawingMatrix(rect);
        // Bounds are tested first, so a graphic out of sight is not asked for its picture.
        if (!BoundsOf(matrix, rect.Size, graphic.Overhang).IntersectsWith(visible) || graphic.GetPicture() is not { } picture) return;

        _target.SetMatrix(ToSkia(matrix));
        _target.DrawPicture(picture);
    }

    private void Clip(Matrix3x2 matrix, Vector2 size, Corners radius)
    {
        // Stays open after the return, so that the clip holds for the children.
        _target.Save();
        _target.SetMatrix(ToSkia(matrix));
        if (radius.IsZero)
        {
            _target.ClipRect(SKRect.Create(size.X, size.Y), SKClipOperation.Intersect, true);
            return;
        }

        using var shape = radius.ToShape(SKRect.Create(size.X, size.Y));
        _target.ClipRoundRect(shape, SKClipOperation.Intersect, true);
    }

    private void FadeSides(Matrix3x2 matrix, Vector2 size, (float Left, float Right) fades)
    {
        // With a width of 400 and fades of 40 and 0, the stops are 0, 0.1, 1, 1: opacity rises
        // over the first 40 units and then holds to the right edge.
        using var shares = SKShader.CreateLinearGradient(
            SKPoint.Empty, new SKPoint(size.X, 0),
            [SKColors.Transparent, SKColors.Black, SKColors.Black, SKColors.Transparent],
            [0, fades.Left / size.X, 1 - fades.Right / size.X, 1],
            SKShaderTileMode.Clamp);
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn, Shader = shares };
        _target.SetMatrix(ToSkia(matrix));
        _target.DrawRect(0, 0, size.X, size.Y, cut);
    }

    private void DrawThroughPicture(RectTransform rect, SKRect visible)
    {
        _target.ResetMatrix();
        _target.SaveLayer(visible, null);
        DrawChildren(rect, visible);
        _target.ResetMatrix();
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        // Closing this layer multiplies the children's opacity by the graphic's; the second
        // Restore then lays the result on the target.
        _target.SaveLayer(visible, cut);
        DrawGraphic(rect, visible);
        _target.Restore();
        _target.Restore();
    }

    /// <summary>Fades the group as one picture, so that parts of it do not shine through each other.</summary>
    private void StartFaded(RectTransform rect, float alpha)
    {
        using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(alpha * 255)) };
        _target.ResetMatrix();
        _target.SaveLayer(UnionOf(rect), fade);
    }

    private static SKRect UnionOf(RectTransform rect)
    {
        var bounds = rect.Graphic is { } graphic ? BoundsOf(DrawingMatrix(rect), rect.Size, graphic.Overhang) : SKRect.Empty;
        foreach (var child in rect.Children)
        {
            if (child is not RectTransform inner || !inner.SceneObject.IsActive) continue;

            var inside = UnionOf(inner);
            // Empty areas are left out, because a union with one would stretch the bounds to the
            // origin.
            if (!inside.IsEmpty) bounds = bounds.IsEmpty ? inside : SKRect.Union(bounds, inside);
        }

        return bounds;
    }

    private static SKRect BoundsOf(Matrix3x2 matrix, Vector2 size, float overhang)
    {
        // All four corners are transformed, since in a turned rectangle any of them can be
        // outermost.
        var (low, high) = (new Vector2(-overhang), size + new Vector2(overhang));
        var a = Vector2.Transform(low, matrix);
        var b = Vector2.Transform(new Vector2(high.X, low.Y), matrix);
        var c = Vector2.Transform(high, matrix);
        var d = Vector2.Transform(new Vector2(low.X, high.Y), matrix);
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new SKRect(min.X, min.Y, max.X, max.Y);
    }

    private static SKMatrix ToSkia(Matrix3x2 matrix) =>
        new(matrix.M11, matrix.M21, matrix.M31, matrix.M12, matrix.M22, matrix.M32, 0, 0, 1);
}
