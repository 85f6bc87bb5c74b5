using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Common.FollowersManagement.UserLists;

/// <summary>Whom the signed-in user follows, and the way on and off this list.</summary>
public sealed class LocalUserFollowedList(IRavura ravura, Func<FollowersManager> followersManager, SnackBarHelper snackBars) : BaseUserList
{
    /// <summary>How often the user has changed whether he follows somebody.</summary>
    private readonly Dictionary<long, int> _changes = [];

    public event Action<Profile>? OnStartedFollowingUserEvent;

    public event Action<Profile>? OnStoppedFollowingUserEvent;

    /// <summary>A friend follows the user and is followed back.</summary>
    public event Action<Profile>? OnAddedFriend;

    public event Action<Profile>? OnRemovedFriend;

    public override Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip) => ravura.GetFollowedByCurrentUser(take, skip);

    public async void FollowUser(long groupId, Action? onSuccess, Action? onFailure)
    {
        CountChange(groupId);
        var followed = await ravura.StartFollow(groupId);
        snackBars.ShowIfFailed(followed, $"Failed to follow user {groupId}! Reason: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        if (followed.IsError) onFailure?.Invoke();

        var profile = followed.IsLost ? await FindOut(groupId, isFollowed: true) : followed.Profile;
        if (profile is null) return;

        Log.Info($"User {groupId} is now followed!");
        var own = await ravura.GetMyProfile();
        AddToCachedList(profile);
        if (own.IsSuccess)
        {
            var followers = followersManager().GetRemoteUserFollower(groupId);
            await followers.GetProfilesAsync();
            followers.AddToCachedList(own.Profile);
        }

        followersManager().UpdateProfileInRemoteUserLists(groupId, true);
        OnStartedFollowingUserEvent?.Invoke(profile);
        InvokeOnChanged();
        if (profile.UserFollowsYou) OnAddedFriend?.Invoke(profile);
        onSuccess?.Invoke();
        if (!own.IsSuccess) Log.Error($"Failed to loaded profile for group with id {ravura.Profile?.GroupId}. Reason: {own.ErrorMessage}");
    }

    public async void UnfollowUser(long groupId, Action? onSuccess, Action? onFailure)
    {
        CountChange(groupId);
        var result = await ravura.StopFollow(groupId);
        snackBars.ShowIfFailed(result, $"Failed to unfollow user {groupId}! Reason: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        if (result.IsError) onFailure?.Invoke();

        var isStopped = result.IsLost ? await FindOut(groupId, isFollowed: false) is not null : result.IsSuccess;
        if (!isStopped) return;

        Log.Info($"User {groupId} is now unfollowed!");
        followersManager().GetRemoteUserFollower(groupId).RemoveFromCachedList(ravura.Profile?.GroupId ?? 0);
        var fresh = await ravura.GetProfile(groupId);
        var former = Profiles?.Find(profile => profile.MainGroupId == groupId);
        RemoveFromCachedList(groupId);
        followersManager().UpdateProfileInRemoteUserLists(groupId, false);
        var profile = fresh.IsSuccess ? fresh.Profile : new Profile
        {
            MainGroupId = groupId, NickName = former?.NickName, UserFollowsYou = former?.UserFollowsYou ?? false,
            KPI = former?.KPI ?? new ProfileKPI(), MainCharacter = former?.MainCharacter,
        };
        OnStoppedFollowingUserEvent?.Invoke(profile);
        InvokeOnChanged();
        if (former is { UserFollowsYou: true }) OnRemovedFriend?.Invoke(profile);
        onSuccess?.Invoke();
    }

    protected override Task<ProfilesResult<Profile>> GetProfiles() => ravura.GetFollowedByCurrentUser(REQUEST_USER_COUNT, 0);

    private void CountChange(long groupId) => _changes[groupId] = _changes.GetValueOrDefault(groupId) + 1;

    /// <summary>The server may have made a change all the same whose answer got lost. Null when it has not, or the user goes on.</summary>
    private async Task<Profile?> FindOut(long groupId, bool isFollowed)
    {
        var change = _changes[groupId];
        var answer = await Persistently.Ask(() => ravura.GetProfile(groupId), isWanted: () => change == _changes[groupId]);
        return answer.IsSuccess && change == _changes[groupId] && answer.Profile.YouFollowUser == isFollowed ? answer.Profile : null;
    }
}
