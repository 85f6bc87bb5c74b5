using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Common.Portraits;

public static class CharacterThumbnails
{
    /// <summary>Reads the picture of a character, which then belongs to the caller; null when there is none to be had.</summary>
    public static async Task<Texture?> GetCharacterThumbnail(
        this IStorageRavura storage, CharacterInfo character, Resolution resolution, CancellationToken token = default)
    {
        var cached = storage.GetThumbnailFromCacheImmediate(character, resolution);
        if (cached.IsSuccess) return cached.Model;

        var result = await storage.GetThumbnailAsync(character, resolution, cacheFile: true, token);
        if (result.IsError)
            Log.Warning(
                $"Failed to download thumbnail of CharacterInfo with Id={character.Id} with resolution {resolution}. Reason: {result.ErrorMessage}");
        return result.IsSuccess ? result.Object as Texture : null;
    }
}
