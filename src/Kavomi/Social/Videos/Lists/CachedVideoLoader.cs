using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.VideoStreaming.Feed;

/// <summary>Answers with parts of one kind of list, and is told of all that changes its videos.</summary>
public interface IVideoLoader
{
    VideoListType VideoType { get; }

    Task<FeedVideoResponse> GetVideoAsync(VideoLoadArgs args);

    void ClearCache();

    void ClearAllBefore(long videoId, bool includingTarget);

    void RemoveVideoInCache(long videoId);

    void UpdateTemplateName(string previousName, string newName);
}

/// <summary>Hears of a video that the user has just published.</summary>
public interface IVideoUploadingListener
{
    void OnVideoUploaded(Video video);
}

/// <summary>Hears when others may watch a video of the user, or no longer.</summary>
public interface IVideoPrivacyChangingListener
{
    void OnVideoPrivacyChanged(Video video);
}

/// <summary>Keeps what it has received, and asks the server only for what is missing at the end.</summary>
public abstract class CachedVideoLoader<TArgs>(IVideoRavura ravura) : IVideoLoader where TArgs : VideoLoadArgs
{
    private const int MOST_READ_BACK = 100;

    public abstract VideoListType VideoType { get; }

    protected IVideoRavura Ravura => ravura;

    protected abstract IEnumerable<VideoCache> AllCaches { get; }

    public Task<FeedVideoResponse> GetVideoAsync(VideoLoadArgs args) => args is TArgs fitting
        ? GetVideoAsyncInternal(fitting)
        : throw new InvalidOperationException(
            $"Wrong argument type for video loader. Video loader: {GetType().Name}. Args type: {args.GetType().Name}");

    public void ClearCache()
    {
        foreach (var cache in AllCaches) cache.Clear();
    }

    public void ClearAllBefore(long videoId, bool includingTarget)
    {
        foreach (var cache in AllCaches) cache.ClearVideosBefore(videoId, includingTarget);
    }

    public void RemoveVideoInCache(long videoId)
    {
        foreach (var cache in AllCaches) cache.RemoveVideo(videoId);
    }

    public void UpdateTemplateName(string previousName, string newName)
    {
        foreach (var cache in AllCaches) cache.UpdateTemplateName(previousName, newName);
    }

    protected abstract VideoCache GetCache(TArgs args);

    protected abstract Task<EntitiesResult<Video>> DownloadFromServerAsync(TArgs args);

    private async Task<FeedVideoResponse> GetVideoAsyncInternal(TArgs args)
    {
        var cache = GetCache(args);
        if (args is { TargetVideoId: { } last, TakeNext: 0 } && cache.GetVideo(last) is null)
        {
            var start = await ReadFromStartAsync(cache, args);
            if (!start.IsSuccess) return new FeedVideoResponse(null, start.ErrorMessage, start.IsRequestCanceled);
            if (cache.GetVideo(last) is null) return new FeedVideoResponse([]);
        }

        if ((args.TargetVideoId ?? cache.AvailableVideos.FirstOrDefault()?.Id) is { } targetId && cache.GetVideo(targetId) is { } target)
            return await GetAroundAsync(target, cache, args);

        var key = args.TargetVideoId is { } id ? cache.GetKey(id) ?? args.TargetVideoKey ?? id.ToString() : args.TargetVideoKey;
        var answer = await DownloadFromServerAsync(args with { TargetVideoKey = key });

        // The part around a video further down would leave a gap in the known one.
        if (answer.IsSuccess && args.TargetVideoId is null) cache.AddToTheEnd(answer.Models ?? []);
        else if (answer.IsSuccess) cache.KeepKeys(answer.Models ?? []);
        return new FeedVideoResponse(answer.IsSuccess ? answer.Models ?? [] : null, answer.ErrorMessage, answer.IsRequestCanceled);
    }

