using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.AssetPlayers;
using Modules.LevelManaging.Editing.Players.PreviewSplitting;
using Modules.MemoryManaging;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests;

public class LevelPlayingRulesTests
{
    /// <summary>
    /// Events 1 and 2 have the same cast in a different order, event 3 has one of the two, event 4
    /// changes the pair of character 10, and event 5 changes the set location as well. The order
    /// matters, since the tests expect a piece to be a run from the start.
    /// </summary>
    private static readonly Event[] LEVEL =
    [
        TestEvents.Of(1, setLocationId: 1, (10, null), (11, null)),
        TestEvents.Of(2, setLocationId: 1, (11, null), (10, null)),
        TestEvents.Of(3, setLocationId: 1, (10, null)),
        TestEvents.Of(4, setLocationId: 1, (10, 400), (11, null)),
        TestEvents.Of(5, setLocationId: 2, (10, 400)),
    ];

    /// <summary>
    /// Events 1 and 2 share a piece because the order of the cast does not count. Event 3, with a
    /// smaller cast, is already left for the next piece.
    /// </summary>
    [Fact]
    public void A_piece_for_rendering_holds_the_bodies_of_one_event() =>
        Assert.Equal(LEVEL[..2], Splitter(freeMb: 1400).GetNextPiece(LEVEL, SplitType.KeepAssetsInRamFromOneEventMax).Events);

    /// <summary>
    /// At 800 MB all five events fit, at 799 the new set location of event 5 is left out, and at
    /// 649 event 4 is too. At 400 the piece is no smaller, because the first three events stay
    /// together whatever the memory.
    /// </summary>
    [Theory]
    [InlineData(800, 5)]
    [InlineData(799, 4)]
    [InlineData(649, 3)]
    [InlineData(400, 3)]
    public void A_piece_for_previewing_takes_what_fits_and_at_least_the_first_scene(int freeMb, int events) =>
        Assert.Equal(LEVEL[..events], Splitter(freeMb).GetNextPiece(LEVEL, SplitType.KeepAssetAsMuchAsAllowedByRam).Events);

    /// <summary>
    /// The first take ends at cue 3000. Song and body animation run on only if the next event has
    /// the same id and starts at exactly 3000; 2999 already stops the song. An external track stops
    /// even when both match.
    /// </summary>
    [Theory]
    [InlineData(DbModelType.Song, 201, 3000, false)]
    [InlineData(DbModelType.Song, 201, 2999, true)]
    [InlineData(DbModelType.Song, 7, 3000, true)]
    [InlineData(DbModelType.BodyAnimation, 201, 3000, false)]
    [InlineData(DbModelType.BodyAnimation, 201, 0, true)]
    [InlineData(DbModelType.BodyAnimation, 7, 3000, true)]
    [InlineData(DbModelType.ExternalTrack, 201, 3000, true)]
    public void Only_what_goes_on_where_it_ended_runs_into_the_next_event(DbModelType type, long nextId, int nextCue, bool stops)
    {
        var player = StandIn<IAssetPlayer>.Create().OnGet(nameof(IAssetPlayer.TargetType), () => type)
            .OnGet(nameof(IAssetPlayer.AssetId), () => 201L).Object;

        var answer = new AssetPlayStateOnEventSwitchingManager().ShouldStopBetweenEvents(Take(201, 0), Take(nextId, nextCue), player);

        Assert.Equal(stops, answer);
    }

