/*
 * Provides lists of followers and followed people as pages of profiles read from the social
 * service. Each list answers GetProfiles with the first page, starting at zero, and
 * GetNextProfilesAsync with whatever stretch the caller asks for. The lists keep no position of
 * their own, so the caller must count what it has already read.
 */
using Ravura.Services.UserProfile;

namespace UIManaging.Pages.Common.FollowersManagement.UserLists;

/// <summary>Who follows the signed-in user.</summary>
public sealed class LocalUserFollowerList(ISocialRavura ravura) : BaseUserList
{
    /// <summary>
    /// The service takes the amount first and the offset second; both are whole numbers, so
    /// swapping them would still compile.
    /// </summary>
    public override Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip) => ravura.GetMyFollowers(take, skip);

    protected override Task<ProfilesResult<Profile>> GetProfiles() => ravura.GetMyFollowers(REQUEST_USER_COUNT, 0);
}

/// <summary>Whom another user follows.</summary>
public sealed class RemoteUserFollowedList(ISocialRavura ravura, long userGroupId) : BaseUserList
{
    public long UserGroupId => userGroupId;

    public override Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip) => ravura.GetFollowedBy(userGroupId, take, skip);

    protected override Task<ProfilesResult<Profile>> GetProfiles() => ravura.GetFollowedBy(userGroupId, REQUEST_USER_COUNT, 0);

    /// <summary>
    /// Builds the list from a group id given at run time, while the service is not asked of the
    /// caller.
    /// </summary>
    public sealed class Factory : Factory<long, RemoteUserFollowedList>;
}

/// <summary>Who follows another user.</summary>
public sealed class RemoteUserFollowerList(ISocialRavura ravura, long userGroupId) : BaseUserList
{
    public long UserGroupId => userGroupId;

    public override Task<ProfilesResult<Profile>> GetNextProfilesAsync(int take, int skip) =>
        ravura.GetFollowersFor(userGroupId, take, skip);

    protected override Task<ProfilesResult<Profile>> GetProfiles() => ravura.GetFollowersFor(userGroupId, REQUEST_USER_COUNT, 0);

    public sealed class Factory : Factory<long, RemoteUserFollowerList>;
}
