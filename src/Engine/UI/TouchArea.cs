using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Takes touches where nothing is drawn.</summary>
[Element("touch-area")]
public sealed class TouchArea : Graphic
{
    protected override void Draw(SKCanvas canvas, Vector2 size) { }
}
