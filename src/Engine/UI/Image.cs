using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

public enum ImageType
{
    Simple,

    /// <summary>The edges of the sprite keep their size.</summary>
    Sliced,
    Tiled,
    Filled,
}

public enum FillMethod
{
    Horizontal,
    Vertical,
    Radial,
}

/// <summary>A rectangle in one colour, or a sprite: with round corners, an edge, a shadow, or filled only in part.</summary>
[Element("image")]
public class Image : Picture
{
    private Sprite? _sprite;
    private ImageType _type;
    private FillMethod _fillMethod;
    private float _fillAmount = 1f;
    private bool _preservesAspect;
    private float _pixelsPerUnitMultiplier = 1f;
    private float _borderWidth;
    private Color _borderColor = Color.CLEAR;
    private Shadow _shadow;
    private Color? _gradientColor;
    private float _gradientAngle = 90f;

    [Optional]
    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (ReferenceEquals(_sprite, value)) return;

            _sprite = value;
            OnPictureReplaced();
        }
    }

    [Optional]
    public ImageType Type { get => _type; set => Change(ref _type, value); }

    [Optional]
    public FillMethod FillMethod { get => _fillMethod; set => Change(ref _fillMethod, value); }

    /// <summary>How much is drawn of an image whose type is <see cref="ImageType.Filled"/>, from 0 to 1.</summary>
    [Optional]
    public float FillAmount { get => _fillAmount; set => Change(ref _fillAmount, Math.Clamp(value, 0f, 1f)); }

    [Optional]
    public bool PreservesAspect { get => _preservesAspect; set => Change(ref _preservesAspect, value); }

    /// <summary>Above 1 the edges of a sliced sprite get thinner.</summary>
    [Optional]
    public float PixelsPerUnitMultiplier { get => _pixelsPerUnitMultiplier; set => Change(ref _pixelsPerUnitMultiplier, Math.Max(value, 0.01f)); }

    /// <summary>Drawn inside the rectangle.</summary>
    [Optional]
    public float BorderWidth { get => _borderWidth; set => Change(ref _borderWidth, value); }

    [Optional]
    public Color BorderColor { get => _borderColor; set => Change(ref _borderColor, value); }

    [Optional]
    public Shadow Shadow { get => _shadow; set => Change(ref _shadow, value); }

    /// <summary>The colour into which the own one changes across the rectangle.</summary>
    [Optional]
    public Color? GradientColor { get => _gradientColor; set => Change(ref _gradientColor, value); }

    /// <summary>0 runs to the right, 90 downwards.</summary>
    [Optional]
    public float GradientAngle { get => _gradientAngle; set => Change(ref _gradientAngle, value); }

    /// <summary>Smallest alpha of the sprite at which a touch counts; 0 takes touches everywhere.</summary>
    [Optional]
    public float AlphaHitThreshold { get; set; }

    internal override float Overhang => _shadow.Reach;

    protected override Texture? Shown => _sprite?.Texture;

    private Texture? Texture => _sprite?.Texture is { IsDestroyed: false } texture ? texture : null;

    public override bool IsHit(Vector2 point)
    {
        if (AlphaHitThreshold <= 0 || Texture is not { IsReadable: true } texture) return true;

        var region = _sprite!.Region;
        var x = (int)Math.Clamp(region.X + point.X / Rect.Width * region.Width, 0, texture.Width - 1);
        var y = (int)Math.Clamp(region.YMax - point.Y / Rect.Height * region.Height, 0, texture.Height - 1);
        return texture.GetPixel(x, y).A >= AlphaHitThreshold * 255;
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        var area = SKRect.Create(size.X, size.Y);
        if (_type == ImageType.Filled) ClipFilled(canvas, area);
        if (_shadow.Color.A > 0) DrawShadow(canvas, area);

        using var paint = new SKPaint { IsAntialias = true, Color = ShownColor };
        if (ShownColor.A > 0 || _gradientColor is { A: > 0 })
        {
            if (Texture is { } texture) DrawSprite(canvas, texture, area, paint);
            else if (_sprite is null) DrawPlain(canvas, area, paint);
        }

        if (_borderWidth > 0 && _borderColor.A > 0) DrawBorder(canvas, area);
    }

    private void DrawPlain(SKCanvas canvas, SKRect area, SKPaint paint)
    {
        if (_gradientColor is { } second) (paint.Shader, paint.Color) = (CreateGradient(area, second), SKColors.Black);
        DrawShape(canvas, area, paint);
    }

    private void DrawShape(SKCanvas canvas, SKRect area, SKPaint paint)
    {
        if (Radius.IsZero)
        {
            canvas.DrawRect(area, paint);
            return;
        }

        using var shape = Radius.ToShape(area);
        canvas.DrawRoundRect(shape, paint);
    }

    private void DrawSprite(SKCanvas canvas, Texture texture, SKRect area, SKPaint paint)
    {
        var region = _sprite!.Region;
        var source = SKRect.Create(region.X, texture.Height - region.YMax, region.Width, region.Height);
        if (ShownColor.WithAlpha(1) != Color.WHITE)
            paint.ColorFilter = SKColorFilter.CreateBlendMode(ShownColor.WithAlpha(1), SKBlendMode.Modulate);

        canvas.Save();
        if (_preservesAspect) area = area.AspectFit(source.Size);
        if (!Radius.IsZero)
        {
            using var shape = Radius.ToShape(area);
            canvas.ClipRoundRect(shape, SKClipOperation.Intersect, true);
        }

        switch (_type)
        {
            case ImageType.Sliced when _sprite.Border != default:
                DrawSliced(canvas, texture, source, area, paint);
                break;
            case ImageType.Tiled:
                DrawTiled(canvas, texture, source, area, paint);
                break;
            default:
                DrawTexture(canvas, texture, source, area, paint);
                break;
        }

        canvas.Restore();
    }

    private void DrawSliced(SKCanvas canvas, Texture texture, SKRect source, SKRect area, SKPaint paint)
    {
        var border = _sprite!.Border;
        var scale = 1f / _pixelsPerUnitMultiplier;
        scale = Math.Min(scale, Math.Min(area.Width / Math.Max(border.Horizontal, 1), area.Height / Math.Max(border.Vertical, 1)));
        Span<float> fromX = [source.Left, source.Left + border.Left, source.Right - border.Right, source.Right];
        Span<float> fromY = [source.Top, source.Top + border.Top, source.Bottom - border.Bottom, source.Bottom];
        Span<float> toX = [area.Left, area.Left + border.Left * scale, area.Right - border.Right * scale, area.Right];
        Span<float> toY = [area.Top, area.Top + border.Top * scale, area.Bottom - border.Bottom * scale, area.Bottom];

        // Smooth edges would show as lines between the nine parts.
        paint.IsAntialias = false;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var from = new SKRect(fromX[column], fromY[row], fromX[column + 1], fromY[row + 1]);
                var to = new SKRect(toX[column], toY[row], toX[column + 1], toY[row + 1]);
                if (from.Width > 0 && from.Height > 0 && to.Width > 0 && to.Height > 0) DrawTexture(canvas, texture, from, to, paint);
            }
        }
    }

    private void DrawTiled(SKCanvas canvas, Texture texture, SKRect source, SKRect area, SKPaint paint)
    {
        var scale = 1f / _pixelsPerUnitMultiplier;
        using var part = texture.Image.Subset(SKRectI.Round(source));
        using var tiles = (part ?? texture.Image).ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat,
            new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateScale(scale, scale));
        paint.Shader = tiles;
        canvas.DrawRect(area, paint);
    }

    private void DrawShadow(SKCanvas canvas, SKRect area)
    {
        using var blur = _shadow.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, _shadow.Blur / 2f) : null;
        using var paint = new SKPaint { IsAntialias = true, Color = _shadow.Color.WithAlpha(_shadow.Color.A * ShownColor.A), MaskFilter = blur };
        area.Offset(_shadow.X, _shadow.Y);
        DrawShape(canvas, area, paint);
    }

    private void DrawBorder(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = _borderWidth,
            Color = _borderColor.WithAlpha(_borderColor.A * Tint.A),
        };
        area.Inflate(-_borderWidth / 2f, -_borderWidth / 2f);
        DrawShape(canvas, area, paint);
    }

    private SKShader CreateGradient(SKRect area, Color second)
    {
        var (sin, cos) = MathF.SinCos(_gradientAngle * MathF.PI / 180f);
        var reach = new SKPoint(cos * area.Width / 2f, sin * area.Height / 2f);
        var middle = new SKPoint(area.MidX, area.MidY);
        return SKShader.CreateLinearGradient(
            middle - reach, middle + reach, [ShownColor, second.WithAlpha(second.A * Tint.A)], SKShaderTileMode.Clamp);
    }

    private void ClipFilled(SKCanvas canvas, SKRect area)
    {
        if (_fillMethod == FillMethod.Radial)
        {
            if (_fillAmount >= 1f) return;

            ClipWedge(canvas, area);
            return;
        }

        if (_fillMethod == FillMethod.Horizontal) area.Right = area.Left + area.Width * _fillAmount;
        else area.Top = area.Bottom - area.Height * _fillAmount;
        canvas.ClipRect(area, SKClipOperation.Intersect, true);
    }

    /// <summary>Begins at the top and goes clockwise.</summary>
    private void ClipWedge(SKCanvas canvas, SKRect area)
    {
        var radius = MathF.Sqrt(area.Width * area.Width + area.Height * area.Height);
        var circle = SKRect.Create(area.MidX - radius, area.MidY - radius, radius * 2, radius * 2);
        using var wedge = new SKPathBuilder();
        wedge.MoveTo(area.MidX, area.MidY);
        wedge.ArcTo(circle, -90f, 360f * _fillAmount, false);
        wedge.Close();
        using var path = wedge.Detach();
        canvas.ClipPath(path, SKClipOperation.Intersect, true);
    }
}
