/*
 * Holds the follower and followed lists of the signed-in user and of others, and passes follow
 * requests to LocalUserFollowed. Once the server has decided, that list adjusts the remote lists
 * through this class and raises its own events, which the constructor relays as Followed and
 * UnFollowed. Remote lists are created on demand and shared by their callers until ClearUserData
 * drops them. Blocking somebody takes both users out of each other's known lists.
 */
using Modules.AssetsStoraging.Core;
using Ravura.Services.UserProfile;
using UIManaging.Pages.Common.FollowersManagement.UserLists;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace UIManaging.Pages.Common.FollowersManagement;

/// <summary>Follows and unfollows people, and keeps every list that is known of them true to it.</summary>
public sealed class FollowersManager : IStartupPrefetch, IUserDataOwner
{
    private readonly IRavura _ravura;
    private readonly RemoteUserFollowedList.Factory _remoteUserFollowedListFactory;
    private readonly RemoteUserFollowerList.Factory _remoteUserFollowerListFactory;
    /// <summary>
    /// Holds at most one list per user, as GetRemoteUserFollowed looks here before it creates one.
    /// </summary>
    private readonly List<RemoteUserFollowedList> _remoteUserFollowedLists = [];
    private readonly List<RemoteUserFollowerList> _remoteUserFollowerLists = [];

    public FollowersManager(
        IRavura ravura, IBlockedAccountsManager blockedAccountsManager, LocalUserFollowedList localUserFollowed,
        LocalUserFollowerList localUserFollower,
        RemoteUserFollowedList.Factory remoteUserFollowedListFactory, RemoteUserFollowerList.Factory remoteUserFollowerListFactory)
    {
        (_ravura, LocalUserFollowed, LocalUserFollower) = (ravura, localUserFollowed, localUserFollower);
        (_remoteUserFollowedListFactory, _remoteUserFollowerListFactory) = (remoteUserFollowedListFactory, remoteUserFollowerListFactory);
        blockedAccountsManager.AccountBlocked += OnAccountBlocked;
        // The follower list gets the new record first, so that those who handle Followed find it
        // there. If the user is no known follower, the update does nothing.
        localUserFollowed.OnStartedFollowingUserEvent += profile =>
        {
            LocalUserFollower.UpdateProfileCachedList(profile);
            Followed?.Invoke(profile);
        };
        localUserFollowed.OnStoppedFollowingUserEvent += profile =>
        {
            LocalUserFollower.UpdateProfileCachedList(profile);
            UnFollowed?.Invoke(profile);
        };
    }

    /// <summary>The user has asked for it; the server has not answered yet.</summary>
    public event Action<long>? FollowingStarted;

    /// <summary>
    /// Raised before the request is handed on, so it does not mean that the server agreed;
    /// UnFollowed tells that.
    /// </summary>
    public event Action<long>? UnfollowingStarted;

    /// <summary>
    /// Carries the id of the user whose list changed, not of the person who was added or removed.
    /// </summary>
    public event Action<long>? OnRemoteUserFollowerChangedEvent;

    public event Action<long>? OnRemoteUserFollowedChangedEvent;

    public event Action<Profile>? Followed;

    public event Action<Profile>? UnFollowed;

    public LocalUserFollowedList LocalUserFollowed { get; }

    public LocalUserFollowerList LocalUserFollower { get; }

    void IStartupPrefetch.OnLoadingStarted() => _ = PrefetchDataForLocalUser();

    /// <summary>
    /// Lists that are known already are not fetched again, so repeated calls cost no requests.
    /// </summary>
    public Task PrefetchDataForLocalUser() => Task.WhenAll(LocalUserFollowed.GetProfilesAsync(), LocalUserFollower.GetProfilesAsync());

    public Task PrefetchDataForRemoteUser(long groupId) =>
        Task.WhenAll(GetRemoteUserFollower(groupId).GetProfilesAsync(), GetRemoteUserFollowed(groupId).GetProfilesAsync());

    /// <summary>
    /// Fetches nothing itself: the Profiles of a new list are null until somebody asks that list
    /// for them.
    /// </summary>
    public RemoteUserFollowedList GetRemoteUserFollowed(long userGroupId)
    {
        if (_remoteUserFollowedLists.Find(list => list.UserGroupId == userGroupId) is { } known) return known;

        var list = _remoteUserFollowedListFactory.Create(userGroupId);
        // Attached before the list is handed out, so that its first fetch is reported too.
        list.OnChanged += _ => OnRemoteUserFollowedChangedEvent?.Invoke(userGroupId);
        _remoteUserFollowedLists.Add(list);
        return list;
    }

