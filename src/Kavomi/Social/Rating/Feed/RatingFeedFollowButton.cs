/*
 * Follows the creator of a video and shows how the user stands to them. On initialization the
 * status comes from the cache or else from the video's flags. A successful follow writes the new
 * status to the cache under the creator's group id, where buttons for their other videos find it
 * when they are initialized; a failed one is logged and changes no status.
 */
using Common.Collections;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.FollowersManagement;

namespace UIManaging.Pages.RatingFeed;

public enum UserFollowStatus
{
    NotFollowed = 0,
    Follower = 1,
    Friend = 2,
}

/// <summary>What became of the creators whom the user has followed on this page; their other videos show it, too.</summary>
public sealed class RatingFeedFollowStatusCache() : DictionaryCache<long, UserFollowStatus>(maxSize: 5);

public sealed class RatingFeedFollowButton : BaseContextDataButton<Video>
{
    [Expected] private Label _friendStatus = null!;

    [Inject] private FollowersManager _followersManager = null!;
    [Inject] private RatingFeedFollowStatusCache _followStatusCache = null!;

    public static string GetFollowingStatusText(UserFollowStatus status) => status switch
    {
        UserFollowStatus.NotFollowed => Terms.Current.Get("RATING_FOLLOW"),
        UserFollowStatus.Follower => Terms.Current.Get("RATING_FOLLOWED"),
        UserFollowStatus.Friend => Terms.Current.Get("RATING_FRIEND"),
        _ => throw new ArgumentOutOfRangeException(nameof(status), status, null),
    };

    protected override void OnInitialized()
    {
        var video = ContextData!;
        // The cache goes first, because the flags of a video loaded earlier don't know of a follow
        // made since. Friend is tested before Follower, so a video with both flags shows Friend.
        if (!_followStatusCache.TryGet(video.GroupId, out var status))
            status = video.IsFriend ? UserFollowStatus.Friend : video.IsFollower ? UserFollowStatus.Follower : UserFollowStatus.NotFollowed;
        Show(status);
    }

    protected override void OnUIInteracted()
    {
        base.OnUIInteracted();
        var video = ContextData!;
        _followersManager.FollowUser(
            video.GroupId, () => OnFollowed(video), () => Log.Error($"[{GetType().Name}] Failed to follow user: {video.GroupId}"));
    }

    private void OnFollowed(Video video)
    {
        // If the video has IsFollowed set, the new follow makes the two friends; otherwise the
        // user is just a follower.
        var status = video.IsFollowed ? UserFollowStatus.Friend : UserFollowStatus.Follower;
        _followStatusCache.Add(video.GroupId, status);
        // The button may have been given another video while the request ran; the cache keeps the
        // result either way.
        if (ContextData == video) Show(status);
    }

    private void Show(UserFollowStatus status) =>
        (_friendStatus.Text, _button.Interactable) = (GetFollowingStatusText(status), status == UserFollowStatus.NotFollowed);
}
