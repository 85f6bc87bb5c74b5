/*
 * Pins down what the operations of ServerRavura put on the wire and how they fail, with one table
 * that serves two tests. Each row pairs the expected text, made of method, path with query and
 * body, with a lambda that calls the operation. The first test signs in at a loopback server, runs
 * the rows in turn and compares the request recorded last with the text. The second runs the same
 * lambdas against useless answers and without a login, and wants an error result in place of an
 * exception. A new operation needs one more row to be covered by both.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Scripts.ClientServer.Chat;
using Ravura.Services.UserProfile;
using Ravura.Tests.Http;
using Ravura.Tests.Identity;
using Ravura.VideoServer;

namespace Ravura.Tests.Facade;

/// <summary>
/// Expected texts are compared letter by letter, so the order of parameters, the case of names and
/// even empty parameters count. The first path segment is the prefix that SignedInClient gives each
/// server in its login answer, such as /videos, /client, /chats or /notices. Where a path holds
/// group 7 though the call doesn't pass it, as with GetMyProfile, the number comes from the
/// PrimaryGroupId in the access token. The lambdas build their arguments anew at each call, since
/// both tests run them.
/// </summary>
public class RequestTests
{
    /// <summary>
    /// Must stay above OPERATIONS: static fields are initialised in the order of the text, and the
    /// rows with an interpolated path read this value while the table is built. Placed below the
    /// table, it would still be the empty Guid in the expected paths, whereas the lambdas, which
    /// run later, would send the real one. An interpolated Guid is written with hyphens, which is
    /// the form that the paths must have.
    /// </summary>
    private static readonly Guid CARD = Guid.Parse("11111111-2222-3333-4444-555555555555");

    /// <summary>What the servers understand: method, address and body of every operation.</summary>
    private static readonly (string Request, Func<ServerRavura, Task> Operation)[] OPERATIONS =
    [
        .. ContentRequests.ALL,

        ("GET /videos/video/42", ravura => ravura.GetVideoAsync(42)),
        ("GET /videos/video/feed/newestId", ravura => ravura.GetNewestFeedVideoIdAsync()),
        ("GET /videos/video/new?&$takeNext=10", ravura => ravura.GetFeedVideoListAsync(null, 10)),
        ("GET /videos/video/new?&$targetVideo=abc&$takeNext=10&$takePrevious=0", ravura => ravura.GetFeedVideoListAsync("abc", 10)),
        ("GET /videos/video/fyp?&$targetVideo=a%26b&$takeNext=10&$takePrevious=0", ravura => ravura.GetForYouFeedVideoListAsync("a&b", 10)),
        ("GET /videos/video/fyp-v2?&$takeNext=5", ravura => ravura.GetForYouFeedMLVideoListAsync("", 5, null)),
        ("GET /videos/video/trending?&$takeNext=5", ravura => ravura.GetTrendingVideoListAsync("", 5)),
        ("GET /videos/video/featured?&$takeNext=5", ravura => ravura.GetFeaturedVideoListAsync(null, 5)),
        ("GET /videos/video/my-following?&$takeNext=5", ravura => ravura.GetMyFollowingVideoListAsync(null, 5)),
        ("GET /videos/video/my-friends-videos?&$takeNext=5", ravura => ravura.GetMyFriendsVideoListAsync(null, 5)),
        ("GET /videos/video/my-videos?&$takeNext=20", ravura => ravura.GetMyVideoListAsync(null, 20, 0)),
        ("GET /videos/video/my-videos?&$takeNext=20&$takePrevious=5", ravura => ravura.GetMyVideoListAsync(null, 20, 5)),
        ("GET /videos/video/my-videos?&$targetVideo=42&$takeNext=20&$takePrevious=5", ravura => ravura.GetMyVideoListAsync(42, 20, 5)),
        ("GET /videos/video/by-task/3?&$takeNext=10", ravura => ravura.GetTaskVideoListAsync(3, null, 10)),
        ("GET /videos/video/by-group/9/tasks?&$takeNext=10", ravura => ravura.GetUserTasksVideoListAsync(9, null, 10, 0)),
        ("GET /videos/video/by-group/9?&$targetVideo=4&$takeNext=1&$takePrevious=0", ravura => ravura.GetPublicVideoForAccount(9, 4, 1, 0)),
        ("GET /videos/video/8/remixes?&$takeNext=2", ravura => ravura.GetRemixVideoListAsync(8, null, 2, 0)),
        ("GET /videos/video/tagged/9?&$takeNext=2", ravura => ravura.GetUserTaggedVideoListAsync(9, null, 2, 0)),
        ("GET /videos/video/hashtag/6?&$takeNext=2", ravura => ravura.GetHashtagVideoListAsync(6, null, 2)),
        ("GET /videos/video/sound/7/0?targetVideo=&takeNext=10?&$takeNext=10",
            ravura => ravura.GetVideoListBySoundAsync(SoundType.Song, 7, null, 10)),
        ("GET /videos/video/template/3?$targetVideo=&$takeNext=12", ravura => ravura.GetVideoForTemplate(3, null, 12)),
        ("GET /videos/template/trending-challenges?top=10&skip=20&videoCount=3", ravura => ravura.GetTrendingTemplateChallenges(10, 20, 3)),
        ("GET /videos/rating/5", ravura => ravura.GetVideoToRateListAsync(5)),
        ("GET /videos/video/42/player-url", ravura => ravura.GetSharingUlr(42)),
        ("GET /videos/video/42/file-url", ravura => ravura.GetVideoFileUlr(42)),
        ("GET /videos/video/watch/a%2Fb", ravura => ravura.GetVideoShareInfo("a/b")),
        ("GET /videos/video/42/sharing-info", ravura => ravura.GetVideoSharingInfo(42)),
        ("GET /videos/style-transformation/style", ravura => ravura.GetVideoAiTransformationStyles()),
        ("GET /videos/video/5/comment/root?key=&takeNewer=20&takeOlder=0", ravura => ravura.GetVideoRootComments(5, null, 0, 20)),
        ("GET /videos/video/5/comment/thread/r1?takeNewer=10&takeOlder=3", ravura => ravura.GetVideoThreadComments(5, "r1", null, 3, 10)),
        ("GET /videos/video/5/comment/thread/r1?takeNewer=10&takeOlder=3&key=k2", ravura => ravura.GetVideoThreadComments(5, "r1", "k2", 3, 10)),
        ("GET /videos/video/5/comment?$top=10&$skip=0", ravura => ravura.GetVideoComments(5, 10, -3)),
        ("GET /videos/video/5/comment/by-id/6", ravura => ravura.GetVideoComment(5, 6)),
        ("""POST /videos/video/5/comment {"Text":"Hi","ReplyToCommentId":null}""", ravura => ravura.AddComment(5, new AddCommentRequest { Text = "Hi" })),
        ("PUT /videos/video/5/comment/6/like", ravura => ravura.LikeCommentAsync(5, 6)),
        ("DELETE /videos/video/5/comment/6/like", ravura => ravura.UnlikeCommentAsync(5, 6)),
        ("POST /videos/video/5/like", ravura => ravura.LikeVideoAsync(5)),
        ("POST /videos/video/5/unlike", ravura => ravura.UnlikeVideoAsync(5)),
        ("""POST /videos/video/5/access {"Access":1,"TaggedFriendIds":null}""",
            ravura => ravura.ChangePrivacyAsync(5, new UpdateVideoAccessRequest { Access = VideoAccess.ForFriends })),
        ("DELETE /videos/video/7", ravura => ravura.DeleteVideo(7)),
        ("DELETE /videos/video/level/7", ravura => ravura.DeleteVideoByLevelId(7)),
        ("""POST /videos/rating {"RaterLevelId":1,"RatedVideoId":2,"Rating":3}""",
            ravura => ravura.RateVideoList(new RateVideoRequest { RaterLevelId = 1, RatedVideoId = 2, Rating = 3 })),
        ("POST /videos/video/views []", ravura => ravura.SendViewsData([])),
        ("POST /videos/video/share/ab12", ravura => ravura.ClaimVideoShareReward("ab12")),
        ("""POST /videos/template/my {"videoId":5,"templateName":"Dance"}""", ravura => ravura.GenerateTemplate(5, "Dance")),
        ("""POST /videos/template/check-name {"name":"Dance"}""", ravura => ravura.CheckTemplateName("Dance")),
        ("""POST /videos/video/5/report {"Message":"No","ReasonId":2}""", ravura => ravura.Report(5, new ReportData { Message = "No", ReasonId = 2 })),
        ("GET /videos/video-report/moderation/reasons", ravura => ravura.GetReportReasons()),
        ("GET /videos/hashtag/all?name=a%26take%3D1000&skip=0&take=10", ravura => ravura.GetHashtags("a&take=1000", 0, 10)),
        ("GET /videos/create-page/content?testGroup=b", ravura => ravura.GetCreatePageContent("b")),
        ("GET /videos/create-page/row/7/videos?target=&takeNext=20", ravura => ravura.GetCreatePageRowVideo(7, null, 20)),
        ("GET /videos/create-page/row/7/hashtags?target=123&takeNext=20", ravura => ravura.GetCreatePageRowHashtags(7, 123, 20)),
        ("GET /videos/create-page/row/7/templates?target=&takeNext=20", ravura => ravura.GetCreatePageRowTemplates(7, null, 20)),
        ("GET /videos/create-page/row/7/songs?target=&takeNext=20", ravura => ravura.GetCreatePageRowExternalSongs(7, null, 20)),

        ("GET /client/api/me", ravura => ravura.GetCurrentUserInfo()),
        ("GET /client/api/group/7", ravura => ravura.GetMyProfile()),
        ("GET /client/api/group/public/a%2Fb", ravura => ravura.GetPublicProfileFor("a/b")),
        ("GET /client/api/group/42/follower?take=20&skip=40", ravura => ravura.GetFollowersFor(42, 20, 40, "")),
        ("GET /client/api/group/7/follower?take=20&skip=0&nickname=ann", ravura => ravura.GetMyFollowers(20, 0, "ann")),
        ("GET /client/api/group/7/following?take=20&skip=0&nickname=a%26b", ravura => ravura.GetFollowedByCurrentUser(20, 0, "a&b")),
        ("GET /client/api/group/7/friends?take=20&skip=0&withCrewMembers=True&startChatOnly=False",
            ravura => ravura.GetMyFriends(20, 0, null, withCrewMembers: true)),
        ("GET /client/api/group/top?count=10&skip=0&sorting=ByFriendsFollowers&excludeMinors=True",
            ravura => ravura.GetProfiles(10, 0, null, ProfileSorting.ByFriendsFollowers, excludeMinors: true)),
        ("GET /client/api/group/star-creators-in-your-country", ravura => ravura.GetStarCreatorsInYourCountry()),
        ("GET /client/api/group/kavomi-official", ravura => ravura.GetKavomiOfficialProfile()),
        ("GET /client/api/group/blocked-users", ravura => ravura.GetBlockedProfiles()),
        ("POST /client/api/group []", ravura => ravura.GetProfilesShortInfo([])),
        ("""POST /client/api/group/lookup ["+44 77",null]""", ravura => ravura.LookupForFriends(["+44 77", null])),
        ("GET /client/api/me/balance", ravura => ravura.GetUserBalance()),
        ("GET /client/api/me/PurchasedAssetsInfo", ravura => ravura.GetPurchasedAssetsInfo()),
        ("POST /client/api/me/balance/initial", ravura => ravura.ClaimWelcomeGift()),
        ("""PUT /client/api/me {"mainCharacterId":null,"nickname":"kim","gender":null,"countryId":null,"characterAccess":null,"bio":null,"bioLinks":null,"universeId":0}""",
            ravura => ravura.UpdateUserProfile(new UpdateProfileRequest(null, "kim", null, null, null, null!, null!))),
        ("""PATCH /client/api/me {"mainCharacterId":5,"universeId":1}""", ravura => ravura.UpdateUserMainCharacter(5, 1)),
        ("""PATCH /client/api/me {"characterAccess":1}""", ravura => ravura.UpdateCharacterAccess(CharacterAccess.ForFriends)),
        ("""PATCH /client/api/me {"isOnboardingCompleted":true}""", ravura => ravura.CompleteOnboarding()),
        ("""PATCH /client/api/me {"bio":null}""", ravura => ravura.UpdateUserBio(null)),
        ("""PATCH /client/api/me {"bioLinks":{"site":"x"}}""", ravura => ravura.UpdateUserBioLinks(new() { ["Site"] = "x" })),
        ("POST /client/api/group/9/follower", ravura => ravura.StartFollow(9)),
        ("DELETE /client/api/group/9/follower", ravura => ravura.StopFollow(9)),
        ("POST /client/api/group/block/9", ravura => ravura.BlockUser(9)),
        ("POST /client/api/group/unblock/9", ravura => ravura.UnBlockUser(9)),
        ("POST /client/api/me/status/online", ravura => ravura.UpdateOnlineStatus()),
        ("DELETE /client/api/me", ravura => ravura.DeleteMyAccount()),
        ("POST /client/api/creator-code/usage/a%3Fb", ravura => ravura.SubmitSupportCreatorCode("a?b")),
        ("DELETE /client/api/creator-code/usage", ravura => ravura.CancelSupportCreator()),
        ("GET /client/api/invitation-code/my", ravura => ravura.GetInvitationCode()),
        ($"POST /client/api/invitation-code/usage/{CARD}", ravura => ravura.UseInvitationCode(CARD)),
        ("POST /client/api/invitation-code/my/ab12", ravura => ravura.SaveInvitationCode("ab12")),
        ("GET /client/api/invitation-code/invitee/reward", ravura => ravura.GetUnclaimedInviteeReward()),
        ("GET /client/api/creator-code/my/supporters/count", ravura => ravura.GetCreatorAcceptedInvitationsCount()),
        ("GET /client/api/group/follow-recommendations", ravura => ravura.GetFollowRecommendations()),
        ("GET /client/api/group/follow-back-recommendations", ravura => ravura.GetFollowBackRecommendations()),
        ("GET /client/api/social-action/personal?treatmentGroup=", ravura => ravura.GetPersonalisedSocialActions("")),
        ($"DELETE /client/api/social-action/cancel/{CARD}/5", ravura => ravura.DeleteSocialAction(CARD, 5)),
        ($"POST /client/api/social-action/complete/{CARD}/5", ravura => ravura.MarkActionAsComplete(CARD, 5)),
        ("GET /client/api/auth/age-confirmation/quiz/status", ravura => ravura.GetQuizStatus()),
        ("POST /client/api/auth/age-confirmation/quiz []", ravura => ravura.ConfirmAgeWithAnswers([])),
        ("POST /client/api/me/advertising/tracking/12-3", ravura => ravura.AddTrackingId("12-3")),
        ("DELETE /client/api/me/advertising/tracking", ravura => ravura.RemoveAllTrackingIds()),
        ("GET /notices/api/notifications", ravura => ravura.MyLatestNotifications()),
        ("GET /notices/api/notifications?$top=20", ravura => ravura.MyLatestNotifications(20)),
        ("PUT /notices/api/notifications/mark-as-read [5,6]", ravura => ravura.MarkNotificationsAsRead([5, 6])),

        ("POST /client/api/moderate/text text=a+%26+b", ravura => ravura.ModerateTextContent("a & b")),
        ("POST /client/api/moderate/uploaded-visual/u1/jp%3Fg", ravura => ravura.ModerateMediaContent("u1", "jp?g")),
        ("GET /client/api/music/search?q=a%26b&take=20&skip=0", ravura => ravura.SearchExternalTracks("a&b", 20, 0)),
        ("""POST /client/api/external-playlists {"Target":null,"TakePrevious":0,"TakeNext":10}""", ravura => ravura.GetExternalPlaylists(null, 0, 10)),
        ("GET /client/api/assets/promoted-song?take=10&skip=0", ravura => ravura.GetPromotedSongs(10, 0)),

        ("GET /client/api/language/crew", ravura => ravura.GetAvailableLanguages()),
        ("GET /client/api/crew/3", ravura => ravura.GetCrew(3)),
        ("GET /client/api/crew/3/members/top-list", ravura => ravura.GetCrewMembersTopList(3)),
        ("GET /client/api/crew?filter=&take=10&skip=0", ravura => ravura.GetCrewsList(null, 10, 0)),
        ("GET /client/api/crew/top?filter=&take=50&skip=0&date=2030-05-13", ravura => ravura.GetCrewsTopList("", 50, 0, "2030-05-13")),
        ("GET /client/api/crew/3/requests", ravura => ravura.GetJoinRequests(3)),
        ("GET /client/api/crew/invitations", ravura => ravura.GetInvitations()),
        ("GET /client/api/crew/3/invited/groups", ravura => ravura.GetInvitedUsers(3)),
        ("GET /client/api/crew/my/chat", ravura => ravura.GetMyCrewChat()),
        ("""POST /client/api/crew/join {"CrewId":3,"UserPitch":"Hi"}""", ravura => ravura.SendJoinRequest(3, "Hi")),
        ("""POST /client/api/crew/leave {"CrewId":3,"NewLeaderGroupId":null}""", ravura => ravura.LeaveCrew(3, null)),
        ("POST /client/api/crew/3/invitation/approve", ravura => ravura.AcceptCrewInvitation(3)),
        ("POST /client/api/crew/3/invitation/ignore", ravura => ravura.IgnoreCrewInvitation(3)),
        ("POST /client/api/crew/3/request/8/approve", ravura => ravura.AcceptJoinCrewRequest(3, 8)),
        ("POST /client/api/crew/3/request/8/ignore", ravura => ravura.IgnoreJoinCrewRequest(3, 8)),
        ("POST /client/api/crew/3/invitations [5,6]", ravura => ravura.InviteUsersToCrew(3, [5, 6])),
        ("POST /client/api/crew/3/member/8/role/1", ravura => ravura.UpdateCrewMemberRole(3, 8, 1)),
        ("DELETE /client/api/crew/3/member/8", ravura => ravura.RemoveCrewMember(3, 8)),
        ("""POST /client/api/crew/3/message-of-day "Hello" """.TrimEnd(), ravura => ravura.SetMessageOfTheDay(3, "Hello")),
        ("""PUT /client/api/crew/3 {"Name":"A","Description":null,"IsPublic":false,"Files":null,"MessageOfDay":null,"LanguageId":null}""",
            ravura => ravura.UpdateCrewData(3, new SaveCrewModel { Name = "A" })),
        ("POST /client/api/crew/validate?name=a%26%20b", ravura => ravura.ValidateCrewName("a& b")),

        ("""POST /chats/api/chat {"Title":null,"GroupIds":[7,8]}""", ravura => ravura.CreateChat(new SaveChatModel { GroupIds = [7, 8] })),
        ("""PUT /chats/api/chat/5 {"Title":"A","GroupIds":[]}""", ravura => ravura.UpdateChat(5, new SaveChatModel { Title = "A" })),
        ("""POST /chats/api/chat/invites {"ChatId":5,"GroupIds":[8]}""",
            ravura => ravura.InviteChatMembers(new InviteMembersModel { ChatId = 5, GroupIds = [8] })),
        ("DELETE /chats/api/chat/5", ravura => ravura.LeaveChat(5)),
        ("GET /chats/api/chat/my?skip=5&take=10", ravura => ravura.GetMyChats(5, 10)),
        ("GET /chats/api/chat/5", ravura => ravura.GetChatById(5)),
        ("GET /chats/api/chat/private/8", ravura => ravura.GetDirectMessageChatByGroupId(8)),
        ("GET /chats/api/chat/message/unread/count", ravura => ravura.GetChatUnreadMessagesCount()),
        ("GET /chats/api/chat/5/message?target=&takeOlder=20&takeNewer=0", ravura => ravura.GetChatMessages(5, null, 20, 0)),
        ("GET /chats/api/chat/5/message?target=812&takeOlder=21&takeNewer=0", ravura => ravura.GetChatMessages(5, 812, 21, 0)),
        ("GET /chats/api/chat/5/reports?skip=0&take=9", ravura => ravura.GetMessageReports(5, 0, 9)),
        ("GET /chats/api/chat/report/reasons", ravura => ravura.GetMessageReportReasons()),
        ("POST /chats/api/chat/5/message/6/like", ravura => ravura.LikeMessage(5, 6)),
        ("DELETE /chats/api/chat/5/message/6/like", ravura => ravura.UnlikeMessage(5, 6)),
        ("""POST /chats/api/chat/17/message {"Text":"Hi","VideoId":null,"ReplyToMessageId":null,"Files":null}""",
            ravura => ravura.PostMessage(17, new AddMessageModel { Text = "Hi" })),
        ("""POST /chats/api/chat/message {"ChatIds":[1,2],"GroupIds":[3],"Text":null,"VideoId":4}""",
            ravura => ravura.PostMessage(new SendMessageToGroupsModel { ChatIds = [1, 2], GroupIds = [3], VideoId = 4 })),
        ("""POST /chats/api/chat/5/report {"ChatMessageId":6,"ReasonId":1,"ReportText":"No"}""",
            ravura => ravura.ReportMessage(5, new ReportMessageModel { ChatMessageId = 6, ReasonId = 1, ReportText = "No" })),
        ("POST /chats/api/chat/7/report/9/hidden/True", ravura => ravura.SetReportMessageHidden(7, 9, isHidden: true)),
        ("POST /chats/api/chat/7/report/9/closed/False", ravura => ravura.CloseMessageReport(7, 9, isClosed: false)),
        ("DELETE /chats/api/chat/5/message/6", ravura => ravura.DeleteMessage(5, 6)),
        ("POST /chats/api/chat/7/mute/3", ravura => ravura.MuteChatNotifications(7, MuteChatTimeOptions.For1Hour)),
    ];

    /// <summary>
    /// Optional values are part of what the rows fix, and they don't behave alike.
    /// GetMyVideoListAsync(null, 20, 0) sends only $takeNext=20; a last argument of 5 adds
    /// $takePrevious=5. Once there is a target, $takePrevious is sent even when it is 0, as the row
    /// of GetFeedVideoListAsync("abc", 10) shows. GetCrewsList and GetChatMessages, on the other
    /// hand, keep an empty filter= or target= in the query. A negative skip is raised to 0:
    /// GetVideoComments(5, 10, -3) gives $skip=0.
    /// </summary>
    [Fact]
    public async Task Every_operation_sends_the_request_that_its_server_knows()
    {
        // Status 500 does for all rows, since only what is sent matters here and no fitting answer
        // has to be made up for each operation. The refusal must neither throw nor end the login:
        // the rows after DeleteMyAccount still expect their requests to carry the token.
        using var client = await SignedInClient.StartAsync(_ => new Reply(500, "no"));

        // One row at a time, because the check takes the request recorded last for that of the
        // current row; started together, they could arrive in any order. Enums differ by place: a
        // query gets the name, as in sorting=ByFriendsFollowers, while a body or path gets the
        // number, so VideoAccess.ForFriends becomes "Access":1 and MuteChatTimeOptions.For1Hour
        // becomes mute/3.
        foreach (var (request, operation) in OPERATIONS)
        {
            // Text from the caller must stay inside its own part of the request.
            // GetHashtags("a&take=1000", 0, 10) sends name=a%26take%3D1000 and take=10, so the
            // search text can't add a second take, and GetVideoShareInfo("a/b") sends a%2Fb as a
            // single segment. ModerateTextContent posts a form, where a blank turns into +, while
            // the query of ValidateCrewName writes it as %20.
            await operation(client.Ravura);
            // A request without a body leaves a blank after the path, which TrimEnd removes. The
            // row of SetMessageOfTheDay calls TrimEnd for another reason: a raw string literal
            // can't have a quote right before its closing quotes, so a blank stands between them
            // and is cut off again. In JSON bodies the nulls count too: UpdateUserProfile lists
            // the fields that were not set, whereas the PATCH rows name only what changes, and
            // UpdateUserBio(null) still sends {"bio":null}.
            Assert.Equal(request, $"{client.Requests[^1].Method} {client.Requests[^1].Path} {client.Requests[^1].Body}".TrimEnd());
        }

        // Catches what the loop can't see: an operation that sends its request twice, for example
        // by repeating it after the 500, still has the right one as its last, but leaves one
        // request more than there are rows. The login doesn't count, as Requests skips it.
        Assert.Equal(OPERATIONS.Length, client.Requests.Length);
        // Holds for the requests to /videos, /chats and /notices as much as for those to /client:
        // the token from the one login goes to each of these servers. What follows head. is left
        // open.
        Assert.All(client.Requests, request => Assert.StartsWith("Bearer head.", request.Header("Authorization")));
    }

    /// <summary>
    /// Callers get failures as a Result and need no try block. The rows are held to that in two
    /// situations, an answer that can't be used and a missing login. What was sent isn't looked at,
    /// which is why the rows may run all at once here.
    /// </summary>
    [Fact]
    public async Task Nothing_is_thrown_out_of_the_client()
    {
        // The login still succeeds, because SignedInClient answers the token request itself and
        // hands only the other requests to this function.
        using var signedIn = await SignedInClient.StartAsync(_ => Reply.Nonsense);
        // The signed-out client needs a data folder of its own, as that of signedIn belongs to
        // that object and is deleted when it is disposed.
        var folder = Directory.CreateTempSubdirectory();
        // This client never logs in, so no server has to listen at the address. The operations are
        // to end at the missing login, and the exact message checked below tells that apart from a
        // failed connection.
        var signedOut = IdentityServer.Client("http://127.0.0.1:1/", folder.FullName);

        // An exception can fail the test in two ways here. One thrown while the operation is being
        // called leaves through Select as WhenAll enumerates it; one stored in the task is thrown
        // again by the await in ResultOf and comes out of WhenAll. The results keep the order of
        // the rows, so the index that a failed Assert.All reports leads to the row.
        var lost = await Task.WhenAll(OPERATIONS.Select(operation => ResultOf(operation.Operation(signedIn.Ravura))));
        var refused = await Task.WhenAll(OPERATIONS.Select(operation => ResultOf(operation.Operation(signedOut))));

        // An error without a message would leave the caller without a reason, so both are asked
        // for. The wording is left open, unlike that for the missing login.
        Assert.All(lost, result => Assert.True(result is { IsError: true, ErrorMessage: not null }));
        // Here the text is fixed: an operation that went on without a login would show up by
        // another message or by none.
        Assert.All(refused, result => Assert.Equal("User not logged", result.ErrorMessage));
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The rows hold plain tasks, since their result types differ and one delegate type has to fit
    /// them. The value is therefore taken at run time through dynamic. This needs each row to
    /// return a task whose value is a Result; a row with any other task compiles, but fails here
    /// when it runs.
    /// </summary>
    private static async Task<Result> ResultOf(Task operation)
    {
        // Awaiting first brings out the operation's own exception, where reading Result would wrap
        // it in an AggregateException. It also means that the task is complete when Result is
        // read, so nothing blocks.
        await operation;
        return (Result)((dynamic)operation).Result;
    }
}
