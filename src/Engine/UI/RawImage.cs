using System.Numerics;
using Engine.Windowing;
using SkiaSharp;

namespace Engine.UI;

public enum ScaleMode
{
    Stretch,

    /// <summary>Fills the rectangle and cuts off what is too wide or too high.</summary>
    Crop,

    /// <summary>Shows the whole picture, with room beside it.</summary>
    Fit,
}

/// <summary>Shows a texture as it is, such as a photo, a video or what a camera draws; nothing while there is none.</summary>
[Element("picture")]
[Downloadable]
public class RawImage : Picture
{
    /// <summary>How far the colours of a blurred texture run, as a part of its width.</summary>
    private const float BLUR = 0.08f;

    /// <summary>So few pixels hold all that blurring leaves. They are made once, so that each frame only stretches them.</summary>
    private const int BLURRED_WIDTH = 60;

    private Texture? _texture;
    private Rect _part = new(0, 0, 1, 1);
    private ScaleMode _scaleMode;
    private bool _isBlurred;

    [Optional]
    public Texture? Texture
    {
        get => _texture != null ? _texture : null;
        set
        {
            if (ReferenceEquals(_texture, value)) return;

            _texture = value;
            OnPictureReplaced();
        }
    }

    /// <summary>The part that is shown, in fractions of the texture from its lower left corner; beyond 0 to 1 it repeats.</summary>
    public Rect Part { get => _part; set => Change(ref _part, value); }

    [Optional]
    public ScaleMode ScaleMode { get => _scaleMode; set => Change(ref _scaleMode, value); }

    /// <summary>Leaves only the colours, as a calm ground for what lies on top.</summary>
    [Optional]
    public bool IsBlurred { get => _isBlurred; set => Change(ref _isBlurred, value); }

    protected override Texture? Shown => _texture;

    /// <summary>Which point of the texture shows at a point of the rectangle, which counts from its upper left corner.</summary>
    internal Vector2 ToTextureShare(Vector2 local)
    {
        var (size, part) = (((RectTransform)Transform).Size, new Vector2(_part.Width, _part.Height));
        var pixels = part * new Vector2(_texture!.Width, _texture.Height);
        var stretch = size / pixels;
        var shownSize = _scaleMode switch
        {
            ScaleMode.Crop => pixels * MathF.Max(stretch.X, stretch.Y),
            ScaleMode.Fit => pixels * MathF.Min(stretch.X, stretch.Y),
            _ => size,
        };
        var fromMiddle = (local - size / 2) / shownSize;
        return new Vector2(_part.X, _part.Y) + new Vector2(0.5f + fromMiddle.X, 0.5f - fromMiddle.Y) * part;
    }

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = ShownColor };
        if (ShownColor.A <= 0 || Texture is not { } texture) return;

        ClipCorners(canvas, size);
        var area = SKRect.Create(size.X, size.Y);
        if (ShownColor.WithAlpha(1) != Color.WHITE)
            paint.ColorFilter = SKColorFilter.CreateBlendMode(ShownColor.WithAlpha(1), SKBlendMode.Modulate);
        var source = SKRect.Create(
            _part.X * texture.Width, (1 - _part.YMax) * texture.Height, _part.Width * texture.Width, _part.Height * texture.Height);
        if (_isBlurred) DrawBlurred(canvas, texture, _scaleMode == ScaleMode.Crop ? source.AspectFit(area.Size) : source, area, paint);
        else if (_part.XMin < 0 || _part.YMin < 0 || _part.XMax > 1 || _part.YMax > 1) DrawRepeated(canvas, texture, source, area, paint);
        else if (_scaleMode == ScaleMode.Crop) DrawTexture(canvas, texture, source.AspectFit(area.Size), area, paint);
        else DrawTexture(canvas, texture, source, _scaleMode == ScaleMode.Fit ? area.AspectFit(source.Size) : area, paint);
    }

    private void DrawBlurred(SKCanvas canvas, Texture texture, SKRect source, SKRect area, SKPaint paint)
    {
        var small = new SKImageInfo(BLURRED_WIDTH, Math.Clamp((int)(BLURRED_WIDTH * area.Height / area.Width), 1, 4 * BLURRED_WIDTH));
        // A texture that lies on the graphics device can only be drawn there.
        using var surface = GameWindow.Current is { } window ? SKSurface.Create(window.GRContext, true, small) : SKSurface.Create(small);
        using var filter = SKImageFilter.CreateBlur(BLURRED_WIDTH * BLUR, BLURRED_WIDTH * BLUR, SKShaderTileMode.Clamp);
        using var soft = new SKPaint { ImageFilter = filter };
        DrawTexture(surface.Canvas, texture, source, small.Rect, soft);
        using var blurred = surface.Snapshot();
        canvas.DrawImage(blurred, area, new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
    }

    private static void DrawRepeated(SKCanvas canvas, Texture texture, SKRect source, SKRect area, SKPaint paint)
    {
        var matrix = SKMatrix.CreateTranslation(-source.Left, -source.Top)
            .PostConcat(SKMatrix.CreateScale(area.Width / source.Width, area.Height / source.Height));
        using var tiles = texture.Image.ToShader(
            SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, new SKSamplingOptions(SKFilterMode.Linear), matrix);
        paint.Shader = tiles;
        canvas.DrawRect(area, paint);
    }
}
