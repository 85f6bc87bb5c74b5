/*
 * Plans deeds on the comments of one video: opening them, reading replies, liking, unliking,
 * answering and commenting. Each deed pairs an action on screen with a check of the screen, and
 * those that change something add a Count read from the server. PlanDeeds first makes sure that a
 * question with a reply exists, and the like and answer deeds find its row through _question.
 * Begin raises _comments before each text is written, so Text belongs to one attempt, and both
 * IsWritten and IsInField can look for it.
 */
using Modules.VideoStreaming.Feed.Metrics;
using Ravura.VideoServer;
using UIManaging.Common;
using UIManaging.Pages.Comments;
using UIManaging.Pages.Feed.Core;

namespace Kavomi.Walk;

/// <summary>Reads, writes, answers and likes comments.</summary>
internal sealed class FaultsCommentsWalk : FaultSearch
{
    private const long CREATOR = 4;
    private const long VIDEO = 1;
    private const long OTHER_VIDEO = 2;

    /// <summary>
    /// Raised in Begin and not in Write or Answer, so running either of them twice after one Begin
    /// uses the same Text.
    /// </summary>
    private int _comments;
    /// <summary>
    /// Server id of the comment that is liked and answered; 0 means that none has been added yet.
    /// It outlives a call of PlanDeeds, which adds a new question only when the server no longer
    /// returns this one.
    /// </summary>
    private long _question;

    private string Text => $"Comment {_comments}";

    protected override Deed[] PlanDeeds(User user)
    {
        var (videos, mila) = (new VideoUser(user, OpenOtherDevice(user, "sunny")), new Friend(user, "mila.moves"));
        Meanwhile[] losses = [mila.Deletes(VIDEO), mila.Hides(VIDEO), mila.Blocks];
        if (_question == 0 || !user.Await(videos.Server.GetVideoComment(VIDEO, _question)).IsSuccess)
        {
            _question = user.Await(videos.Server.AddComment(VIDEO, new AddCommentRequest { Text = "Which song is this?" })).ResultObject.Id;
            // The reply gives the question something to load; without it no LoadRepliesButton
            // would be there for "read replies".
            user.Await(videos.Server.AddComment(VIDEO, new AddCommentRequest { Text = "Lemon Soda", ReplyToCommentId = _question }));
        }

        return
        [
            new Deed("open the comments", () => Open(user, videos), () => user.Sees(Target.Of<CommentItemView>()))
            {
                Prepare = () =>
                {
                    videos.Open(videos.Read(OTHER_VIDEO).GroupId, OTHER_VIDEO); // they are read anew for each video
                    videos.Open(CREATOR, VIDEO);
                },
            },
            new Deed("read replies", () => user.Tap(Target.Containing("repl").Inside(Target.Of<LoadRepliesButton>())),
                () => user.Sees("Hide"))
            {
                Prepare = () =>
                {
                    videos.Open(videos.Read(OTHER_VIDEO).GroupId, OTHER_VIDEO);
                    videos.Open(CREATOR, VIDEO);
                    Open(user, videos);
                    // The comments are opened while preparing, so the deed itself is just the tap;
                    // this wait keeps it from coming before the rows.
                    user.WaitFor<LoadRepliesButton>();
                },
            },
            new Deed("like a comment", () => TapHeart(user), () => Heart(user).IsOn)
            {
                Prepare = () => ShowHeart(isLiked: false), Count = () => IsLiked() ? 1 : 0, Meanwhile = losses,
            },
            new Deed("take a comment's heart back", () => TapHeart(user), () => !Heart(user).IsOn)
            {
                Prepare = () => ShowHeart(isLiked: true), Count = () => IsLiked() ? 1 : 0, Growth = -1,
            },
            new Deed("answer", () => Answer(user, videos), IsWritten)
            {
                Prepare = Begin, Count = CountComments, IsFoundAgain = IsInField, Meanwhile = losses,
            },
            new Deed("comment", () => Write(user, videos), IsWritten)
            {
                Prepare = Begin, Count = CountComments, IsFoundAgain = IsInField, Meanwhile = losses,
            },
        ];

        void Begin()
        {
            _comments++;
            videos.Open(CREATOR, VIDEO);
            Open(user, videos);
            ScrollToQuestion();
        }

        // Opens the comments again and searches the input fields for Text, which finds a text that
        // was typed but not sent. It waits for a row first, so that a view still loading isn't
        // judged.
        bool IsInField()
        {
            videos.Open(CREATOR, VIDEO);
            Open(user, videos);
            user.WaitFor<CommentItemView>();
            user.Watch(1); // what is known to have arrived doesn't wait any more
            return Target.All<RichInputField>().Any(field => field.Text.Contains(Text));
        }

        // Waits until the list holds the question, because FindIndex would give -1 before that.
        // The last call waits for the row's view, which Heart and Answer need on screen.
        void ScrollToQuestion()
        {
            var list = user.WaitFor<CommentsListView>(list => list.Items.Any(IsQuestion));
            list.ShowComment(list.Items.ToList().FindIndex(IsQuestion));
            Question(user);
        }

        // Looks inside comment rows only, as the same text still standing in the input field would
        // otherwise pass for a written comment.
        bool IsWritten() => user.Sees(((Target)Text).Inside(Target.Of<CommentItemView>()));

        // Taps only if the heart differs from the wanted state, then waits until the server
        // agrees, so that Count doesn't start from the old value. With isLiked false and a heart
        // that is on, it taps once and waits for IsLiked to give false.
        void ShowHeart(bool isLiked)
        {
            videos.Open(CREATOR, VIDEO);
            Open(user, videos);
            ScrollToQuestion();
            if (Heart(user).IsOn != isLiked) TapHeart(user);
            user.WaitUntil(() => IsLiked() == isLiked, "the heart on the server");
        }

        // Others may have taken the video away.
        bool IsLiked() => user.Await(videos.Server.GetVideoComment(VIDEO, _question)).ResultObject?.IsLikedByCurrentUser == true;

        // A video the server doesn't return counts as 0 comments instead of throwing.
        int CountComments() => (int)(user.Await(videos.Server.GetVideoAsync(VIDEO)).ResultObject?.KPI.Comments ?? 0);
    }

