/*
 * Registers the Android permissions helper with the container it is given.
 */
using Common.Permissions;

namespace Installers;

internal sealed class PermissionServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<AndroidPermissionsHelper>();
}
