using Ravura.VideoServer;

namespace UIManaging.Pages.Comments;

/// <summary>Reads comments page by page. Those that are shown already, such as the user's own, don't come again.</summary>
/// <param name="pageSize">How many new ones make a page.</param>
/// <param name="read">Asks the server for a number of comments from one on, or from the first; null when there is no answer.</param>
public sealed class CommentPages(int pageSize, Func<string?, int, Task<CommentInfo[]?>> read)
{
    private readonly HashSet<long> _shown = [];
    private string? _lastKey;

    /// <summary>The last one has been read.</summary>
    public bool IsComplete { get; private set; }

    public void MarkAsShown(CommentInfo comment) => _shown.Add(comment.Id);

    /// <summary>Null when the server did not answer; then the same page can be asked for again.</summary>
    public async Task<List<CommentInfo>?> ReadNextAsync()
    {
        List<CommentInfo> page = [];
        while (!IsComplete && page.Count < pageSize)
        {
            // The page begins with the last one known, unless that is gone by now.
            var asked = pageSize - page.Count + (_lastKey is null ? 0 : 1);
            if (await read(_lastKey, asked) is not { } answer) return page.Count > 0 ? page : null;

            IsComplete = Array.TrueForAll(answer, comment => comment.Key == _lastKey);
            if (IsComplete) break;

            _lastKey = answer[^1].Key;
            page.AddRange(answer.Where(comment => _shown.Add(comment.Id)));

            // Whoever waits for the last ones need not wait for the word that they are the last.
            if (answer.Length < asked && page.Count > 0) break;
        }

        return page;
    }
}
