using UIManaging.Pages.Comments;

namespace Modules.Comments;

/// <summary>Comments that could not be sent once their writer had gone on. They wait for him at their video.</summary>
public sealed class UnsentComments : IUserDataOwner
{
    private readonly Dictionary<long, (string Typed, CommentItemModel? ReplyTo)> _comments = [];

    public void Keep(long videoId, string typed, CommentItemModel? replyTo) => _comments[videoId] = (typed, replyTo);

    public (string Typed, CommentItemModel? ReplyTo)? Take(long videoId) =>
        _comments.Remove(videoId, out var comment) ? comment : null;

    public void ClearUserData() => _comments.Clear();
}

internal sealed class CommentServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<UnsentComments>();
}
