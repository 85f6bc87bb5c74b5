using Navigation.Args;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Pages.PublishPage.Success;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Publishing;

public class PublishSuccessTests
{
    [Fact]
    public void A_new_video_can_be_shared_as_soon_as_the_line_is_back()
    {
        var answers = new Queue<Result<VideoSharingInfo>>(
            [Result<VideoSharingInfo>.Error("no connection"), Result<VideoSharingInfo>.Success(new VideoSharingInfo { SharedPlayerUrl = "" })]);
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetVideoSharingInfo), _ => Task.FromResult(answers.Dequeue())));
        program.WaitForPage(PageId.OnBoardingPage);

        program.Get<PopupManager>().ShowPopup(new PublishSuccessPopupConfiguration(
            new Video { Owner = new GroupInfo { Nickname = "sunny" } }, new CreatorScoreModel(3, 100, 12), videoSharingModel: null, null));

        program.WaitForText("Send to friends");
    }
}
