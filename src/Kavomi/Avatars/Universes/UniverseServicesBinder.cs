/*
 * Registers the universe manager and the theme collection service in the container.
 */
using Modules.ThemeCollection;

namespace Modules.UniverseManaging;

internal sealed class UniverseServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<UniverseManager>();
        container.Bind<ThemeCollectionService>();
    }
}
