using System.Numerics;
using SkiaSharp;

namespace Engine.UI;

/// <summary>Shows what a media player plays, and nothing while there is no player or no picture yet.</summary>
[Element("video")]
public sealed class VideoDisplay : RawImage
{
    /// <summary>Can be exchanged at any time, as lists do that share a few players.</summary>
    [Optional] public MediaPlayer? Player { get; set; }

    protected internal override void OnLateUpdate() => Texture = Player != null ? Player.Texture : null;

    protected override void Draw(SKCanvas canvas, Vector2 size)
    {
        if (Texture is not null) base.Draw(canvas, size);
    }
}
