using Extensions;
using Models;
using UIManaging.Common.Portraits;
using Modules.VideoStreaming.Feed;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>The picture of one recorded clip; a wheel turns while there is no clip yet.</summary>
public sealed class EventThumbnail : DownloadedThumbnail<IEventInfo?>
{
    [Optional] private Resolution _resolution = Resolution._128x128;
    [Optional] private SceneObject? _loadingIcon;

    [Inject] private VideoManager _videoManager = null!;
    [Inject] private IStorageRavura _storage = null!;

    protected override void OnInitialized()
    {
        _loadingIcon?.SetActive(ContextData is null);
        base.OnInitialized();
    }

    /// <summary>An event's picture may show people whom others have replaced; until it is taken anew, the lead's portrait stands in.</summary>
    protected override async Task<Texture?> Download(IEventInfo? model, CancellationToken token)
    {
        var lead = model is Event { HasActualThumbnail: false } ev
            ? (ev.GetTargetCharacterController() ?? ev.GetFirstCharacterController())?.Character
            : null;
        var portrait = lead is null ? null : await _storage.GetCharacterThumbnail(lead.ToCharacterInfo(), _resolution, token);
        return portrait ?? await _videoManager.GetThumbnailForEvent(model!, _resolution, token);
    }
}
