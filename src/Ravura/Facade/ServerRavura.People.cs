/*
 * Forwards requests about profiles, followers, blocking, invitations, recommendations,
 * notifications and age checks to their services. Methods about the signed-in user's own lists use
 * AskForUser to get the group id and then make the same service calls as the methods that take a
 * groupId; the rest use Ask. DeleteMyAccount also sets _isDeletingAccount, which keeps FollowLogin
 * from reporting the end of the login as a refusal. BuildPeopleServices fills the service fields
 * and has to run before they are of use, and again when the request helper changes.
 */
using Ravura.Authorization;
using Ravura.ClientServer.AdTracking;
using Ravura.ClientServer.AgeControl;
using Ravura.ClientServer.Invitation;
using Ravura.ClientServer.Recommendations;
using Ravura.ClientServer.SocialActions;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Invitation;
using Ravura.Models.ClientServer.Recommendations;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.ClientServer.StartPack;
using Ravura.NotificationServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.Services.UserProfile.PhoneLookup;

namespace Ravura;

/// <summary>Profiles, who follows whom, invitations and notifications.</summary>
public sealed partial class ServerRavura
{
    /// <summary>
    /// Holds the same object as _blockUserService. BuildPeopleServices sets both together, so
    /// replace them together.
    /// </summary>
    private ISocialService? _socialService;
    private IBlockUserService? _blockUserService;
    private IFriendsLookupService? _friendsLookupService;
    private IInvitationService? _invitationService;
    private IRecommendationsService? _recommendationsService;
    private ISocialActionsService? _socialActionsService;
    private INotificationService? _notificationService;
    private IAgeControlService? _ageControlService;
    private IAdTrackingService? _adTrackingService;

    /// <summary>
    /// Calls the same GetProfile as the overload-like method with a groupId, only with the id taken
    /// from the signed-in user. A change to that service call therefore affects both.
    /// </summary>
    public Task<ProfileResult<Profile>> GetMyProfile(CancellationToken token = default) =>
        AskForUser(_socialService, (service, user) => service.GetProfile(user.GroupId, token), token);

    /// <summary>
    /// The group id comes from AskForUser at the time of the call, so callers need not keep it and
    /// cannot pass one that belongs to an earlier login.
    /// </summary>
    public Task<ProfilesResult<Profile>> GetMyFollowers(int take, int skip, string? nickname = null, CancellationToken token = default) =>
        AskForUser(_socialService, (service, user) => service.GetFollowersFor(user.GroupId, take, skip, nickname, token), token);

    public Task<ProfilesResult<Profile>> GetFollowedByCurrentUser(
        int take, int skip, string? nickname = null, CancellationToken token = default) =>
        AskForUser(_socialService, (service, user) => service.GetFollowedBy(user.GroupId, take, skip, nickname, token), token);

    /// <summary>
    /// Two bool flags follow each other, withCrewMembers before startChatOnly, so name them at the
    /// call. The order is the same as in GetFriends, which differs only by its leading groupId.
    /// </summary>
    public Task<ProfilesResult<Profile>> GetMyFriends(
        int take, int skip, string? nickname = null, bool withCrewMembers = false, bool startChatOnly = false,
        CancellationToken token = default) =>
        AskForUser(_socialService, (service, user) => service.GetFriends(
            user.GroupId, take, skip, nickname, withCrewMembers, startChatOnly, token), token);

    /// <summary>
    /// Puts the address together without asking the server, so it needs no login and does not check
    /// that the nickname exists. It follows the current Environment: the same nickname gives
    /// another address after a switch.
    /// </summary>
    public string GetUserProfilePublicUrl(string userNickname)
    {
        var place = Environment switch
        {
            QMEnvironment.Stage => "/stage",
            QMEnvironment.Test => "/test",
            QMEnvironment.Develop => "/dev",
            _ => "",
        };
        return $"https://{_options.Backend.WebHost}/@{userNickname}{place}";
    }

    /// <summary>
    /// Sends no group id, unlike GetMyProfile, and returns a MyProfile instead of a Profile. The
    /// service has to know the user from the request itself.
    /// </summary>
    public Task<ProfileResult<MyProfile>> GetCurrentUserInfo(CancellationToken token = default) =>
        Ask(_socialService, service => service.GetCurrentUserInfo(token), token);

