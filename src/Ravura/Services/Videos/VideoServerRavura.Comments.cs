/*
 * Reads, writes and likes the comments of a video. Root comments and threads are paged by comment
 * key through GetCommentsAsync, while GetVideoComments pages by count. Single answers come through
 * GetEntityAsync, and a new comment is sent and decoded here as protobuf.
 */
using Ravura.Results;

namespace Ravura.VideoServer;

public sealed partial class VideoServerRavura
{
    public Task<ArrayResult<CommentInfo>> GetVideoRootComments(
        long videoId, string? key, int takeOlder, int takeNewer, CancellationToken token = default) =>
        GetCommentsAsync(videoId, $"root?key={Uri.EscapeDataString(key ?? "")}&takeNewer={takeNewer}&takeOlder={takeOlder}", token);

    public Task<ArrayResult<CommentInfo>> GetVideoThreadComments(
        long videoId, string rootCommentKey, string? replyCommentKey, int takeOlder, int takeNewer, CancellationToken token = default)
    {
        // Without a reply key the parameter is left out, whereas GetVideoRootComments sends an
        // empty one. A key such as "a/b" becomes "&key=a%2Fb".
        var reply = replyCommentKey is null ? "" : "&key=" + Uri.EscapeDataString(replyCommentKey);
        return GetCommentsAsync(
            videoId, $"thread/{Uri.EscapeDataString(rootCommentKey)}?takeNewer={takeNewer}&takeOlder={takeOlder}{reply}", token);
    }

    /// <summary>
    /// A negative skip is sent as 0, so -5 reads from the start; take goes out as given.
    /// </summary>
    public Task<ArrayResult<CommentInfo>> GetVideoComments(long videoId, int take, int skip, CancellationToken token = default) =>
        SendRequestForListModels<CommentInfo>(BuildUrl($"video/{videoId}/comment?$top={take}&$skip={Math.Max(0, skip)}"), token);

    public Task<SingleEntityResult<CommentInfo>> GetVideoComment(long videoId, long commentId, CancellationToken token = default) =>
        GetEntityAsync<CommentInfo>($"video/{videoId}/comment/by-id/{commentId}", token);

    /// <summary>
    /// It awaits rather than returning the task, because a Task of one result type is no Task of
    /// another, even where the result itself converts.
    /// </summary>
    public async Task<SingleObjectResult<VideoCommentAuthorsInfo>> GetWhoCommentedTheVideo(
        long videoId, CancellationToken token = default) =>
        await GetEntityAsync<VideoCommentAuthorsInfo>($"video/{videoId}/who-commented", token);

    public async Task<SingleEntityResult<CommentInfo>> AddComment(long videoId, AddCommentRequest request)
    {
        // Request and answer are both protobuf, so success is read from the bytes in Data and only
        // a failure from the text.
        var answer = await SendOnceAsync(BuildUrl($"video/{videoId}/comment"), request, DescribeChange(request), protobuf: true);
        return answer.IsSuccess
            ? new SingleEntityResult<CommentInfo>(Serializer.DeserializeProtobuf<CommentInfo>(answer.Data))
            : new SingleEntityResult<CommentInfo>(answer.DataAsText, answer.StatusCode);
    }

    public Task<Result> LikeCommentAsync(long videoId, long commentId)
    {
        var url = GetCommentLikesUrl(videoId, commentId);
        // Like and unlike use the same address and differ only in the HTTP method, so the address
        // serves as their common key in SendInTurn.
        return SendInTurn(url, () => SendPutRequest(url));
    }

    public Task<Result> UnlikeCommentAsync(long videoId, long commentId)
    {
        var url = GetCommentLikesUrl(videoId, commentId);
        return SendInTurn(url, () => SendDeleteRequest(url));
    }

    private string GetCommentLikesUrl(long videoId, long commentId) => BuildUrl($"video/{videoId}/comment/{commentId}/like");

    private Task<ArrayResult<CommentInfo>> GetCommentsAsync(long videoId, string page, CancellationToken token) =>
        SendRequestForListModels<CommentInfo>(BuildUrl($"video/{videoId}/comment/{page}"), token);
}
