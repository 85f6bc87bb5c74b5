using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Common.Portraits;

/// <summary>A portrait whose picture outlives the page, for views that stay while pages change.</summary>
public sealed class CachedUserPortraitView : UserPortraitView
{
    [Inject] private CharacterThumbnailsDownloader _characterThumbnailsDownloader = null!;

    protected override async Task<Texture?> DownloadThumbnail(CharacterInfo character, Resolution resolution)
    {
        Texture? picture = null;
        await _characterThumbnailsDownloader.GetCachedCharacterThumbnail(character, resolution, texture => picture = texture);
        return picture;
    }
}
