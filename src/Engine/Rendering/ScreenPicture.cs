using Engine.Input;
using Engine.UI;

namespace Engine.Rendering;

/// <summary>What cameras without a target draw: the picture behind the user interface.</summary>
internal sealed class ScreenPicture
{
    private RenderTexture? _picture;
    private long _frame = -1;

    public static ScreenPicture Current => World.Current.Get<ScreenPicture>();

    /// <summary>The screen's size in pixels of the window.</summary>
    public static (int Width, int Height) Size
    {
        get
        {
            var scale = InputQueue.Current.Viewport.Scale;
            return (Math.Max((int)MathF.Round(Screen.WIDTH * scale), 1), Math.Max((int)MathF.Round(Screen.HEIGHT * scale), 1));
        }
    }

    /// <summary>Null while no camera shows itself in the window.</summary>
    public Texture? Shown => _frame == Time.FrameCount ? _picture : null;

    /// <summary>The texture into which the window's cameras draw in this frame.</summary>
    public RenderTexture Take()
    {
        var (width, height) = Size;
        _picture ??= new RenderTexture(width, height);
        if ((_picture.Width, _picture.Height) != (width, height)) _picture.Resize(width, height);
        _frame = Time.FrameCount;
        CanvasList.Current.HasChanged = true;
        return _picture;
    }
}
