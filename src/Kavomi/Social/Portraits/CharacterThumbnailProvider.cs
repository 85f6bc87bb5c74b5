using Navigation.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Common.Portraits;

/// <summary>
/// Has one picture of each character, shared by all who show it. It lives until the last of them gives it back, but no longer than
/// the page: with each switch the pictures are loaded anew, and the former ones go once the former page has left the screen.
/// </summary>
public sealed class CharacterThumbnailProvider
{
    private readonly IStorageRavura _storage;
    private readonly UsersManager _usersManager;
    private Dictionary<long, Shared> _thumbnails = [];
    private List<Shared> _former = [];

    public CharacterThumbnailProvider(IStorageRavura storage, UsersManager usersManager, PageManager pageManager)
    {
        (_storage, _usersManager) = (storage, usersManager);
        pageManager.PageSwitchingBegan += (_, _) =>
        {
            _former.AddRange(_thumbnails.Values);
            _thumbnails = [];
        };
        pageManager.PageDisplayed += _ => DestroyFormer();
    }

    /// <summary>The first one who asks decides on the resolution. Null when there is no picture.</summary>
    public async Task<Texture?> GetCharacterThumbnail(CharacterInfo character, Resolution resolution)
    {
        if (!_thumbnails.TryGetValue(character.Id, out var shared))
            _thumbnails[character.Id] = shared = new Shared(_storage.GetCharacterThumbnail(character, resolution));
        shared.Users++;
        var texture = await shared.Loading;
        if (texture == null) Forget(shared);
        return texture;
    }

    public async Task<Texture?> GetThumbnailByUserGroupId(long groupId, Resolution resolution)
    {
        var profile = await _usersManager.DownloadRemoteUser(groupId, useCache: false);
        return profile?.MainCharacter is { } character ? await GetCharacterThumbnail(character, resolution) : null;
    }

    /// <summary>To be called once for each picture taken. Those of an earlier page are gone already.</summary>
    public void ReleaseIfNotUsed(Texture texture)
    {
        if (_thumbnails.Values.FirstOrDefault(thumbnail => ReferenceEquals(thumbnail.Texture, texture)) is not { } shared
            || --shared.Users > 0) return;

        Forget(shared);
        texture.Destroy();
    }

    private void Forget(Shared shared)
    {
        foreach (var (id, _) in _thumbnails.Where(thumbnail => thumbnail.Value == shared).ToArray()) _thumbnails.Remove(id);
    }

    private void DestroyFormer()
    {
        foreach (var shared in _former) shared.Texture?.Destroy();
        _former = [.. _former.Where(shared => !shared.Loading.IsCompleted)];
    }

    private sealed class Shared(Task<Texture?> loading)
    {
        public Task<Texture?> Loading => loading;

        public Texture? Texture => loading.IsCompletedSuccessfully ? loading.Result : null;

        public int Users { get; set; }
    }
}
