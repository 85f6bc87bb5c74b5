/*
 * Registers with the container the two classes that supply the home page's suggestions.
 */
using Modules.SocialActions;

namespace Installers;

internal sealed class HomeServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.Bind<SocialActionModelFactory>();
        container.Bind<SocialActionsManager>();
    }
}
