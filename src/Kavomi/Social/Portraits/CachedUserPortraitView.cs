using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Common.Portraits;

/// <summary>A portrait whose picture outlives the page, for views that stay while pages change.</summary>
public sealed class CachedUserPortraitView : UserPortraitView
{
    [Inject] private CharacterThumbnailsDownloader _characterThumbnailsDownloader = null!;

    protected override Task<Texture?> DownloadThumbnail(CharacterInfo character, Resolution resolution) =>
        _characterThumbnailsDownloader.GetCachedCharacterThumbnail(character, resolution);
}
