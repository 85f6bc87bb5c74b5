/*
 * Follows notifications from the server's answer through NotificationsService and
 * INotificationHandler to the rows of the page, and checks when the user is asked for permission.
 * Tests of the service call GetLatestNotifications themselves and compare what was announced with
 * what the handler holds. Tests of the page first set the answers with AnswerPage, then open the
 * page and wait for its texts. Many answers are read from a captured variable at each call, so
 * assigning to it changes what the server says next. Where something must not happen, the test
 * first lets time pass, as the check would otherwise come too early to mean anything.
 */
using System.Globalization;
using Common.Permissions;
using Engine.Device;
using Engine.Files;
using Modules.Notifications;
using Navigation.Args;
using Ravura.Models.ClientServer.Crews;
using Ravura.NotificationServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Pages.Crews.Sidebar;
using UIManaging.Pages.Notifications;

namespace Kavomi.Tests.Social;

public sealed class NotificationTests : IDisposable
{
    /// <summary>
    /// A fixed "now" keeps the headings independent of the clock. Midnight lies 720 minutes back,
    /// so a718 is still today and a721 is not.
    /// </summary>
    private static readonly DateTime NOON = new(2026, 6, 10, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// xUnit creates an instance of the class for each test case, so each case has a program of its
    /// own, which Dispose closes.
    /// </summary>
    private readonly OpenedProgram _program = new();

    public void Dispose() => _program.Dispose();

    /// <summary>Each is a like: who gave it, and how many minutes before noon. A number in brackets is a group.</summary>
    [Theory]
    [InlineData("a0 a3 a8", "Today [3]")]
    [InlineData("a0 a3", "Today a a")]
    [InlineData("a0 a9 a18", "Today [3]")]
    [InlineData("a0 a3 a6 a120 a123 a126", "Today [3] [3]")]
    [InlineData("a0 b1 a3 b4 a6", "Today [3] b b")]
    [InlineData("a0 a4400 a60000", "Today a ThisWeek a Older a")]
    [InlineData("a721", "ThisWeek a")]
    [InlineData("a718 a721 a724", "Today [3] ThisWeek")]
    [InlineData("a11000", "ThisMonth a")]
    public void Rows_stand_below_headings_and_many_likes_in_one_row(string likes, string rows)
    {
        // "b4" becomes a like of user b, four minutes before noon. Ids fall from 1000, so the
        // first like is the newest. By the cases above, two likes stay single and three of one
        // user make a group, even with likes of another between them. Steps of 9 minutes keep a
        // group together, a gap of 114 splits it, and a group that reaches across midnight stands
        // under Today.
        var models = likes.Split(' ').Select((like, index) => MakeLike(1000 - index, like[0], int.Parse(like[1..]))).ToArray();

        // Each row becomes one word: a heading its period, a group its size in brackets, a single
        // like the letter of its giver. A row of any other kind becomes "?", which no case
        // expects, so the test fails on it.
        var shown = new NotificationListModel(models, NOON).ListItemModels.Select(row => row switch
        {
            NotificationTimePeriodSeparatorModel separator => separator.Period.ToString(),
            NotificationsGroupModel group => $"[{group.GroupedModels.Length}]",
            NotificationItemModel model => ((char)model.GroupId).ToString(),
            _ => "?",
        });

        Assert.Equal(rows, string.Join(' ', shown));
    }

    [Fact]
    public async Task Only_what_has_come_since_is_announced()
    {
        NotificationBase[] answer = [NewFollower(2), NewFollower(1)];
        _program.Backend.On(nameof(IRavura.MyLatestNotifications), _ => Task.FromResult(new ArrayResult<NotificationBase>(answer)));
        var (service, handler) = (_program.Get<NotificationsService>(), _program.Get<INotificationHandler>());
        var announced = new List<long>();
        // Subscribed before the first fetch, so what that one announces is counted as well.
        service.NewNotificationReceived += notification => announced.Add(notification.Id);

        await service.GetLatestNotifications(default);
        await service.GetLatestNotifications(default);
        // 4 and 3 come in front of the two already known. 3 has been read elsewhere, so it joins
        // the list but is neither announced nor counted as unread, which leaves 4, 2 and 1 as the
        // three unread ones.
        answer = [NewFollower(4), NewFollower(3, hasRead: true), .. answer];
        await service.GetLatestNotifications(default);

        Assert.Equal([2, 1, 4], announced);
        Assert.Equal([4, 3, 2, 1], handler.GetNotifications().Select(model => model.Id));
        Assert.Equal(3, handler.UnreadNotificationsCount);
    }

    [Fact]
    public async Task What_is_not_shown_is_announced_once_too()
    {
        // The one with Id 2 names no follower, unlike those from NewFollower. It still has to be
        // remembered once announced, or the second fetch would make the list 2, 1, 2.
        NotificationBase[] answer = [new NewFollowerNotification { Id = 2 }, NewFollower(1)];
        _program.Backend.On(nameof(IRavura.MyLatestNotifications), _ => Task.FromResult(new ArrayResult<NotificationBase>(answer)));
        var (service, handler) = (_program.Get<NotificationsService>(), _program.Get<INotificationHandler>());
        var (announced, refreshes) = (new List<long>(), 0);
        service.NewNotificationReceived += notification => announced.Add(notification.Id);
        handler.NotificationAdded += () => refreshes++;

        await service.GetLatestNotifications(default);
        await service.GetLatestNotifications(default);

        Assert.Equal([2, 1], announced);
        // Two new notifications in one answer raise the event once, and the repeated answer does
        // not raise it at all.
        Assert.Equal(1, refreshes);
    }

    [Fact]
    public async Task What_was_cleared_comes_again_unannounced()
    {
        // Each call builds a new object, so the notification can be known again by its content
        // only, not by its reference.
        _program.Backend.On(
            nameof(IRavura.MyLatestNotifications), _ => Task.FromResult(new ArrayResult<NotificationBase>([NewFollower(1)])));
        var (service, handler) = (_program.Get<NotificationsService>(), _program.Get<INotificationHandler>());
        var announced = 0;
        service.NewNotificationReceived += _ => announced++;
        await service.GetLatestNotifications(default);

        // Clearing empties the list but must not forget what was announced: the next fetch brings
        // the entry back, while the count stays at 1.
        handler.ClearNotifications();
        await service.GetLatestNotifications(default);

        Assert.Equal((1, 1), (handler.GetNotifications().Length, announced));
    }

    [Fact]
    public async Task What_is_held_stays_when_the_server_does_not_answer()
    {
        var answer = new ArrayResult<NotificationBase>([NewFollower(1)]);
        _program.Backend.On(nameof(IRavura.MyLatestNotifications), _ => Task.FromResult(answer));
        var (service, handler) = (_program.Get<NotificationsService>(), _program.Get<INotificationHandler>());
        await service.GetLatestNotifications(default);

        // An ArrayResult made from a text is a failure. The fetch then returns false and must
        // leave the list as it was, not take the failure for an empty answer.
        answer = new ArrayResult<NotificationBase>("no connection");

        Assert.False(await service.GetLatestNotifications(default));
        Assert.Single(handler.GetNotifications());
    }

    [Fact]
    public async Task A_notification_is_unread_again_when_the_server_has_not_heard_of_it()
    {
        _program.Backend
            .On(nameof(IRavura.MyLatestNotifications), _ => Task.FromResult(new ArrayResult<NotificationBase>([NewFollower(1)])))
            .On(nameof(IRavura.MarkNotificationsAsRead), _ => Task.FromResult<Result>(new ErrorResult("no connection")));
        var (service, handler) = (_program.Get<NotificationsService>(), _program.Get<INotificationHandler>());
        await service.GetLatestNotifications(default);

        // The await lasts until the refusal has been dealt with, so no further waiting is needed
        // before the check.
        await service.MarkAsRead(1);

        Assert.True(handler.HasUnreadNotifications);
    }

    /// <summary>
    /// Null stands for a user who was never asked, who gets the first wording. After 8 days the
    /// question comes again in other words, after 6 it is too early, and with the permission given
    /// it does not come at all.
    /// </summary>
    [Theory]
    [InlineData(null, false, "Don't miss your friends")]
    [InlineData(8, false, "Turn on notifications?")]
    [InlineData(6, false, null)]
    [InlineData(8, true, null)]
    public void The_user_is_asked_at_most_once_a_week(int? daysSinceLastTime, bool isAllowed, string? question)
    {
        // A time left under this key by another test would count as the last question, and the
        // null case needs the key to be absent.
        Preferences.Current.Delete(NotificationsPermissionHandler.PREF_KEY);
        // The text is written in the invariant culture, so the machine's settings play no part.
        // That form drops fractions of a second, which does not matter as 6 and 8 days keep well
        // clear of the limit of a week.
        if (daysSinceLastTime is { } days)
            Preferences.Current.Set(
                NotificationsPermissionHandler.PREF_KEY, DateTime.UtcNow.AddDays(-days).ToString(CultureInfo.InvariantCulture));
        // The device says yes when asked, so the request in the next line leaves the permission
        // granted before the handler looks at it.
        DevicePermissions.Current.Ask = _ => Task.FromResult(true);
        if (isAllowed) _program.Get<IPermissionsHelper>().RequestPermission(PermissionTarget.Notifications, null, null);

        _program.Get<NotificationsPermissionHandler>().RequestPermissionsIfNeeded();
        _program.Rest(1);

        // Both wordings are checked in each case. With a null question neither may be shown,
        // otherwise the expected one and not the other.
        foreach (var text in new[] { "Don't miss your friends", "Turn on notifications?" })
            Assert.Equal(text == question, _program.Shows(text));
    }

    [Fact]
    public void The_page_tries_again_when_the_server_is_back()
    {
        var answer = new ArrayResult<NotificationBase>("no connection");
        AnswerPage(() => Task.FromResult(answer), Task.FromResult(new ProfilesResult<Profile>([])));
        _program.Pages.MoveNext(new NotificationPageArgs());
        _program.WaitForText("Try again");

        answer = new ArrayResult<NotificationBase>([NewFollower(1)]);
        _program.Tap("Try again");

        // The name comes from the profile in AnswerPage, "<b>robin", not from the notification.
        // The word joiner U+2060 behind the bracket breaks up the tag, so the name is shown as
        // plain text.
        _program.WaitForText("<\u2060b>robin follows you");
        Assert.Contains(nameof(IRavura.MarkNotificationsAsRead), _program.Backend.Calls);
    }

    [Fact]
    public void What_one_reads_stays_in_place_when_something_new_comes()
    {
        // Ids run from 40 down to 1, newest first, which gives enough rows to scroll through.
        NotificationBase[] answer = [.. Enumerable.Range(1, 40).Reverse().Select(id => NewFollower(id))];
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>(answer)), Task.FromResult(new ProfilesResult<Profile>([])));
        _program.Open(new NotificationPageArgs());
        var list = World.Current.Scenes.FindComponent<NotificationListView>()!;
        list.ScrollPosition = 1500;
        _program.Rest(0.1f);
        var (read, rows) = (ReadFirst(), list.Items.Count);

