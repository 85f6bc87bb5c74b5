/*
 * Checks what follows a finished publication: the success popup and the way from it to a feed.
 * Each test starts its own program, waits for the first page and then shows the popup or calls the
 * navigation handler directly, without publishing through the pages. Backend answers are prepared
 * only where a test depends on them.
 */
using Models;
using Navigation.Args;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.PublishPage;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Publishing;

public class PublishSuccessTests
{
    [Fact]
    public void A_new_video_can_be_shared_as_soon_as_the_line_is_back()
    {
        // The first request for sharing fails and the second succeeds, so the popup must ask again
        // by itself. A third request would find the queue empty and throw.
        var answers = new Queue<Result<VideoSharingInfo>>(
            [Result<VideoSharingInfo>.Error("no connection"), Result<VideoSharingInfo>.Success(new VideoSharingInfo { SharedPlayerUrl = "" })]);
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetVideoSharingInfo), _ => Task.FromResult(answers.Dequeue())));
        program.WaitForPage(PageId.OnBoardingPage);

        // The sharing model is null, so the popup has to fetch it; that starts the requests above.
        program.Get<PopupManager>().ShowPopup(new PublishSuccessPopupConfiguration(
            new Video { Owner = new GroupInfo { Nickname = "sunny" } }, new CreatorScoreModel(3, 100, 12), videoSharingModel: null, null));

        program.WaitForText("Send to friends");
    }

    [Fact]
    public void The_popup_makes_way_for_the_page_of_somebody_who_is_named_in_it()
    {
        using var program = new OpenedProgram();
        program.WaitForPage(PageId.OnBoardingPage);
        var (popups, name) = (program.Get<PopupManager>(), new string('r', 60)); // long enough to be where the tap is
        var video = new Video
        {
            Owner = new GroupInfo { Nickname = "sunny" }, Description = "@3", Mentions = [new TaggedGroup { GroupId = 3, GroupNickname = name }],
        };
        popups.ShowPopup(new PublishSuccessPopupConfiguration(video, new CreatorScoreModel(3, 100, 12), videoSharingModel: null, null));
        program.Rest(2);

        program.Tap<FeedVideoDescription>();

        // The popup has to close by itself, for the test taps nothing but the name.
        program.WaitUntil(() => !popups.IsPopupOpen(PopupType.PublishSuccess));
    }

    /// <summary>
    /// The level asks for challenge 5 in both rows, but the server's TaskId decides: 5 opens the
    /// feed of the challenge, 0 that of the user.
    /// </summary>
    [Theory]
    [InlineData(5, typeof(UserTaskFeedArgs))]
    [InlineData(0, typeof(LocalUserFeedArgs))]
    public void A_video_that_was_made_for_a_challenge_opens_where_the_server_has_put_it(long taskId, Type list)
    {
        // The upload never ends, so the helper still holds the challenge video when navigation
        // starts.
        using var program = new OpenedProgram(
            backend => backend.On(nameof(IRavura.UploadLevelVideoAsync), _ => new TaskCompletionSource<VideoUploadResult>().Task));
        program.WaitForPage(PageId.OnBoardingPage);
        program.Get<IPublishVideoHelper>().UploadLevelVideo(new DeployLevelVideoReq(), new Level { SchoolTaskId = 5 }, isTaskVideo: true, null);
        PageArgs? opened = null;
        // Subscribed before Navigate, or the switch could be missed.
        program.Pages.PageSwitchingBegan += (_, target) => opened = target.PageArgs;

        program.Get<PublishSuccessNavigationFlowHandler>().Navigate(
            PublishSuccessNavigationCommand.VideoInFeed, new Video { LevelId = 3, TaskId = taskId });

        program.WaitUntil(() => opened is not null);
        Assert.IsType(list, opened);
    }
}
