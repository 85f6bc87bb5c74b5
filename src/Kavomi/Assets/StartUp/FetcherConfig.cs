/*
 * Sets how many requests DataFetcher lets run at once for start pack files.
 */
namespace Modules.AssetsStoraging.Core;

public sealed class FetcherConfig : DataAsset
{
    [Optional] public int MaxConcurrentRequestsCount { get; private set; } = 50;
}
