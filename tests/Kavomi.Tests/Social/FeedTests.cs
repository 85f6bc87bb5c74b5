/*
 * Exercises the video feed of an opened program against scripted server answers: swipes, lists and
 * tabs, likes, comments, privacy, sharing and the report of what was watched. The constructor
 * registers answers that the tests share; a test replaces one by registering the same method name
 * again before the request it concerns. OpenFeed shows the general feed, a Finger taps and drags
 * on it, and Pager and Watched read what is on the page at that moment. MakeVideo and Page number
 * the videos by their place in the list, so an id tells how far the feed has moved. Effects that
 * take time are awaited with Rest or WaitUntil.
 */
using System.Numerics;
using AppStart.Pages;
using Engine.Input;
using Engine.Windowing;
using Models;
using Modules.Amplitude;
using Modules.VideoStreaming.Feed;
using Modules.VideoStreaming.Feed.Metrics;
using Navigation.Args;
using Ravura.Authorization;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Crews;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Tasks;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.Services.UserProfile;
using Ravura.Tests.Http;
using Ravura.VideoServer;
using Ravura.VideoServer.Models;
using UIManaging.Pages.Comments;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UserLoginManagement;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.PreRemixPage;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace Kavomi.Tests.Social;

/// <summary>None of the streams opens here; one can swipe past them all the same.</summary>
public sealed class FeedTests : IDisposable
{
    /// <summary>
    /// Page cuts its lists off here, so the server has videos 1 to 60 and a request beyond that
    /// gets an empty list.
    /// </summary>
    private const int LAST_VIDEO = 60;

    /// <summary>
    /// In the coordinates of the scene. An input event made by hand needs window coordinates and
    /// has to convert it first.
    /// </summary>
    private static readonly Vector2 MIDDLE = new(540, 960);

    /// <summary>
    /// Field initializers run from top to bottom, so the program is there before World.Current is
    /// read for the finger. Keep this order.
    /// </summary>
    private readonly OpenedProgram _program = new();
    private readonly Finger _finger = new(World.Current);
    private readonly List<long> _liked = [];
    private readonly List<VideoView> _sentViews = [];

    public FeedTests()
    {
        // The first argument is the key of the video to start at, null for the beginning, and the
        // second is how many are wanted. The friends list ignores the key and starts at 40, so the
        // id alone tells which tab is showing.
        _program.Backend
            .On(nameof(IRavura.GetForYouFeedMLVideoListAsync), args => Page((string?)args[0], (int)args[1]!))
            .On(nameof(IRavura.GetMyFriendsVideoListAsync), args => Page("40", (int)args[1]!))
            .On(nameof(IRavura.GetVideoAsync), args => Task.FromResult(new SingleEntityResult<Video>(MakeVideo((long)args[0]!))))
            .On(nameof(IRavura.GetFollowedByCurrentUser), _ => Task.FromResult(new ProfilesResult<Profile>([])))
            .On(nameof(IRavura.GetMyFollowers), _ => Task.FromResult(new ProfilesResult<Profile>([])))
            .On(nameof(IRavura.GetProfile), _ => Task.FromResult(new ProfileResult<Profile>("nobody")))
            .On(nameof(IRavura.LikeVideoAsync), args => Note(_liked, (long)args[0]!))
            .On(nameof(IRavura.SendViewsData), args => Note(_sentViews, [.. (ICollection<VideoView>)args[0]!]));
    }

    /// <summary>
    /// Looked up afresh at each use, since opening another feed can bring another view. It is null
    /// while no feed is in the scene, whatever the exclamation mark says.
    /// </summary>
    private FeedManagerView Pager => World.Current.Scenes.FindComponent<FeedManagerView>()!;

    /// <summary>
    /// Needs a video on the page already; a test that may come earlier has to wait for
    /// TargetVideoView first.
    /// </summary>
    private long Watched => Pager.TargetVideoView!.Video.Id;

    public void Dispose() => _program.Dispose();

    [Fact]
    public void A_swipe_leads_on_and_the_feed_never_ends()
    {
        OpenFeed();
        Assert.Equal(1, Watched);

        // Fourteen swipes from video 1 must end at 1 + 14 = 15, so a swipe that is lost or counted
        // twice shows in the number.
        for (var i = 0; i < 14; i++) Swipe(up: true);
        Assert.Equal(15, Watched);

        Swipe(up: false);
        Assert.Equal(14, Watched);
    }

    [Fact]
    public void Films_that_a_popup_hides_are_not_heard_until_that_has_gone()
    {
        OpenFeed();
        var popups = _program.Get<PopupManager>();
        popups.ShowPopup(new SwipeToFollowPopupConfiguration([new Profile { NickName = "maya" }], onClose: null));
        // The streams do not open in these tests, so the wish to play is checked instead of
        // playback.
        Assert.False(Pager.TargetVideoView!.IsWantedToPlay);

        // A feed that opens beneath the popup must keep silent as well, not just the one that was
        // playing when the popup came.
        OpenFeed();
        Assert.False(Pager.TargetVideoView!.IsWantedToPlay);

        popups.ClosePopupByType(PopupType.SwipeToFollowPopup);
        _program.WaitUntil(() => Pager.TargetVideoView!.IsWantedToPlay);
    }

    [Fact]
    public void What_could_not_be_told_to_the_server_waits_for_the_next_login_with_all_that_waits_there()
    {
        // With each report refused, Send has to call onFail, which puts the views into the file.
        _program.Backend.On(nameof(IRavura.SendViewsData), _ => Task.FromResult<Result>(new ErrorResult("no answer")));
        var (sender, file) = (_program.Get<VideoViewSender>(), _program.Get<VideoViewFileHandler>());

        foreach (var video in new[] { 1, 2 })
        {
            VideoView[] views = [new VideoView { VideoId = video }];
            sender.Send(views, onFail: () => file.Save(views));
        }

        // The second Save must add to what the first one left. If it replaced the file, only video
        // 2 would come back.
        Assert.Equal([1, 2], file.LoadPreviousSessionNotSentData().Select(view => view.VideoId));
    }

