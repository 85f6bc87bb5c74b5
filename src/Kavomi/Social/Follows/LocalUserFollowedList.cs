using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Common.FollowersManagement.UserLists;

/// <summary>Whom the signed-in user follows, and the way on and off this list.</summary>
public sealed class LocalUserFollowedList(
    IRavura ravura, Func<FollowersManager> followersManager, OptimisticToggles toggles, SnackBarHelper snackBars) : BaseUserList
{
    /// <summary>What everybody was last told about those for whom the user has changed it.</summary>
    private readonly Dictionary<long, bool> _told = [];

    /// <summary>How the server last had it.</summary>
    private readonly Dictionary<long, bool> _settled = [];

    /// <summary>All who have asked for a change since the server last decided: what a later tap has overtaken ends with that.</summary>
    private readonly Dictionary<long, List<Wish>> _wishes = [];

    /// <summary>Whether somebody is followed by what the server has, after the user has changed it or has failed to.</summary>
    public event Action<long, bool>? Settled;

    public event Action<Profile>? OnStartedFollowingUserEvent;

    public event Action<Profile>? OnStoppedFollowingUserEvent;

    /// <summary>A friend follows the user and is followed back.</summary>
    public event Action<Profile>? OnAddedFriend;

    public event Action<Profile>? OnRemovedFriend;

    public override Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip) => ravura.GetFollowedByCurrentUser(take, skip);

    public void FollowUser(long groupId, Action? onSuccess, Action? onFailure) => Change(groupId, isFollowed: true, onSuccess, onFailure);

    public void UnfollowUser(long groupId, Action? onSuccess, Action? onFailure) =>
        Change(groupId, isFollowed: false, onSuccess, onFailure);

    /// <summary>
    /// Whether somebody is followed whom the user has followed or unfollowed since he logged in; null for all others. Records that were
    /// read before don't know it.
    /// </summary>
    public bool? FindChange(long groupId) => _settled.TryGetValue(groupId, out var isFollowed) ? isFollowed : null;

    public override void Forget()
    {
        base.Forget();
        _settled.Clear();
    }

    protected override Task<ProfilesResult<Profile>> GetProfiles() => ravura.GetFollowedByCurrentUser(REQUEST_USER_COUNT, 0);

    /// <summary>After a lost answer, a failure can still turn into a success.</summary>
    private void Change(long groupId, bool isFollowed, Action? onSuccess, Action? onFailure)
    {
        var target = new FollowedUser(groupId);
        if (!toggles.IsUnsettled(target)) (_told[groupId], _wishes[groupId]) = (!isFollowed, []);
        _wishes[groupId].Add(new Wish(isFollowed, onSuccess, onFailure));
        Profile? fresh = null;
        toggles.Send(
            target, isFollowed, Send, () => ravura.GetProfile(groupId), answer => (fresh = answer.Profile).YouFollowUser, Take);

        async Task<Result> Send()
        {
            var result = isFollowed ? await ravura.StartFollow(groupId) : await ravura.StopFollow(groupId);
            fresh = (result as ProfileResult<Profile>)?.Profile;
            var change = isFollowed ? "follow" : "unfollow";
            var isGone = result.IsGone || result.FailedWith("Forbidden");
            var message = Terms.Current.Get(isGone ? "PROFILE_GONE" : "REQUEST_NOT_ANSWERED");
            snackBars.ShowIfFailed(result, $"Failed to {change} user {groupId}! Reason: ", message);
            return result;
        }

        async void Take(bool isFollowedThere)
        {
            var wishes = _wishes[groupId].ToLookup(wish => wish.IsFollowed == isFollowedThere);
            _settled[groupId] = isFollowedThere;
            Settled?.Invoke(groupId, isFollowedThere);
            foreach (var failed in wishes[false]) failed.OnFailure?.Invoke();
            if (_told[groupId] != isFollowedThere)
            {
                _told[groupId] = isFollowedThere;
                await (isFollowedThere ? TellFollowed(groupId, fresh) : TellUnfollowed(groupId));
            }

            foreach (var fulfilled in wishes[true]) fulfilled.OnSuccess?.Invoke();
        }
    }

    private async Task TellFollowed(long groupId, Profile? profile)
    {
        Log.Info($"User {groupId} is now followed!");
        profile ??= (await ravura.GetProfile(groupId)).Profile;
        var own = await ravura.GetMyProfile();
        if (own.IsRequestCanceled || profile is null || !_told[groupId]) return;

        AddToCachedList(profile);
        if (own.IsSuccess)
        {
            var followers = followersManager().GetRemoteUserFollower(groupId);
            await followers.GetProfilesAsync();
            if (own.HasLoginEnded) return; // these would be the next one's lists

            followers.AddToCachedList(own.Profile);
        }
        else Log.Error($"Failed to loaded profile for group with id {ravura.Profile?.GroupId}. Reason: {own.ErrorMessage}");

        followersManager().UpdateProfileInRemoteUserLists(groupId, true);
        OnStartedFollowingUserEvent?.Invoke(profile);
        InvokeOnChanged();
        if (profile.UserFollowsYou) OnAddedFriend?.Invoke(profile);
    }

    private async Task TellUnfollowed(long groupId)
    {
        Log.Info($"User {groupId} is now unfollowed!");
        followersManager().GetRemoteUserFollower(groupId).RemoveFromCachedList(ravura.Profile?.GroupId ?? 0);
        var fresh = await ravura.GetProfile(groupId);
        if (fresh.IsRequestCanceled || _told[groupId]) return;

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
    }

    /// <summary>Its switch is one for all views of the user.</summary>
    private sealed record FollowedUser(long GroupId);

    private sealed record Wish(bool IsFollowed, Action? OnSuccess, Action? OnFailure);
}
