using Extensions;
using Modules.AssetsManaging.UncompressedBundles;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Modules.UserScenarios.Implementation.Common;

/// <summary>
/// For a user who gives up on a page that does not load: a damaged bundle may be the cause. All of it comes before the way to the next
/// page, which would else lose what it has begun to load.
/// </summary>
public sealed class AppCacheForceResetHelper(ILevelEditor levelManager, IRavura ravura, UncompressedBundlesManager bundlesManager)
{
    public void CancelAllLoadings()
    {
        levelManager.CancelLoadingCurrentAssets();
        ravura.CancelAllFileLoadingProcesses();
    }

    public void ClearCache()
    {
        bundlesManager.CleanCache();
        _ = ravura.ClearAssetBundleAsync();
    }

    /// <summary>Also sounds, animations and pictures.</summary>
    public void ClearAllAssetFiles()
    {
        bundlesManager.CleanCache();
        _ = ravura.ClearCacheWithoutKeyFileStorage();
    }
}
