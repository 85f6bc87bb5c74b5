using Ravura.Results;
using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.UsersManagement;

/// <summary>Fetches other users, and keeps them for who need not have them fresh.</summary>
public sealed class UsersManager(IRavura ravura, LocalUserDataHolder localUser)
{
    private readonly Dictionary<long, Profile> _cachedUsers = [];

    /// <summary>The latest choice for each universe.</summary>
    private readonly Dictionary<long, long> _mainCharacters = [];
    private (long CharacterId, long UniverseId) _latestChoice;

    /// <summary>Null when the user could not be had.</summary>
    public async Task<Profile?> DownloadRemoteUser(
        long userGroupId, bool useCache, Action<string>? onFailed = null, CancellationToken cancellationToken = default)
    {
        if (useCache && _cachedUsers.TryGetValue(userGroupId, out var known)) return known;

        var result = await ravura.GetProfile(userGroupId, cancellationToken);
        if (result.IsSuccess) return _cachedUsers[userGroupId] = result.Profile;

        if (result.IsRequestCanceled) Log.Info($"Downloading canceled for user with MainGroupId = {userGroupId}");
        else onFailed?.Invoke($"Failed to download user with  MainGroupId = {userGroupId}. Reason: {result.ErrorMessage}");
        return null;
    }

    /// <summary>The user sees the new one at once, so the server is asked until it knows, or another one is chosen.</summary>
    public async void UpdateMainCharacterIdForLocalUserOnServer(long characterId, long universeId)
    {
        _mainCharacters[universeId] = characterId;
        var choice = _latestChoice = (characterId, universeId);
        var result = await Persistently.Ask(
            () => ravura.UpdateUserMainCharacter(characterId, universeId), isWanted: () => _mainCharacters[universeId] == characterId);
        if (result.IsSuccess) _cachedUsers.Remove(ravura.Profile!.GroupId);
        if (result.IsError)
            Log.Error($"Failed to update MainCharacterId to value \"{characterId}\" for the local User. Reason: {result.ErrorMessage}");

        if (!result.IsSuccess) return;

        // The last one that the server hears of counts, and this one may have had to be told again.
        if (choice == _latestChoice) localUser.OnMainCharacterStored(characterId);
        else UpdateMainCharacterIdForLocalUserOnServer(_latestChoice.CharacterId, _latestChoice.UniverseId);
    }
}
