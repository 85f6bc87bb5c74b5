/*
 * Supplies three of the ordered lists that Every_operation_is_answered runs: people, crews and
 * chats. An entry is a lambda over one of two clients, `_sunny` or `_kim`, and is awaited before
 * the next one starts, so it may rely on what earlier entries have left on the server. Ids that
 * only the server knows travel through fields: Keep writes them from a successful answer, and
 * later lambdas read them when they run, not when the list is built. Moving an entry can therefore
 * break others further down.
 */
using LocalServer.People;
using LocalServer.Storage;
using Microsoft.Extensions.DependencyInjection;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.SocialActions;
using Ravura.Models.Common;
using Ravura.Scripts.ClientServer.Chat;
using Ravura.Services.UserProfile;

namespace LocalServer.Tests.ClientOperations;

public partial class ClientOperationsTests
{
    /// <summary>
    /// Entries that undo something stand after the one that does it: Kim is followed, then
    /// unfollowed, then blocked, listed as blocked and unblocked. The invitation is read before it
    /// is used, and Kim passes its Guid, not the code that SaveInvitationCode has just made one
    /// character longer. Kim's creator code is likewise used before it is deleted.
    /// </summary>
    private Operations People => new()
    {
        () => _sunny.GetCurrentUserInfo(),
        () => _sunny.GetMyProfile(),
        () => _sunny.GetProfile(3),
        () => _sunny.GetPublicProfileFor("mila.moves"),
        () => _sunny.GetKavomiOfficialProfile(),
        () => _sunny.GetProfiles(10, 0, null, ProfileSorting.ByLevel, false),
        () => _sunny.GetMyFollowers(10, 0),
        () => _sunny.GetFollowersFor(3, 10, 0),
        () => _sunny.GetFollowedByCurrentUser(10, 0),
        () => _sunny.GetFollowedBy(3, 10, 0),
        () => _sunny.GetMyFriends(10, 0, withCrewMembers: true),
        () => _sunny.GetFriends(3, 10, 0),
        () => _sunny.GetStarCreatorsInYourCountry(),
        () => _sunny.GetProfilesShortInfo([3, 4]),
        () => _sunny.GetPurchasedAssetsInfo(),
        () => _sunny.GetUserBalance(),
        () => _kim.ClaimWelcomeGift(),
        () => _sunny.UpdateOnlineStatus(),
        () => _sunny.UpdateUserProfile(new UpdateProfileRequest(null, null, null, null, null, "Hello", null)),
        () => _sunny.UpdateUserMainCharacter(1002, 1),
        () => _sunny.UpdateUserCountry(1),
        () => _sunny.UpdateUserGender(2),
        () => _sunny.UpdateUserBio("Hello"),
        () => _sunny.UpdateUserBioLinks(new Dictionary<string, string> { ["site"] = "https://example.com" }),
        () => _sunny.UpdateCharacterAccess(CharacterAccess.ForFriends),
        () => _sunny.CompleteOnboarding(),
        () => _kim.StartFollow(Sunny),
        () => _sunny.StartFollow(Kim),
        () => _sunny.StopFollow(Kim),
        () => _sunny.BlockUser(Kim),
        () => _sunny.GetBlockedProfiles(),
        () => _sunny.UnBlockUser(Kim),
        () => _sunny.LookupForFriends(["+441632960961", null]),
        () => _sunny.GetFollowRecommendations(),
        () => _sunny.GetFollowBackRecommendations(),
        () => _sunny.GetPersonalisedSocialActions("").Keep(cards => _card = cards.Models[0]),
        () => _sunny.MarkActionAsComplete(_card.RecommendationId, _card.ActionId),
        () => _sunny.DeleteSocialAction(_card.RecommendationId, _card.ActionId),
        () => _sunny.GetInvitationCode()
            .Keep(invitation => (_invitation, _invitationCode) = (invitation.Model.InvitationGuid, invitation.Model.Code)),
        () => _sunny.SaveInvitationCode(_invitationCode + "9"),
        () => _kim.UseInvitationCode(_invitation),
        () => _kim.GetUnclaimedInviteeReward(),
        () => _kim.ClaimRewardForInvitedUser(),
        () => _sunny.ClaimRewardFromInvitedUser(Kim),
        () => _sunny.GetCreatorCode(),
        () => _kim.UseCreatorCode(CodeOfStar()),
        () => _sunny.GetCreatorAcceptedInvitationsCount(),
        () => _kim.DeleteCreatorCode(),
        () => _kim.SubmitSupportCreatorCode(CodeOfStar()),
        () => _kim.CancelSupportCreator(),
        () => _sunny.AddTrackingId("12-3"),
        () => _sunny.RemoveAllTrackingIds(),
        () => _sunny.MyLatestNotifications().Keep(news => _news = news.Models[0].Id),
        () => _sunny.MarkNotificationsAsRead([_news]),
    };

    /// <summary>
    /// The first social action offered to Sunny; completing and deleting it both need its two ids.
    /// An empty list makes Models[0] throw inside Keep, which ends the whole test instead of adding
    /// a line to its failures.
    /// </summary>
    private SocialActionFullInfo _card = null!;
    /// <summary>
    /// Set together with `_invitationCode` from one answer, so that both belong to the same
    /// invitation of Sunny's.
    /// </summary>
    private Guid _invitation;
    private string _invitationCode = "";
    /// <summary>
    /// Id of the first notification in Sunny's list; she must have at least one by then, or
    /// Models[0] throws.
    /// </summary>
    private long _news;