    /// <summary>
    /// User 2 saves the view. When user 2 signs in again it is handed out; user 3 gets nothing.
    /// </summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void What_was_watched_before_a_login_ended_elsewhere_counts_only_for_its_user(long nextUser, bool isSent)
    {
        // The getter below captures this variable, so assigning another user later changes who is
        // signed in without a new registration.
        var user = SignedInUser.Create(id: 2);
        _program.Backend.OnGet(nameof(IRavura.Profile), () => user);
        var file = _program.Get<VideoViewFileHandler>();
        file.Save([new VideoView { VideoId = 1 }]);

        user = SignedInUser.Create(id: nextUser);

        Assert.Equal(isSent, file.LoadPreviousSessionNotSentData().Length > 0);
    }

    [Fact]
    public void Below_the_next_video_of_somebody_whom_one_has_just_followed_nothing_asks_to_follow_him()
    {
        // Group 7 is the maker that MakeVideo gives to its videos, so following it concerns the
        // videos of this feed.
        _program.Backend
            .On(nameof(IRavura.StartFollow), _ => Task.FromResult(new ProfileResult<Profile>(new Profile { MainGroupId = 7, YouFollowUser = true })))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("")));
        OpenFeed();
        var invitation = Pager.TargetVideoView!.GetComponentInChildren<FeedVideoInvitation>(includeInactive: true)!;
        Assert.True(AsksToFollow());

        _program.Get<FollowersManager>().FollowUser(7);
        _program.Rest(0.2f);

        Assert.False(AsksToFollow());

        bool AsksToFollow()
        {
            var video = MakeVideo(99);
            // The first check still finds the button although this is set, so the flag of the
            // video alone does not stop the asking; the follow must.
            video.IsFollowed = true;
            invitation.Initialize(new FeedVideoModel(video, Pager.ContextData!.FeedArgs));
            // Searched without includeInactive, so a button that is there but hidden counts as not
            // asking.
            return invitation.GetComponentInChildren<FollowUserVideoDescriptionButton>() is not null;
        }
    }

    [Fact]
    public void The_longest_name_that_newcomers_are_offered_is_not_cut()
    {
        OpenFeed();
        var info = Pager.TargetVideoView!.GetComponentInChildren<FeedVideoInfo>()!;
        var video = MakeVideo(99);
        (video.Owner.Nickname, video.CreatedTime) = ("MellowSparrow2846", DateTime.UtcNow);

        info.Initialize(new FeedVideoModel(video, new TrendingFeedArgs(_program.Get<VideoManager>(), null)));
        // Gives the layout time to measure the text before the label is asked whether it was cut.
        _program.Rest(0.2f);

        // Single also demands that exactly one label carries the name, so a missing name fails
        // instead of passing as uncut.
        Assert.False(info.GetComponentsInChildren<Label>().Single(label => label.Text == video.Owner.Nickname).IsCut);
    }

    [Fact]
    public void Comments_that_one_has_closed_stay_closed()
    {
        _program.Backend.On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<Ravura.VideoServer.CommentInfo>([])));
        OpenFeed();
        var args = Pager.ContextData!.FeedArgs;
        // A feed that is given a comment opens at it. Closing the comments must clear this again,
        // or they could come back by themselves.
        args.CommentInfo = new Ravura.NotificationServer.CommentInfo { Key = "1" };
        // The comments lie beside the pager under a common parent and may be inactive, hence the
        // way through the parent and includeInactive.
        var comments = Pager.Transform.Parent!.SceneObject.GetComponentInChildren<CommentsView>(includeInactive: true)!;
        comments.Open();
        _program.Rest(1);

        comments.Close();
        _program.Rest(1);

        Assert.Null(args.CommentInfo);
    }

    [Fact]
    public void A_video_that_was_never_seen_has_a_picture_before_its_film_comes()
    {
        // The pattern matches any call whose first argument is "video/1", whatever follows. Other
        // pictures fail, so a still can come only from the one for the first video.
        _program.Backend.On(nameof(IRavura.GetImageAsync), args => Task.FromResult(
            args is ["video/1", ..] ? Result<Texture>.Success(new Texture(4, 4)) : Result<Texture>.Error("none")));

        OpenFeed();

        Assert.True(Pager.TargetVideoView!.HasStill);
    }

    /// <summary>It moves when its maker lets fewer people watch it.</summary>
    [Fact]
    public void A_film_that_has_moved_is_found_without_a_word()
    {
        var film = File.ReadAllBytes(Path.Combine(WorldSettings.FindContent(), "files/Video/3/MainFile_clip.mp4"));
        // Paths that end in "new" get the film and others a 404, so the address that the feed
        // learns first leads nowhere.
        using var server = new LoopbackServer(request => request.Path.EndsWith("new") ? new Reply { Bytes = film } : new Reply(404));
        var (video, wasMissing) = (MakeVideo(1), false);
        video.RedirectUrl = server.Address + "old";
        _program.Backend
            .On(nameof(IRavura.GetForYouFeedMLVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([video])))
            .On(nameof(IRavura.GetVideoAsync), _ =>
            {
                // Asking for the video by itself is what brings the new address. The feed has to
                // do so after the 404 and then load again.
                video.RedirectUrl = server.Address + "new";
                return Task.FromResult(new SingleEntityResult<Video>(video));
            });

        OpenFeed();
        _program.WaitUntil(() =>
        {
            // Remembers even a passing moment in which the video was marked as unavailable,
            // because a check at the end would miss one that had recovered.
            wasMissing |= Pager.TargetVideoView!.ContextData is { IsVideoAvailable: false };
            return Pager.TargetVideoView.IsReady;
        });

        Assert.False(wasMissing);
    }

    [Fact]
    public void The_picture_of_an_original_leads_to_it_also_from_a_remix_of_ones_own_video()
    {
        _program.Backend.On(nameof(IRavura.GetRemixVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([])));
        // The original creator gets the group of the remix's own maker, which makes both videos
        // one person's. The picture must still lead to video 1 and not back to 2.
        var remix = MakeVideo(2);
        (remix.RemixedFromVideoId, remix.OriginalCreator) = (1, new GroupInfo { Id = remix.GroupId, Nickname = "ann" });

        _program.Open(new PreRemixPageArgs(remix));
        World.Current.Scenes.FindComponent<PreRemixPage>()!.OpenOriginalVideo();
        _program.WaitForPage(PageId.Feed);
        // The page is reached before its first video is in place, and Watched would fail without
        // one.
        _program.WaitUntil(() => Pager.TargetVideoView is not null);

        Assert.Equal(1, Watched);
    }

    [Fact]
    public void A_finger_stops_pages_that_still_move()
    {
        OpenFeed();
        _finger.Drag(MIDDLE, MIDDLE + new Vector2(0, 400));

        // No Rest comes after the drag, so the pages are still sliding when the finger comes down
        // again.
        _finger.Press(MIDDLE);
        var held = Pager.TargetVideoView!.Rect.AnchoredPosition.Y;
        _program.Rest(0.5f);
        // With a tolerance of 1, this makes sure that the page was caught between two places. At 0
        // it would have settled already, and the next check would prove nothing.
        Assert.NotEqual(0f, held, 1f);
        Assert.Equal(held, Pager.TargetVideoView.Rect.AnchoredPosition.Y, 1f);

        _finger.Release(MIDDLE);
        _program.Rest(0.5f);
        // Once let go, the page must finish its way to the resting place at 0.
        Assert.Equal(0f, Pager.TargetVideoView.Rect.AnchoredPosition.Y, 1f);
    }

    [Fact]
    public void A_second_finger_does_not_move_the_videos()
    {
        OpenFeed();
        _finger.Press(MIDDLE);
        _finger.MoveTo(MIDDLE + new Vector2(0, 100));

        // It moves as far as Swipe does, so it would change the video if the pager listened to it.
        // The first finger is still down and has not gone far enough to matter.
        new Finger(World.Current, id: 1).Drag(MIDDLE, MIDDLE + new Vector2(0, 400));

        Assert.Equal(1, Watched);
    }

    [Fact]
    public void A_swipe_that_the_system_takes_for_itself_leads_nowhere()
    {
        OpenFeed();
        _finger.Press(MIDDLE);
        _finger.MoveTo(MIDDLE + new Vector2(0, 200));

        // Put into the queue directly, for pointer 0, which the finger has pressed. There is no
        // release: the cancel alone must end the drag and bring the page back.
        InputQueue.Current.Add(new PointerCanceled(0, InputQueue.Current.Viewport.ToWindow(MIDDLE + new Vector2(0, 200))));
        _program.Rest(0.5f);

        Assert.Equal((1, 0f), (Watched, Pager.TargetVideoView!.Rect.AnchoredPosition.Y));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_double_tap_likes_the_video(bool isStyleBattle)
    {
        var video = MakeVideo(1);
        // For a voting task the feed asks for the task too. That request fails here, and the like
        // has to work without it.
        video.IsVotingTask = isStyleBattle;
        _program.Backend
            .On(nameof(IRavura.GetForYouFeedMLVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([video])))
            .On(nameof(IRavura.GetTaskFullInfoAsync), _ => Task.FromResult(Result<TaskFullInfo>.Error("none")));
        OpenFeed();

        _finger.Tap(MIDDLE);
        _finger.Tap(MIDDLE);
        _program.WaitUntil(() => _liked.Count > 0);

        Assert.Equal([1], _liked);
        // MakeVideo starts with 10 likes, so one like makes 11. The list above shows that a single
        // request went out.
        Assert.Equal(11, Pager.TargetVideoView!.Video.KPI.Likes);
    }

    [Fact]
    public void A_heart_that_the_server_refuses_goes_back()
    {
        _program.Backend.On(nameof(IRavura.LikeVideoAsync), _ => Task.FromResult<Result>(new ErrorResult("no connection")));
        OpenFeed();

        _finger.Tap(MIDDLE);
        _finger.Tap(MIDDLE);
        // The numbers checked below are also those from before the tap. Without this wait the test
        // could pass before any heart was given.
        _program.WaitUntil(() => _program.Backend.Calls.Contains(nameof(IRavura.LikeVideoAsync)));
        _program.Rest(0.1f);

        Assert.Equal((10, false), (Pager.TargetVideoView!.Video.KPI.Likes, Pager.TargetVideoView.Video.LikedByCurrentUser));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_quick_taps_that_both_get_lost_leave_no_heart(bool isComment)
    {
        // Holds one open answer for each request, so its count also tells how many requests have
        // gone out.
        var sent = new List<TaskCompletionSource<Result>>();
        string[] changes = isComment
            ? [nameof(IRavura.LikeCommentAsync), nameof(IRavura.UnlikeCommentAsync)]
            : [nameof(IRavura.LikeVideoAsync), nameof(IRavura.UnlikeVideoAsync)];
        foreach (var change in changes)
        {
            _program.Backend.On(change, _ =>
            {
                sent.Add(new TaskCompletionSource<Result>());
                return sent[^1].Task;
            });
        }

        var comment = new CommentInfo { Id = 5, VideoId = 1, Key = "5", Text = "Look at that!", GroupNickname = "bo" };
        // The comment cannot be read anew from the server either, so the heart must find its way
        // back from what the client knows.
        _program.Backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([comment])))
            .On(nameof(IRavura.GetVideoComment), _ => Task.FromResult(new SingleEntityResult<CommentInfo>("no connection")));
        OpenFeed();
        if (isComment)
        {
            Pager.OpenCommentsWithKeyboard();
            _program.WaitForText("Look at that!");
            _program.Rest(0.5f);
        }

        // Both kinds use the same toggle, so the rest of the test need not know whether it is in a
        // comment or in a video.
        var holder = isComment ? World.Current.Scenes.FindComponent<CommentItemView>()! : (Component)Pager.TargetVideoView!;
        var heart = holder.GetComponentInChildren<FeedLikeToggle>()!;

        for (var tap = 1; tap <= 2; tap++)
        {
            _finger.Tap(heart.SceneObject);
            // Waits until the request of this tap is out: first the like, then the unlike. Without
            // it the second tap could come before the first was sent.
            _program.WaitUntil(() => sent.Count == tap);
        }

        // Both fail in the order they were sent. If each failure merely undid its own step, the
        // refused unlike would come last and switch the heart on again.
        foreach (var change in sent) change.SetResult(new ErrorResult("no connection"));
        _program.Rest(0.1f);

        Assert.False(heart.IsOn);
    }

    [Fact]
    public void A_heart_given_in_another_list_is_seen_here_too()
    {
        var video = MakeVideo(1);
        _program.Backend
            .On(nameof(IRavura.GetForYouFeedMLVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([video])))
            .On(nameof(IRavura.GetVideoAsync), args =>
            {
                // The list delivers the video without a heart, and asking for it by itself changes
                // that same object. The toggle must follow although nobody tapped here.
                video.LikedByCurrentUser = true;
                return Task.FromResult(new SingleEntityResult<Video>(video));
            });

        OpenFeed();

        _program.WaitUntil(() => Pager.TargetVideoView!.GetComponentInChildren<FeedLikeToggle>()!.IsOn);
    }

    /// <summary>
    /// Video 30 is in the list, so 31 follows it. Video 999 is in none, so the list begins after it
    /// with 1.
    /// </summary>
    [Theory]
    [InlineData(30, 31)]
    [InlineData(999, 1)]
    public void A_feed_begins_with_the_video_it_was_opened_at_however_far_down_or_in_no_list(long opened, long next)
    {
        // A key above 100 is treated as unknown, and the list then starts at its beginning, as it
        // does for null.
        _program.Backend.On(nameof(IRavura.GetTrendingVideoListAsync), args =>
            Page(args[0] is string key && int.Parse(key) <= 100 ? key : null, (int)args[1]!));

        _program.Open(new TrendingFeedArgs(_program.Get<VideoManager>(), opened));
        Assert.Equal(opened, Watched);

        Swipe(up: true);
        Assert.Equal(next, Watched);
    }

    [Fact]
    public void No_other_video_takes_the_place_of_one_whose_answer_was_lost()
    {
        var lost = 0;
        _program.Backend
            .On(nameof(IRavura.GetTrendingVideoListAsync), args => Page(null, (int)args[1]!))
            .On(nameof(IRavura.GetVideoAsync), args => Task.FromResult(
                lost++ == 0 ? new SingleEntityResult<Video>("no connection") : new SingleEntityResult<Video>(MakeVideo((long)args[0]!))));
        _program.Pages.MoveNext(new TrendingFeedArgs(_program.Get<VideoManager>(), 999));

        // The pattern also holds out while there is no pager at all, which the plain property
        // access would not survive.
        _program.WaitUntil(() => Pager is { TargetVideoView: not null });

        Assert.Equal(999, Watched);
    }

    /// <summary>
    /// At 30 there are videos on both sides. At 60 the page that starts there holds one video, so
    /// the feed must look backwards even when nothing comes after.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(LAST_VIDEO)]
    public void What_stands_before_the_video_that_a_feed_was_opened_at_is_one_swipe_away(long opened)
    {
        _program.Backend.On(nameof(IRavura.GetTrendingVideoListAsync), args => Page((string?)args[0], (int)args[1]!));
        _program.Open(new TrendingFeedArgs(_program.Get<VideoManager>(), opened));

        Swipe(up: false);

        Assert.Equal(opened - 1, Watched);
    }

    [Fact]
    public void Earlier_videos_that_come_later_leave_the_watched_one_and_its_successor_in_place()
    {
        OpenFeed();
        for (var i = 0; i < 3; i++) Swipe(up: true);

        // Two videos in front shift the place of the watched one by two. The feed has to move its
        // index along, or it would jump to another video.
        Pager.AddVideos([MakeVideo(998), MakeVideo(999)], toTheEnd: false);
        Assert.Equal(4, Watched);

        Swipe(up: true);
        Assert.Equal(5, Watched);
    }

    [Fact]
    public void A_long_list_goes_on_with_the_next_video_when_its_beginning_is_forgotten()
    {
        OpenFeed();
        for (var i = 0; i < 12; i++) Swipe(up: true);

        // Fills the list up to 210 models, enough for the feed to drop its beginning. The new ones
        // go to the end, so they are not next in line.
        var tooMany = 210 - Pager.ContextData!.FeedVideoModels.Count;
        Pager.AddVideos(Enumerable.Range(1000, tooMany).Select(id => MakeVideo(id)), toTheEnd: true);
        Swipe(up: true);

        // Twelve swipes lead to 13 and the last one to 14, although the places in the list have
        // shifted.
        Assert.Equal(14, Watched);
    }

    [Fact]
    public void What_stands_before_that_video_is_asked_for_again_after_a_lost_answer()
    {
        var lost = 0;
        // The count goes up only for requests without a key, because && stops before it otherwise.
        // The request at video 30 therefore succeeds, and the first one for the beginning of the
        // list is lost.
        _program.Backend.On(nameof(IRavura.GetTrendingVideoListAsync), args => args[0] is null && lost++ == 0
            ? Task.FromResult(new EntitiesResult<Video>("no connection"))
            : Page((string?)args[0], (int)args[1]!));
        _program.Open(new TrendingFeedArgs(_program.Get<VideoManager>(), 30));

        // The index rises above 0 once earlier videos stand in front of the one that was opened,
        // which shows that the lost request was repeated.
        _program.WaitUntil(() => Pager.VideoModelIndex > 0);

        Assert.Equal(30, Watched);
    }

    [Fact]
    public void Who_follows_nobody_is_told_so_without_a_wheel_that_turns_on()
    {
        _program.Backend.On(nameof(IRavura.GetMyFollowingVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([])));
        OpenFeed();

        _program.Tap("Following");

        _program.WaitForText("Nothing here yet");
        // Leaves time for a loading wheel that would start late or not stop.
        _program.Rest(1);
        Assert.False(Pager.GetComponentInChildren<VideoLoadingIndicator>()!.GetComponentsInChildren<Spinner>().Length > 0);
    }

    [Fact]
    public void Back_at_a_tab_the_user_finds_the_video_that_he_left()
    {
        OpenFeed();
        Swipe(up: true);
        Swipe(up: true);

        _program.Tap("Friends");
        _program.Rest(0.5f);
        // The friends list starts at 40, so this shows that the tab has really changed before the
        // way back is tried.
        Assert.Equal(40, Watched);

        _program.Tap("For you");
        _program.Rest(0.5f);
        Assert.Equal(3, Watched);
    }

    [Fact]
    public void A_tap_on_the_chosen_tab_begins_its_list_anew()
    {
        OpenFeed();
        _program.Tap("Friends");
        _program.Rest(0.5f);
        Swipe(up: true);
        // One video past the start at 40, so that a return to 40 is a real restart and not a tab
        // that stood still.
        Assert.Equal(41, Watched);

        _program.Tap("Friends");
        _program.Rest(0.5f);

        Assert.Equal(40, Watched);
    }

    [Fact]
    public void A_tab_that_was_chosen_while_the_page_still_waited_does_not_begin_anew()
    {
        // Keeps part of the opening waiting while the user already changes the tab and swipes.
        var followed = new TaskCompletionSource<ProfilesResult<Profile>>();
        _program.Backend.On(nameof(IRavura.GetFollowedByCurrentUser), _ => followed.Task);
        OpenFeed();
        _program.Tap("Friends");
        _program.Rest(0.5f);
        Swipe(up: true);

        // The page now finishes its opening. Doing so must not load the chosen tab again, which
        // would show 40 instead of 41.
        followed.SetResult(new ProfilesResult<Profile>([]));
        _program.Rest(0.5f);

        Assert.Equal(41, Watched);
    }

    [Fact]
    public void Who_takes_part_in_the_experiment_gets_the_other_feed()
    {
        // Set before the feed is opened, since the group decides which page is shown.
        _program.Get<AnalyticsSettings>().Experiments["gamified-kavomi"] = "treatment";
        OpenFeed();

        Assert.Equal((PageId.GamifiedFeed, 1), (_program.Pages.CurrentPage!.Id, Watched));
    }

    [Fact]
    public void A_notification_of_a_video_that_is_gone_says_so()
    {
        _program.Backend.On(nameof(IRavura.GetVideoAsync), _ =>
            Task.FromResult(new SingleEntityResult<Video>("""{"ErrorCode":"NotFound"}""")));

        _program.Open(new NotificationFeedArgs(_program.Get<VideoManager>(), _program.Pages, 7, commentInfo: null));

        _program.WaitForText("This video was deleted or set to private");
        // Trying again cannot bring back a deleted video, so this failure must not look like a
        // lost connection.
        Assert.False(_program.Shows("Try again"));
    }

    [Fact]
    public void Back_from_another_page_the_user_finds_the_video_that_he_left()
    {
        OpenFeed();
        Swipe(up: true);
        Swipe(up: true);
        // Any other page would do; this one just takes the place of the feed for a while.
        _program.Pages.MoveNext(new NoConnectionPageArgs());
        _program.WaitForPage(PageId.NoConnectionPage);

        _program.Pages.MoveBack();
        _program.WaitForPage(PageId.Feed);
        _program.Rest(0.5f);

        Assert.Equal(3, Watched);
    }

    [Fact]
    public void Another_video_does_not_come_up_behind_what_belongs_to_the_last_one()
    {
        _program.Backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.GetTrendingVideoListAsync), args => Page("30", (int)args[1]!));
        OpenFeed();
        Pager.OpenCommentsWithKeyboard();
        var options = Pager.Transform.Parent!.SceneObject.GetComponentInChildren<FeedVideoOptions>(includeInactive: true)!;
        options.Initialize(Pager.TargetVideoView!.ContextData!);
        _program.Rest(0.5f);
        // Checks first that both really are open, for otherwise their absence at the end would
        // mean nothing.
        Assert.Equal((true, true), (_program.Shows("Comments"), _program.Shows("This video")));

        // Opens the feed page again with another list while comments and options of the old video
        // are still up. They must go, as they would now belong to the wrong one.
        _program.Open(new TrendingFeedArgs(_program.Get<VideoManager>(), 30));
        _program.Rest(0.5f);

        Assert.Equal((false, false), (_program.Shows("Comments"), _program.Shows("This video")));
    }

    [Fact]
    public void A_double_tap_sends_a_video_to_the_crew_once()
    {
        var sent = 0;
        _program.Backend.On(nameof(IRavura.PostMessage), _ =>
        {
            sent++;
            return Task.FromResult<Result>(new SuccessResult());
        });
        var button = FindShareWithCrew();

        _finger.Tap(button);
        _finger.Tap(button);
        // Gives a second message time to go out, so that the count below would catch it.
        _program.Rest(1);

        Assert.Equal(1, sent);
    }

    [Theory]
    [InlineData("VideoNotFound", 404, "Video was deleted or set to private. Can't share")]
    [InlineData("UserNotMember", 403, "You are no longer in this chat")]
    [InlineData("", 500, "The video could not be sent. Try again.")]
    public void Whoever_cannot_share_a_video_is_told_why(string code, int status, string told)
    {
        // The doubled dollar sign lets single braces stand as they are and fills in {{code}}, as
        // in {"ErrorCode":"UserNotMember"}. An error without a known code gets the general
        // message.
        var refusal = Task.FromResult<Result>(new ErrorResult($$"""{"ErrorCode":"{{code}}"}""", status));
        _program.Backend.On(nameof(IRavura.PostMessage), _ => refusal);

        _finger.Tap(FindShareWithCrew());

        _program.WaitForText(told);
    }

    [Fact]
    public void Who_logs_out_while_a_video_goes_to_the_crew_is_told_nothing_of_it()
    {
        var crew = new TaskCompletionSource<Result<CrewModel>>();
        var button = FindShareWithCrew();
        // Must come after FindShareWithCrew, which registers an answer for GetCrew itself and
        // would replace the open one.
        _program.Backend.On(nameof(IRavura.GetCrew), _ => crew.Task).On(nameof(IRavura.LogOut), _ => new LogOutResult());
        _finger.Tap(button);

        _program.Get<UserAccountManager>().Logout();
        // The cancelled answer carries no crew. It must not be taken for the answer that the user
        // belongs to none.
        crew.SetResult(Result<CrewModel>.Cancelled());
        _program.Rest(0.5f);

        Assert.False(_program.Shows("You are not a member of a crew yet"));
    }

    /// <summary>In the options of the first video, which are open then.</summary>
    private Vector2 FindShareWithCrew()
    {
        // Group 2 is also the one member of the crew below, so the user may share with it. Without
        // that match the button would have no crew to send to.
        var me = new Profile { MainGroupId = 2, CrewProfile = new CrewProfile { Id = 1 } };
        var crew = new CrewModel { Id = 1, Members = [new CrewMember { Group = new GroupShortInfo { Id = 2 } }] };
        _program.Backend
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>(me)))
            .On(nameof(IRavura.GetCurrentUserInfo), _ => Task.FromResult(new ProfileResult<MyProfile>("")))
            .On(nameof(IRavura.GetCrew), _ => Task.FromResult(Result<CrewModel>.Success(crew)));
        // Loaded before the feed opens, so that the options already find the crew of the user. The
        // task is not awaited, as its scripted answers are complete.
        _ = _program.Get<LocalUserDataHolder>().DownloadProfile(refreshUserInfo: false);
        OpenFeed();
        // Set before the options are initialized with the same video, so that they see a video
        // open to all.
        Pager.TargetVideoView!.Video.Access = VideoAccess.Public;
        var options = Pager.Transform.Parent!.SceneObject.GetComponentInChildren<FeedVideoOptions>(includeInactive: true)!;
        options.Initialize(Pager.TargetVideoView.ContextData!);
        // The position of the button is read once and returned, so the options must have come to
        // rest. A button that still moved would be missed by later taps.
        _program.Rest(0.5f);
        return options.GetComponentInChildren<ShareWithCrewButton>()!.SceneObject.Rect!.GetWorldRect().Center;
    }

    [Fact]
    public void Who_may_watch_is_told_at_once_without_the_maker_and_portraits_follow()
    {
        // Counts the requests for short profiles: the first is lost, and a later one brings the
        // character for the portrait.
        var requests = 0;
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetProfilesShortInfo), _ => Task.FromResult(requests++ == 0
                ? new ProfilesResult<GroupShortInfo>("no connection")
                : new ProfilesResult<GroupShortInfo>([new GroupShortInfo { Id = 8, Nickname = "bo", MainCharacterId = 80 }])));
        OpenFeed();
        // Group 0 is that of the blank signed-in profile, so the video counts as the user's own.
        // He is tagged beside "bo", yet must not be listed among those he shows it to.
        var video = Pager.TargetVideoView!.Video;
        (video.GroupId, video.Access, video.TaggedGroups) =
            (0, VideoAccess.ForTaggedGroups, [new TaggedGroup { GroupId = 0, GroupNickname = "me" }, new TaggedGroup { GroupId = 8, GroupNickname = "bo" }]);

        Pager.TargetVideoView.GetComponentInChildren<FeedVideoActions>()!.GetComponentsInChildren<Button>().First(button => button.Name == "More").OnClick.Invoke();

        var button = Pager.Transform.Parent!.SceneObject.GetComponentInChildren<PrivacyButton>()!;
        // The name is there without waiting, so it has to come from the tags of the video and not
        // from the request for profiles.
        Assert.Equal("bo", Assert.Single(button.SelectedUsers).Nickname);
        _program.WaitUntil(() => button.SelectedUsers[0].MainCharacterId == 80);
    }

    [Fact]
    public void Who_changes_his_mind_before_the_answer_shows_his_video_to_those_he_chose_last()
    {
        var sent = new List<VideoAccess>();
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.ChangePrivacyAsync), args =>
            {
                sent.Add(((UpdateVideoAccessRequest)args[1]!).Access);
                // Never completes, so the first change is still unanswered when the second is
                // chosen.
                return new TaskCompletionSource<Result>().Task;
            });
        OpenFeed();
        Pager.TargetVideoView!.Video.GroupId = 0;
        Pager.Transform.Parent!.SceneObject.GetComponentInChildren<FeedVideoOptions>(includeInactive: true)!
            .Initialize(Pager.TargetVideoView.ContextData!);
        var choose = Pager.Transform.Parent.SceneObject.GetComponentInChildren<PrivacyButton>()!.SelectedCallback!;

        // The callback is called directly, without a popup. Both choices must go out in this
        // order, so that the server ends with the last one.
        choose(new PrivacyPopupResult(VideoAccess.Private, []));
        choose(new PrivacyPopupResult(VideoAccess.Public, []));

        Assert.Equal([VideoAccess.Private, VideoAccess.Public], sent);
    }

    [Fact]
    public void A_video_says_who_may_watch_it_also_when_that_was_chosen_at_a_page_before()
    {
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.ChangePrivacyAsync), _ => Task.FromResult<Result>(new SuccessResult()));
        OpenFeed();
        var video = Pager.TargetVideoView!.Video;
        video.GroupId = 0;

        // Changed through the manager and not through the options of the feed, so the label has to
        // follow a change that comes from elsewhere.
        _program.Get<VideoManager>().ChangeVideoPrivacy(video, VideoAccess.Private, [], null, null);

        _program.WaitForText("Only me");
    }

    /// <summary>
    /// In the first two cases the server already has what was chosen, so only the answer was lost
    /// and the choice is reported as done. In the third it still says Public after Private was
    /// chosen, so the change failed.
    /// </summary>
    [Theory]
    [InlineData(VideoAccess.Private, VideoAccess.Private, "Who can watch: Only me")]
    [InlineData(VideoAccess.ForTaggedGroups, VideoAccess.ForTaggedGroups, "Who can watch: Tagged people")]
    [InlineData(VideoAccess.Private, VideoAccess.Public, "Couldn't change who can watch. Try again.")]
    public void When_only_the_answer_got_lost_the_video_tells_who_may_watch_it(VideoAccess chosen, VideoAccess now, string message)
    {
        // What the server says on being asked again. Tagged people stand in two lists, and the
        // user's own group 0 is among them although he chose just 8; that must not count as a
        // difference.
        var video = new Video { Access = now, TaggedGroups = [new() { GroupId = 0 }], NonCharacterTaggedGroups = [new() { GroupId = 8 }] };
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(video)))
            .On(nameof(IRavura.ChangePrivacyAsync), _ => Task.FromResult<Result>(new ErrorResult("no answer")));
        OpenFeed();
        Pager.TargetVideoView!.Video.GroupId = 0;
        Pager.Transform.Parent!.SceneObject.GetComponentInChildren<FeedVideoOptions>(includeInactive: true)!
            .Initialize(Pager.TargetVideoView.ContextData!);

        Pager.Transform.Parent.SceneObject.GetComponentInChildren<PrivacyButton>()!
            .SelectedCallback!(new PrivacyPopupResult(chosen, [new GroupShortInfo { Id = 8, Nickname = "bo" }]));

        _program.WaitForText(message);
    }

    /// <summary>
    /// Before the deletion the latest draft is 7. If it is still 7 or an older 5, no new draft was
    /// made and none gets the audience. With 99 there is a new one, which takes over Private.
    /// </summary>
    [Theory]
    [InlineData(7, null)]
    [InlineData(5, null)]
    [InlineData(99, VideoAccess.Private)]
    public void A_deleted_video_hands_its_audience_to_the_draft_that_is_made_of_it(long latestDraft, VideoAccess? access)
    {
        var drafts = 7L;
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => new UserProfile())
            .On(nameof(IRavura.GetLevelDrafts), _ => Task.FromResult(new ArrayResult<LevelShortInfo>([new() { Id = drafts }])))
            .On(nameof(IRavura.DeleteVideo), _ =>
            {
                // The deletion is what changes the latest draft, so the difference shows only if
                // drafts are asked for before and after it.
                drafts = latestDraft;
                return Task.FromResult<Result>(new SuccessResult());
            });
        OpenFeed();
        var video = Pager.TargetVideoView!.Video;
        (video.GroupId, video.LevelId, video.Access) = (0, 3, VideoAccess.Private);
        Pager.Transform.Parent!.SceneObject.GetComponentInChildren<FeedVideoOptions>(includeInactive: true)!
            .Initialize(Pager.TargetVideoView.ContextData!);

        _program.Rest(0.5f);
        _program.Tap("Delete video");
        // Waits for the question that follows the option; the next tap confirms it.
        _program.WaitForText("Delete");
        _program.Rest(0.5f);
        _program.Tap("Delete");
        _program.WaitForText("Video deleted");

        var choices = _program.Get<DraftChoices>();
        Assert.Equal((VideoAccess.Private, access), (AccessOf(3), AccessOf(latestDraft)));

        // Null means that nothing has been remembered for this draft, which differs from any
        // access that was chosen.
        VideoAccess? AccessOf(long draft) => choices.Find(new Level { Id = draft })?.PublishInfo.Access;
    }

    [Fact]
    public void A_late_profile_does_not_open_from_the_list_of_another_video()
    {
        var answer = new TaskCompletionSource<ProfileResult<Profile>>();
        OpenFeed();
        // Registered after the feed has opened, so the profile request of the feed itself is
        // answered and the one from the tap below is left waiting.
        _program.Backend.On(nameof(IRavura.GetProfile), _ => answer.Task);
        ShowTagged(8, "bo");
        _program.Tap("bo");
        _program.Get<PopupManager>().CloseAllPopups();
        _program.WaitUntil(() => !_program.Shows("bo"));

        ShowTagged(9, "cy");
        // The answer to the tap in the closed list comes while another list is open. It must
        // neither open the profile nor close this list.
        answer.SetResult(new ProfileResult<Profile>(new Profile { MainGroupId = 8, NickName = "bo" }));
        _program.Rest(1);

        Assert.Equal((true, PageId.Feed), (_program.Shows("cy"), _program.Pages.CurrentPage!.Id));

        void ShowTagged(long id, string name)
        {
            _program.Get<PopupManager>().ShowPopup(
                new TaggedUsersPopupConfiguration([new TaggedGroup { GroupId = id, GroupNickname = name }]), onTop: true);
            _program.WaitForText(name);
            // The name can be found before the popup has come to rest, and a tap needs it in its
            // final place.
            _program.Rest(0.5f);
        }
    }

    [Fact]
    public void What_was_watched_is_told_when_the_user_leaves()
    {
        OpenFeed();
        Swipe(up: true);

        _program.Pages.MoveNext(new NoConnectionPageArgs());
        _program.WaitForPage(PageId.NoConnectionPage);

        // Video 1 ended with the swipe and video 2 with leaving the page. Reports are flattened
        // into one list, so it does not matter whether they came together or apart.
        Assert.Equal(
            [(1, "ForMe", "General"), (2, "ForMe", "General")], _sentViews.Select(view => (view.VideoId, view.FeedTab, view.FeedType)));
    }

    [Fact]
    public void Who_is_named_in_the_description_is_one_tap_away()
    {
        OpenFeed();
        var text = Pager.TargetVideoView!.GetComponentInChildren<FeedVideoDescription>()!.GetComponentInChildren<Label>()!;
        // The hashtag is found by name without regard to case, "Dance" for "dance", but shown as
        // it was written and linked by its id.
        Assert.Contains("<link=\"hashtag:5\"><b>#Dance</b></link>", text.Text);

        // A little inside the corner of the label lies its first word, which is the mention of
        // group 8.
        _finger.Tap(text.Rect.GetWorldRect().Min + new Vector2(20, 20));

        _program.WaitForPage(PageId.UserProfile);
        Assert.Equal(8, ((UserProfileArgs)_program.Pages.CurrentPage!.GetBackToPageArgs()!).GroupId);
    }

    /// <summary>
    /// Whether the creator follows back decides the notice: if he does, the two are friends.
    /// </summary>
    [Theory]
    [InlineData(false, "You follow ann now")]
    [InlineData(true, "You and ann are friends now")]
    public void Who_follows_the_creator_is_told_so(bool isFollower, string notice)
    {
        var creator = new Profile { MainGroupId = 7, NickName = "ann", YouFollowUser = true, UserFollowsYou = isFollower };
        _program.Backend
            .On(nameof(IRavura.StartFollow), _ => Task.FromResult(new ProfileResult<Profile>(creator)))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("not signed in")));
        OpenFeed();

        _program.Get<FollowersManager>().FollowUser(7);

        _program.WaitForText(notice);
    }

    [Fact]
    public async Task A_creator_who_is_followed_meanwhile_has_no_badge_when_an_older_profile_comes()
    {
        // Holds back the profile that the feed asks for on opening, as an answer that is older
        // than the follow.
        var older = new TaskCompletionSource<ProfileResult<Profile>>();
        _program.Backend
            .On(nameof(IRavura.GetProfile), _ => older.Task)
            .On(nameof(IRavura.StartFollow), _ => Task.FromResult(Answer(true)))
            .On(nameof(IRavura.GetMyProfile), _ => Task.FromResult(new ProfileResult<Profile>("not signed in")));
        OpenFeed();
        var badge = Pager.TargetVideoView!.GetComponentInChildren<FeedVideoFollowToggle>()!.GetComponent<CanvasGroup>()!;

        // Requests from here on say that the creator is followed, while the earlier one still
        // waits.
        _program.Backend.On(nameof(IRavura.GetProfile), _ => Task.FromResult(Answer(true)));
        _program.Get<FollowersManager>().FollowUser(7);
        _program.Rest(0.5f);
        // Says "not followed" after the follow has gone through. Taken at its word, it would bring
        // the badge back and spoil the remembered profile, which the two checks below rule out.
        older.SetResult(Answer(false));
        _program.Rest(0.5f);

        Assert.Equal(0f, badge.Alpha);
        Assert.True((await _program.Get<IProfilesProvider>().GetProfile(7))!.YouFollowUser);

        static ProfileResult<Profile> Answer(bool isFollowed) => new(new Profile { MainGroupId = 7, YouFollowUser = isFollowed });
    }

    /// <summary>
    /// Makes a new object at each call, so a test that changes one must hand out that same instance
    /// to be seen. The address is empty because no film is meant to open; group 7 and the 10 likes
    /// are counted on by tests.
    /// </summary>
    private static Video MakeVideo(long id) => new()
    {
        Id = id, Key = $"{id}", GroupId = 7, RedirectUrl = "", Owner = new GroupInfo { Nickname = "ann" },
        KPI = new VideoKPI { Likes = 10 }, AllowComment = true,
        Description = "@8 #Dance", Mentions = [new TaggedGroup { GroupId = 8, GroupNickname = "bo" }],
        Hashtags = [new HashtagInfo { Id = 5, Name = "dance" }],
    };

    /// <summary>
    /// Answers like a server that pages by key, with the video of the key included. Page("58", 10)
    /// gives 58, 59 and 60, and null starts at 1. A key that is not a number throws.
    /// </summary>
    private static Task<EntitiesResult<Video>> Page(string? key, int count)
    {
        var first = key is null ? 1 : int.Parse(key);
        return Task.FromResult(new EntitiesResult<Video>(
            [.. Enumerable.Range(first, count).Where(id => id <= LAST_VIDEO).Select(id => MakeVideo(id))]));
    }

    /// <summary>
    /// Records what a call was told and answers with success. As told is a params array, it takes
    /// one id as well as a whole batch of views.
    /// </summary>
    private static Task<Result> Note<T>(List<T> notes, params T[] told)
    {
        notes.AddRange(told);
        return Task.FromResult<Result>(new SuccessResult());
    }

    /// <summary>
    /// Tests read Pager and Watched directly afterwards, so they depend on the first video being
    /// there when this returns.
    /// </summary>
    private void OpenFeed() => _program.Open(new GeneralFeedArgs(_program.Get<VideoManager>()));

    /// <summary>
    /// A finger that moves up, towards greater Y, leads to the next video. The rest afterwards lets
    /// the pages settle, since a touch on moving pages would stop them instead of starting a new
    /// swipe.
    /// </summary>
    private void Swipe(bool up)
    {
        _finger.Drag(MIDDLE, MIDDLE + new Vector2(0, up ? 400 : -400));
        _program.Rest(0.5f);
    }
}
