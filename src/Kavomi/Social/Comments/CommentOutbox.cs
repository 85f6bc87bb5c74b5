using Common;
using Modules.TempSaves.Manager;
using Newtonsoft.Json;
using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.SnackBarSystem;

namespace Modules.Comments;

/// <summary>A comment that was begun, or is not known to have arrived.</summary>
public sealed class UnsentComment
{
    public required long VideoId { get; init; }

    /// <summary>The text with its mentions, as it stood in the field.</summary>
    public required string Typed { get; init; }

    public required string Text { get; init; }

    public CommentInfo? ReplyTo { get; init; }

    /// <summary>The newest comment that the video had before it was sent; null when nobody knew, or it wasn't.</summary>
    public long? Newest { get; init; }

    /// <summary>Once the program has ended, nobody hears the answer.</summary>
    [JsonIgnore] public bool IsOnItsWay { get; set; }
}

/// <summary>
/// Sends comments, and tells how that has ended, wherever their writer is by then. Those that he has left half-written or that could not
/// be sent wait for him at their video, one after the other.
/// </summary>
public sealed class CommentOutbox(
    IRavura ravura, TempFileManager files, LocalUserDataHolder localUser, SnackBarHelper snackBarHelper, CommentsLocalization localization)
    : IUserDataOwner, IUserDataKeeper
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/UnsentComments.txt";
    private const int SEARCHED_COMMENTS = 50;

    private readonly UserFile<Kept> _kept = new(files, ravura, PATH);

    /// <summary>The first that waits at this video.</summary>
    public UnsentComment? Find(long videoId) => _kept.Own.Comments.Find(comment => comment.VideoId == videoId && !comment.IsOnItsWay);

    public async Task<SingleEntityResult<CommentInfo>> Send(UnsentComment comment)
    {
        comment.IsOnItsWay = true;
        Keep(comment);
        var request = new AddCommentRequest { Text = comment.Text, ReplyToCommentId = comment.ReplyTo?.Id };
        var answer = await ravura.AddComment(comment.VideoId, request);
        if (answer.IsSuccess)
        {
            Forget(comment);
            snackBarHelper.ShowSuccessSnackBar(localization.CommentAddedSnackbarMessage, SnackBarHelper.BRIEF_TIME);
        }
        else if (answer.IsError)
        {
            comment.IsOnItsWay = false;
            TellFailure(comment, answer);
        }

        return answer;
    }

    public void Keep(UnsentComment comment)
    {
        _kept.Own.Comments.Add(comment);
        _kept.Save(_kept.Own);
    }

    /// <summary>It has arrived, goes on its way again, or its writer has given it up.</summary>
    public void Forget(UnsentComment comment)
    {
        if (_kept.Own.Comments.Remove(comment)) _kept.Save(_kept.Own);
    }

    /// <summary>Whether only the answer was lost. Over a broken line it is looked for as long as somebody wants to know.</summary>
    public async Task<bool> HasArrived(UnsentComment sent, Func<bool> isWanted)
    {
        // The list that one reads may hide replies.
        var answer = await Persistently.Ask(() => ravura.GetVideoComments(sent.VideoId, SEARCHED_COMMENTS, 0), isWanted);
        return (answer.Models ?? []).Any(comment =>
            comment.Id > sent.Newest && comment.GroupId == localUser.GroupId && comment.Text == sent.Text
            && comment.ReplyToComment?.CommentId == sent.ReplyTo?.Id);
    }

    public void ClearUserData() => _kept.Close();

    public void DeleteUserData() => _kept.DeleteOwn();

    private async void TellFailure(UnsentComment comment, Result failure)
    {
        var isRefused = ServerError.ReadCode(failure.ErrorMessage) == ServerError.MODERATION_FAILED;

        // Only the comment that was answered may be gone.
        var isVideoGone = failure.IsGone && (await ravura.GetVideoAsync(comment.VideoId)).IsGone;
        if (!failure.IsError) return; // its writer has logged out meanwhile

        var message = isRefused ? localization.CommentRefusedSnackbarMessage
            : isVideoGone ? Terms.Current.Get("VIDEO_GONE")
            : localization.CommentFailedSnackbarMessage;
        snackBarHelper.ShowInformationSnackBar(message, SnackBarHelper.BRIEF_TIME);
    }

    private sealed class Kept : UserRecord
    {
        public List<UnsentComment> Comments { get; init; } = [];
    }
}

internal sealed class CommentServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<CommentOutbox>();
}
