/*
 * Groups the roles that deal with people. ISocialRavura adds requests about the signed-in user,
 * which therefore take no user id, to the services it inherits; the short interfaces after it add
 * no members and only give a service a role of its own.
 */
using Ravura.ClientServer.AgeControl;
using Ravura.ClientServer.Invitation;
using Ravura.ClientServer.Recommendations;
using Ravura.ClientServer.SocialActions;
using Ravura.NotificationServer;
using Ravura.Services.UserProfile;
using Ravura.Services.UserProfile.PhoneLookup;

namespace Ravura;

/// <summary>People: their profiles, who follows whom, and the signed-in user among them.</summary>
public interface ISocialRavura : ISocialService, IBlockUserService, IFriendsLookupService
{
    Task<ProfileResult<Profile>> GetMyProfile(CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetMyFollowers(int take, int skip, string? nickname = null, CancellationToken token = default);
    /// <summary>
    /// Like the other lists here, it takes the page size before the offset.
    /// </summary>
    Task<ProfilesResult<Profile>> GetFollowedByCurrentUser(
        int take, int skip, string? nickname = null, CancellationToken token = default);
    Task<ProfilesResult<Profile>> GetMyFriends(
        int take, int skip, string? nickname = null, bool withCrewMembers = false, bool startChatOnly = false,
        CancellationToken token = default);

    /// <summary>The page that shows a profile outside the app.</summary>
    string GetUserProfilePublicUrl(string userNickname);
}

public interface IInvitationRavura : IInvitationService;

public interface IRecommendationsRavura : IRecommendationsService;

public interface ISocialActionsRavura : ISocialActionsService;

/// <summary>
/// Not listed among the bases of IClientServerRavura, unlike the other memberless roles here, so it
/// is requested separately.
/// </summary>
public interface INotificationsRavura : INotificationService;

public interface IAgeControlRavura : IAgeControlService;
