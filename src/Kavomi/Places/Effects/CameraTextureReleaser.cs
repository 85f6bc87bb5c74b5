using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Takes the texture away from a camera that is switched off.</summary>
[Downloadable]
public sealed class CameraTextureReleaser : Component
{
    private Camera? _camera;

    protected override void OnStarted() => _camera = GetComponent<Camera>();

    protected override void OnDisabled()
    {
        if (_camera is { IsDestroyed: false }) _camera.Target = null;
    }
}
