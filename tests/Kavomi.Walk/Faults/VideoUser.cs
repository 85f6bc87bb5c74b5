using Modules.VideoStreaming.Feed;
using Navigation.Args;
using UIManaging.Pages.Feed.Core;
using UIManaging.PopupSystem;

namespace Kavomi.Walk;

/// <summary>Watches single videos, and knows the server's view of them from a second device of the same person.</summary>
internal sealed class VideoUser(User user, IRavura server)
{
    public const long SUNNY = 2;

    public FeedVideoView? Shown => Target.All<FeedManagerView>().FirstOrDefault()?.TargetVideoView;

    /// <summary>The last list stays until the next one has come. On a busy machine the films may follow much later.</summary>
    public bool ShowsVideo => user.IsAt(PageId.Feed)
        && Target.All<FeedManagerView>().FirstOrDefault() is { ShowsVideo: true, TargetVideoView: not null } feed
        && Target.All<FeedPage>().First().FeedArgs == feed.ContextData!.FeedArgs;

    public IRavura Server => server;

    public Ravura.Models.VideoServer.Video Read(long videoId) => user.Await(server.GetVideoAsync(videoId)).ResultObject;

    /// <summary>Somebody's videos, beginning with this one.</summary>
    public void Open(long ownerId, long videoId)
    {
        user.Get<PopupManager>().CloseAllPopups();
        if (ShowsVideo && Shown!.Video.Id == videoId) return;

        new RandomUser(user).ReturnToFeed();
        var videos = user.Get<VideoManager>();
        user.Pages!.MoveNext(ownerId == SUNNY ? new LocalUserFeedArgs(videos, videoId) : new RemoteUserFeedArgs(videos, ownerId, videoId));
        user.WaitUntil(() => ShowsVideo && Shown!.Video.Id == videoId, $"the video {videoId}");
    }

    /// <summary>Something that belongs to the video on the screen, not to its neighbours.</summary>
    public Target Part(Target target) => target.Inside(Target.Of<FeedVideoView>(view => view == Shown));

    public void OpenOptions() => user.Tap(Part(Target.Named("More")));
}