    [Fact]
    public void A_trigger_fires_once_in_each_loop_and_at_once_when_its_time_has_passed()
    {
        using var world = new AppWorld();
        var animator = new SceneObject("Body").AddComponent<Animator>();
        animator.Controller = new AnimatorController { States = [new AnimatorState { Name = "Idle" }] };
        var monitor = animator.SceneObject.AddComponent<AnimatorMonitor>();
        var fired = "";
        monitor.StartMonitoring(1, startTime: 0.3f, animationLength: 1);
        monitor.AddTimeTrigger(1, 0.1f, () => fired += "a");
        monitor.AddTimeTrigger(1, 0.5f, () => fired += "b");

        // Trigger "a" at 0.1 fires on being added, since monitoring started at 0.3. "b" fires in
        // the step at 0.6. The second loop begins at 1.0, so "a" is due at 1.1 and fires at 1.2,
        // and "b" is due at 1.5 and fires at 1.6. Each dot marks the end of a step.
        foreach (var seconds in (float[])[0.4f, 0.6f, 0.9f, 1.05f, 1.2f, 1.3f, 1.6f])
        {
            animator.PlayInFixedTime("Idle", 0, seconds);
            world.Step();
            fired += ".";
        }

        Assert.Equal("a.b...a..b.", fired);
    }

    [Theory]
    [InlineData(306, 0)]
    [InlineData(201, 1)]
    public void An_effect_that_is_made_for_a_move_waits_for_it_only_when_somebody_performs_it(long performedId, int startsAtOnce)
    {
        var part = StandIn<IVfxComponent>.Create().On(nameof(IVfxComponent.Play), _ => null).On(nameof(IVfxComponent.Simulate), _ => null);
        // The effect is tied to animation 306 with a start time of 500. When the character
        // performs 306 it has to wait, so Play is not called yet; with 201 there is nothing to
        // wait for and it plays at once.
        var vfx = new VfxInfo { Id = 6, BodyAnimationAndVfx = new() { StartTime = 500, BodyAnimation = new() { Id = 306 } } };
        var effect = StandIn<IVfxAsset>.Create().OnAdd(nameof(IVfxAsset.Destroyed), _ => null)
            .OnAdd(nameof(IVfxAsset.UnloadStarted), _ => null).On(nameof(IVfxAsset.EnableAudio), _ => null)
            .OnGet(nameof(IVfxAsset.Components), () => new[] { part.Object }).OnGet(nameof(IVfxAsset.RepresentedModel), () => vfx);
        var ev = TestEvents.Of(cast: [(10, null)]);
        ev.GetFirstCharacterController()!.SetBodyAnimation(new BodyAnimationInfo { Id = performedId });
        ev.SetVfxController(new VfxController { Vfx = vfx });
        var player = new VfxAssetPlayer(new AnimatorMonitorProvider());
        player.SetTarget(effect.Object);

        new VfxPlayerSetup().Setup(player, ev);
        // No world step follows, so only a call to Play made right here is counted.
        player.Play();

        Assert.Equal(startsAtOnce, part.Calls.Count(call => call == nameof(IVfxComponent.Play)));
    }

    /// <summary>
    /// Gives the body animation, the song and the external track the same id and cues, so that one
    /// event serves each asset type of the theory. The end lies 3000 ms after the cue.
    /// </summary>
    private static Event Take(long assetId, int cue)
    {
        var ev = TestEvents.Of(cast: [(10, null)]);
        var body = ev.GetCharacterBodyAnimationControllers()[0];
        (body.BodyAnimationId, body.ActivationCue, body.EndCue) = (assetId, cue, cue + 3000);
        ev.SetMusicController(new() { SongId = assetId, ExternalTrackId = assetId, ActivationCue = cue, EndCue = cue + 3000 });
        return ev;
    }

    /// <summary>
    /// No character assets are reported as loaded, so the result depends on freeMb and the events
    /// alone.
    /// </summary>
    private static PreviewSplitter Splitter(int freeMb)
    {
        var memory = StandIn<IMemoryManager>.Create().On(nameof(IMemoryManager.GetFreeRamSizeMb), _ => freeMb);
        var assets = StandIn<IAssetManager>.Create().On(nameof(IAssetManager.GetAllLoadedAssets), _ => Array.Empty<ICharacterAsset>());
        return new PreviewSplitter(new SplitLevelByAvailableRam(memory.Object, assets.Object));
    }
}
