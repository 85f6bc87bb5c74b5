/*
 * Switches Camera.Quality between two presets, one for previews and one for high quality video.
 * Init builds both from the profile asset, limited by the quality the camera has at that moment,
 * and SetPipeline then puts one of them in place. Call Init before the first switch: afterwards
 * Camera.Quality is itself a preset, and its values would become the limit for both.
 */
using Engine.Files;
using Engine.Rendering;

namespace Modules.RenderingPipelineManagement;

public enum PipelineType
{
    Default = 0,
    HighQuality = 1,
}

/// <summary>Chooses how much work goes into each picture: little while something is edited, more while it is filmed.</summary>
public interface IRenderingPipelineManager
{
    float RenderScale { get; }

    void Init();

    void SetDefaultPipeline();

    void SetHighQualityPipeline();

    void SetPipeline(PipelineType type);

    bool IsHighQuality();
}

public sealed class AndroidRenderingPipelineManager : IRenderingPipelineManager
{
    private const string PROFILE_PATH = "ScriptableObjects/Android Rendering Pipeline Profile";

    /// <summary>
    /// Until Init finds a profile, both presets are the camera's quality at construction, so
    /// switching changes nothing but the type that is remembered.
    /// </summary>
    private RenderQuality _optimizedPreview = Camera.Quality;
    private RenderQuality _highQuality = Camera.Quality;
    private PipelineType _pipeType;

    public float RenderScale => Camera.Quality.RenderScale;

    public void Init()
    {
        // Only the presets change here; the camera keeps its quality until the next SetPipeline.
        if (Resources.TryLoad<AndroidRenderingPipelineProfile>(PROFILE_PATH) is { } profile)
            (_optimizedPreview, _highQuality) = profile.GetPipelines(Camera.Quality);
        else Log.Warning($"[{nameof(AndroidRenderingPipelineManager)}] Android Rendering Profile has not found - default one will be used");
    }

    public void SetDefaultPipeline() => SetPipeline(PipelineType.Default);

    public void SetHighQualityPipeline() => SetPipeline(PipelineType.HighQuality);

    public void SetPipeline(PipelineType type)
    {
        _pipeType = type;
        Camera.Quality = type == PipelineType.Default ? _optimizedPreview : _highQuality;
    }

    public bool IsHighQuality() => _pipeType == PipelineType.HighQuality;
}

/// <summary>What each of the two pipelines may cost.</summary>
public sealed class AndroidRenderingPipelineProfile : DataAsset
{
    [Expected] private PipelineSettings _optimizedPreviewPipeline = null!;
    [Expected] private PipelineSettings _highQualityVideoRenderPipeline = null!;

    /// <summary>New objects each time, since the program changes them while it runs. None asks more than the machine can do.</summary>
    public (RenderQuality OptimizedPreview, RenderQuality HighQuality) GetPipelines(RenderQuality best) =>
        (_optimizedPreviewPipeline.CreateQuality(best), _highQualityVideoRenderPipeline.CreateQuality(best));
}

public sealed class PipelineSettings
{
    [Expected] private float _renderScale;
    [Expected] private int _samples;
    [Expected] private int _shadowSize;

    /// <summary>
    /// Samples and shadow size are cut to what best has: 8 samples wanted and 4 at best give 4. The
    /// render scale is taken as it is.
    /// </summary>
    public RenderQuality CreateQuality(RenderQuality best) => new()
    {
        RenderScale = _renderScale,
        Samples = Math.Min(_samples, best.Samples),
        ShadowSize = Math.Min(_shadowSize, best.ShadowSize),
    };
}
