/*
 * Reads the lists of videos, and those of template challenges and hashtags. A video list method
 * picks a path and a target, lets VideoQuery or its own text add the paging, and ends in
 * ReadVideosAsync. There each received video is handed to known.Update together with the time of
 * asking, and the caller gets what Update returns. Template challenges carry videos inside them,
 * so GetTrendingTemplateChallenges does the same for itself. A new method that returns videos has
 * to take one of these ways, or its videos bypass known.
 */
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.Results;

namespace Ravura.VideoServer;

public sealed partial class VideoServerRavura
{
    public Task<EntitiesResult<Video>> GetMyVideoListAsync(
        long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        GetVideosAsync("video/my-videos", targetVideo, takeNextCount, takePreviousCount, token);

    public Task<EntitiesResult<Video>> GetFeedVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync("video/new", targetVideoKey, takeNextCount, token);

    public Task<EntitiesResult<Video>> GetForYouFeedVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync("video/fyp", targetVideoKey, takeNextCount, token);

    /// <summary>
    /// Calls ReadVideosAsync directly, since neither overload of GetVideosAsync can pass headers
    /// on.
    /// </summary>
    public Task<EntitiesResult<Video>> GetForYouFeedMLVideoListAsync(
        string? targetVideoKey, int takeNextCount, IDictionary<string, string>? headers, CancellationToken token = default) =>
        ReadVideosAsync("video/fyp-v2" + new VideoQuery(targetVideoKey, takeNextCount).BuildQuery(), token, headers);

    public Task<EntitiesResult<Video>> GetTrendingVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync("video/trending", targetVideoKey, takeNextCount, token);

    public Task<EntitiesResult<Video>> GetFeaturedVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync("video/featured", targetVideoKey, takeNextCount, token);

    public Task<EntitiesResult<Video>> GetMyFollowingVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync("video/my-following", targetVideoKey, takeNextCount, token);

    public Task<EntitiesResult<Video>> GetMyFriendsVideoListAsync(
        string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync("video/my-friends-videos", targetVideoKey, takeNextCount, token);

    public Task<EntitiesResult<Video>> GetTaskVideoListAsync(
        long taskId, string? targetVideoKey, int takeNextCount, CancellationToken token = default) =>
        GetVideosAsync($"video/by-task/{taskId}", targetVideoKey, takeNextCount, token);

    /// <summary>
    /// A text key together with a count of previous videos fits neither overload of GetVideosAsync,
    /// so the query is built here.
    /// </summary>
    public Task<EntitiesResult<Video>> GetUserTasksVideoListAsync(
        long userGroupId, string? targetVideoKey, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        ReadVideosAsync(
            $"video/by-group/{userGroupId}/tasks" + new VideoQuery(targetVideoKey, takeNextCount, takePreviousCount).BuildQuery(), token);

    public Task<EntitiesResult<Video>> GetPublicVideoForAccount(
        long groupId, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        GetVideosAsync($"video/by-group/{groupId}", targetVideo, takeNextCount, takePreviousCount, token);

    public Task<EntitiesResult<Video>> GetRemixVideoListAsync(
        long videoId, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        GetVideosAsync($"video/{videoId}/remixes", targetVideo, takeNextCount, takePreviousCount, token);

    public Task<EntitiesResult<Video>> GetUserTaggedVideoListAsync(
        long userGroup, long? targetVideo, int takeNextCount, int takePreviousCount, CancellationToken token = default) =>
        GetVideosAsync($"video/tagged/{userGroup}", targetVideo, takeNextCount, takePreviousCount, token);

    public Task<EntitiesResult<Video>> GetHashtagVideoListAsync(
        long hashtagId, string? targetVideoKey, int takeNext, CancellationToken token = default) =>
        GetVideosAsync($"video/hashtag/{hashtagId}", targetVideoKey, takeNext, token);

    // This list has a query of its own before the one that all lists have.
    public Task<EntitiesResult<Video>> GetVideoListBySoundAsync(
        SoundType soundType, long soundId, string? targetVideoKey, int takeNext, CancellationToken token = default) =>
        GetVideosAsync(
            $"video/sound/{soundId}/{(int)soundType}?targetVideo={Uri.EscapeDataString(targetVideoKey ?? "")}&takeNext={takeNext}",
            targetVideoKey, takeNext, token);

    /// <summary>
    /// The query is written out here, so a missing key is sent as an empty $targetVideo, where
    /// VideoQuery would leave the parameter out.
    /// </summary>
    public Task<EntitiesResult<Video>> GetVideoForTemplate(
        long templateId, string? videoKey, int takeNext, CancellationToken token = default) =>
        ReadVideosAsync(
            $"video/template/{templateId}?$targetVideo={Uri.EscapeDataString(videoKey ?? "")}&$takeNext={takeNext}", token);

    public Task<EntitiesResult<Video>> GetVideoToRateListAsync(long levelId, CancellationToken token = default) =>
        ReadVideosAsync($"rating/{levelId}", token);

    public async Task<EntitiesResult<TemplateChallenge>> GetTrendingTemplateChallenges(
        int take, int skip, int videoPerTemplate, CancellationToken token = default)
    {
        // Read before the request goes out, as in ReadVideosAsync, so that Update learns when the
        // question was asked and not when the answer came.
        var askedAt = known.Now;
        var answer = await GetEntitiesAsync<TemplateChallenge>(
            $"template/trending-challenges?top={take}&skip={skip}&videoCount={videoPerTemplate}", token);
        // A failed answer may have no models; the loop then does nothing and the failure is
        // returned as it came. The challenges are altered in place, and one without a list of
        // videos keeps its null.
        foreach (var challenge in answer.Models ?? [])
            challenge.Videos = challenge.Videos?.ConvertAll(video => known.Update(video, askedAt));
        return answer;
    }

    /// <summary>
    /// A missing filter is sent as an empty name. Hashtags are no videos, so known has no part in
    /// this.
    /// </summary>
    public Task<ArrayResult<HashtagInfo>> GetHashtags(string? filter, int skip, int take, CancellationToken token = default) =>
        SendRequestForListModels<HashtagInfo>(
            BuildUrl($"hashtag/all?name={Uri.EscapeDataString(filter ?? "")}&skip={skip}&take={take}"), token);

    /// <summary>
    /// For lists that only go forward from a text key. With no key and takeNext 10 the path gets
    /// "?&amp;$takeNext=10"; with the key "abc" it gets
    /// "?&amp;$targetVideo=abc&amp;$takeNext=10&amp;$takePrevious=0".
    /// </summary>
    private Task<EntitiesResult<Video>> GetVideosAsync(string path, string? targetVideoKey, int takeNext, CancellationToken token) =>
        ReadVideosAsync(path + new VideoQuery(targetVideoKey, takeNext).BuildQuery(), token);

    /// <summary>
    /// For lists that are paged both ways around a numeric id. Target 7 with 5 next and 2 previous
    /// gives "?&amp;$targetVideo=7&amp;$takeNext=5&amp;$takePrevious=2"; a null target stays null
    /// and is left out of the query.
    /// </summary>
    private Task<EntitiesResult<Video>> GetVideosAsync(
        string path, long? targetVideo, int takeNext, int takePrevious, CancellationToken token) =>
        ReadVideosAsync(path + new VideoQuery(targetVideo?.ToString(), takeNext, takePrevious).BuildQuery(), token);

    private async Task<EntitiesResult<Video>> ReadVideosAsync(
        string path, CancellationToken token, IDictionary<string, string>? headers = null)
    {
        // This must stay ahead of the request. A change made while the answer is on its way then
        // falls after this time, which a reading taken afterwards would hide.
        var askedAt = known.Now;
        var answer = await GetEntitiesAsync<Video>(path, token, headers);
        // The new list is filled at once, so every video has been through Update, in the order of
        // the server, before the caller sees any. A failure is passed on untouched.
        return answer.IsSuccess ? new EntitiesResult<Video>([.. answer.Models.Select(video => known.Update(video, askedAt))]) : answer;
    }
}
