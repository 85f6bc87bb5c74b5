
/*
 * Registers the level editor page's services with the container it is given, so that the page's
 * other classes can have them injected.
 */
namespace UIManaging.Pages.LevelEditor;

internal sealed class EditorServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<EditorSettingsProvider>();
        container.Bind<MovementTypeThumbnailsProvider>();
        container.Bind<EditorPrefetch>();
        container.Bind<EditorBackgroundFetch>();
        container.Bind<CameraSwitchHistory>();
        container.Bind<TemplateCameraAnimationSpeedUpdater>();
    }
}
