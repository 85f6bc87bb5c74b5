using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>An audience of moving sprites, however large, with one call to the graphics device for each crowd.</summary>
[Downloadable]
public sealed class CrowdRenderer : Component
{
    /// <summary>A material of the crowd's shader; each crowd gets a copy.</summary>
    [Optional] private Material? _shader;

    [Optional] private CrowdInstanceData[] _crowdDataArray = [];

    private CrowdRendererController? _controller;

    public void SetColor(Color color) => _controller?.SetColor(color);

    protected override void OnCreated()
    {
        _controller = new CrowdRendererController();
        _controller.Initialise(_crowdDataArray, _shader);
    }

    protected override void OnLateUpdate() => _controller?.Render();

    protected override void OnDestroyed() => _controller?.Release();
}
