/*
 * Registers the services of the music page with the container, among them the player and selection
 * controller that MusicPlayerController takes in.
 */
using Modules.Sound;

namespace UIManaging.Pages.MusicSelection;

internal sealed class MusicServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<MusicLicenseValidator>();
        container.Bind<MusicServicesInitializationManager>();
        container.Bind<MusicDownloadHelper>();
        container.Bind<SongPlayer>();
        container.Bind<SongSelectionController>();
    }
}
