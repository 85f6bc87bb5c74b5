/*
 * Checks which licensed songs LevelMusic lets go of. Three clips are held in memory: one used by
 * the level, one by the event being edited, one by neither. After a single call of
 * ReleaseUnusedLicensedSongs, the test compares what is still held with what was unloaded.
 */
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.Sound;

namespace Kavomi.Tests.Levels;

public sealed class LevelMusicTests
{
    private const long IN_LEVEL = 1, IN_NEXT_TAKE = 2, DROPPED = 3;

    [Fact]
    public void Licensed_songs_are_held_as_long_as_the_level_or_the_next_take_has_them()
    {
        List<long> held = [IN_LEVEL, IN_NEXT_TAKE, DROPPED], unloaded = [];
        // The provider hands out the very list that RemoveFromInMemoryCache shrinks, so removing
        // while enumerating it would throw.
        var provider = StandIn<ILicensedMusicProvider>.Create().OnGet(nameof(ILicensedMusicProvider.KeptInMemoryClipIds), () => held)
            .On(nameof(ILicensedMusicProvider.RemoveFromInMemoryCache), args => held.Remove((long)args[0]!))
            .On(nameof(ILicensedMusicProvider.DontKeepAfterLoading), _ => null);
        // ToArray fixes the three loaded assets now. A lazy query would lose tracks as held
        // shrinks.
        var tracks = held.Select(id => StandIn<IAudioAsset>.Create().OnGet(nameof(IAsset.Id), () => id).Object).ToArray<IAsset>();
        var assets = StandIn<IAssetManager>.Create().On(nameof(IAssetManager.GetAllLoadedAssets), _ => tracks)
            .On(nameof(IAssetManager.Unload), args =>
            {
                unloaded.Add(((IAsset)args[0]!).Id);
                return null;
            });
        var context = new Modules.LevelManaging.Editing.LevelManagement.Context();
        context.SetCurrentLevel(new Level { Event = [EventWith(IN_LEVEL)] });
        // The target event is not part of the level, so track 2 survives only if this event is
        // looked at too.
        var events = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => EventWith(IN_NEXT_TAKE));

        new LevelMusic(null!, context, events.Object, null!, assets.Object, null!, null!, null!, provider.Object).ReleaseUnusedLicensedSongs();

        Assert.Equal([IN_LEVEL, IN_NEXT_TAKE], held);
        Assert.Equal([DROPPED], unloaded);
    }

    private static Event EventWith(long trackId) => new() { MusicController = [new() { ExternalTrackId = trackId }] };
}
