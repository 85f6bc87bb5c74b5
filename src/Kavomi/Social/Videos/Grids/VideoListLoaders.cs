/*
 * Loads lists of videos in pages and turns each video into the args of a grid cell. A subclass
 * supplies the request in DownloadModelsInternal, where null means failure and an empty array
 * means that there was nothing to bring. Loaded pages reach OnNextPageLoaded or OnFirstPageLoaded,
 * which keep LevelPreviewArgs in step with Models, apart from extra cells in front. A tap goes
 * through OnVideoPreviewClicked to MakeFeedArgs, so that the feed opens on the same list at the
 * tapped video.
 */
using Modules.VideoStreaming.Feed;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.VideoServer;
using Ravura.Results;
using UIManaging.Pages.DraftsPage;

namespace UIManaging.Common;

/// <summary>Brings the videos of a grid, page by page. A tap on one of them opens the feed there.</summary>
public abstract class BaseVideoListLoader(VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : GenericPaginationLoader<Video>, IPagedItems<BaseLevelItemArgs>
{
    /// <summary>One for each video, behind any cells that a loader has put in front of them.</summary>
    public List<BaseLevelItemArgs> LevelPreviewArgs { get; } = [];

    IReadOnlyList<BaseLevelItemArgs> IPagedItems<BaseLevelItemArgs>.Items => LevelPreviewArgs;

    /// <summary>For servers that page by key.</summary>
    protected string? LastLoadedItemKey => Anchor?.Key;

    protected IRavura Ravura => ravura;

    protected PageManager PageManager => pageManager;

    protected VideoManager VideoManager => videoManager;

    protected override int DefaultPageSize => 18;

    public override void Reset()
    {
        // This also drops any extra cells in front, so a loader that adds them must do so again on
        // the next load.
        LevelPreviewArgs.Clear();
        base.Reset();
    }

    public virtual void AdjustToRowSize(int rowSize) { }

    /// <summary>The user wants to see all videos of a short strip.</summary>
    public virtual void OnTaskClicked() { }

    protected abstract BaseFeedArgs MakeFeedArgs(long firstVideo);

    protected virtual BaseLevelItemArgs VideoToLevelPreviewArgs(Video video) => new LevelPreviewItemArgs(video, OnVideoPreviewClicked);

    /// <summary>
    /// Only for items that have a video; a cell such as the drafts tile needs a callback of its
    /// own.
    /// </summary>
    protected void OnVideoPreviewClicked(BaseLevelItemArgs args) => pageManager.MoveNext(MakeFeedArgs(args.Video!.Id));

    protected override void OnNextPageLoaded(Video[] page) => LevelPreviewArgs.AddRange(page.Select(VideoToLevelPreviewArgs));

    /// <summary>
    /// Puts the page in front of the known videos but behind the extra cells. Models must already
    /// contain the page: with one tile, 18 known videos and a page of 5, the index is 19 + 5 - 23 =
    /// 1, just after the tile.
    /// </summary>
    protected override void OnFirstPageLoaded(Video[] page) =>
        LevelPreviewArgs.InsertRange(LevelPreviewArgs.Count + page.Length - Models.Count, page.Select(VideoToLevelPreviewArgs));

    /// <summary>
    /// Turns a failed request into the null that DownloadModelsInternal uses for failure.
    /// </summary>
    protected static async Task<Video[]?> Read(Task<EntitiesResult<Video>> request)
    {
        var result = await request;
        return result.IsSuccess ? result.Models : null;
    }
}

public abstract class LocalUserVideoListLoaderBase(VideoManager videoManager, PageManager pageManager, IRavura ravura)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    /// <summary>Takes a short last row away; its videos come back with the next page.</summary>
    public override void AdjustToRowSize(int rowSize)
    {
        // Counts cells, not videos, because a tile in front takes up a place in the row too. With
        // a tile, 19 videos and rows of 3, 20 % 3 = 2 videos go and 18 cells stay. A list no
        // longer than one page is left alone, or a short list would lose its last videos. The row
        // size must not be 0.
        var rest = LevelPreviewArgs.Count % rowSize;
        if (LevelPreviewArgs.Count <= DefaultPageSize || rest == 0) return;

        // Both lists lose the same number at the end, so each cell still matches its video.
        Models.RemoveRange(Models.Count - rest, rest);
        LevelPreviewArgs.RemoveRange(LevelPreviewArgs.Count - rest, rest);
        // The list has changed outside a normal load, so whoever shows it has to be told.
        InvokeNewPageAppended();
    }
}

