/*
 * Binds the load time trackers, each with the system clock, and the two services that take them as
 * an array: the cache cleaner and the event emitter.
 */
namespace Modules.Amplitude;

internal sealed class PageChangeServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<LevelEditorPageLoadTimeTracker>().WithArguments(TimeProvider.System);
        container.Bind<PageLoadTimeTracker>().WithArguments(TimeProvider.System);
        container.Bind<UmaEditorPageLoadTimeTracker>().WithArguments(TimeProvider.System);
        container.Bind<AppStuckCacheCleaner>();
        container.Bind<PageChangeAmplitudeEventSignalEmitter>();
    }
}
