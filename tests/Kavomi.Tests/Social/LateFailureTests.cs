/*
 * Checks what becomes of comments and reports whose failure arrives after the user has moved on.
 * Each test opens its own program and scripts the backend in the constructor call, often with an
 * answer that is held back until the view is gone. Unsent comments lie in CommentOutbox by user
 * and video, and the comments view puts them back into its field. Open builds such a view,
 * GoToAnotherVideoAndBack makes it switch videos, and Typed reads its field. In these tests Enter
 * adds text and sends, while Type only writes.
 */
using Engine.Documents;
using Modules.Comments;
using Modules.TempSaves.Manager;
using Ravura.Models.VideoServer;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Comments;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.ReportPage;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Kavomi.Tests.Social;

/// <summary>The user has done something and gone on, when it turns out that it has failed.</summary>
public class LateFailureTests
{
    /// <summary>
    /// The video that the comments belong to; the one after it serves as the other video.
    /// </summary>
    private const long VIDEO = 5;

    [Fact]
    public void A_comment_is_told_of_and_waits_at_its_video()
    {
        var answer = new TaskCompletionSource<SingleEntityResult<CommentInfo>>();
        // The lambda reads the variable and not its first value, so the source assigned further
        // down answers the second comment.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.AddComment), _ => answer.Task));
        program.Rest(0.1f);
        var comments = Open(program);
        program.Enter("Look at that!");

        // The view is gone before the answer comes, so the failure has to be told by something
        // that outlives it.
        comments.SceneObject.Destroy();
        program.Rest(0.1f);
        answer.SetResult(new SingleEntityResult<CommentInfo>("no answer"));
        program.WaitForText("Couldn't send your comment. Try again.");

        comments = Open(program);
        // A newly built view finds the text again, so it was kept outside the view.
        Assert.Equal("Look at that!", Typed(comments));

        GoToAnotherVideoAndBack(program, comments);
        Assert.Equal("Look at that!", Typed(comments));

        answer = new TaskCompletionSource<SingleEntityResult<CommentInfo>>();
        // Added to the text that came back, so "Look at that! Really!" is sent as one comment.
        program.Enter(" Really!");
        GoToAnotherVideoAndBack(program, comments);
        // While the comment is under way the field is empty; showing it there would invite the
        // user to send it twice.
        Assert.Equal("", Typed(comments));

        answer.SetResult(new SingleEntityResult<CommentInfo>("no answer"));
        program.Rest(0.1f);
        // The view is open on its video this time, and the text returns to the field without a new
        // visit.
        Assert.Equal("Look at that! Really!", Typed(comments));
    }

