/*
 * Follows publications from the start of an upload to its end, including refusals, retries,
 * logouts and the sending of messages to chats. The constructor gives the program uploads that
 * stay open until a test completes them, so a test can act while one is running. UploadLevel and
 * UploadFile start them through PublishVideoHelper and note each reported end in _endings; other
 * tests start VideoToChats directly. Results are mostly read from the texts shown to the user, and
 * a wait stands before each check of something that happens later.
 */
using System.Net;
using Common;
using Engine.Documents;
using Models;
using Modules.TempSaves.Manager;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Ravura.Models;
using Ravura.Models.ClientServer.Chat;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using Ravura.Services.UserProfile;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.SharingPage;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Publishing;

public sealed class PublishVideoHelperTests : IDisposable
{
    /// <summary>
    /// MakeVideo turns the video with this id into a message; other ids give an ordinary post.
    /// </summary>
    private const long MESSAGE = 7;
    private const long LEVEL = 4;

    /// <summary>
    /// One source serves all level uploads of a test, and the next one all file uploads. Once it is
    /// completed, each further upload ends at once with the same result.
    /// </summary>
    private readonly TaskCompletionSource<VideoUploadResult> _levelUpload = new();
    private readonly TaskCompletionSource<VideoUploadResult> _fileUpload = new();
    /// <summary>
    /// Filled by the callbacks of UploadLevel and UploadFile in the order in which they are called,
    /// for example "level 1" and then "file 2".
    /// </summary>
    private readonly List<string> _endings = [];
    private readonly OpenedProgram _program;
    /// <summary>
    /// Counts the calls of the constructor's PostMessage answer. A test that replaces this answer
    /// no longer counts here.
    /// </summary>
    private int _posts;

    /// <summary>
    /// Messages are refused by default, so tests of a successful or partly successful sending must
    /// set their own answer.
    /// </summary>
    public PublishVideoHelperTests() => _program = new OpenedProgram(backend => backend
        .On(nameof(IRavura.UploadLevelVideoAsync), _ => _levelUpload.Task)
        .On(nameof(IRavura.UploadNonLevelVideoAsync), _ => _fileUpload.Task)
        .On(nameof(IRavura.GetVideoFileUlr), _ => Task.FromResult(VideoUrlResult.Success("https://videos.example/1")))
        .On(nameof(IRavura.GetVideoAsync), args => Task.FromResult(new SingleEntityResult<Video>(MakeVideo((long)args[0]!))))
        .On(nameof(IRavura.PostMessage), _ =>
        {
            _posts++;
            return Task.FromResult<Result>(new ErrorResult("refused"));
        }));

    private PublishVideoHelper Helper => _program.Get<PublishVideoHelper>();

    public void Dispose() => _program.Dispose();

    [Fact]
    public void Publications_that_overlap_each_end_with_their_own_video()
    {
        UploadLevel();
        UploadFile();

        _levelUpload.SetResult(new VideoUploadResult(1));
        _program.WaitUntil(() => _endings.Count == 1);
        // The level has ended but the file is still on its way, so the helper must count as busy
        // until the last publication is over.
        Assert.True(Helper.IsPublishing);
        _fileUpload.SetResult(new VideoUploadResult(2));
        _program.WaitUntil(() => !Helper.IsPublishing);

        Assert.Equal(["level 1", "file 2"], _endings);
    }

