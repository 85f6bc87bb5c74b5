using Ravura.VideoServer;

namespace UIManaging.Pages.Comments;

/// <summary>
/// The comments on a video, the newest first. Each one is followed by the replies that are shown, and by the row that
/// offers more of them.
/// </summary>
public sealed class CommentListModel
{
    private const int PAGE_SIZE = 10;

    private readonly long _videoId;
    private readonly IVideoRavura _ravura;
    private readonly CommentPages _pages;
    private readonly List<CommentRow> _rows = [];
    private readonly Dictionary<string, CommentRepliesModel> _threads = [];
    private bool _isLoading;

    public CommentListModel(IVideoRavura ravura, long videoId)
    {
        (_ravura, _videoId) = (ravura, videoId);
        _pages = new CommentPages(PAGE_SIZE, async (key, take) =>
        {
            var answer = await ravura.GetVideoRootComments(videoId, key, take, 0);
            IsVideoGone = answer.IsGone;
            return answer.IsSuccess ? answer.Models ?? [] : null;
        });
    }

    public event Action<int, IReadOnlyList<CommentRow>>? RowsInserted;

    /// <summary>Tells the first row and how many there were.</summary>
    public event Action<int, int>? RowsRemoved;

    /// <summary>A page has come, or is known not to come.</summary>
    public event Action? PageLoaded;

    public IReadOnlyList<CommentRow> Rows => _rows;

    /// <summary>The server did not answer the last time; the next page can be asked for again.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>The video was deleted or hidden, and its comments with it.</summary>
    public bool IsVideoGone { get; private set; }

    /// <summary>The id of the newest comment, 0 when there is none; null while nobody knows.</summary>
    public long? Newest => _rows.OfType<CommentItemModel>().Max(row => (long?)row.CommentInfo.Id) ?? (_pages.IsComplete ? 0 : null);

    public async void DownloadNextPage()
    {
        if (_isLoading || _pages.IsComplete) return;

        _isLoading = true;
        var page = await _pages.ReadNextAsync();
        (_isLoading, HasFailed) = (false, page is null);
        if (page is { Count: > 0 }) Insert(_rows.Count, [.. page.SelectMany(MakeRows)]);
        PageLoaded?.Invoke();
    }

    /// <summary>False when they can't be had.</summary>
    public async Task<bool> ShowReplies(CommentRepliesModel thread)
    {
        if (await thread.LoadNext() is not { } replies) return false;

        if (replies.Count > 0)
            Insert(_rows.IndexOf(thread), [.. replies.Select(reply => new CommentItemModel(reply) { FadeInOnLoading = true })]);
        return true;
    }

    public void HideReplies(CommentRepliesModel thread)
    {
        var count = thread.Hide();
        if (count > 0) Remove(_rows.IndexOf(thread) - count, count);
    }

    /// <summary>Shows a comment at the top, or a reply behind the others of its thread; answers its row.</summary>
    public int InsertComment(CommentInfo comment, bool isNewReply = false)
    {
        if (comment.IsRoot)
        {
            _pages.MarkAsShown(comment);
            Insert(0, MakeRows(comment));
            return 0;
        }

        var thread = _threads[RootKeyOf(comment.Key)];
        thread.InsertReply(comment, isNewReply);
        var index = _rows.IndexOf(thread);
        Insert(index, [new CommentItemModel(comment) { FadeInOnLoading = true }]);
        return index;
    }

    /// <summary>
    /// Answers the row of what the user has just written, or -1. A reply that was begun at an earlier visit can belong to a thread that
    /// has not been read yet.
    /// </summary>
    public async Task<int> ShowOwnComment(CommentInfo comment)
    {
        if (comment.IsRoot || _threads.ContainsKey(RootKeyOf(comment.Key))) return InsertComment(comment, isNewReply: true);

        await LoadOnTop(RootKeyOf(comment.Key), null, comment.Key);
        return FindIndex(comment.Id);
    }

    /// <summary>Brings a thread to the top, with one of its replies and the one that it answers. What cannot be read is left out.</summary>
    public async Task LoadOnTop(string rootCommentKey, string? recipientReplyKey, string? targetReplyKey)
    {
        var index = _rows.FindIndex(row => row is CommentItemModel item && item.CommentInfo.Key == rootCommentKey);
        if (index >= 0)
        {
            CommentRow[] rows = [_rows[index], _rows[index + 1]];
            Remove(index, rows.Length);
            Insert(0, rows);
        }
        else if (await ReadOne(rootCommentKey, _ravura.GetVideoRootComments(_videoId, rootCommentKey, 0, 0)) is { } root) InsertComment(root);
        else return;

        foreach (var key in new[] { recipientReplyKey, targetReplyKey }.OfType<string>())
        {
            if (await ReadOne(key, _ravura.GetVideoThreadComments(_videoId, rootCommentKey, key, 0, 1)) is { } reply) InsertComment(reply);
        }
    }

    public int FindIndex(long commentId) => _rows.FindIndex(row => row is CommentItemModel item && item.CommentInfo.Id == commentId);

    public static string RootKeyOf(string key) => key.Split('.')[0];

    /// <summary>For a comment that is gone, or whose author is blocked, the server begins with the one behind it.</summary>
    private static async Task<CommentInfo?> ReadOne(string key, Task<Ravura.Results.ArrayResult<CommentInfo>> request)
    {
        var answer = await request;
        return answer.IsSuccess ? answer.Models?.FirstOrDefault(comment => comment.Key == key) : null;
    }

    private CommentRow[] MakeRows(CommentInfo root) =>
        [new CommentItemModel(root), _threads[root.Key] = new CommentRepliesModel(_ravura, root)];

    private void Insert(int index, IReadOnlyList<CommentRow> rows)
    {
        _rows.InsertRange(index, rows);
        RowsInserted?.Invoke(index, rows);
    }

    private void Remove(int index, int count)
    {
        _rows.RemoveRange(index, count);
        RowsRemoved?.Invoke(index, count);
    }
}
