/*
 * Binds the store's purchase manager in the container.
 */
using Modules.InAppPurchasing;

namespace Installers;

internal sealed class StoreServicesBinder : IServiceBinder
{
    public void Bind(Container container) => container.Bind<IAPManager>();
}
