using Models;
using UIManaging.Common;

namespace UIManaging.Pages.PublishPage;

public sealed record LevelVideoPostPreviewPanelModel(Action OnPreviewRequested, Level Level);

/// <summary>The level's thumbnail; a tap plays the level.</summary>
public sealed class LevelVideoPostPreviewPanel : BaseContextDataView<LevelVideoPostPreviewPanelModel>
{
    [Expected] private LevelThumbnail _thumbnail = null!;
    [Expected] private PreviewLevelButton _previewButton = null!;

    protected override void OnInitialized()
    {
        _previewButton.SetCallback(ContextData!.OnPreviewRequested);
        if (!_thumbnail.IsInitialized) _thumbnail.Initialize(ContextData.Level);
    }
}

/// <param name="OnPreviewRequested">Called at a tap.</param>
/// <param name="VideoThumbnail">Stays the page's, which shows it in two places.</param>
public sealed record NonLevelVideoPostPreviewPanelModel(Action OnPreviewRequested, Texture? VideoThumbnail);

/// <summary>The first frame of a video file; a tap plays the file.</summary>
public sealed class NonLevelVideoPostPreviewPanel : BaseContextDataButton<NonLevelVideoPostPreviewPanelModel>
{
    [Expected] private RawImage _thumbnail = null!;

    protected override void OnInitialized() => _thumbnail.Texture = ContextData!.VideoThumbnail;

    protected override void BeforeCleanup() => _thumbnail.Texture = null;

    protected override void OnUIInteracted() => ContextData?.OnPreviewRequested();
}