    [Fact]
    public async Task A_new_video_stands_first_on_the_profile_that_was_seen_before()
    {
        _program.Backend.On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([MakeVideo(2), MakeVideo(1)])));
        var videos = _program.Get<VideoManager>();
        // Loads the list before the upload, so that there is an older one that could wrongly be
        // shown again.
        await videos.GetVideosForLocalUser(null, takeNextCount: 2, takePreviousCount: 0);

        UploadLevel();
        _levelUpload.SetResult(new VideoUploadResult(3));
        _program.WaitUntil(() => _endings.Count == 1);

        var profile = await videos.GetVideosForLocalUser(null, takeNextCount: 2, takePreviousCount: 0);
        // The server's list still has just 2 and 1, so video 3 must have been put in front by the
        // program. With two videos requested, 1 drops out.
        Assert.Equal([3, 2], profile.Video!.Select(video => video.Id));
    }

    [Theory]
    [InlineData(HttpStatusCode.OK)]
    [InlineData(HttpStatusCode.BadRequest)]
    public void Who_has_heard_how_his_upload_ended_is_not_told_at_the_next_start(HttpStatusCode answer)
    {
        _program.Backend.On(nameof(IRavura.GetLevel), _ => Task.FromResult(Result<LevelFullData>.Success(new())))
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(new Video { LevelId = LEVEL })));
        // Two notes are made and one upload is run. Only the note of that level may vanish,
        // whether the upload succeeds or is refused; the other must still be listed as
        // interrupted.
        var note = _program.Get<PublicationNote>();
        note.Add(new(LEVEL));
        note.Add(new(LEVEL + 1));
        note.ClearUserData();

        UploadLevel();
        _levelUpload.SetResult(answer == HttpStatusCode.OK ? new VideoUploadResult(3) : new VideoUploadResult(answer, ""));

        _program.WaitUntil(() => note.Interrupted is [{ LevelId: LEVEL + 1 }]);
    }

    [Fact]
    public void Its_sign_lies_below_the_menu_of_whom_the_camera_follows_and_both_lie_below_dialogs()
    {
        int[] layers = [LayerOf("VideoUploadingCountdownPopup"), LayerOf("CharacterFocusPanel"), Constants.POPUPS_SORTING_LAYER];

        // Distinct and Order together demand strictly rising layers: with 5, 5, 9 the right side
        // would be 5, 9 and the comparison would fail. So two equal layers are as wrong as two in
        // the wrong order.
        Assert.Equal(layers.Distinct().Order(), layers);

        static int LayerOf(string template) =>
            World.Current.Get<DocumentStore>().GetTemplate(template).GetComponentsInChildren<Canvas>(true)[0].SortingOrder;
    }

    [Theory]
    [InlineData("CopyrightedContent", "Sorry, you are not allowed to upload this video due to potential copyright infringement.")]
    [InlineData("Video content is inappropriate", "This video contains inappropriate content")]
    public void A_refused_file_is_explained_and_frees_the_way(string reason, string message)
    {
        UploadFile();

        // The same status comes with two reasons, so the text shown depends on the reason. The
        // failure callback must run once and the upload panel must close.
        _fileUpload.SetResult(new VideoUploadResult(HttpStatusCode.BadRequest, reason));
        _program.WaitForText(message);
        _program.WaitUntil(() => !_program.Get<PopupManager>().IsPopupOpen(PopupType.VideoUploading));

        Assert.Equal(["file failed"], _endings);
        Assert.False(Helper.IsPublishing);
    }

    [Fact]
    public void A_file_that_did_not_arrive_is_sent_again_with_its_text()
    {
        var sent = new List<object?>();
        _program.Backend.On(nameof(IRavura.UploadNonLevelVideoAsync), args =>
        {
            sent.Add(args[0]);
            // The first request fails and the second succeeds. The arguments of both are kept to
            // show that the retry sends an equal request, description included.
            return Task.FromResult(sent.Count == 1 ? new VideoUploadResult(HttpStatusCode.BadGateway, "no ticket") : new VideoUploadResult(2));
        });

        UploadFile();
        _program.WaitForText("Your video could not be uploaded");
        _program.Rest(1);
        _program.Tap("Try again");
        _program.WaitUntil(() => _endings.Count == 1);

        // No "file failed" comes before the success: as long as another try is offered, the first
        // failure is not reported to the caller.
        Assert.Equal(["file 2"], _endings);
        Assert.Equal(sent[0], sent[1]);
    }

    [Fact]
    public void A_second_try_that_fails_at_once_leaves_no_panel_behind()
    {
        // Completed before the first upload starts, so both uploads fail without any delay. The
        // panel must close even when the end comes right at the start.
        _fileUpload.SetResult(new VideoUploadResult(HttpStatusCode.BadRequest, "no ticket"));

        UploadFile();
        UploadFile();

        _program.WaitUntil(() => !_program.Get<PopupManager>().IsPopupOpen(PopupType.VideoUploading));
    }

    /// <summary>
    /// The two posts differ in whether the server may have published the video: if not, it is in
    /// the drafts; if so, the text must not claim that. A message, type 2, gets its own text even
    /// when the outcome is uncertain.
    /// </summary>
    [Theory]
    [InlineData(1, false, "Upload failed. Your video is in your drafts")]
    [InlineData(1, true, "No answer from the server. Your video may be on your profile already")]
    [InlineData(2, true, "Your message could not be sent")]
    public void The_user_hears_what_has_become_of_his_video(long publishTypeId, bool mayBePublished, string message)
    {
        UploadLevel(publishTypeId);

        _levelUpload.SetResult(new VideoUploadResult(HttpStatusCode.GatewayTimeout, "no answer") { MayBePublished = mayBePublished });

        _program.WaitForText(message);
        Assert.False(Helper.IsPublishing);
    }

    [Fact]
    public void Nobody_is_sent_to_a_draft_that_was_deleted_on_another_device_and_cannot_be_saved_anew()
    {
        // The draft is gone from the server and saving it again is refused as well, so there is no
        // draft left to point to. Both failures, of saving and of uploading, must be told.
        _program.Backend.On(nameof(IRavura.GetLevel), _ => Task.FromResult(Result<LevelFullData>.Error("gone", 404)))
            .On(nameof(IRavura.SaveLevel), _ => Task.FromResult(Result<LevelFullData>.Error("refused", 400)));
        UploadLevel();

        _levelUpload.SetResult(new VideoUploadResult(HttpStatusCode.BadRequest, "refused"));

        _program.WaitForText("Your video couldn't be saved. Please try again.");
        _program.WaitForText("Your video could not be uploaded");
    }

    [Theory]
    [InlineData(5, "Your video has entered the challenge")]
    [InlineData(0, "Sorry, deadline for this challenge has passed")]
    public void The_user_hears_whether_a_video_has_entered_its_challenge(long taskId, string message)
    {
        // The level asks for challenge 5 in both rows. The text follows the TaskId of the video as
        // the server returns it, where 0 means that it is in no challenge.
        _program.Backend.On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(new Video { TaskId = taskId })));

        Helper.UploadLevelVideo(new DeployLevelVideoReq(), new Level { SchoolTaskId = 5 }, isTaskVideo: true, null);
        _levelUpload.SetResult(new VideoUploadResult(1));

        _program.WaitForText(message);
    }

    [Fact]
    public void A_message_that_is_no_draft_is_kept_for_another_try()
    {
        // A real file on disk, because the test checks when it is deleted.
        var film = Path.GetTempFileName();
        Helper.UploadLevelVideo(
            new DeployLevelVideoReq { LocalPath = film }, new Level { LevelTypeId = ServerConstants.LevelType.VIDEO_MESSAGE }, false, null);
        _levelUpload.SetResult(new VideoUploadResult(HttpStatusCode.BadRequest, "no ticket"));

        _program.WaitForText("Your video could not be uploaded");
        _program.Rest(1); // taps right after a popup has opened were meant for the page
        // After the failure the film must still be there, since another try would need it. It goes
        // once the user declines.
        Assert.True(File.Exists(film));
        _program.Tap("Not now");
        _program.WaitUntil(() => !File.Exists(film));
    }

    [Fact]
    public void A_logout_ends_a_publication_before_anything_is_sent_to_chats()
    {
        var note = _program.Get<PublicationNote>();
        note.Add(new(LEVEL));
        UploadLevel();

        // The logout comes while the upload is open, and its result only afterwards. The late
        // result must not call the success callback, which is where a message would go on to the
        // chats.
        Helper.ClearUserData();
        note.ClearUserData();
        _levelUpload.SetResult(new VideoUploadResult(1));
        _program.Rest(1);

        Assert.Empty(_endings);
        Assert.False(Helper.IsPublishing);
        Assert.Equal([new(LEVEL)], note.Interrupted); // its maker hears of it at the next login
    }

    /// <summary>
    /// An ErrorCode in the JSON answer selects an explanation; an answer that is not JSON, such as
    /// refused, gets the general text.
    /// </summary>
    [Theory]
    [InlineData("refused", "Your message could not be sent")]
    [InlineData("""{"ErrorCode":"Forbidden"}""", "You can't write to this person")]
    [InlineData("""{"ErrorCode":"UserNotMember"}""", "You are no longer in this chat")]
    public void The_user_hears_why_a_message_was_not_sent(string answer, string told)
    {
        _program.Backend.On(nameof(IRavura.PostMessage), _ => Task.FromResult<Result>(new ErrorResult(answer)));

        // The task is dropped because the test looks at what the user is told, not at when the
        // sending ends.
        _ = _program.Get<VideoToChats>().ShareVideoToChats(1, new MessagePublishInfo { ShareDestination = new([new ChatShortInfo { Id = 4 }], null) });

        _program.WaitForText(told);
    }

    [Fact]
    public void A_message_that_no_chat_has_got_can_be_sent_again()
    {
        // The publication is finished first, since the message refers to an uploaded video. The
        // refusals then come from PostMessage and not from the upload.
        UploadLevel();
        _levelUpload.SetResult(new VideoUploadResult(MESSAGE));
        _program.WaitUntil(() => _endings.Count == 1);

        _ = _program.Get<VideoToChats>().ShareVideoToChats(MESSAGE, new MessagePublishInfo { ShareDestination = new([new ChatShortInfo { Id = 4 }], null) });
        _program.WaitForText("Your message could not be sent");
        _program.Rest(1);
        _program.Tap("Try again");

        // One post for the first sending and one for the retry; both are refused, so the count
        // shows that the retry really reached the server.
        _program.WaitUntil(() => _posts == 2);
    }

    [Fact]
    public void A_message_whose_receiver_is_gone_can_go_to_somebody_else()
    {
        // Forbidden means that the same receiver would refuse again, so the user is offered other
        // receivers.
        _program.Backend.On(nameof(IRavura.PostMessage), _ => Task.FromResult<Result>(new ErrorResult("""{"ErrorCode":"Forbidden"}""")));
        UploadLevel();
        _levelUpload.SetResult(new VideoUploadResult(MESSAGE));
        _program.WaitUntil(() => _endings.Count == 1);
        _ = _program.Get<VideoToChats>().ShareVideoToChats(MESSAGE, new MessagePublishInfo { ShareDestination = new([new ChatShortInfo { Id = 4 }], null) });

        // Whoever doesn't choose anybody is asked again.
        for (var i = 0; i < 2; i++)
        {
            _program.WaitForText("Choose others");
            _program.Rest(1);
            _program.Tap("Choose others");
            _program.WaitUntil(() => _program.Get<PopupManager>().IsPopupOpen(PopupType.ShareTo));
            _program.Rest(1);
            World.Current.Scenes.FindComponent<ShareToPopup>()!.Cancel();
        }

        // The third offer, after two cancelled choices, shows that cancelling doesn't lose the
        // message.
        _program.WaitForText("Choose others");
    }

    [Fact]
    public void The_user_hears_whom_a_message_has_not_reached()
    {
        // The sending succeeds as a whole but reports group 3 as missed. That id is matched with
        // MainGroupId of the receivers to find the name robin; sunny was reached and isn't named.
        _program.Backend.On(nameof(IRavura.PostMessage), _ =>
            Task.FromResult<Result>(Result<MissedReceivers?>.Success(new MissedReceivers { GroupIds = [3] })));
        Profile[] receivers = [new() { MainGroupId = 2, NickName = "sunny" }, new() { MainGroupId = 3, NickName = "robin" }];

        _ = _program.Get<VideoToChats>().ShareVideoToChats(1, new MessagePublishInfo { ShareDestination = new(null, receivers) });

        _program.WaitForText("Sent, but not to robin");
    }

    [Fact]
    public void A_lost_file_is_not_sent_for_who_has_logged_in_since()
    {
        // The profile answer reads user at each call, so changing it later acts as a login by
        // somebody else while the retry offer is still open.
        var (uploads, user) = (0, 1L);
        _program.Backend
            .OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: user))
            .On(nameof(IRavura.UploadNonLevelVideoAsync), _ =>
            {
                uploads++;
                return Task.FromResult(new VideoUploadResult(HttpStatusCode.BadGateway, "no ticket"));
            });
        UploadFile();
        _program.WaitForText("Your video could not be uploaded");
        _program.Rest(1);

        user = 2;
        _program.Tap("Try again");
        _program.Rest(1);

        // The tap on Try again must send nothing, so the count stays at the first attempt made by
        // user 1.
        Assert.Equal(1, uploads);
    }

    [Fact]
    public void Nobody_reads_that_only_he_can_see_what_he_has_just_sent()
    {
        var (isSent, seen) = (false, new HashSet<string>());
        _program.Backend.On(nameof(IRavura.PostMessage), _ =>
        {
            isSent = true;
            return Task.FromResult<Result>(new SuccessResult());
        });
        var message = new MessagePublishInfo { ShareDestination = new([new ChatShortInfo { Id = 4 }], null) };
        // The success callback passes the new video's id on to the chats, so sending starts only
        // after the upload has ended. The video is private, which would call for the text about
        // only the user seeing it.
        Helper.UploadLevelVideo(
            new DeployLevelVideoReq { Access = VideoAccess.Private }, new Level(), false,
            id => _ = _program.Get<VideoToChats>().ShareVideoToChats(id, message));
        _levelUpload.SetResult(new VideoUploadResult(1));
        _program.WaitUntil(() => isSent);

        // Looks 20 times at intervals of 0.3 seconds, about six seconds in all, so that a wrong
        // text that appears later is noticed too. The set ignores how often each text was seen.
        for (var i = 0; i < 20; i++)
        {
            _program.Rest(0.3f);
            seen.UnionWith(new[] { "Video message sent", "Saved. Only you can see this video" }.Where(_program.Shows));
        }

        Assert.Equal(["Video message sent"], seen);
    }

    /// <summary>A recorded video is a draft until a chat has it, one of the editor for messages is nowhere else.</summary>
    [Theory]
    [InlineData(1, "Your video stays in your drafts.", true)]
    [InlineData(ServerConstants.LevelType.VIDEO_MESSAGE, "It isn't saved anywhere else. Without another try it is gone.", false)]
    public void Who_gives_up_a_refused_message_hears_what_stays_of_it(long levelType, string text, bool isKept)
    {
        var (choices, level) = (_program.Get<DraftChoices>(), new Level { Id = 12, Event = [] });
        choices.Keep(level, new(PublishingType.VideoMessage, new PublishInfo { Access = VideoAccess.Private }, null));
        // The video carries the level's id and type, which link the refused message to the choices
        // kept for level 12 and decide what the user is told.
        var video = MakeVideo(MESSAGE);
        (video.LevelId, video.LevelTypeId) = (level.Id, levelType);
        _program.Backend.On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>(video)));
        UploadLevel();
        _levelUpload.SetResult(new VideoUploadResult(MESSAGE));
        _program.WaitUntil(() => _endings.Count == 1);

        _ = _program.Get<VideoToChats>().ShareVideoToChats(MESSAGE, new MessagePublishInfo { ShareDestination = new([new ChatShortInfo { Id = 4 }], null) });
        _program.WaitForText(text);
        _program.Rest(1);
        _program.Tap("Not now");
        _program.Rest(1);

        // After Not now, the choices of a recorded video remain with its draft, while those of a
        // level from the message editor are removed.
        Assert.Equal(isKept, choices.Find(level) is not null);
    }

    [Fact]
    public void A_message_that_is_given_up_only_after_a_logout_waits_for_its_sender_with_his_choices()
    {
        var (choices, level) = (_program.Get<DraftChoices>(), new Level { Id = 12, Event = [] });
        LogIn(9);
        _program.Get<UnsentVideoMessages>().Keep(level, level.Id);
        choices.Keep(level, new(PublishingType.Post, new PublishInfo { Access = VideoAccess.ForFriends }, null));

        // Group 0 plays the time after the logout. Forget must then leave the choices of user 9
        // alone, as they belong to somebody who isn't signed in.
        LogIn(0);
        _program.Get<VideoToChats>().Forget(level.Id);
        LogIn(9);
        Assert.Equal(VideoAccess.ForFriends, choices.Find(level)?.PublishInfo.Access);

        // The same call with the sender signed in does remove them, so the difference lies in the
        // user and not in the level.
        _program.Get<VideoToChats>().Forget(level.Id);
        Assert.Null(choices.Find(level));

        void LogIn(long groupId) => _program.Backend.OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: groupId));
    }

    private static Video MakeVideo(long id) =>
        new() { Id = id, PublishTypeId = id == MESSAGE ? ServerConstants.VideoPublishingType.VIDEO_MESSAGE : 1 };

    /// <summary>
    /// Passes a success callback but none for failure, so a failed level upload leaves _endings
    /// empty and has to be recognized by its text.
    /// </summary>
    private void UploadLevel(long publishTypeId = 1) => Helper.UploadLevelVideo(
        new DeployLevelVideoReq { Access = VideoAccess.Private, PublishTypeId = publishTypeId }, new Level { Id = LEVEL }, false,
        id => _endings.Add($"level {id}"));

    /// <summary>
    /// Unlike a level, a file reports failure as well, as "file failed". Nothing is read from
    /// film.mp4 by the tests; the prepared answers decide the outcome.
    /// </summary>
    private void UploadFile() => Helper.UploadNonLevelVideo(
        new DeployNonLevelVideoReq("film.mp4", 2, VideoAccess.Private, 1, "", null, []),
        id => _endings.Add($"file {id}"), () => _endings.Add("file failed"));
}
