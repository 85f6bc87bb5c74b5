/*
 * Stands between the pages and the loaders of the lists. A request goes to the one loader whose
 * VideoType matches, while changes such as a removed video or a renamed template go to every
 * loader through ForAll. The constructor also ties the caches to followers, unblocked accounts and
 * templates, so that these changes need no call from a page.
 */
using Common;
using UIManaging.Pages.Common.FollowersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.VideoStreaming.Feed;

/// <summary>Finds the loader of each kind of list, and tells all of them what has changed.</summary>
public sealed class VideoProvider
{
    private readonly IVideoLoader[] _loaders;

    public VideoProvider(
        IVideoLoader[] loaders, FollowersManager followersManager, IBlockedAccountsManager blockedAccounts,
        ITemplateManagingService templates)
    {
        _loaders = loaders;
        followersManager.LocalUserFollowed.OnChanged += _ => ClearCache(VideoListType.Following, VideoListType.Friends);
        followersManager.LocalUserFollower.OnChanged += _ => ClearCache(VideoListType.Following, VideoListType.Friends);
        // Blocking has no handler here, since VideoCache leaves out blocked users each time
        // AvailableVideos is read.
        blockedAccounts.AccountUnblocked += _ => ClearCache();
        templates.TemplateRenamed += (previousName, newName) => ForAll(loader => loader.UpdateTemplateName(previousName, newName));
    }

    /// <summary>
    /// Records such as HashtagVideoLoadArgs fix their VideoType, so they can't reach a wrong
    /// loader. Plain VideoLoadArgs without a type ask for Featured, the value 0.
    /// </summary>
    public Task<FeedVideoResponse> GetVideosAsync(VideoLoadArgs args) => LoaderOf(args.VideoType).GetVideoAsync(args);

    /// <summary>Naming no list means all of them.</summary>
    public void ClearCache(params IReadOnlyCollection<VideoListType> feedTypes) => ForAll(loader =>
    {
        if (feedTypes.Count == 0 || feedTypes.Contains(loader.VideoType)) loader.ClearCache();
    });

    public void ClearAllVideosBefore(VideoListType target, long videoId, bool includingTarget) =>
        LoaderOf(target).ClearAllBefore(videoId, includingTarget);

    public void RemoveVideoInCache(long videoId) => ForAll(loader => loader.RemoveVideoInCache(videoId));

    /// <summary>
    /// The first match wins, so a second loader of the same type would get only what goes through
    /// ForAll.
    /// </summary>
    private IVideoLoader LoaderOf(VideoListType type) =>
        Array.Find(_loaders, loader => loader.VideoType == type)
            ?? throw new InvalidOperationException($"There is no registered loader for video {type}");

    private void ForAll(Action<IVideoLoader> action) => Array.ForEach(_loaders, action);
}
