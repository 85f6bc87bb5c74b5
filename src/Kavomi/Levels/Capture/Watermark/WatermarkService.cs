/*
 * Fetches the watermark images of the brands and feeds the chosen one to a WatermarkRenderPass,
 * which does the drawing and holds all the state. Images are fetched first, at startup or on
 * request; SetIntellectualProperty then picks a file by orientation, decodes it from the cache and
 * never downloads. Drawing also needs a target camera and SetRenderState.
 */
using Engine.Rendering;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.WatermarkManagement;

public sealed class WatermarkService(IRavura ravura, IMetadataProvider metadataProvider)
    : IWatermarkService, IStartupPrefetch, IDisposable
{
    private readonly WatermarkRenderPass _pass = new();

    public float Opacity { get => _pass.Opacity; set => _pass.Opacity = value; }

    public bool IsLandscape
    {
        get => _pass.Orientation == VideoOrientation.Landscape;
        set => _pass.Orientation = value ? VideoOrientation.Landscape : VideoOrientation.Portrait;
    }

    public void SetRenderState(bool render) => _pass.Switch(render);

    public void SetTargetCamera(Camera? camera) => _pass.TargetCamera = camera;

    public async Task FetchWaterMarks()
    {
        foreach (var property in metadataProvider.MetadataStartPack?.IntellectualProperty ?? []) await FetchWaterMark(property);
    }

    public async Task FetchWaterMark(IntellectualProperty property)
    {
        foreach (var file in property.Watermark?.Files ?? [])
        {
            // A file that fails is logged, and the loop goes on with the next.
            var result = await ravura.FetchMainAssetAsync(property.Watermark!, file);
            if (result.IsError) Log.Error($"Failed to fetch watermark for {property.Name}. {result.ErrorMessage}");
        }
    }

    public void SetIntellectualProperty(IntellectualProperty property)
    {
        // A property without a watermark or files changes nothing, so the former image stays in
        // use.
        if (property.Watermark is not { Files: [var first, ..] } watermark) return;

        var tag = IsLandscape ? "LANDSCAPE" : "PORTRAIT";
        // Without a file tagged for the orientation, the first one serves.
        var file = watermark.Files.Find(each => each.Tags?.Contains(tag) == true) ?? first;
        if (!ravura.HasCached(watermark, file))
        {
            Log.Error("Watermark is not fetched");
            return;
        }

        _pass.Watermark = watermark;
        if (Texture.Decode(File.ReadAllBytes(ravura.GetFilePath(watermark, file))) is not { } texture) return;

        // The old texture goes once the new one has been decoded, so a file that cannot be decoded
        // does not destroy the one in use.
        ReleaseWatermarkTexture();
        _pass.Texture = texture;
    }

    public void ReleaseWatermarkTexture()
    {
        _pass.Texture?.Destroy();
        _pass.Texture = null;
    }

    /// <summary>
    /// Startup does not wait for the images; a level that asks too early gets the logged error in
    /// SetIntellectualProperty.
    /// </summary>
    void IStartupPrefetch.OnCriticalDataLoaded() => _ = FetchWaterMarks();

    public void Dispose() => _pass.Switch(false);
}
