using Ravura.Results;
using Ravura.VideoServer;
using UIManaging.Pages.Comments;

namespace Kavomi.Tests.Social;

/// <summary>The server begins each page with the comment that it was asked for.</summary>
public sealed class CommentListTests
{
    private readonly List<CommentInfo> _roots = [.. Enumerable.Range(1, 25).Select(id => MakeComment(id, $"{id}"))];
    /// <summary>
    /// The part before the dot names the root comment, so these seven all belong to comment 1;
    /// MakeComment also takes the dot as the sign of a reply.
    /// </summary>
    private readonly List<CommentInfo> _replies = [.. Enumerable.Range(101, 7).Select(id => MakeComment(id, $"1.{id}"))];
    private readonly StandIn<IVideoRavura> _backend = StandIn<IVideoRavura>.Create();
    private readonly CommentListModel _list;

    public CommentListTests()
    {
        // The list learns from this count that comment 1 has a thread. Without it there would be
        // nothing to expect of FirstThread.
        _roots[0].ReplyCount = _replies.Count;
        _backend
            .On(nameof(IVideoRavura.GetVideoRootComments), args => Answer(_roots, (string?)args[1], (int)args[2]!))
            .On(nameof(IVideoRavura.GetVideoThreadComments), args => Answer(_replies, (string?)args[2], (int)args[4]!));
        _list = new CommentListModel(_backend.Object, videoId: 1);
    }

    /// <summary>
    /// Skips rows that aren't comments, such as the CommentRepliesModel of a thread, so expected
    /// sequences hold comment ids alone.
    /// </summary>
    private IEnumerable<long> Shown => _list.Rows.OfType<CommentItemModel>().Select(row => row.CommentInfo.Id);

    /// <summary>
    /// Searches the rows anew at each use, so it needs a loaded page that contains a comment with
    /// replies.
    /// </summary>
    private CommentRepliesModel FirstThread => _list.Rows.OfType<CommentRepliesModel>().First();

    [Fact]
    public void Comments_come_in_pages_and_the_users_own_one_only_once()
    {
        _list.DownloadNextPage();
        Assert.Equal(Enumerable.Range(1, 10).Select(id => (long)id), Shown);

        var own = MakeComment(12, "12");
        _list.InsertComment(own);
        // Own comment 12 stands at the top already when its regular place is reached, and must not
        // come a second time there. Five calls go well past the 25 comments, so repeats at the end
        // of the list would show as well.
        for (var page = 0; page < 5; page++) _list.DownloadNextPage();

        Assert.Equal([12, .. Enumerable.Range(1, 25).Where(id => id != 12).Select(id => (long)id)], Shown);
    }

    [Fact]
    public void A_lost_connection_is_no_empty_list_and_the_page_can_be_asked_for_again()
    {
        var isOnline = false;
        // The lambda reads isOnline at each request, so the same list object first meets a failure
        // and then a success.
        var list = new CommentListModel(StandIn<IVideoRavura>.Create()
            .On(nameof(IVideoRavura.GetVideoRootComments), _ => isOnline
            ? Answer(_roots, null, 10)
            : Task.FromResult(ArrayResult<CommentInfo>.Error("Connection refused"))).Object, videoId: 1);

        list.DownloadNextPage();
        Assert.True(list.HasFailed);

        isOnline = true;
        list.DownloadNextPage();
        Assert.False(list.HasFailed);
        Assert.NotEmpty(list.Rows);
    }

    [Fact]
    public async Task Replies_that_did_not_come_can_be_asked_for_again()
    {
        _list.DownloadNextPage();
        _backend.On(nameof(IVideoRavura.GetVideoThreadComments), _ => Task.FromResult(ArrayResult<CommentInfo>.Error("Connection refused")));

        Assert.False(await _list.ShowReplies(FirstThread));
        // A failed request leaves the count of 7 from ReplyCount untouched with nothing loaded, so
        // the thread still has replies to offer.
        Assert.Equal((7, 0), (FirstThread.FullCount, FirstThread.LoadedCount));
    }

