/*
 * Binds the provider and the downloader of character thumbnails, both by type alone.
 */
using Engine.Injection;
using UIManaging.Common.Portraits;

namespace Installers;

internal static class PortraitServicesBinder
{
    public static void BindPortraitServices(Container container)
    {
        container.Bind<CharacterThumbnailProvider>();
        container.Bind<CharacterThumbnailsDownloader>();
    }
}