    public Task<ProfileResult<Profile>> GetProfile(long groupId, CancellationToken token = default) =>
        Ask(_socialService, service => service.GetProfile(groupId, token), token);

    public Task<ProfileResult<PublicProfile>> GetPublicProfileFor(string nickname, CancellationToken token = default) =>
        Ask(_socialService, service => service.GetPublicProfileFor(nickname, token), token);

    /// <summary>
    /// Filter, sorting and the exclusion of minors have no defaults here, so each caller has to
    /// decide on them. A null filterNickname is passed on as null.
    /// </summary>
    public Task<ProfilesResult<Profile>> GetProfiles(
        int take, int skip, string? filterNickname, ProfileSorting sorting, bool excludeMinors, CancellationToken token = default) =>
        Ask(_socialService, service => service.GetProfiles(take, skip, filterNickname, sorting, excludeMinors, token), token);

    public Task<ProfilesResult<Profile>> GetFollowersFor(
        long groupId, int take, int skip, string? nickname = null, CancellationToken token = default) =>
        Ask(_socialService, service => service.GetFollowersFor(groupId, take, skip, nickname, token), token);

    public Task<ProfilesResult<Profile>> GetFollowedBy(
        long groupId, int take, int skip, string? nickname = null, CancellationToken token = default) =>
        Ask(_socialService, service => service.GetFollowedBy(groupId, take, skip, nickname, token), token);

    public Task<ProfilesResult<Profile>> GetFriends(
        long groupId, int take, int skip, string? nickname = null, bool withCrewMembers = false, bool startChatOnly = false,
        CancellationToken token = default) =>
        Ask(_socialService, service => service.GetFriends(groupId, take, skip, nickname, withCrewMembers, startChatOnly, token), token);

    public Task<ProfilesResult<Profile>> GetStarCreatorsInYourCountry(CancellationToken token = default) =>
        Ask(_socialService, service => service.GetStarCreatorsInYourCountry(token), token);

    public Task<Result<PurchasedAssetsData>> GetPurchasedAssetsInfo(CancellationToken token = default) =>
        Ask(_socialService, service => service.GetPurchasedAssetsInfo(token), token);

    public Task<Result<UserBalance>> GetUserBalance(CancellationToken token = default) =>
        Ask(_socialService, service => service.GetUserBalance(token), token);

    public Task<Result> ClaimWelcomeGift(CancellationToken token = default) =>
        Ask(_socialService, service => service.ClaimWelcomeGift(token), token);

    public Task<ProfileResult<Profile>> GetKavomiOfficialProfile(CancellationToken token = default) =>
        Ask(_socialService, service => service.GetKavomiOfficialProfile(token), token);

    /// <summary>
    /// Takes many ids in one call and returns GroupShortInfo, so a list of people needs no
    /// GetProfile for each of them.
    /// </summary>
    public Task<ProfilesResult<GroupShortInfo>> GetProfilesShortInfo(long[] groupIds, CancellationToken token = default) =>
        Ask(_socialService, service => service.GetProfilesShortInfo(groupIds, token), token);

    public Task<Result> UpdateUserProfile(UpdateProfileRequest model) => Ask(_socialService, service => service.UpdateUserProfile(model));

    public Task<Result> UpdateCharacterAccess(CharacterAccess characterAccess) =>
        Ask(_socialService, service => service.UpdateCharacterAccess(characterAccess));

    public Task<Result> CompleteOnboarding() => Ask(_socialService, service => service.CompleteOnboarding());

    /// <summary>
    /// Both ids are longs, the character first and the universe second, so the compiler does not
    /// notice a swap.
    /// </summary>
    public Task<Result> UpdateUserMainCharacter(long characterId, long universeId) =>
        Ask(_socialService, service => service.UpdateUserMainCharacter(characterId, universeId));

    public Task<Result> UpdateUserCountry(long country) => Ask(_socialService, service => service.UpdateUserCountry(country));

    public Task<Result> UpdateUserGender(long gender) => Ask(_socialService, service => service.UpdateUserGender(gender));

    /// <summary>
    /// Null is allowed and passed on unchanged, so what an absent bio means is left to the service.
    /// </summary>
    public Task<Result> UpdateUserBio(string? bio) => Ask(_socialService, service => service.UpdateUserBio(bio));

