using Engine.Documents;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Comments;
using UIManaging.Pages.ReportPage;
using UIManaging.PopupSystem;

namespace Kavomi.Tests.Social;

/// <summary>The user has done something and gone on, when it turns out that it has failed.</summary>
public class LateFailureTests
{
    [Fact]
    public void A_comment_is_told_of_and_waits_at_its_video()
    {
        var answer = new TaskCompletionSource<SingleEntityResult<CommentInfo>>();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.AddComment), _ => answer.Task));
        program.Rest(0.1f);
        var comments = Open();
        program.Enter("Look at that!");

        comments.SceneObject.Destroy();
        program.Rest(0.1f);
        answer.SetResult(new SingleEntityResult<CommentInfo>("no answer"));
        program.WaitForText("Couldn't send your comment. Try again.");

        comments = Open();
        Assert.Equal("Look at that!", Typed());

        GoToAnotherVideoAndBack();
        Assert.Equal("Look at that!", Typed());

        answer = new TaskCompletionSource<SingleEntityResult<CommentInfo>>();
        program.Enter(" Really!");
        GoToAnotherVideoAndBack();
        Assert.Equal("", Typed());

        answer.SetResult(new SingleEntityResult<CommentInfo>("no answer"));
        program.Rest(0.1f);
        Assert.Equal("Look at that! Really!", Typed());

        string Typed() => comments.GetComponentInChildren<RichInputField>()!.Text;

        void GoToAnotherVideoAndBack()
        {
            comments.VideoId = 6;
            comments.VideoId = 5;
            comments.Open(openKeyboard: true);
            program.Rest(0.1f);
        }

        CommentsView Open()
        {
            var layer = World.Current.Scenes.FindComponent<PopupManager>()!;
            var view = World.Current.Get<DocumentStore>().GetTemplate("CommentsView").Copy(layer.Transform).GetComponent<CommentsView>()!;
            view.VideoId = 5;
            view.Open(openKeyboard: true);
            program.Rest(1);
            return view;
        }
    }

    [Fact]
    public void A_report_is_told_of()
    {
        var (answer, reason) = (new TaskCompletionSource<VideoReportResult>(), new VideoReportReason { Id = 1, Name = "Violence" });
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetReportReasons), _ => Task.FromResult(new ArrayResult<VideoReportReason>([reason])))
            .On(nameof(IRavura.Report), _ => answer.Task));
        program.Open(new ReportPageArgs(new Video { Id = 5 }));
        var page = World.Current.Scenes.FindComponent<ReportPage>()!;
        page.GetComponentInChildren<RichTextDropdown>()!.Value = 0;
        program.Tap("Send report");

        program.GoBack();
        program.Rest(1);
        answer.SetResult(new VideoReportResult("no answer"));

        program.WaitForText("That didn't work. Check your connection, then try again.");
    }
}