    [Fact]
    public async Task Replies_open_three_at_a_time_and_close_again()
    {
        _list.DownloadNextPage();

        await _list.ShowReplies(FirstThread);
        Assert.Equal([1, 101, 102, 103, 2], Shown.Take(5));

        // The own reply goes behind the three already loaded. The next two steps bring 104 to 106
        // and then 107 below it, and the total grows from 7 to 8.
        _list.InsertComment(MakeComment(200, "1.200"), isNewReply: true);
        await _list.ShowReplies(FirstThread);
        await _list.ShowReplies(FirstThread);
        Assert.Equal([1, 101, 102, 103, 200, 104, 105, 106, 107, 2], Shown.Take(10));
        Assert.Equal((8, 8), (FirstThread.LoadedCount, FirstThread.FullCount));

        _list.HideReplies(FirstThread);
        Assert.Equal([1, 2], Shown.Take(2));
    }

    [Fact]
    public async Task No_more_is_offered_where_the_rest_was_written_by_people_who_are_blocked()
    {
        // The count promises 8 replies but the backend has 7. Three steps bring 3, 3 and 1; once
        // nothing more comes, FullCount must drop to 7, or the thread would go on offering a reply
        // that never arrives.
        _roots[0].ReplyCount = _replies.Count + 1;
        _list.DownloadNextPage();

        for (var page = 0; page < 3; page++) await _list.ShowReplies(FirstThread);

        Assert.Equal((7, 7), (FirstThread.LoadedCount, FirstThread.FullCount));
    }

    [Fact]
    public async Task A_reply_that_one_was_told_of_stands_at_the_top_below_its_comment()
    {
        _list.DownloadNextPage();

        // The arguments are the keys of the root and of two replies in its thread. Both replies
        // are shown directly below the root, without 101, 103 and 104, which weren't asked for.
        await _list.LoadOnTop("1", "1.102", "1.105");

        Assert.Equal([1, 102, 105, 2], Shown.Take(4));
    }

    [Fact]
    public async Task In_place_of_a_comment_that_one_may_not_see_the_next_one_comes_once()
    {
        // Whichever reply is asked for, 105 comes back, so 102 counts as hidden and 105 must
        // appear once, not twice. In the same way a page asked for from key 10 begins with 11.
        // Dropping the first entry of a page unseen, as the one already known, would lose comment
        // 11.
        _backend
            .On(nameof(IVideoRavura.GetVideoThreadComments), _ => Task.FromResult(new ArrayResult<CommentInfo>([_replies[4]])))
            .On(nameof(IVideoRavura.GetVideoRootComments), args => Answer(_roots, (string?)args[1] == "10" ? "11" : (string?)args[1], (int)args[2]!));
        _list.DownloadNextPage();

        await _list.LoadOnTop("1", "1.102", "1.105");
        _list.DownloadNextPage();

        Assert.Equal([1, 105, .. Enumerable.Range(2, 10).Select(id => (long)id)], Shown.Take(12));
    }

    [Fact]
    public async Task A_reply_to_a_comment_that_has_not_been_read_yet_brings_it_to_the_top()
    {
        _list.DownloadNextPage();
        // Root 20 lies beyond the first page of ten, so the list has to fetch it by its key. The
        // returned 1 matches the place of reply 200 in the order checked below.
        _replies.Add(MakeComment(200, "20.200"));

        Assert.Equal(1, await _list.ShowOwnComment(_replies[^1]));

        Assert.Equal([20, 200, 1], Shown.Take(3));
    }

    private static CommentInfo MakeComment(long id, string key) =>
        new() { Id = id, VideoId = 1, Key = key, Text = "", ReplyToComment = key.Contains('.') ? new CommentGroupInfo() : null };

    /// <summary>
    /// Starts at the comment with the given key, or at the beginning when the key is null. With a
    /// key at least one comment is taken even for a count of 0: key "20" and count 0 give comment
    /// 20 alone. An unknown key gives an empty page.
    /// </summary>
    private static Task<ArrayResult<CommentInfo>> Answer(List<CommentInfo> all, string? key, int count) =>
        Task.FromResult(new ArrayResult<CommentInfo>([.. all.SkipWhile(comment => key is not null && comment.Key != key).Take(Math.Max(count, key is null ? 0 : 1))]));
}
