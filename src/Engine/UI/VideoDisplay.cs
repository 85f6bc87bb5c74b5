using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Shows what a media player plays; before its first picture a still, if there is one.</summary>
[Element("video")]
public sealed class VideoDisplay : RawImage
{
    /// <summary>Can be exchanged at any time, as lists do that share a few players.</summary>
    [Optional] public MediaPlayer? Player { get; set; }

    /// <summary>Belongs to whoever sets it.</summary>
    public Texture? Still { get; set; }

    protected internal override void OnLateUpdate() => Texture = (Player != null ? Player.Texture : null) ?? Still;

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (Texture is not null) base.Draw(canvas, size);
    }
}
