using Ravura.Services.UserProfile;

namespace Modules.VideoStreaming.Feed;

/// <summary>Profiles that were read since the feed was opened.</summary>
public interface IProfilesProvider
{
    /// <summary>Null when it cannot be read.</summary>
    Task<Profile?> GetProfile(long groupId, CancellationToken token = default);

    void ResetCache();
}

public sealed class ProfilesProvider(ISocialRavura ravura) : IProfilesProvider, IUserDataOwner
{
    private Dictionary<long, Profile> _cache = [];

    public async Task<Profile?> GetProfile(long groupId, CancellationToken token = default)
    {
        if (_cache.TryGetValue(groupId, out var known)) return known;

        var cache = _cache;
        var answer = await ravura.GetProfile(groupId, token);
        if (answer.IsSuccess) cache.TryAdd(groupId, answer.Profile); // all who ask get one object, and see its changes
        return cache.GetValueOrDefault(groupId);
    }

    public void ResetCache() => _cache = [];

    public void ClearUserData() => ResetCache();
}