        // The new entry goes in above the place one reads, so a list that kept its scroll position
        // would show another row there. All entries share the default timestamp, so 41 brings no
        // heading with it and the list grows by exactly one row.
        answer = [NewFollower(41), .. answer];
        _ = _program.Get<NotificationsService>().GetLatestNotifications(default);
        _program.WaitUntil(() => list.Items.Count == rows + 1);
        _program.Rest(0.1f);

        Assert.Equal(read, ReadFirst());

        // The cast throws if the first visible row is a heading, so the scroll position above has
        // to lie among the notifications.
        long ReadFirst() => ((NotificationItemModel)list.Items[list.FirstVisibleIndex]).Id;
    }

    [Fact]
    public void A_row_of_likes_grows_while_one_looks_at_it()
    {
        NotificationBase[] answer = [.. Enumerable.Range(1, 3).Reverse().Select(NewLike)];
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>(answer)), Task.FromResult(new ProfilesResult<Profile>([])));
        _program.Open(new NotificationPageArgs());
        _program.WaitForText("<\u2060b>robin gave your videos 3 likes");

        // The fetch alone has to turn 3 likes into 4 in the open page; nothing reopens it.
        answer = [NewLike(4), .. answer];
        _ = _program.Get<NotificationsService>().GetLatestNotifications(default);

        _program.WaitForText("<\u2060b>robin gave your videos 4 likes");

        // Stamped with the present time, so all the likes lie moments apart. With the same giver
        // and the same video they fall into one group.
        static NotificationBase NewLike(int id) => new NewLikeOnVideoNotification
        {
            Id = id, NotificationType = NotificationType.NewLikeOnVideo, Timestamp = Time.UtcNow,
            LikedBy = new GroupInfo { Id = 7, Nickname = "robin" }, LikedVideo = new VideoInfo { Id = 1 },
        };
    }

    [Fact]
    public void The_page_goes_on_loading_until_it_is_known_who_follows_back()
    {
        var (reads, followers) = (0, new TaskCompletionSource<ProfilesResult<Profile>>());
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>([NewFollower(1)])), Task.FromResult(new ProfilesResult<Profile>([])));
        // Replaces the answer set by AnswerPage and so has to come after it. The first read is
        // answered at once, and each later one waits for the test.
        _program.Backend.On(nameof(IRavura.GetMyFollowers), _ => reads++ == 0 ? Task.FromResult(new ProfilesResult<Profile>([])) : followers.Task);
        _program.Open(new NotificationPageArgs());
        var states = World.Current.Scenes.FindComponent<NotificationPage>()!.GetComponent<ContentStates>()!;
        // The notifications are there and the second read is under way, but the page must not show
        // rows before it knows whom the user's followers are.
        Assert.Equal((2, ContentState.Loading), (reads, states.State));

        followers.SetResult(new ProfilesResult<Profile>([]));

        _program.WaitForText("<\u2060b>robin follows you");
        Assert.Equal(ContentState.Content, states.State);
    }

    [Fact]
    public void Who_leaves_before_the_list_has_come_has_read_nothing()
    {
        var followers = new TaskCompletionSource<ProfilesResult<Profile>>();
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>([NewFollower(1)])), followers.Task);
        _program.Pages.MoveNext(new NotificationPageArgs());
        _program.WaitForPage(PageId.NotificationPage);

        // The followers are still unanswered, so the user leaves a page that has not shown its
        // list yet.
        _program.Pages.MoveNext(new CrewCreatePageArgs());
        _program.WaitForPage(PageId.CrewCreate);
        // The answer now reaches a page that has been left. The rest that follows gives a wrong
        // mark as read the time to show up among the calls.
        followers.SetResult(new ProfilesResult<Profile>([]));
        _program.Rest(1);

        Assert.DoesNotContain(nameof(IRavura.MarkNotificationsAsRead), _program.Backend.Calls);
    }

    [Fact]
    public void Nobody_is_called_unknown_while_the_line_is_down()
    {
        var profile = new ProfileResult<Profile>("no connection");
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>([NewFollower(1)])), Task.FromResult(new ProfilesResult<Profile>([])));
        _program.Backend.On(nameof(IRavura.GetProfile), _ => Task.FromResult(profile));
        _program.Open(new NotificationPageArgs());
        // That "Unknown" is absent means something only once the profile has been asked for and
        // the failed answer has been taken in.
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.GetProfile)));
        _program.Rest(0.1f);
        Assert.False(_program.Shows("Unknown follows you"));

        // The page stays open and the test asks for nothing, so the row itself has to ask for the
        // profile again.
        profile = new ProfileResult<Profile>(new Profile { MainGroupId = 7, NickName = "robin" });

        _program.WaitForText("robin follows you");
    }

    [Fact]
    public void A_request_to_join_can_be_answered_once_the_crew_is_known()
    {
        var crew = Result<CrewModel>.Error("no connection");
        // The user leads crew 1, the very crew the request is for. Even so "Answer" may not appear
        // while GetCrew fails.
        var profile = new Profile { MainGroupId = 2, CrewProfile = new CrewProfile { Id = 1, RoleId = (long)Role.Leader } };
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>([JoinRequest()])), Task.FromResult(new ProfilesResult<Profile>([])));
        _program.Backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(profile)))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("")))
            .On(nameof(IRavura.GetCrew), _ => Task.FromResult(crew));
        _program.Open(new NotificationPageArgs());
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.GetCrew)));
        _program.Rest(0.1f);
        Assert.False(_program.Shows("Answer"));

        // GetCrew succeeds from now on, and the open page has to find that out by itself.
        crew = Result<CrewModel>.Success(new CrewModel { Id = 1, Name = "Waffles", MembersCount = 1, Members = [] });

        _program.WaitForText("Answer");

        static NotificationBase JoinRequest() => new CrewJoinRequestReceivedNotification
        {
            Id = 1, NotificationType = NotificationType.CrewJoinRequestReceived, RequestedBy = new GroupInfo { Id = 7 }, Crew = new CrewInfo { Id = 1 },
        };
    }

    [Fact]
    public void Coins_for_a_friend_can_be_claimed_also_when_the_page_is_opened_anew()
    {
        AnswerPage(() => Task.FromResult(new ArrayResult<NotificationBase>([Acceptance()])), Task.FromResult(new ProfilesResult<Profile>([])));
        _program.Open(new NotificationPageArgs());
        _program.WaitForText("Claim");
        // Opened a second time before the coins are claimed, so the tap has to work on the row of
        // the new page.
        _program.Open(new NotificationPageArgs());

        _program.Tap("Claim");

        _program.WaitForText("Claim and follow");

        static NotificationBase Acceptance() => new InvitationAcceptedNotification
        {
            Id = 1, NotificationType = NotificationType.InvitationAccepted, AcceptedBy = new GroupInfo { Id = 7, Nickname = "robin" },
            Reward = new RewardInfo { SoftCurrency = 100 },
        };
    }

    /// <summary>
    /// Sets the answers the page needs. The notifications are a function run at each call, so a
    /// test can change them later, while one task serves both lists of followers: left open, it
    /// keeps the page loading. A test that needs another answer calls On again afterwards.
    /// </summary>
    private void AnswerPage(Func<Task<ArrayResult<NotificationBase>>> notifications, Task<ProfilesResult<Profile>> followers) => _program.Backend
        .On(nameof(IRavura.GetFollowedByCurrentUser), _ => followers)
        .On(nameof(IRavura.GetMyFollowers), _ => followers)
        .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = 7, NickName = "<b>robin" })))
        .On(nameof(IRavura.MyLatestNotifications), _ => notifications())
        .On(nameof(IRavura.MarkNotificationsAsRead), _ => Task.FromResult<Result>(new SuccessResult()));

    /// <summary>
    /// All come from group 7 and differ only in Id and HasRead, so the tests tell them apart by Id.
    /// </summary>
    private static NewFollowerNotification NewFollower(long id, bool hasRead = false) =>
        new() { Id = id, FollowedBy = new GroupInfo { Id = 7, Nickname = "robin" }, HasRead = hasRead };

    /// <summary>
    /// The letter goes in as a number, 'a' as 97, and the test casts it back. All likes are for
    /// video 1, so only giver and time decide how they are grouped.
    /// </summary>
    private static NotificationVideoItemModel MakeLike(long id, char user, int minutesAgo) => new(
        new NewLikeOnVideoNotification { Id = id, NotificationType = NotificationType.NewLikeOnVideo, Timestamp = NOON.AddMinutes(-minutesAgo) },
        new VideoInfo { Id = 1 }, user);
}
