/*
 * Prefetches the pictures of RandomBackground once the critical data is loaded, not earlier.
 */
using Modules.AssetsStoraging.Core;

namespace UIManaging.PopupSystem.Popups;

public sealed class LoadingPicturesPrefetch(IRavura ravura) : IStartupPrefetch
{
    public void OnCriticalDataLoaded() => RandomBackground.PrefetchImages(ravura);
}