    public RemoteUserFollowerList GetRemoteUserFollower(long userGroupId)
    {
        if (_remoteUserFollowerLists.Find(list => list.UserGroupId == userGroupId) is { } known) return known;

        var list = _remoteUserFollowerListFactory.Create(userGroupId);
        list.OnChanged += _ => OnRemoteUserFollowerChangedEvent?.Invoke(userGroupId);
        _remoteUserFollowerLists.Add(list);
        return list;
    }

    /// <summary>
    /// The callbacks wait until the server's state is settled. If the user follows and then
    /// unfollows before that, and the unfollowing wins, the earlier call ends in onFailure.
    /// </summary>
    public void FollowUser(long groupId, Action? onSuccess = null, Action? onFailure = null)
    {
        FollowingStarted?.Invoke(groupId);
        LocalUserFollowed.FollowUser(groupId, onSuccess, onFailure);
    }

    public void UnfollowUser(long groupId, Action? onSuccess = null, Action? onFailure = null)
    {
        UnfollowingStarted?.Invoke(groupId);
        LocalUserFollowed.UnfollowUser(groupId, onSuccess, onFailure);
    }

    /// <summary>
    /// Asks the server on each call instead of searching the cached lists. A profile that cannot be
    /// read gives false as well, so false does not prove that they are no friends.
    /// </summary>
    public async Task<bool> IsFriend(long groupId) => await ReadProfile(groupId) is { YouFollowUser: true, UserFollowsYou: true };

    /// <summary>Whether the signed-in user follows this one.</summary>
    public async Task<bool> IsFollowed(long groupId) => await ReadProfile(groupId) is { YouFollowUser: true };

    /// <summary>Whether this user follows the signed-in one.</summary>
    public async Task<bool> IsFollower(long groupId) => await ReadProfile(groupId) is { UserFollowsYou: true };

    /// <summary>
    /// Brings the follow flag of one person up to date in the remote lists that contain him; status
    /// is whether the signed-in user follows him.
    /// </summary>
    public void UpdateProfileInRemoteUserLists(long groupId, bool status)
    {
        // The copy is needed because a handler of the change events may request a new remote list,
        // and adding to a list that is being enumerated throws.
        foreach (var list in _remoteUserFollowedLists.Concat<BaseUserList>(_remoteUserFollowerLists).ToArray())
        {
            if (list.Profiles?.Find(profile => profile.MainGroupId == groupId) is not { } profile || profile.YouFollowUser == status)
                continue;

            profile.YouFollowUser = status;
            // Puts the same object back in its place; the call is made for the change event it
            // raises.
            list.UpdateProfileCachedList(profile);
        }
    }

    private async Task<Profile?> ReadProfile(long groupId)
    {
        var answer = await _ravura.GetProfile(groupId);
        return answer.IsSuccess ? answer.Profile : null;
    }

    /// <summary>
    /// Find is used for the remote lists so that none is created merely to remove somebody from it.
    /// RemoveFromCachedList raises no OnChanged, so these removals are silent.
    /// </summary>
    private void OnAccountBlocked(Profile blocked)
    {
        LocalUserFollowed.RemoveFromCachedList(blocked.MainGroupId);
        LocalUserFollower.RemoveFromCachedList(blocked.MainGroupId);
        var ownId = _ravura.Profile?.GroupId ?? 0;
        _remoteUserFollowedLists.Find(list => list.UserGroupId == blocked.MainGroupId)?.RemoveFromCachedList(ownId);
        _remoteUserFollowerLists.Find(list => list.UserGroupId == blocked.MainGroupId)?.RemoveFromCachedList(ownId);
    }

    /// <summary>
    /// The signed-in user's lists are shared objects that others may hold, so they are emptied in
    /// place. The remote ones are dropped, and the next request for one creates a new list.
    /// </summary>
    void IUserDataOwner.ClearUserData()
    {
        LocalUserFollowed.Forget();
        LocalUserFollower.Forget();
        _remoteUserFollowedLists.Clear();
        _remoteUserFollowerLists.Clear();
    }
}
