/*
 * Loads set locations with args that DefaultLoader cannot give: a layer mask for
 * picture-in-picture, and no DeactivateOnLoad. RunAsync takes its list from the base class and
 * passes each entry to LoadSetLocation, all at once or, when memory is to be saved, one after
 * another.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing;

internal sealed class EventSetLocationLoader(IAssetManager assetManager, ILayerManager layerManager)
    : DefaultLoader<SetLocationFullInfo, SetLocationLoadArgs>(assetManager)
{
    public override async Task RunAsync(EventLoad load)
    {
        var setLocations = CollectAssetsToLoad(load);
        if (!OptimizeMemory)
        {
            await Task.WhenAll(setLocations.Select(setLocation => LoadSetLocation(load, setLocation)));
            return;
        }

        // TakeWhile is lazy and asks again before each item, so a load that is stopped during one
        // await starts no further set location.
        foreach (var setLocation in setLocations.TakeWhile(_ => !load.IsStopped)) await LoadSetLocation(load, setLocation);
    }

    protected override IEnumerable<SetLocationFullInfo?> ExtractAssetModels(Event ev) => [ev.GetSetLocation()];

    private async Task LoadSetLocation(EventLoad load, SetLocationFullInfo setLocation)
    {
        var args = new SetLocationLoadArgs
        {
            CancellationToken = load.Cancellation,
            PictureInPictureLayerMask = layerManager.GetCharacterLayers(),
        };
        // While this waits a newer load may have begun, which is why the check below asks
        // load.Latest and not the load itself. The asset is null after a failure.
        var asset = await LoadAssetAsync(load, setLocation, args);

        // It arrives active, and would stand in the scene of the event that has overtaken its own.
        if (load.Latest.Events.All(ev => ev.GetSetLocationId() != setLocation.Id)) asset?.SetActive(false);
    }
}
