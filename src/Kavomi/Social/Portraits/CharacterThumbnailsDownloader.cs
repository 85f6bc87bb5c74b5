using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common.Portraits;

/// <summary>Gets pictures of characters and keeps the latest that it handed out, so that the same one can be had again at once.</summary>
public sealed class CharacterThumbnailsDownloader(IStorageRavura storage, UsersManager usersManager)
{
    private const int CACHE_SIZE_LIMIT = 100;

    /// <summary>The oldest comes first.</summary>
    private readonly OrderedDictionary<(long Id, Resolution Resolution), Texture> _cachedThumbnails = [];

    /// <summary>Loads the picture anew. Once cancelled it calls neither callback.</summary>
    public async Task GetCharacterThumbnail(
        CharacterInfo character, Resolution resolution, Action<Texture>? onSuccess = null, Action<string>? onFailure = null,
        CancellationToken token = default)
    {
        var texture = await storage.GetCharacterThumbnail(character, resolution, token);
        if (token.IsCancellationRequested) texture?.Destroy();
        else if (texture == null) onFailure?.Invoke($"$Failed to download thumbnail for character {character.Id}");
        else if (onSuccess is null) texture.Destroy();
        else
        {
            Keep((character.Id, resolution), texture);
            onSuccess(texture);
        }
    }

    public async Task GetCachedCharacterThumbnail(
        CharacterInfo character, Resolution resolution, Action<Texture>? onSuccess = null, Action<string>? onFailure = null,
        CancellationToken token = default)
    {
        if (_cachedThumbnails.GetValueOrDefault((character.Id, resolution)) is { IsDestroyed: false } known)
        {
            await Task.Yield();
            if (!token.IsCancellationRequested) onSuccess?.Invoke(known);
        }
        else
        {
            await GetCharacterThumbnail(character, resolution, onSuccess, onFailure, token);
        }
    }

    public async void GetCharacterThumbnailByProfile(
        Profile? profile, Resolution resolution, Action<Texture>? onSuccess = null, Action<string>? onFailure = null,
        CancellationToken token = default)
    {
        if (profile?.MainCharacter is { } character) await GetCharacterThumbnail(character, resolution, onSuccess, onFailure, token);
    }

    public async void GetCharacterThumbnailByUserGroupId(
        long userGroupId, Resolution resolution, Action<Texture>? onSuccess = null, Action<string>? onFailure = null,
        CancellationToken token = default) =>
        GetCharacterThumbnailByProfile(
            await usersManager.DownloadRemoteUser(userGroupId, useCache: false, onFailure, token), resolution, onSuccess, onFailure, token);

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
