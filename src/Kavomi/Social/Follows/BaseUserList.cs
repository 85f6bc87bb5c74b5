using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.FollowersManagement.UserLists;

/// <summary>People in one relation to a user. The first page is kept and changed along; further ones are only handed on.</summary>
public abstract class BaseUserList
{
    protected const int REQUEST_USER_COUNT = 20;

    private Task _fetching = Task.CompletedTask;
    private int _round;

    public event Action<List<Profile>>? OnChanged;

    /// <summary>In the server's order; null until they have been fetched.</summary>
    public List<Profile>? Profiles { get; private set; }

    public abstract Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip);

    /// <summary>Null when they cannot be read.</summary>
    public async Task<List<Profile>?> GetProfilesAsync()
    {
        if (Profiles is null) await (_fetching.IsCompleted ? FetchProfiles() : _fetching);
        return Profiles;
    }

    /// <summary>Has the list told to those who listen, also when it is known already.</summary>
    public void PrefetchData()
    {
        if (Profiles is null) _ = FetchProfiles();
        else InvokeOnChanged();
    }

    public Task RefreshListFromBackend()
    {
        Profiles = null;
        return FetchProfiles();
    }

    /// <summary>The list belongs to a user who has left; what is still on its way counts no more.</summary>
    public virtual void Forget()
    {
        _round++;
        (Profiles, _fetching) = (null, Task.CompletedTask);
    }

    public void RemoveFromCachedList(long groupId) => Profiles?.RemoveAll(profile => profile.MainGroupId == groupId);

    public void UpdateProfileCachedList(Profile profile)
    {
        if (Profiles?.FindIndex(known => known.MainGroupId == profile.MainGroupId) is not (>= 0 and var index)) return;

        Profiles[index] = profile;
        InvokeOnChanged();
    }

    public bool ExistInCachedList(long groupId) => Profiles?.Exists(profile => profile.MainGroupId == groupId) ?? false;

    internal void AddToCachedList(Profile profile)
    {
        RemoveFromCachedList(profile.MainGroupId);
        Profiles?.Add(profile);
    }

    protected abstract Task<ProfilesResult<Profile>> GetProfiles();

    protected void InvokeOnChanged()
    {
        if (Profiles is not null) OnChanged?.Invoke(Profiles);
    }

    private Task FetchProfiles() => _fetching = Fetch(++_round);

    private async Task Fetch(int round)
    {
        var answer = await GetProfiles();
        if (!answer.IsSuccess || round != _round) return;

        Profiles = [.. answer.Profiles ?? []];
        InvokeOnChanged();
    }
}