    [Fact]
    public void A_half_written_comment_waits_at_its_video_for_whoever_is_led_away()
    {
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.AddComment), _ => Task.FromResult(new SingleEntityResult<CommentInfo>(new CommentInfo { Id = 8, Key = "8" }))));
        program.Rest(0.1f);
        var comments = Open(program);
        program.Type("Look");

        // Nothing was sent, so "Look" must be put away as the view turns to the other video and
        // come back with the first.
        GoToAnotherVideoAndBack(program, comments);
        Assert.Equal("Look", Typed(comments));

        program.Type(" at");
        // The second way to leave: the view is destroyed with "Look at" in it, and a new one has
        // to show that.
        comments.SceneObject.Destroy();
        program.Rest(0.1f);
        comments = Open(program);
        Assert.Equal("Look at", Typed(comments));

        program.Enter(" that!");
        GoToAnotherVideoAndBack(program, comments);
        // The comment was accepted, so neither the sent text nor the earlier draft may come back.
        Assert.Equal("", Typed(comments));

        // A blank alone is no draft and isn't kept.
        program.Type(" ");
        GoToAnotherVideoAndBack(program, comments);
        Assert.Equal("", Typed(comments));
    }

    [Fact]
    public void What_is_written_in_place_of_a_reply_that_came_back_answers_nobody()
    {
        // Starts at 0 so that null at the end can only come from a request that was really made.
        long? answered = 0;
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.AddComment), arguments =>
            {
                answered = ((AddCommentRequest)arguments[1]!).ReplyToCommentId;
                return Task.FromResult(new SingleEntityResult<CommentInfo>(new CommentInfo { Id = 8, Key = "8" }));
            }));
        program.Rest(0.1f);
        var robins = new CommentInfo { Id = 7, Key = "7", GroupNickname = "robin" };
        // Puts a failed reply into the outbox directly, as if sending it had gone wrong earlier.
        program.Get<CommentOutbox>().Keep(new UnsentComment { VideoId = VIDEO, Typed = "One", Text = "One", ReplyTo = robins });
        Open(program);

        // Takes away all three letters of "One". With the text the tie to robin's comment must go,
        // or "Two" would be sent as an answer to him.
        program.Erase(3);
        program.Enter("Two");

        Assert.Null(answered);
    }

    [Fact]
    public void Whoever_reads_or_writes_comments_learns_that_the_video_is_gone()
    {
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>("gone", 404)))
            .On(nameof(IRavura.AddComment), _ => Task.FromResult(new SingleEntityResult<CommentInfo>("gone", 404)))
            .On(nameof(IRavura.GetVideoAsync), _ => Task.FromResult(new SingleEntityResult<Video>("gone", 404))));
        program.Rest(0.1f);
        var comments = Open(program);
        // Whoever only reads learns it from the failed list, before anything is written.
        Assert.True(program.Shows("This video was deleted or set to private"));

        program.Enter("Look at that!");
        // The view takes its own message with it, so the text awaited next must come from the
        // failed sending.
        comments.SceneObject.Destroy();
        program.WaitForText("This video was deleted or set to private");
    }

    [Fact]
    public void Of_two_comments_on_a_bad_line_none_is_lost()
    {
        var answers = new List<TaskCompletionSource<SingleEntityResult<CommentInfo>>>();
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.AddComment), _ =>
            {
                // Every request gets its own open answer, in the order of sending: 0 is for "One",
                // 1 for "Two".
                answers.Add(new TaskCompletionSource<SingleEntityResult<CommentInfo>>());
                return answers[^1].Task;
            }));
        program.Rest(0.1f);
        var comments = Open(program);
        program.Enter("One");
        GoToAnotherVideoAndBack(program, comments);
        program.Type("Two");
        // "One" fails while "Two" stands half written in the field, so it must wait and not
        // overwrite what is there.
        answers[0].SetResult(new SingleEntityResult<CommentInfo>("no answer"));
        program.Rest(0.1f);
        // Adds nothing and sends what stands in the field, "Two". It stays unanswered for now.
        program.Enter("");

        // Once the program has ended nobody hears what becomes of the second.
        var nextStart = new CommentOutbox(program.Backend.Object, new TempFileManager(), program.Get<LocalUserDataHolder>(),
            program.Get<SnackBarHelper>(), program.Get<CommentsLocalization>());
        // A second outbox reads what was stored, as the next start would. "Two" has to be there
        // although its answer is still open, because the program could end before it comes.
        Assert.Equal("One", nextStart.Find(VIDEO)!.Typed);
        // Find gives one comment at a time, the older first; "Two" shows up only once "One" is
        // forgotten.
        nextStart.Forget(nextStart.Find(VIDEO)!);
        Assert.Equal("Two", nextStart.Find(VIDEO)!.Typed);

        answers[1].SetResult(new SingleEntityResult<CommentInfo>(new CommentInfo { Id = 8, Key = "8", Text = "Two", GroupNickname = "me" }));
        program.Rest(0.1f);
        // "Two" has arrived and is done with, so the field is free and the failed "One" returns to
        // it.
        Assert.Equal("One", Typed(comments));
    }

    [Fact]
    public void Nobody_hears_of_the_comment_of_who_has_logged_out_and_it_waits_for_him()
    {
        var (user, login, video) = (7L, new CancellationTokenSource(), new TaskCompletionSource<SingleEntityResult<Video>>());
        using var program = new OpenedProgram(backend => backend
            .OnGet(nameof(IRavura.Profile), () => SignedInUser.Create(groupId: user))
            .On(nameof(IRavura.AddComment), _ =>
                Task.FromResult(new SingleEntityResult<CommentInfo>("gone", 404) { Login = login.Token }))
            .On(nameof(IRavura.GetVideoAsync), _ => video.Task));
        var outbox = program.Get<CommentOutbox>();
        _ = outbox.Send(new UnsentComment { VideoId = VIDEO, Typed = "One", Text = "One" });

        // The user changes first, then his login is cancelled and the outbox cleared; only
        // afterwards does the pending request end.
        user = 8;
        login.Cancel();
        outbox.ClearUserData();
        video.SetResult(new SingleEntityResult<Video>("cancelled"));
        program.Rest(0.5f);

        Assert.False(program.Shows("Couldn't send your comment. Try again."));
        // User 8 must not see the comment of user 7, though it is still stored for him, as the
        // return to 7 shows.
        Assert.Null(outbox.Find(VIDEO));
        user = 7;
        Assert.Equal("One", outbox.Find(VIDEO)?.Typed);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(7L)]
    public void A_comment_that_arrived_as_the_program_ended_is_not_sent_again(long? answered)
    {
        var (comments, isLineUp) = (new TaskCompletionSource<ArrayResult<CommentInfo>>(), false);
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.GetVideoRootComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([])))
            .On(nameof(IRavura.GetVideoComments), _ =>
            {
                // The first look at the comments fails, so it can't be settled whether "One"
                // arrived. Later ones wait for the list that the test hands over.
                var answer = isLineUp ? comments.Task : Task.FromResult(new ArrayResult<CommentInfo>("no answer"));
                isLineUp = true;
                return answer;
            })
            .On(nameof(IRavura.AddComment), _ => Task.FromResult(new SingleEntityResult<CommentInfo>("no answer"))));
        program.Rest(0.1f);
        var replyTo = answered is { } id ? new CommentInfo { Id = id, Key = $"{id}", GroupNickname = "robin" } : null;
        // Newest is 7, so a comment with a higher id has come after this one was written.
        _ = program.Get<CommentOutbox>().Send(new UnsentComment { VideoId = VIDEO, Typed = "One", Text = "One", ReplyTo = replyTo, Newest = 7 });
        var view = Open(program);
        Assert.Equal("One", Typed(view));

        program.Enter("");
        // Sending again first looks whether the comment is there already. While that is open, the
        // one call counted is still the first attempt.
        Assert.Single(program.Backend.Calls, call => call == nameof(IRavura.AddComment));

        // Id 8 lies beyond 7, and text and answered comment agree with what was sent, null in the
        // one case and 7 in the other. So it is taken for the same comment.
        var arrived = new CommentInfo { Id = 8, Text = "One", ReplyToComment = answered is { } other ? new CommentGroupInfo { CommentId = other } : null };
        comments.SetResult(new ArrayResult<CommentInfo>([arrived]));
        program.WaitUntil(() => Typed(view).Length == 0);
        // The field is cleared and nothing is left in the outbox, so no later start can send it
        // either.
        Assert.Null(program.Get<CommentOutbox>().Find(VIDEO));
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
        // Chooses the first and only reason in the list before the report is sent.
        page.GetComponentInChildren<RichTextDropdown>()!.Value = 0;
        program.Tap("Send report");

        // The page is left while the report is unanswered, so the failure has to be shown wherever
        // the user is by then.
        program.GoBack();
        program.Rest(1);
        answer.SetResult(new VideoReportResult("no answer", null));

        program.WaitForText("That didn't work. Check your connection, then try again.");
    }

    private static string Typed(CommentsView comments) => comments.GetComponentInChildren<RichInputField>()!.Text;

    private static void GoToAnotherVideoAndBack(OpenedProgram program, CommentsView comments)
    {
        // The view stays the same and only its video changes, so a text that comes back was stored
        // for the video and not merely left in the field.
        comments.VideoId = VIDEO + 1;
        comments.VideoId = VIDEO;
        comments.Open(openKeyboard: true);
        program.Rest(0.1f);
    }

    private static CommentsView Open(OpenedProgram program)
    {
        var layer = World.Current.Scenes.FindComponent<PopupManager>()!;
        var view = World.Current.Get<DocumentStore>().GetTemplate("CommentsView").Copy(layer.Transform).GetComponent<CommentsView>()!;
        // The video is set before the view opens, because opening loads the comments and any
        // unsent text for it.
        view.VideoId = VIDEO;
        view.Open(openKeyboard: true);
        program.Rest(1);
        return view;
    }
}