    public Task<Result> UpdateUserBioLinks(Dictionary<string, string> links) =>
        Ask(_socialService, service => service.UpdateUserBioLinks(links));

    /// <summary>
    /// Returns the profile and not just success, whereas StopFollow gives a plain Result. After
    /// StopFollow a caller who shows the profile has to fetch it again.
    /// </summary>
    public Task<ProfileResult<Profile>> StartFollow(long groupId) => Ask(_socialService, service => service.StartFollow(groupId));

    public Task<Result> StopFollow(long groupId) => Ask(_socialService, service => service.StopFollow(groupId));

    public async Task<Result> DeleteMyAccount()
    {
        // Set before the request, because the login may already have ended when the answer
        // arrives. FollowLogin would otherwise raise LoginRefused for something the user asked
        // for.
        _isDeletingAccount = true;
        var result = await Ask(_socialService, service => service.DeleteMyAccount());
        // Stays true after success, since the login may be found ended only by a later request;
        // EndLogin resets it. After a failure it is false again, so a real refusal is reported.
        _isDeletingAccount = result.IsSuccess;
        return result;
    }

    /// <summary>
    /// Goes to the social service, while UseCreatorCode sends its code to the invitation service.
    /// Both return a StarCreator, so the result type does not show which one was called.
    /// </summary>
    public Task<Result<StarCreator>> SubmitSupportCreatorCode(string text) =>
        Ask(_socialService, service => service.SubmitSupportCreatorCode(text));

    /// <summary>
    /// The counterpart of SubmitSupportCreatorCode, through the same service. DeleteCreatorCode
    /// belongs to UseCreatorCode instead.
    /// </summary>
    public Task<Result> CancelSupportCreator() => Ask(_socialService, service => service.CancelSupportCreator());

    public Task<Result> UpdateOnlineStatus() => Ask(_socialService, service => service.UpdateOnlineStatus());

    public Task<ProfilesResult<Profile>> GetBlockedProfiles(CancellationToken token = default) =>
        Ask(_blockUserService, service => service.GetBlockedProfiles(token), token);

    public Task<Result> BlockUser(long groupIdToBlock) => Ask(_blockUserService, service => service.BlockUser(groupIdToBlock));

    public Task<Result> UnBlockUser(long groupIdToUnblock) => Ask(_blockUserService, service => service.UnBlockUser(groupIdToUnblock));

    /// <summary>
    /// Single entries may be null, as the element type says. They are passed on without being
    /// filtered here, so positions in the array stay as the caller gave them.
    /// </summary>
    public Task<FriendsByPhoneLookupResult> LookupForFriends(string?[] phoneNumbers) =>
        Ask(_friendsLookupService, service => service.LookupForFriends(phoneNumbers));

    public Task<Result<InvitationCode>> GetInvitationCode(CancellationToken token = default) =>
        Ask(_invitationService, service => service.GetInvitationCode(token), token);

    /// <summary>
    /// Takes the Guid of an invitation and answers with a reward. SaveInvitationCode takes a code
    /// as text and answers only with success or failure, so neither replaces the other.
    /// </summary>
    public Task<Result<InviteeReward>> UseInvitationCode(Guid invitationGuid) =>
        Ask(_invitationService, service => service.UseInvitationCode(invitationGuid));

    public Task<Result> SaveInvitationCode(string code) => Ask(_invitationService, service => service.SaveInvitationCode(code));

    public Task<Result<InviteeReward>> GetUnclaimedInviteeReward(CancellationToken token = default) =>
        Ask(_invitationService, service => service.GetUnclaimedInviteeReward(token), token);

    public Task<Result<string>> GetCreatorCode(CancellationToken token = default) =>
        Ask(_invitationService, service => service.GetCreatorCode(token), token);

    public Task<Result<StarCreator>> UseCreatorCode(string code) => Ask(_invitationService, service => service.UseCreatorCode(code));

    public Task<Result> DeleteCreatorCode() => Ask(_invitationService, service => service.DeleteCreatorCode());

    public Task<CountResult> GetCreatorAcceptedInvitationsCount(CancellationToken token = default) =>
        Ask(_invitationService, service => service.GetCreatorAcceptedInvitationsCount(token), token);

