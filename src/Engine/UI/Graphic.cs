using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Something visible on a rectangle. Its drawing is recorded once and reused until <see cref="Redraw"/>.</summary>
public abstract class Graphic : Component
{
    private SKPicture? _picture;
    private bool _isDrawn;
    private Color _color = Color.WHITE;
    private Color _tint = Color.WHITE;

    [Optional]
    public virtual Color Color { get => _color; set => Change(ref _color, value); }

    /// <summary>Takes touches; false lets them through to what lies below. Transparent ones take them too.</summary>
    [Optional]
    public bool IsTouchTarget { get; set; } = true;

    /// <summary>How far beyond the rectangle touches still count.</summary>
    [Optional]
    public Padding TouchMargin { get; set; }

    /// <summary>A button shrinks under the finger; at its edge the finger must not end up beside it.</summary>
    internal bool IsGivingWay { get; set; }

    /// <summary>Multiplied with the own colour: buttons darken their parts with it, fades run over it.</summary>
    public Color Tint { get => _tint; set => Change(ref _tint, value); }

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>How far the drawing reaches beyond the rectangle, as shadows do.</summary>
    internal virtual float Overhang => 0f;

    protected Color ShownColor => _color * _tint;

    /// <summary>Has the graphic drawn anew in the next frame.</summary>
    public void Redraw()
    {
        if (!_isDrawn) return;

        _isDrawn = false;
        Rect.FindCanvas()?.Redraw();
    }

    /// <summary>Its rectangle has another size. One that was too small or too far out to be drawn may come into view.</summary>
    internal void OnReshaped()
    {
        _isDrawn = false;
        Rect.FindCanvas()?.Redraw();
    }

    /// <summary>True when a touch at this place counts; the point is measured like the drawing.</summary>
    public virtual bool IsHit(Vector2 point) => true;

    internal SKPicture? GetPicture()
    {
        if (_isDrawn) return _picture;

        _isDrawn = true;
        _picture?.Dispose();
        _picture = Record();
        return _picture;
    }

    /// <summary>Draws into a space whose origin is the upper left corner of the rectangle, y pointing down.</summary>
    protected abstract void Draw(SKCanvas canvas, Vector2 size);

    protected override void OnEnabled()
    {
        Rect.Graphic = this;
        Rect.FindCanvas()?.Redraw();
    }

    protected override void OnDisabled()
    {
        if (Rect.Graphic == this) Rect.Graphic = null;
        Rect.FindCanvas()?.Redraw();
        _picture?.Dispose();
        (_picture, _isDrawn) = (null, false);
    }

    /// <summary>For properties on which the drawing depends.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;

        field = value;
        Redraw();
    }

    private SKPicture? Record()
    {
        var size = Rect.Size;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(-Overhang, -Overhang, size.X + 2 * Overhang, size.Y + 2 * Overhang));
        Guarded.Run(() => Draw(canvas, size), this);
        var picture = recorder.EndRecording();
        if (picture.ApproximateOperationCount > 0) return picture;

        picture.Dispose();
        return null;
    }
}
