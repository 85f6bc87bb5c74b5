using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests;

public class EventLoadTests
{
    [Fact]
    public void A_cancelled_set_location_ends_the_load_before_the_music_is_asked_for()
    {
        using var world = new AppWorld();
        world.Step();
        List<object?> requested = [];
        var assets = StandIn<IAssetManager>.Create()
            .On(nameof(IAssetManager.GetAllLoadedAssets), _ => Array.Empty<IAsset>())
            .On(nameof(IAssetManager.IsAssetLoaded), _ => false)
            .On(nameof(IAssetManager.DeactivateAllExceptFor), _ => null)
            .On(nameof(IAssetManager.Load), call =>
            {
                // The last argument is run at once, inside the request, so the asserts can follow
                // LoadAssets without waiting.
                requested.Add(call[0]);
                ((Action)call[^1]!)();
                return null;
            }).Object;
        var layers = StandIn<ILayerManager>.Create().On(nameof(ILayerManager.GetCharacterLayers), _ => 0).Object;
        var loader = new LevelEditorEventAssetsLoader(assets, new ReusedAssetsAlgorithm(assets), new EventLoadTracker(),
            [new EventCharacterLoader(assets, null!), new EventSetLocationLoader(assets, layers), new EventSongLoader(assets)]);
        var ev = TestEvents.Of(setLocationId: 4);
        // Without a song the single request below would prove nothing.
        ev.MusicController = [new() { Song = new SongInfo { Id = 201 } }];
        List<IAsset>? loaded = null;

        loader.LoadAssets(ev, unloadAllNotUsedAssets: false, arrived => loaded = arrived);

        Assert.IsType<SetLocationFullInfo>(Assert.Single(requested));
        // As loaded starts out null, this also demands that the callback has run.
        Assert.Empty(loaded!);
    }
}
