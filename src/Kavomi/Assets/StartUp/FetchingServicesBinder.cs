/*
 * Registers the fetching services, with CriticalDataFetcher bound as the instance that the entry
 * context already holds.
 */
using Common.ApplicationCore;
using Modules.AssetsStoraging.Core;

namespace Installers;

internal sealed class FetchingServicesBinder : IServiceBinder
{
    public void Bind(Container container)
    {
        container.BindInstance(AppEntryContext.Current.CriticalDataFetcher);
        container.Bind<DataFetcher>();
        container.Bind<WardrobeCategoriesProvider>();
    }
}
