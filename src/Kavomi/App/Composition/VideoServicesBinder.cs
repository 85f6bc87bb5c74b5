/*
 * Registers the video loaders, the providers and managers of videos, and the services that track
 * and send views.
 */
using Engine.Injection;
using Modules.VideoStreaming.Feed;

namespace Installers;

/// <summary>Lists of videos, and what becomes of watching them.</summary>
internal static class VideoServicesBinder
{
    /// <summary>
    /// Found by reflection: a new concrete IVideoLoader in the interface's own assembly is bound
    /// without a change here, one in another assembly is not.
    /// </summary>
    private static readonly Type[] LOADERS = [.. typeof(IVideoLoader).Assembly.GetTypes().Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IVideoLoader)))];

    public static void BindVideoServices(Container container)
    {
        foreach (var loader in LOADERS) container.Bind(loader);
        container.Bind<VideoProvider>();
        container.Bind<VideoManager>();
        container.Bind<FeedVideoLikesService>();
        container.Bind<VideoViewTracker>();
        container.Bind<VideoViewFileHandler>();
        container.Bind<VideoViewSender>().Eager();
        container.Bind<ProfilesProvider>();
    }
}