    private static void Open(User user, VideoUser videos)
    {
        if (!user.Sees("Comments")) user.Tap(videos.Part(Target.Of<CommentsButton>()));
        user.WaitFor("Comments");
    }

    private void Write(User user, VideoUser videos)
    {
        Open(user, videos);
        user.Fill(Target.Of<RichInputField>().Inside(Target.Of<CommentsView>()), Text);
        user.PressEnter();
    }

    /// <summary>
    /// Looks into the field first: if Text already stands there from an earlier try, typing would
    /// put it in twice, so the field is only tapped and Enter sends it.
    /// </summary>
    private void Answer(User user, VideoUser videos)
    {
        Open(user, videos);
        var field = Target.Of<RichInputField>().Inside(Target.Of<CommentsView>()).Candidates.First().GetComponent<RichInputField>()!;
        if (!field.Text.Contains(Text))
        {
            user.Tap(((Target)"Reply").Inside(Question(user)));
            user.Type(Text);
        }
        else user.Tap(field);

        user.PressEnter();
    }

    private bool IsQuestion(CommentRow row) => row is CommentItemModel comment && comment.CommentInfo.Id == _question;

    /// <summary>
    /// Waits for the row that shows the question. A view without data is passed over, since null
    /// never equals the id.
    /// </summary>
    private CommentItemView Question(User user) => user.WaitFor<CommentItemView>(view => view.ContextData?.CommentInfo.Id == _question);

    private FeedLikeToggle Heart(User user) => Question(user).GetComponentInChildren<FeedLikeToggle>()!;

    private void TapHeart(User user) => user.Tap(Heart(user));
}