    /// <summary>
    /// Reads the invitation code of person 7 straight from the server's store, as neither client is
    /// signed in as that person. It is called inside the lambdas, so the code is looked up when the
    /// entry runs.
    /// </summary>
    private string CodeOfStar()
    {
        // Session and store come from the same scope, and the session has to be begun before the
        // store is read. The scope ends with the method, so only the plain string leaves it.
        using var scope = _server.Service<IServiceScopeFactory>().CreateScope();
        // Blocks until the session has begun, because the callers need a string as an argument and
        // not a task.
        scope.ServiceProvider.GetRequiredService<Session>().BeginAsync(writes: false).Wait();
        return scope.ServiceProvider.GetRequiredService<PeopleStore>().Get(7).InvitationCode;
    }

    /// <summary>
    /// Kim goes through each way into the crew twice. The first join request is ignored and the
    /// second accepted; then Kim gets a role, is removed, and accepts a second invitation after
    /// having ignored the first. Sunny leaves crew 1 before making a crew of her own, and
    /// GetMyCrewChat has to run before that.
    /// </summary>
    private Operations Crews => new()
    {
        () => _sunny.GetAvailableLanguages(),
        () => _sunny.GetCrewsList(null, 10, 0),
        () => _sunny.GetCrewsTopList(null, 10, 0, null),
        () => _sunny.GetMyCrewChat(),
        () => _sunny.GetInvitations(),
        () => _sunny.LeaveCrew(1, null),
        () => _sunny.ValidateCrewName("The new ones"),
        () => _sunny.CreateCrew(new SaveCrewModel { Name = "The new ones", Description = "Hi", Files = [] })
            .Keep(crew => _crew = crew.Model.Id),
        () => _sunny.UpdateCrewData(_crew, new SaveCrewModel { Name = "The newer ones", Description = "Hi", Files = [] }),
        () => _sunny.SetMessageOfTheDay(_crew, "Dance"),
        () => _sunny.GetCrew(_crew),
        () => _kim.SendJoinRequest(_crew, "Let me in"),
        () => _sunny.GetJoinRequests(_crew),
        () => _sunny.IgnoreJoinCrewRequest(_crew, Kim),
        () => _sunny.InviteUsersToCrew(_crew, [Kim]),
        () => _sunny.GetInvitedUsers(_crew),
        () => _kim.IgnoreCrewInvitation(_crew),
        () => _kim.SendJoinRequest(_crew, "Please"),
        () => _sunny.AcceptJoinCrewRequest(_crew, Kim),
        () => _sunny.GetCrewMembersTopList(_crew),
        () => _sunny.UpdateCrewMemberRole(_crew, Kim, 3),
        () => _sunny.RemoveCrewMember(_crew, Kim),
        () => _sunny.InviteUsersToCrew(_crew, [Kim]),
        () => _kim.AcceptCrewInvitation(_crew),
    };

    /// <summary>
    /// Id of the crew that Sunny creates. It stays 0 if the creation fails, and the entries after
    /// it then ask for crew 0, so the first failure reported is the one to look at.
    /// </summary>
    private long _crew;

    /// <summary>
    /// Sunny posts one message with a file and one without. Kim picks the one with a file, by a
    /// pattern that matches only a list with at least one element, since GetMessageFiles needs it.
    /// Reporting comes before reading the reports, deleting the message after both, and leaving the
    /// chat last.
    /// </summary>
    private Operations Chats => new()
    {
        () => _sunny.CreateChat(new SaveChatModel { GroupIds = [Kim, 3] }).Keep(chat => _chat = chat.CreatedChatId),
        () => _sunny.UpdateChat(_chat, new SaveChatModel { Title = "Three", GroupIds = [Kim, 3] }),
        () => _sunny.InviteChatMembers(new InviteMembersModel { ChatId = _chat, GroupIds = [4] }),
        () => _sunny.PostMessage(_chat, new AddMessageModel
        {
            Text = "Look", Files = [new FileInfo(new Engine.Texture(64, 64), FileExtension.Png, null, FileType.MainFile)],
        }),
        () => _sunny.PostMessage(new SendMessageToGroupsModel { ChatIds = [_chat], GroupIds = [3], Text = "Hi" }),
        () => _kim.GetChatUnreadMessagesCount(),
        () => _kim.GetChatMessages(_chat, null, 10, 0)
            .Keep(messages => _message = messages.Models.First(message => message.Files is [_, ..])),
        () => _kim.GetMessageFiles(_message),
        () => _kim.LikeMessage(_chat, _message.Id),
        () => _kim.UnlikeMessage(_chat, _message.Id),
        () => _kim.GetMessageReportReasons(),
        () => _kim.ReportMessage(_chat, new ReportMessageModel { ChatMessageId = _message.Id, ReasonId = 1, ReportText = "No" }),
        () => _kim.GetMessageReports(_chat, 0, 10).Keep(reports => _report = reports.Models[0].Id),
        () => _kim.SetReportMessageHidden(_chat, _report, true),
        () => _kim.CloseMessageReport(_chat, _report, true),
        () => _sunny.DeleteMessage(_chat, _message.Id),
        () => _kim.MuteChatNotifications(_chat, MuteChatTimeOptions.For1Hour),
        () => _kim.GetChatById(_chat),
        () => _kim.GetDirectMessageChatByGroupId(Sunny),
        () => _kim.GetMyChats(0, 10),
        () => _kim.LeaveChat(_chat),
    };

    private long _chat, _report;
    /// <summary>
    /// Kept whole and not just as an id, because GetMessageFiles takes the message itself.
    /// </summary>
    private ChatMessage _message = null!;
}
