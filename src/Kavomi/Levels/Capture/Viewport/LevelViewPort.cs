using Common;

namespace Modules.LevelViewPort;

/// <summary>Shows the level: owns the texture that its camera draws into, and gives its own rectangle that shape.</summary>
public sealed class LevelViewPort : Component
{
    /// <summary>A parent that is narrower than this gets a picture in the shape of a video instead of its own.</summary>
    private const float MAX_DYNAMIC_RATIO = 0.4864f;

    [Expected] private RawImage _rawImage = null!;

    private RenderTexture? _renderTexture;
    private float _forcedAspectRatio;
    private int _screenWidth;

    public event Action? Initialized;

    /// <summary>The texture has followed the window to another size. It holds the former picture until a camera draws again.</summary>
    public event Action? Resized;

    public RenderTexture RenderTexture => _renderTexture != null ? _renderTexture : _renderTexture = CreateScreenTexture();

    public RectTransform RectTransform => SceneObject.Rect!;

    public AspectFitter AspectRatioFitter => SceneObject.GetOrAddComponent<AspectFitter>();

    /// <summary>The picture has the shape of the parent.</summary>
    public bool IsFullScreen { get; private set; }

    public void Init()
    {
        _rawImage.Texture = RenderTexture;
        AspectRatioFitter.AspectRatio = GetTargetAspectRatio();
        GetComponent<UiSafeAreaFitter>()?.Refresh();
        Initialized?.Invoke();
    }

    /// <summary>Replaces the texture by one of this size, and keeps its shape from now on.</summary>
    public void Init(Vector2Int resolution)
    {
        ReleaseTexture();
        _renderTexture = new RenderTexture(resolution.X, resolution.Y);
        _forcedAspectRatio = (float)resolution.X / resolution.Y;
        Init();
    }

    public void ReleaseTexture()
    {
        _renderTexture?.Destroy();
        _renderTexture = null;
    }

    protected override void OnUpdate()
    {
        if (_forcedAspectRatio > 0 || _renderTexture is not { } texture || World.Current.IsMinimized) return;

        // Not at each step while the user drags the window's edge.
        var isSettled = _screenWidth == Screen.PixelSize.X;
        _screenWidth = Screen.PixelSize.X;
        if (isSettled && texture.Width != _screenWidth) FollowScreen(texture);
    }

    protected override void OnDestroyed() => ReleaseTexture();

    private void FollowScreen(RenderTexture texture)
    {
        var former = new RenderTexture(texture.Width, texture.Height);
        former.Draw(texture);
        var size = GetScreenTextureSize();
        texture.Resize(size.X, size.Y);
        texture.Draw(former);
        former.DestroyNow();
        Resized?.Invoke();
    }

    private RenderTexture CreateScreenTexture()
    {
        var size = GetScreenTextureSize();
        return new RenderTexture(size.X, size.Y);
    }

    /// <summary>As wide as the screen is in the window: pixels beyond that would be drawn for nobody.</summary>
    private Vector2Int GetScreenTextureSize()
    {
        var width = Screen.PixelSize.X;
        return new Vector2Int(width, Math.Max((int)(width / GetTargetAspectRatio()), 1));
    }

    private float GetTargetAspectRatio()
    {
        if (_forcedAspectRatio > 0) return _forcedAspectRatio;

        var parentRatio = Transform.Parent is RectTransform { Height: > 0 } parent ? parent.Width / parent.Height : 0;
        IsFullScreen = parentRatio >= MAX_DYNAMIC_RATIO;
        return IsFullScreen ? parentRatio : Constants.VideoRenderingResolution.PORTRAIT_ASPECT;
    }
}
