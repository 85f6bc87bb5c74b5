/*
 * Registers the services for video lists and views with the container; the loaders are collected
 * by their interface IVideoLoader, so a new one needs no line of its own.
 */
using Modules.VideoStreaming.Feed;
using UIManaging.Common;
using UIManaging.Pages.Feed.Core;

namespace Installers;

/// <summary>Lists of videos, and what becomes of watching them.</summary>
internal sealed class VideoServicesBinder : IServiceBinder
{
    private static readonly Type[] LOADERS = AppClasses.Of<IVideoLoader>();

    public void Bind(Container container)
    {
        foreach (var loader in LOADERS) container.Bind(loader);
        container.Bind<VideoProvider>();
        container.Bind<VideoManager>();
        container.Bind<FirstVideoPrefetch>();
        container.Bind<VideoRatingStatusModel>();
        container.Bind<FeedVideoLikesService>();
        container.Bind<VideoStills>();
        container.Bind<VideoViewTracker>();
        container.Bind<VideoViewFileHandler>();
        // Its constructor subscribes to the login. Created later, on first use, it could miss a
        // login and leave the saved views unsent.
        container.Bind<VideoViewSender>().Eager();
        container.Bind<ProfilesProvider>();
    }
}
