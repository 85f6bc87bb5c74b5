/*
 * Binds the data fetching services. The critical data fetcher comes from AppEntryContext.Current,
 * which must therefore be set before this runs.
 */
using AppStart;
using Engine.Injection;
using Modules.AssetsStoraging.Core;

namespace Installers;

internal static class FetchingServicesBinder
{
    public static void BindFetchingServices(Container container, FetcherConfig fetcherConfig)
    {
        container.BindInstance(AppEntryContext.Current.CriticalDataFetcher);
        container.BindInstance(fetcherConfig);
        container.Bind<DataFetcher>();
        container.Bind<WardrobeCategoriesProvider>();
    }
}