    /// <summary>
    /// The headers are optional and go to the service as given, null included. Both recommendation
    /// methods and GetPersonalisedSocialActions treat them alike.
    /// </summary>
    public Task<ArrayResult<FollowRecommendation>> GetFollowRecommendations(
        IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        Ask(_recommendationsService, service => service.GetFollowRecommendations(headers, token), token);

    public Task<ArrayResult<FollowRecommendation>> GetFollowBackRecommendations(
        IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        Ask(_recommendationsService, service => service.GetFollowBackRecommendations(headers, token), token);

    public Task<ArrayResult<SocialActionFullInfo>> GetPersonalisedSocialActions(
        string treatmentGroup, IDictionary<string, string>? headers = null, CancellationToken token = default) =>
        Ask(_socialActionsService, service => service.GetPersonalisedSocialActions(treatmentGroup, headers, token), token);

    /// <summary>
    /// An action is named by two ids together, the recommendation it came with and its own. Keep
    /// both from the list, since MarkActionAsComplete needs the same pair.
    /// </summary>
    public Task<Result> DeleteSocialAction(Guid recommendationId, long actionId) =>
        Ask(_socialActionsService, service => service.DeleteSocialAction(recommendationId, actionId));

    public Task<Result> MarkActionAsComplete(Guid recommendationId, long actionId) =>
        Ask(_socialActionsService, service => service.MarkActionAsComplete(recommendationId, actionId));

    /// <summary>
    /// Without top the service gets null and decides on the number itself; no limit is set here.
    /// </summary>
    public Task<ArrayResult<NotificationBase>> MyLatestNotifications(int? top = null, CancellationToken token = default) =>
        Ask(_notificationService, service => service.MyLatestNotifications(top, token), token);

    public Task<Result> MarkNotificationsAsRead(long[] notificationIds) =>
        Ask(_notificationService, service => service.MarkNotificationsAsRead(notificationIds));

    /// <summary>
    /// The status, the questions and the check of the answers share one response type, so a caller
    /// can handle the three steps with the same code.
    /// </summary>
    public Task<Result<AgeConfirmationQuizResponse>> GetQuizStatus(CancellationToken token = default) =>
        Ask(_ageControlService, service => service.GetQuizStatus(token), token);

    public Task<Result<AgeConfirmationQuizResponse>> GetAgeConfirmationQuestions(CancellationToken token = default) =>
        Ask(_ageControlService, service => service.GetAgeConfirmationQuestions(token), token);

    public Task<Result<AgeConfirmationQuizResponse>> ConfirmAgeWithAnswers(AgeConfirmationAnswer[] answers) =>
        Ask(_ageControlService, service => service.ConfirmAgeWithAnswers(answers));

    public Task<Result> AddTrackingId(string id) => Ask(_adTrackingService, service => service.AddTrackingId(id));

    public Task<Result> RemoveAllTrackingIds() => Ask(_adTrackingService, service => service.RemoveAllTrackingIds());

    /// <summary>
    /// Every service gets the _requestHelper of this moment and keeps it if the field changes
    /// later. SignIn therefore replaces the helper before it has services built.
    /// </summary>
    private void BuildPeopleServices(IHostProvider hosts)
    {
        // One SocialService serves as both interfaces. The local variable has the concrete type,
        // so it can be assigned to both fields without a cast.
        var people = new SocialService(hosts.ClientServerHost, _requestHelper, _serializer);
        (_socialService, _blockUserService) = (people, people);
        _friendsLookupService = new FriendsLookupService(hosts.ClientServerHost, _requestHelper, _serializer);
        _invitationService = new InvitationService(hosts.ClientServerHost, _requestHelper, _serializer);
        _recommendationsService = new RecommendationsService(hosts.ClientServerHost, _requestHelper, _serializer);
        _socialActionsService = new SocialActionsService(hosts.ClientServerHost, _requestHelper, _serializer);
        // The only one here that talks to the notification server; the others use the client
        // server's host.
        _notificationService = new NotificationService(hosts.NotificationServerHost, _requestHelper, _serializer);
        _ageControlService = new AgeControlService(hosts.ClientServerHost, _requestHelper, _serializer);
        _adTrackingService = new AdTrackingService(hosts.ClientServerHost, _requestHelper, _serializer);
    }
}
