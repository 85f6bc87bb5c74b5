/*
 * Redraws a graphic when its texture raises Changed, by subscribing to the texture that a subclass
 * gives as Shown. The subscription lasts only while the component is enabled, and
 * OnPictureReplaced moves it to another texture. Subclasses use DrawTexture and ClipCorners for
 * the drawing itself.
 */
using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>A graphic that shows a texture, and draws it again whenever the texture changes.</summary>
public abstract class Picture : Graphic
{
    private Texture? _watched;
    private Corners _radius;

    [Optional]
    public Corners Radius { get => _radius; set => Change(ref _radius, value); }

    /// <summary>What is shown; a destroyed texture counts as none.</summary>
    protected abstract Texture? Shown { get; }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Watch(Shown);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Watch(null);
    }

    protected void OnPictureReplaced()
    {
        // While disabled nothing is watched; OnEnabled takes up whatever is shown by then.
        if (IsActiveAndEnabled) Watch(Shown);
        Redraw();
    }

    protected void DrawTexture(SKCanvas canvas, Texture texture, SKRect source, SKRect target, SKPaint paint)
    {
        var sampling = texture.HasMipmaps
            ? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
            : new SKSamplingOptions(SKFilterMode.Linear);
        canvas.DrawImage(texture.Image, source, target, sampling, paint);
    }

    protected void ClipCorners(SKCanvas canvas, Vector2 size)
    {
        if (_radius.IsZero) return;

        using var shape = _radius.ToShape(SKRect.Create(size.X, size.Y));
        // The clip stays on the canvas, so it must come before the drawing that it cuts.
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, true);
    }

    /// <summary>
    /// Holds one subscription at most: the former texture is let go before the next is taken, and
    /// null only lets go.
    /// </summary>
    private void Watch(Texture? texture)
    {
        if (ReferenceEquals(texture, _watched)) return;

        if (_watched is not null) _watched.Changed -= Redraw;
        _watched = texture;
        if (_watched is not null) _watched.Changed += Redraw;
    }
}
