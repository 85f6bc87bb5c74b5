using Extensions;
using Models;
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

    /// <summary>An event's picture may show people whom others have replaced, or other clothes. Until it is taken anew, the lead stands in.</summary>
    protected override async Task<Texture?> Download(IEventInfo? model, CancellationToken token) =>
        (model is Event { HasActualThumbnail: false } ev ? await DownloadLead(ev, token) : null)
        ?? await _videoManager.GetThumbnailForEvent(model!, _resolution, token);

    /// <summary>Dressed as in the event. Smaller pictures of a character may be the profile's photo, which stays when the clothes change.</summary>
    private async Task<Texture?> DownloadLead(Event ev, CancellationToken token)
    {
        if ((ev.GetTargetCharacterController() ?? ev.GetFirstCharacterController()) is not { } lead) return null;

        IThumbnailOwner dressed = lead.Outfit is { Files: [_, ..] } outfit ? outfit : lead.Character;
        return (await _storage.GetThumbnailAsync(dressed, Resolution._512x512, cacheFile: true, token)).Object as Texture;
    }
}
