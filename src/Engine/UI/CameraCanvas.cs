namespace Engine.UI;

/// <summary>A canvas that belongs to a camera's picture and never lies on the screen itself: without a camera it is not seen.</summary>
[Element("camera-canvas")]
[Downloadable]
public sealed class CameraCanvas : Canvas
{
    /// <summary>Takes the place of the sky, instead of lying over the finished picture.</summary>
    [Optional]
    public bool IsBehindScene { get; set; }

    internal override bool IsOnScreen => false;
}
