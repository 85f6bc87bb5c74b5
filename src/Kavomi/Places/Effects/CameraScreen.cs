using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Shows on a surface what the camera of this object sees.</summary>
[Needs(typeof(Camera))]
[Downloadable]
public sealed class CameraScreen : Component
{
    private const int MOST_PIXELS = 512;

    [Optional] private Renderer? _screen;
    [Optional] private int _width = 160;
    [Optional] private int _height = 120;

    private RenderTexture? _picture;

    /// <summary>Anew each time, since a camera that was switched off may have lost its texture.</summary>
    protected override void OnEnabled()
    {
        _picture ??= new RenderTexture(Math.Clamp(_width, 1, MOST_PIXELS), Math.Clamp(_height, 1, MOST_PIXELS));
        GetComponent<Camera>()!.Target = _picture;
        _screen?.Materials.FirstOrDefault()?.SetTexture("_BaseMap", _picture);
    }

    protected override void OnDestroyed() => _picture?.Destroy();
}
