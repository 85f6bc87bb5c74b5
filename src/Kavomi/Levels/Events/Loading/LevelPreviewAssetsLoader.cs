/*
 * Loads the assets of several events for a preview and leaves the first event's active. LoadAssets
 * begins a load with the shared tracker, runs the loaders, cleans up, and then reports through
 * onComplete, or through onCancel if the load was abandoned on the way.
 */
using Engine.Files;
using Models;
using Modules.AssetsManaging;
using Modules.KavomiUMA;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing;

internal interface ILevelPreviewAssetsLoader
{
    /// <summary>Afterwards only assets of the first event are active. A load that is cancelled or overtaken calls onCancel.</summary>
    void LoadAssets(Event[] events, bool unloadAllNotUsedAssets, Action<List<IAsset>> onComplete, Action? onCancel = null);

    /// <summary>Also lets the assets be asked for again that could not be loaded.</summary>
    void CancelLoadingAssets();
}

internal sealed class LevelPreviewAssetsLoader(
    IAssetManager assetManager, AvatarHelper avatarHelper, ReusedAssetsAlgorithm reusedAssets, EventLoadTracker tracker,
    IConcreteAssetTypeLoader[] loaders)
    : EventAssetsLoaderBase(assetManager, reusedAssets, tracker, loaders), ILevelPreviewAssetsLoader
{
    private EventLoad? _load;

    public async void LoadAssets(Event[] events, bool unloadAllNotUsedAssets, Action<List<IAsset>> onComplete, Action? onCancel = null)
    {
        // Must come before the loaders run, because they skip what is given up.
        Tracker.GivenUp.Clear();
        var load = _load = Tracker.Begin(events);
        var abandonment = load.Abandonment.Register(() => onCancel?.Invoke());
        await RunLoaders(load, unloadAllNotUsedAssets);
        if (!load.IsAbandoned) await FinalizeLoading(load);
        // Asked again because FinalizeLoading waits a frame, in which the load may be overtaken.
        // The registration above has then taken care of onCancel.
        if (load.IsAbandoned) return;

        // Ends the registration first, so that a later cancel cannot call onCancel for a load that
        // has completed.
        abandonment.Dispose();
        onComplete(load.Assets);
    }

    public void CancelLoadingAssets()
    {
        Tracker.GivenUp.Clear();
        var load = _load;
        // Cleared before Cancel, since onCancel may run inside it and start a new load, whose
        // _load must not be wiped.
        _load = null;
        load?.Cancel();
    }

    private async Task FinalizeLoading(EventLoad load)
    {
        Tracker.GivenUp.AddRange(load.Failed);
        // Of events with the sequences 3, 1 and 2 this takes the one with 1. There must be at
        // least one event, as MinBy gives null for none.
        AssetManager.DeactivateAllExceptFor(ReusedAssets.GetAlreadyLoadedAssetsUsedBy(load.Events.MinBy(ev => ev.LevelSequence)!));
        avatarHelper.UnloadAllUmaBundles();
        Resources.UnloadUnused();
        await RoutineSource.Instance.ExecuteWithFrameDelay(null);
    }
}
