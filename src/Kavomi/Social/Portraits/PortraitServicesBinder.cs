/*
 * Registers both thumbnail services with the container, from which other classes have them
 * injected.
 */
using UIManaging.Common.Portraits;

namespace Installers;

internal sealed class PortraitServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<CharacterThumbnailProvider>();
        container.Bind<CharacterThumbnailsDownloader>();
    }
}
