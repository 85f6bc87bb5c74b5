/*
 * Fetches the lists of videos from the server, with one loader for each kind that it covers. A
 * loader names its VideoType, by which VideoProvider picks it, and overrides
 * DownloadFromServerAsync with the call for its list. Loaders of a single list work on Cache,
 * while those of many lists, such as one for each hashtag, turn the request into a number with
 * GetCacheKey. Loaders that listen for uploads put a new video into the lists themselves, under
 * the same numbers that GetCacheKey gives, so the two must be changed together.
 */
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Common.UsersManagement.BlockedUsersManaging;

namespace Modules.VideoStreaming.Feed;

public sealed class FeaturedFeedVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : SingleListCacheVideoLoader(ravura, blocked)
{
    public override VideoListType VideoType => VideoListType.Featured;

    /// <summary>
    /// The page is asked for by the target's key and TakeNext alone. TakePrevious is not passed on,
    /// so this call gets no say over videos before the target.
    /// </summary>
    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetFeaturedVideoListAsync(args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

public sealed class FeedNewVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked) : SingleListCacheVideoLoader(ravura, blocked)
{
    public override VideoListType VideoType => VideoListType.New;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetFeedVideoListAsync(args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

public sealed class FollowingFeedVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : SingleListCacheVideoLoader(ravura, blocked)
{
    public override VideoListType VideoType => VideoListType.Following;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetMyFollowingVideoListAsync(args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

public sealed class FriendsFeedVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : SingleListCacheVideoLoader(ravura, blocked)
{
    public override VideoListType VideoType => VideoListType.Friends;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetMyFriendsVideoListAsync(args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

public sealed class ForMeFeedVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked, AmplitudeManager amplitudeManager)
    : SingleListCacheVideoLoader(ravura, blocked)
{
    public override VideoListType VideoType => VideoListType.ForMe;

    /// <summary>
    /// The experiment variants are read anew for each page and copied into a dictionary. When there
    /// is no header, null is passed instead of an empty dictionary.
    /// </summary>
    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetForYouFeedMLVideoListAsync(
            args.TargetVideoKey, args.TakeNext, amplitudeManager.MlExperimentVariantsHeader?.ToDictionary(), args.CancellationToken);
}

public sealed class TrendingFeedVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : SingleListCacheVideoLoader(ravura, blocked)
{
    public override VideoListType VideoType => VideoListType.Trending;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetTrendingVideoListAsync(args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

/// <summary>The user's own videos, newest first.</summary>
public sealed class ProfileVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : SingleListCacheVideoLoader(ravura, blocked), IVideoUploadingListener
{
    public override VideoListType VideoType => VideoListType.Profile;

    public void OnVideoUploaded(Video video)
    {
        // A video made for a task, or published as a message, is left out. So one with TaskId 12
        // goes to the lists of UserTaskVideoLoader instead, while one with TaskId 0 that is no
        // message is put in here.
        if (video.TaskId <= 0 && !video.IsPublishedAsMessage()) Cache.InsertByAge(video);
    }

    /// <summary>
    /// Unlike the feeds, this list is asked for by the target's id and not by its key, and in both
    /// directions, so TakePrevious counts here.
    /// </summary>
    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(VideoLoadArgs args) =>
        Ravura.GetMyVideoListAsync(args.TargetVideoId, args.TakeNext, args.TakePrevious, args.CancellationToken);
}

public sealed class HashtagVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : MultipleListCacheVideoLoader<HashtagVideoLoadArgs>(ravura, blocked), IVideoUploadingListener
{
    public override VideoListType VideoType => VideoListType.Hashtag;

    /// <summary>
    /// The hashtag ids are the keys of the lists, as in GetCacheKey. A video without hashtags gives
    /// an empty sequence, and so names no list.
    /// </summary>
    public void OnVideoUploaded(Video video) => InsertNew(video, (video.Hashtags ?? []).Select(hashtag => hashtag.Id));

    protected override long GetCacheKey(HashtagVideoLoadArgs args) => args.HashtagId;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(HashtagVideoLoadArgs args) =>
        Ravura.GetHashtagVideoListAsync(args.HashtagId, args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

public sealed class TemplateVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : MultipleListCacheVideoLoader<TemplateVideoLoadArgs>(ravura, blocked), IVideoUploadingListener, IVideoPrivacyChangingListener
{
    public override VideoListType VideoType => VideoListType.Template;

    /// <summary>
    /// One video can be made with several templates, so it is offered to the list of each id. Null
    /// counts as no template.
    /// </summary>
    public void OnVideoUploaded(Video video) => InsertNew(video, video.TemplateIds ?? []);

    public void OnVideoPrivacyChanged(Video video)
    {
        // Without a template the video can be in none of these lists, so the cache is kept.
        if (video.TemplateIds is null or []) return;

        // A video that became private only has to go, and its id is enough for that. With any
        // other access it may be missing from lists that are already known, so these are dropped
        // as a whole, to be loaded again when they are asked for.
        if (video.Access == VideoAccess.Private) RemoveVideoInCache(video.Id);
        else ClearCache();
    }

    protected override long GetCacheKey(TemplateVideoLoadArgs args) => args.TemplateId;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(TemplateVideoLoadArgs args) =>
        Ravura.GetVideoForTemplate(args.TemplateId, args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

public sealed class TaskVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : MultipleListCacheVideoLoader<TaskVideoLoaderArgs>(ravura, blocked), IVideoUploadingListener
{
    public override VideoListType VideoType => VideoListType.Task;

    /// <summary>
    /// The task's id is the key of its list, as in GetCacheKey.
    /// </summary>
    public void OnVideoUploaded(Video video) => InsertNew(video, video.TaskId);

    protected override long GetCacheKey(TaskVideoLoaderArgs args) => args.TaskId;

    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(TaskVideoLoaderArgs args) =>
        Ravura.GetTaskVideoListAsync(args.TaskId, args.TargetVideoKey, args.TakeNext, args.CancellationToken);
}

/// <summary>What a user has made for challenges.</summary>
public sealed class UserTaskVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked, LocalUserDataHolder localUser)
    : MultipleListCacheVideoLoader<UserTaskVideoLoaderArgs>(ravura, blocked), IVideoUploadingListener
{
    public override VideoListType VideoType => VideoListType.UserTask;

    public void OnVideoUploaded(Video video)
    {
        // The counterpart of the check in ProfileVideoLoader: only videos with a positive TaskId
        // belong here.
        if (video.TaskId <= 0) return;

        // The key has to be set before the insertion, because VideoCache notes a video's Key at
        // the moment it is inserted. Set later, GetKey would go on returning the earlier value.
        video.Key = video.Id.ToString();
        // An uploaded video is the local user's own, so it goes into the list of that user's
        // group, the same number that a request carries as UserGroupId.
        GetCache(localUser.GroupId).InsertByAge(video);
    }

    protected override long GetCacheKey(UserTaskVideoLoaderArgs args) => args.UserGroupId;

    /// <summary>
    /// Asks by key, like the other lists with many caches, but passes TakePrevious too.
    /// </summary>
    protected override Task<EntitiesResult<Video>> DownloadFromServerAsync(UserTaskVideoLoaderArgs args) =>
        Ravura.GetUserTasksVideoListAsync(args.UserGroupId, args.TargetVideoKey, args.TakeNext, args.TakePrevious, args.CancellationToken);
}

public sealed class SoundVideoLoader(IVideoRavura ravura, IBlockedAccountsManager blocked)
    : MultipleListCacheVideoLoader<SoundVideoLoaderArgs>(ravura, blocked), IVideoUploadingListener
{
    public override VideoListType VideoType => VideoListType.Sound;

    /// <summary>
    /// Songs and user sounds are gathered into one row of list keys, so a video with two songs and
    /// one user sound names three lists. A song's kind depends on IsExternal, since the same id may
    /// stand for different sounds in the two kinds. Missing songs or sounds add nothing.
    /// </summary>
    public void OnVideoUploaded(Video video) => InsertNew(
        video,
        [
            .. (video.Songs ?? []).Select(song => KeyOf(song.IsExternal ? SoundType.ExternalSong : SoundType.Song, song.Id)),
            .. (video.UserSounds ?? []).Select(sound => KeyOf(SoundType.UserSound, sound.Id)),
        ]);

    /// <summary>
    /// Kind and id are packed into one number. If there were three kinds, id 5 of kind 2 would give
    /// 5 * 3 + 2 = 17, and id 6 of kind 0 would give 18. Keys stay distinct only while the values
    /// of SoundType run from 0 without gaps.
    /// </summary>
    protected override long GetCacheKey(SoundVideoLoaderArgs args) => KeyOf(args.SoundType, args.SoundId);

    protected override async Task<EntitiesResult<Video>> DownloadFromServerAsync(SoundVideoLoaderArgs args)
    {
        var answer = await Ravura.GetVideoListBySoundAsync(
            args.SoundType, args.SoundId, args.TargetVideoKey, args.TakeNext, args.CancellationToken);
        // The failure is only logged here. The answer goes back unchanged, so the caller still has
        // to deal with it.
        if (answer.IsError) Log.Error($"[{nameof(SoundVideoLoader)}] Failed to get videos # {answer.ErrorMessage}");
        return answer;
    }

    /// <summary>Each kind of sound counts its ids by itself.</summary>
    private static long KeyOf(SoundType type, long id) => id * Enum.GetValues<SoundType>().Length + (int)type;
}
