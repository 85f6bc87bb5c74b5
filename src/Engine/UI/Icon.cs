using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>An icon of the look in one colour.</summary>
[Element("icon")]
public sealed class Icon : Graphic, ILayoutContent
{
    private string _symbol = "";
    private Shadow _shadow;

    /// <summary>The name of a file in look/icons.</summary>
    [Optional]
    public string Symbol
    {
        get => _symbol;
        set
        {
            if (_symbol == value) return;

            _symbol = value;
            Redraw();
            if (IsActiveAndEnabled) LayoutQueue.MarkWishChanged(Rect);
        }
    }

    /// <summary>Keeps the icon visible on pictures.</summary>
    [Optional]
    public Shadow Shadow { get => _shadow; set => Change(ref _shadow, value); }

    internal override float Overhang => _shadow.Reach;

    bool ILayoutContent.IsEmpty => _symbol.Length == 0;

    public LayoutWish GetWish(Axis axis) => LayoutWish.NONE;

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = ShownColor };
        IconLibrary.Current.Draw(canvas, _symbol, SKRect.Create(size.X, size.Y), paint, _shadow);
    }
}