    private async Task<FeedVideoResponse> GetAroundAsync(Video target, VideoCache cache, TArgs args)
    {
        var after = cache.GetVideoAfter(target.Id, args.TakeNext - 1);
        Video[] known = [.. cache.GetVideoBefore(target.Id, args.TakePrevious), target, .. after];
        if (after.Length >= args.TakeNext - 1) return new FeedVideoResponse(known);

        var rest = args with { TakeNext = args.TakeNext - after.Length, TakePrevious = 0 };
        var answer = await ReadOnAsync(after.LastOrDefault() ?? target, cache, rest);
        if (answer.IsCanceled) return answer;

        // Who asks for the next page must hear that it has not come.
        var isNextPage = args is { TargetVideoId: not null, TakePrevious: 0 } && after.Length == 0;
        return answer.IsError && isNextPage ? answer : new FeedVideoResponse([.. known, .. answer.Video ?? []]);
    }

    /// <summary>The server cannot be asked for what stands before a video.</summary>
    private async Task<EntitiesResult<Video>> ReadFromStartAsync(VideoCache cache, TArgs args)
    {
        var known = cache.AvailableVideos.LastOrDefault();
        var key = known is null ? null : cache.GetKey(known.Id);
        var answer = await DownloadFromServerAsync(
            args with { TargetVideoKey = key, TargetVideoId = known?.Id, TakeNext = MOST_READ_BACK, TakePrevious = 0 });
        if (answer.IsSuccess) cache.AddToTheEnd(answer.Models ?? []);
        return answer;
    }

    /// <summary>Adds to the known part what follows the anchor in the server's list.</summary>
    private async Task<FeedVideoResponse> ReadOnAsync(Video anchor, VideoCache cache, TArgs args)
    {
        while (true)
        {
            var answer = await DownloadFromServerAsync(args with { TargetVideoKey = cache.GetKey(anchor.Id), TargetVideoId = anchor.Id });
            if (!answer.IsSuccess) return new FeedVideoResponse(null, answer.ErrorMessage, answer.IsRequestCanceled);

            var page = answer.Models ?? [];

            // For a video that it doesn't find the server begins its list anew.
            var isAnchorLost = page.Length > 0 && !Array.Exists(page, video => video.Id == anchor.Id);
            Video[] following = isAnchorLost
                ? [.. page.Where(video => cache.GetVideo(video.Id) is null)]
                : [.. page.SkipWhile(video => video.Id == anchor.Id)];
            cache.AddToTheEnd(following);
            if (!isAnchorLost || following.Length > 0 || cache.GetVideoBefore(anchor.Id, 1) is not [var former])
                return new FeedVideoResponse(following);

            anchor = former;
        }
    }
}

/// <summary>There is one list of this kind.</summary>
public abstract class SingleListCacheVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blockedAccounts)
    : CachedVideoLoader<VideoLoadArgs>(ravura)
{
    protected VideoCache Cache { get; } = new(blockedAccounts);

    protected override IEnumerable<VideoCache> AllCaches => [Cache];

    protected override VideoCache GetCache(VideoLoadArgs args) => Cache;
}

/// <summary>There are many lists of this kind, each with an id.</summary>
public abstract class MultipleListCacheVideoLoader<TArgs>(IVideoRavura ravura, IBlockedAccountsManager blockedAccounts)
    : CachedVideoLoader<TArgs>(ravura)
    where TArgs : VideoLoadArgs
{
    private readonly Dictionary<long, VideoCache> _caches = [];

    protected override IEnumerable<VideoCache> AllCaches => _caches.Values;

    protected abstract long GetCacheKey(TArgs args);

    protected override VideoCache GetCache(TArgs args) => GetCache(GetCacheKey(args));

    protected VideoCache GetCache(long key) =>
        _caches.TryGetValue(key, out var known) ? known : _caches[key] = new VideoCache(blockedAccounts);

    /// <summary>For lists that are known already. All others will come from the server with the new video in them.</summary>
    protected void InsertNew(Video video, params IEnumerable<long> keys)
    {
        if (video.IsPublishedAsMessage()) return;

        foreach (var key in keys)
            if (_caches.TryGetValue(key, out var list) && list.AvailableVideos.Any()) list.InsertByAge(video);
    }
}

internal static class VideoCacheExtensions
{
    /// <summary>Puts a new video where it belongs in a list that begins with the newest, unless the server was quicker.</summary>
    public static void InsertByAge(this VideoCache cache, Video video)
    {
        if (cache.GetVideo(video.Id) is null) cache.Insert(cache.AvailableVideos.TakeWhile(known => known.Id > video.Id).Count(), video);
    }
}
