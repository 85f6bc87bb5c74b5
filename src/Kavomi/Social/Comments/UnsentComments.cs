using Common;
using Modules.TempSaves.Manager;
using Newtonsoft.Json;
using Ravura.VideoServer;

namespace Modules.Comments;

/// <summary>A comment that is not known to have arrived.</summary>
public sealed class UnsentComment
{
    public required long VideoId { get; init; }

    /// <summary>The text with its mentions, as it stood in the field.</summary>
    public required string Typed { get; init; }

    public required string Text { get; init; }

    public CommentInfo? ReplyTo { get; init; }

    /// <summary>The newest comment that the video had before; null when nobody knew.</summary>
    public long? Newest { get; init; }

    /// <summary>Once the program has ended, nobody hears the answer.</summary>
    [JsonIgnore] public bool IsOnItsWay { get; set; }

    /// <summary>Only what came after it was sent can be it.</summary>
    public bool IsAmong(IEnumerable<CommentInfo> comments, long author) => comments.Any(comment =>
        comment.Id > Newest && comment.GroupId == author && comment.Text == Text && comment.ReplyToComment?.CommentId == ReplyTo?.Id);
}

/// <summary>
/// Comments that are on their way, or could not be sent. These wait for their writer at their video, one after the other, wherever he goes
/// meanwhile. They outlive the program, but not the login.
/// </summary>
public sealed class UnsentComments(TempFileManager files, IAuthRavura ravura) : IUserDataOwner
{
    private const string PATH = Constants.FileDefaultPaths.SAVE_FOLDER + "/UnsentComments.txt";

    private Kept? _kept;

    /// <summary>Somebody else may have used this device before.</summary>
    private Kept Own
    {
        get
        {
            var user = ravura.Profile?.GroupId ?? 0;
            if (_kept?.User != user) _kept = files.GetData<Kept>(PATH);
            if (_kept?.User != user) _kept = new Kept { User = user };
            return _kept;
        }
    }

    public void Keep(UnsentComment comment)
    {
        Own.Comments.Add(comment);
        Save();
    }

    /// <summary>The first that waits at this video.</summary>
    public UnsentComment? Find(long videoId) => Own.Comments.Find(comment => comment.VideoId == videoId && !comment.IsOnItsWay);

    /// <summary>It has arrived, goes on its way again, or its writer has given it up.</summary>
    public void Forget(UnsentComment comment)
    {
        if (Own.Comments.Remove(comment)) Save();
    }

    public void ClearUserData()
    {
        _kept = null;
        files.RemoveTempFile(PATH);
    }

    private void Save() => Guarded.Run(() => files.SaveDataLocally(Own, PATH));

    private sealed class Kept
    {
        public long User { get; init; }
        public List<UnsentComment> Comments { get; init; } = [];
    }
}

internal sealed class CommentServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<UnsentComments>().Eager(); // a logout also ends what an earlier run has kept
}
