/*
 * Registers the current dispatcher as a ready instance, which InputManager takes in its
 * constructor, and both input services by type.
 */
using Modules.InputHandling;

namespace Installers;

internal sealed class InputServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.BindInstance(GestureDispatcher.Current);
        container.Bind<InputManager>();
        container.Bind<UserSystemInputEventHandler>();
    }
}
