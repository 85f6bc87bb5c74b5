using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Shows on a surface what the camera of this object sees. It looks a few times a second, since each look costs.</summary>
[Needs(typeof(Camera))]
[Downloadable]
public sealed class CameraScreen : Component
{
    private const int MOST_PIXELS = 512;
    private const float SECONDS_BETWEEN = 0.15f;

    [Optional] private Renderer? _screen;
    [Optional] private int _width = 160;
    [Optional] private int _height = 120;

    private Camera _camera = null!;
    private RenderTexture? _picture;
    private float _rest;

    protected override void OnCreated()
    {
        _camera = GetComponent<Camera>()!;
        _camera.Enabled = false;
    }

    /// <summary>Anew each time, since a camera that was switched off may have lost its texture.</summary>
    protected override void OnEnabled()
    {
        _picture ??= new RenderTexture(Math.Clamp(_width, 1, MOST_PIXELS), Math.Clamp(_height, 1, MOST_PIXELS));
        _camera.Target = _picture;
        _screen?.Materials.FirstOrDefault()?.SetTexture("_BaseMap", _picture);
    }

    protected override void OnUpdate()
    {
        _rest -= Time.DeltaTime;
        _camera.Enabled = _rest <= 0;
        if (_rest <= 0) _rest = SECONDS_BETWEEN;
    }

    protected override void OnDestroyed() => _picture?.Destroy();
}
