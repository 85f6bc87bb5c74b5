using UIManaging.Pages.Comments;

namespace Modules.Comments;

/// <summary>Comments that could not be sent. They wait for their writer at their video, wherever he goes meanwhile.</summary>
public sealed class UnsentComments : IUserDataOwner
{
    private readonly Dictionary<long, (string Typed, CommentItemModel? ReplyTo)> _comments = [];

    public void Keep(long videoId, string typed, CommentItemModel? replyTo) => _comments[videoId] = (typed, replyTo);

    public (string Typed, CommentItemModel? ReplyTo)? Find(long videoId) =>
        _comments.TryGetValue(videoId, out var comment) ? comment : null;

    /// <summary>It is on its way again, or its writer has given it up.</summary>
    public void Forget(long videoId) => _comments.Remove(videoId);

    public void ClearUserData() => _comments.Clear();
}

internal sealed class CommentServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<UnsentComments>();
}
