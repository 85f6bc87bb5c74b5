/*
 * Checks what the user is told when drafts cannot be opened, deleted or listed. The first three
 * tests open the drafts page with one draft, id 5, and delete it through the interface by way of
 * DeleteDraft; they differ in what the backend answers and in where the user is by then. The last
 * one works on the video list's loader directly, without its page.
 */
using Models;
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Pages.DraftsPage;

namespace Kavomi.Tests.Creation;

public class DraftsPageTests
{
    [Fact]
    public void The_user_hears_that_a_draft_could_not_be_opened_or_deleted()
    {
        using var program = new OpenedProgram();
        program.Backend
            .On(nameof(IRavura.GetLevel), _ => Task.FromResult(Result<LevelFullData>.Error("Too many requests")))
            .On(nameof(IRavura.DeleteLevel), _ => Task.FromResult<Result>(new ErrorResult("Too many requests")));
        program.Open(new DraftsPageArgs([new LevelDraftPreviewItemArgs(new Level { Id = 5 }, onClick: null)]));
        program.Tap<DraftItem>();
        program.Rest(0.5f);

        program.Tap("Edit");
        program.WaitForText("Your video couldn't be opened. Try again.");

        DeleteDraft(program);
        program.WaitForText("Deleting didn't work. Try again.");
        // A deletion that failed must leave the draft in the list.
        Assert.NotNull(World.Current.Scenes.FindComponent<DraftItem>());
    }

    [Fact]
    public void Who_has_left_the_page_hears_that_a_draft_was_not_deleted()
    {
        // Kept open so that the user can leave the page while the deletion is under way.
        var answer = new TaskCompletionSource<Result>();
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.DeleteLevel), _ => answer.Task));
        program.Open(new DraftsPageArgs([new LevelDraftPreviewItemArgs(new Level { Id = 5 }, onClick: null)]));
        DeleteDraft(program);
        // Leaving makes sense only after the request has gone out; before that there would be no
        // answer to hear of.
        program.WaitUntil(() => program.Backend.Calls.Contains(nameof(IRavura.DeleteLevel)));

        program.Pages.MoveBack();
        program.WaitForPage(PageId.OnBoardingPage);
        // Answered only once the other page is there, so the notice cannot depend on the drafts
        // page being open.
        answer.SetResult(new ErrorResult("Too many requests"));

        program.WaitForText("Deleting didn't work. Try again.");
    }

    [Fact]
    public void A_draft_that_was_deleted_on_another_device_can_be_deleted_here_too()
    {
        // A 404 means that the server no longer has the draft, which is what the user wanted. It
        // is therefore reported as a success, unlike the error without a status in the tests
        // above.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetLevelDrafts), _ => Task.FromResult(ArrayResult<LevelShortInfo>.Success([])))
            .On(nameof(IRavura.DeleteLevel), _ => Task.FromResult<Result>(new ErrorResult("gone", 404))));
        program.Open(new DraftsPageArgs([new LevelDraftPreviewItemArgs(new Level { Id = 5 }, onClick: null)]));

        DeleteDraft(program);

        program.WaitForText("Draft deleted");
    }

    [Fact]
    public void Drafts_that_could_not_be_read_are_asked_for_again()
    {
        using var program = new OpenedProgram();
        program.Backend
            .On(nameof(IRavura.GetLevelDrafts), _ => Task.FromResult(ArrayResult<LevelShortInfo>.Error("Too many requests")))
            .On(nameof(IRavura.GetMyVideoListAsync), _ => Task.FromResult(new EntitiesResult<Video>([])));
        program.WaitForPage(PageId.OnBoardingPage);
        var videos = new LocalUserVideoListLoader(program.Get<VideoManager>(), program.Pages, program.Backend.Object, program.Get<DraftsSource>());
        var hasFailed = false;
        // A failure also ends AwaitingData, so the event is what tells it from a download that
        // succeeded.
        videos.LoadingFailed += () => hasFailed = true;
        videos.DownloadNextPage();
        program.WaitUntil(() => !videos.AwaitingData);
        Assert.True(hasFailed);

        // From here on the backend answers with one draft. The same loader must ask again instead
        // of taking the failed download for the end of the list.
        program.Backend.On(
            nameof(IRavura.GetLevelDrafts), _ => Task.FromResult(ArrayResult<LevelShortInfo>.Success([new LevelShortInfo { Id = 5 }])));
        videos.DownloadNextPage();
        program.WaitUntil(() => !videos.AwaitingData);
        // There are no videos, so the single entry is the one that stands for the drafts.
        Assert.True(videos.LevelPreviewArgs.Single().ShowDrafts);
    }

    /// <summary>
    /// Needs the drafts page to be open with exactly one draft, since the toggle is found by its
    /// type and the button's text contains the count. The confirmation is known to be there by its
    /// other choice, "Keep". Returns right after the last tap, without waiting for the backend, so
    /// callers wait for the outcome themselves.
    /// </summary>
    private static void DeleteDraft(OpenedProgram program)
    {
        program.Tap("Select");
        program.Rest(0.5f);
        program.Tap<Toggle>();
        program.WaitForText("Delete 1 draft");
        program.Tap("Delete 1 draft");
        program.WaitForText("Keep");
        program.Rest(0.5f);
        program.Tap("Delete");
    }
}
