using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.CharacterStyleSelection;

/// <summary>Fetches the large pictures of ready-made characters, all at once.</summary>
public sealed class ThumbnailsHelper(IStorageRavura ravura)
{
    /// <summary>In the given order, less those without a picture. The textures belong to the caller.</summary>
    public async Task<Dictionary<CharacterInfo, Texture>> LoadThumbnailsAsync(IEnumerable<CharacterInfo> stylePresets)
    {
        var loaded = await Task.WhenAll(stylePresets.Select(async style => (Style: style, Picture: await LoadThumbnail(style))));
        return loaded.Where(entry => entry.Picture is not null).ToDictionary(entry => entry.Style, entry => entry.Picture!);
    }

    private async Task<Texture?> LoadThumbnail(CharacterInfo style)
    {
        var file = style.Files?.Find(file => file.Resolution == Resolution._512x512);
        var result = file is null ? null : await ravura.GetCharacterThumbnailAsync(style.Id, file, cacheFile: true);
        if (result?.Object is Texture texture) return texture;

        Log.Warning($"Style {style.Id} has no thumbnail. {result?.ErrorMessage}");
        return null;
    }
}
