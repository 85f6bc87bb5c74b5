using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests.Levels;

public sealed class LevelPiecePlayersTests : IDisposable
{
    private const int FREQUENCY = 1000;

    private readonly AppWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void The_music_of_a_clip_that_begins_late_in_its_frame_begins_where_it_would_be_by_now()
    {
        var source = new SceneObject("Music").AddComponent<AudioSource>();
        // 20 seconds of one channel, long enough to hold the cue at 8 seconds.
        var clip = new AudioClip("Song", 20 * FREQUENCY, 1, FREQUENCY);
        var song = StandIn<IAudioAsset>.Create().OnGet(nameof(IAsset.Id), () => 1L).OnGet(nameof(IAsset.AssetType), () => DbModelType.Song)
            .OnGet(nameof(IAudioAsset.Clip), () => clip).OnGet(nameof(IAudioAsset.AudioSource), () => source)
            .OnAdd("Destroyed", _ => null).Object;
        var provider = StandIn<IEventAssetsProvider>.Create().On(nameof(IEventAssetsProvider.GetLoadedAssets), _ => new IAsset[] { song });
        var kinds = StandIn<IPlayersManager>.Create().OnGet(nameof(IPlayersManager.PlayableTypes), () => new[] { DbModelType.Song })
            .On(nameof(IPlayersManager.IsSupported), _ => true).On(nameof(IPlayersManager.GetAssetsProvider), _ => provider.Object)
            .On(nameof(IPlayersManager.GetSetup), _ => new AudioPlayerSetup())
            .On(nameof(IPlayersManager.CreateAssetPlayer), args =>
            {
                var player = new AudioAssetPlayer();
                player.SetTarget((IAsset)args[0]!);
                return player;
            });
        var players = new LevelPiecePlayers(kinds.Object, new EventAssetsProvider(kinds.Object), null!);
        // The players are made from the loaded assets first; Play then picks those that its event
        // needs.
        players.Create([song]);

        players.Play(new Event { MusicController = [new() { Song = new SongInfo { Id = 1 }, ActivationCue = 8000 }] }, elapsed: 0.02f);

        // The cue of 8000 ms plus 0.02 s elapsed gives 8.02 s. The tolerance is a tenth of the
        // elapsed time, so ignoring it would fail.
        Assert.Equal(8.02f, source.Position, 0.002f);
    }
}
