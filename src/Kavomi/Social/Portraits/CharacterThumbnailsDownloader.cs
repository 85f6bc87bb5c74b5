using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common.Portraits;

/// <summary>
/// Gets pictures of characters and keeps the latest that it handed out, so that the same one can be had again at once, unless its taker
/// has destroyed it. Null means that there is none to be had.
/// </summary>
public sealed class CharacterThumbnailsDownloader(IStorageRavura storage, UsersManager usersManager)
{
    private const int CACHE_SIZE_LIMIT = 100;

    /// <summary>The oldest comes first.</summary>
    private readonly OrderedDictionary<(long Id, Resolution Resolution), Texture> _cachedThumbnails = [];

    /// <summary>Loads the picture anew.</summary>
    public async Task<Texture?> GetCharacterThumbnail(CharacterInfo character, Resolution resolution, CancellationToken token = default)
    {
        var texture = await storage.GetCharacterThumbnail(character, resolution, token);
        if (texture is not null) Keep((character.Id, resolution), texture);
        return texture;
    }

    public async Task<Texture?> GetCachedCharacterThumbnail(
        CharacterInfo character, Resolution resolution, CancellationToken token = default) =>
        _cachedThumbnails.GetValueOrDefault((character.Id, resolution)) is { IsDestroyed: false } known
            ? known
            : await GetCharacterThumbnail(character, resolution, token);

    public async Task<Texture?> GetCharacterThumbnailByProfile(
        Profile? profile, Resolution resolution, CancellationToken token = default) =>
        profile?.MainCharacter is { } character ? await GetCharacterThumbnail(character, resolution, token) : null;

    public async Task<Texture?> GetCharacterThumbnailByUserGroupId(
        long userGroupId, Resolution resolution, CancellationToken token = default)
    {
        var profile = await usersManager.DownloadRemoteUser(userGroupId, useCache: false, cancellationToken: token);
        return await GetCharacterThumbnailByProfile(profile, resolution, token);
    }

    /// <summary>Destroys the pictures, also those still on the screen.</summary>
    public void ClearCachedCharacterThumbnails()
    {
        foreach (var texture in _cachedThumbnails.Values) texture.Destroy();
        _cachedThumbnails.Clear();
    }

    /// <summary>One that has to go may still be on the screen, so it is only forgotten.</summary>
    private void Keep((long Id, Resolution Resolution) key, Texture texture)
    {
        _cachedThumbnails.Remove(key);
        _cachedThumbnails.Add(key, texture);
        if (_cachedThumbnails.Count > CACHE_SIZE_LIMIT) _cachedThumbnails.RemoveAt(0);
    }
}
