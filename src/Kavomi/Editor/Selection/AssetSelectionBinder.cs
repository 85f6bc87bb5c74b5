/*
 * Registers the factories of the pagination loaders with the container, so that other classes can
 * have them injected; a new loader's factory belongs here too.
 */
namespace UIManaging.Pages.LevelEditor.Selection;

internal sealed class AssetSelectionBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.BindFactory<BodyAnimationPaginationLoader.Factory>();
        container.BindFactory<CameraFilterPaginationLoader.Factory>();
        container.BindFactory<CharactersPaginationLoader.Factory>();
        container.BindFactory<SetLocationPaginationLoader.Factory>();
        container.BindFactory<VfxPaginationLoader.Factory>();
    }
}
