using Ravura.Services.UserProfile;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Common.FollowersManagement.UserLists;

/// <summary>Whom the signed-in user follows, and the way on and off this list.</summary>
public sealed class LocalUserFollowedList(IRavura ravura, Func<FollowersManager> followersManager, SnackBarHelper snackBars) : BaseUserList
{
    public event Action<Profile>? OnStartedFollowingUserEvent;

    public event Action<Profile>? OnStoppedFollowingUserEvent;

    /// <summary>A friend follows the user and is followed back.</summary>
    public event Action<Profile>? OnAddedFriend;

    public event Action<Profile>? OnRemovedFriend;

    public override Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip) => ravura.GetFollowedByCurrentUser(take, skip);

    public async void FollowUser(long groupId, Action? onSuccess, Action? onFailure)
    {
        var followed = await ravura.StartFollow(groupId);
        snackBars.ShowIfFailed(followed, $"Failed to follow user {groupId}! Reason: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        if (followed.IsError) onFailure?.Invoke();

        if (!followed.IsSuccess) return;

        Log.Info($"User {groupId} is now followed!");
        var own = await ravura.GetMyProfile();
        AddToCachedList(followed.Profile);
        if (own.IsSuccess)
        {
            var followers = followersManager().GetRemoteUserFollower(groupId);
            await followers.GetProfilesAsync();
            followers.AddToCachedList(own.Profile);
        }

        followersManager().UpdateProfileInRemoteUserLists(groupId, true);
        OnStartedFollowingUserEvent?.Invoke(followed.Profile);
        InvokeOnChanged();
        if (followed.Profile.UserFollowsYou) OnAddedFriend?.Invoke(followed.Profile);
        onSuccess?.Invoke();
        if (!own.IsSuccess) Log.Error($"Failed to loaded profile for group with id {ravura.Profile?.GroupId}. Reason: {own.ErrorMessage}");
    }

    public async void UnfollowUser(long groupId, Action? onSuccess, Action? onFailure)
    {
        var result = await ravura.StopFollow(groupId);
        snackBars.ShowIfFailed(result, $"Failed to unfollow user {groupId}! Reason: ", Terms.Current.Get("REQUEST_NOT_ANSWERED"));
        if (result.IsError) onFailure?.Invoke();

        if (!result.IsSuccess) return;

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
}
