/*
 * Binds the input services, reading GestureDispatcher.Current once, when this runs.
 */
using Engine.Injection;
using Engine.UI;
using Modules.InputHandling;

namespace Installers;

internal static class InputServicesBinder
{
    public static void BindInputServices(Container container)
    {
        container.BindInstance(GestureDispatcher.Current);
        container.Bind<InputManager>();
        container.Bind<UserSystemInputEventHandler>();
    }
}
