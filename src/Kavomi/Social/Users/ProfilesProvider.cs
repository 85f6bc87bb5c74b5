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
    private readonly Dictionary<long, Profile> _cache = [];

    public async Task<Profile?> GetProfile(long groupId, CancellationToken token = default)
    {
        if (_cache.TryGetValue(groupId, out var known)) return known;

        var answer = await ravura.GetProfile(groupId, token);
        return answer.IsSuccess ? _cache[groupId] = answer.Profile : null;
    }

    public void ResetCache() => _cache.Clear();

    public void ClearUserData() => ResetCache();
}
