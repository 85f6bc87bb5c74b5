using Modules.VideoStreaming.Feed;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>The picture of one recorded clip; a wheel turns while there is no clip yet.</summary>
public sealed class EventThumbnail : DownloadedThumbnail<IEventInfo?>
{
    [Optional] private Resolution _resolution = Resolution._128x128;
    [Optional] private SceneObject? _loadingIcon;

    [Inject] private VideoManager _videoManager = null!;

    protected override void OnInitialized()
    {
        _loadingIcon?.SetActive(ContextData is null);
        base.OnInitialized();
    }

    protected override async void Download(IEventInfo? model, Action<Texture> onDownloaded, Action onFailed, CancellationToken token)
    {
        if (await _videoManager.GetThumbnailForEvent(model!, _resolution, token) is { } texture) onDownloaded(texture);
        else onFailed();
    }
}
