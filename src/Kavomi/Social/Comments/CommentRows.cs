using Common.Hyperlinks;
using Ravura.VideoServer;
using UIManaging.Common.InputFields;

namespace UIManaging.Pages.Comments;

/// <summary>What stands in a line of the list: a comment, or the buttons below its thread.</summary>
public abstract class CommentRow;

public sealed class CommentItemModel(CommentInfo commentInfo) : CommentRow
{
    public CommentInfo CommentInfo => commentInfo;

    /// <summary>The text with its mentions as links.</summary>
    public string RichText => HyperlinkParser.ParseHyperlinks(
        commentInfo.Text,
        (commentInfo.Mentions ?? []).GroupBy(mention => mention.GroupId).ToDictionary(same => same.Key, same => same.Last().Nickname),
        hashtagToIdMapping: null,
        HyperlinkParser.MENTION_STYLE_PINK);

    public string PlainText => RichInputFieldUtils.GetParsedText(RichText);

    public bool IsRoot => commentInfo.IsRoot;

    /// <summary>Answers the comment that began the thread, so that nobody has to be told whom it answers.</summary>
    public bool IsReplyToRoot => commentInfo.Key.Count(letter => letter == '.') == 1;

    /// <summary>The user has asked for it, and sees it come.</summary>
    public bool FadeInOnLoading { get; set; }
}

/// <summary>The replies to a comment, of which as many are shown as the user has asked for.</summary>
public sealed class CommentRepliesModel : CommentRow
{
    private const int PAGE_SIZE = 3;

    private readonly List<CommentInfo> _replies = [];
    private readonly CommentPages _pages;

    public CommentRepliesModel(IVideoRavura ravura, CommentInfo rootComment)
    {
        FullCount = rootComment.ReplyCount;
        _pages = new CommentPages(PAGE_SIZE, async (key, take) =>
        {
            var answer = await ravura.GetVideoThreadComments(rootComment.VideoId, rootComment.Key, key, 0, take);
            return answer.IsSuccess ? answer.Models ?? [] : null;
        });
    }

    public event Action? Changed;

    public int FullCount { get; private set; }

    public int LoadedCount { get; private set; }

    public bool IsLoading { get; private set; }

    /// <summary>Answers with the replies to show next, or null when they can't be had; the known ones come without a request.</summary>
    public async Task<List<CommentInfo>?> LoadNext()
    {
        if (LoadedCount >= _replies.Count && !await TryDownload())
        {
            Changed?.Invoke();
            return null;
        }

        var next = _replies.Skip(LoadedCount).Take(PAGE_SIZE).ToList();
        LoadedCount += next.Count;
        Changed?.Invoke();
        return next;
    }

    /// <summary>Answers how many replies were shown.</summary>
    public int Hide()
    {
        var shown = LoadedCount;
        LoadedCount = 0;
        Changed?.Invoke();
        return shown;
    }

    /// <summary>Puts a reply behind those that are shown.</summary>
    public void InsertReply(CommentInfo reply, bool isNew)
    {
        _pages.MarkAsShown(reply);
        _replies.Insert(LoadedCount++, reply);
        if (isNew) FullCount++;
        Changed?.Invoke();
    }

    private async Task<bool> TryDownload()
    {
        IsLoading = true;
        Changed?.Invoke();
        try
        {
            var known = _replies.Count;
            do
            {
                if (await _pages.ReadNextAsync() is not { } page) return _replies.Count > known;

                _replies.AddRange(page);
                if (_pages.IsComplete) FullCount = _replies.Count;
            }
            while (_replies.Count < Math.Min(FullCount, known + PAGE_SIZE)); // the count can hold replies of people who are blocked

            return true;
        }
        finally
        {
            IsLoading = false;
        }
    }
}