/// <summary>The user's own videos, behind a tile that leads to the drafts.</summary>
public sealed class LocalUserVideoListLoader(VideoManager videoManager, PageManager pageManager, IRavura ravura, DraftsSource draftsSource)
    : LocalUserVideoListLoaderBase(videoManager, pageManager, ravura)
{
    private bool _draftsLoaded;

    public override void Reset()
    {
        // The tile is gone after a reset, so the next load must fetch the drafts and insert it
        // again.
        _draftsLoaded = false;
        base.Reset();
    }

    protected override async Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default)
    {
        // Without their tile, drafts would be taken for lost: a page that could not have it has failed.
        var drafts = _draftsLoaded ? [] : await draftsSource.GetPage(skip: 0);
        // The flag is still unset here, so another attempt asks for the drafts again.
        if (drafts is null || token.IsCancellationRequested) return null;

        // The tile takes the place of one video, so a page of 18 asks for only 17. Later pages
        // have no tile and ask for the full number.
        var response = await VideoManager.GetVideosForLocalUser(targetId, drafts.Length > 0 ? takeNext - 1 : takeNext, takePrevious, token);
        if (response.Video is not { } videos || token.IsCancellationRequested) return null;

        // Set only once the videos have come too. Were it set earlier, a retry after a failed
        // video request would skip the drafts and leave the tile out.
        _draftsLoaded = true;
        if (drafts.Length == 0) return videos;

        // Made without a callback, so these items do not react to taps until something else gives
        // them a use.
        BaseLevelItemArgs[] items = [.. drafts.Select(draft => new LevelDraftPreviewItemArgs(draft, onClick: null))];
        // The first draft lends the tile its picture. The tile must be in the list before the page
        // is added, since OnFirstPageLoaded works out its index from the cells already there.
        LevelPreviewArgs.Insert(0, new LevelDraftParentPreviewItemArgs(drafts[0], isDraft: true, _ => OpenDrafts(items)));
        if (videos.Length == 0) InvokeNewPageAppended(); // an empty page would not show the tile
        return videos;
    }

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new LocalUserFeedArgs(VideoManager, firstVideo);

    private void OpenDrafts(BaseLevelItemArgs[] drafts) => PageManager.MoveNext(new DraftsPageArgs(drafts));
}

public sealed class RemoteUserVideoListLoader(VideoManager videoManager, PageManager pageManager, IRavura ravura, long userGroupId)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    /// <summary>The server knows nothing before a video of another user.</summary>
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(Ravura.GetPublicVideoForAccount(userGroupId, targetId, takeNext, 0, token));

    /// <summary>
    /// The feed gets the same user id as the grid, so it goes on through that user's videos.
    /// </summary>
    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new RemoteUserFeedArgs(VideoManager, userGroupId, firstVideo);
}

public sealed class UserTaggedVideoListLoader(VideoManager videoManager, PageManager pageManager, IRavura ravura, long userGroupId)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(Ravura.GetUserTaggedVideoListAsync(userGroupId, targetId, takeNext, takePrevious, token));

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new TaggedUserFeedArgs(VideoManager, userGroupId, firstVideo);
}

/// <summary>The remixes of a video, which may itself be a remix.</summary>
public sealed class RemixVideoListLoader(
    VideoManager videoManager, PageManager pageManager, IRavura ravura, long videoId, long? remixedFromVideoId)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        Read(Ravura.GetRemixVideoListAsync(videoId, targetId, takeNext, takePrevious, token));

    /// <summary>
    /// The feed needs the video whose remixes these are as well as the one it was itself remixed
    /// from, which is null if it is no remix.
    /// </summary>
    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) =>
        new RemixFeedArgs(remixedFromVideoId, videoId, Ravura, VideoManager, firstVideo);
}

/// <summary>What somebody has made for challenges.</summary>
public sealed class UserProfileTaskVideosGridLoader(VideoManager videoManager, PageManager pageManager, IRavura ravura, long userGroupId)
    : BaseVideoListLoader(videoManager, pageManager, ravura)
{
    /// <summary>
    /// VideoManager already answers with an array or null, so Read is not needed.
    /// </summary>
    protected override Task<Video[]?> DownloadModelsInternal(
        long? targetId, int takeNext, int takePrevious = 0, CancellationToken token = default) =>
        VideoManager.GetUserVideoForTasks(targetId, userGroupId, takeNext, takePrevious, token);

    /// <summary>
    /// Challenge videos show their score in place of their likes.
    /// </summary>
    protected override BaseLevelItemArgs VideoToLevelPreviewArgs(Video video) =>
        new LevelPreviewItemArgs(video, OnVideoPreviewClicked, showScore: true, showLikes: false);

    protected override BaseFeedArgs MakeFeedArgs(long firstVideo) => new UserTaskFeedArgs(userGroupId, VideoManager, firstVideo);
}
