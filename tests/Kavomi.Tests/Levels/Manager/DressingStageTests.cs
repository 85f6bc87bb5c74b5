using System.Collections.Concurrent;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Kavomi.Tests.Levels;

/// <summary>Two friends sit on a bench; whoever is dressed stands up for it.</summary>
public sealed class DressingStageTests
{
    private const long BENCH = 1, FLOOR = 2;
    private const long PAIR = 5, DRESSING_LINE = 6;
    private const long SITTING = 201, POSING = 202, WAITING = 203, DANCING = 204;

    /// <summary>
    /// Both formations hold two characters, the size of the cast. Only the second is also listed
    /// among the formations for character editing in the start pack, so that is the one Enter is
    /// expected to pick.
    /// </summary>
    private static readonly CharacterSpawnPositionFormation[] FORMATIONS =
        [new() { Id = PAIR, CharacterCount = 2 }, new() { Id = DRESSING_LINE, CharacterCount = 2 }];

    private readonly Event _bench = SitDown();
    /// <summary>
    /// Loads that were asked for and not yet answered, oldest first. Running an entry reports that
    /// load as successful.
    /// </summary>
    private readonly ConcurrentQueue<Action> _loads = [];
    private readonly EventChanges _changes;
    private readonly DressingStage _stage;

    /// <summary>
    /// Read through a lambda at each query, so assigning another event changes the target for a
    /// stage that already exists.
    /// </summary>
    private Event _target;

    public DressingStageTests()
    {
        _target = _bench;
        var events = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => _target)
            .OnGet(nameof(IEventEditor.EditingCharacterSequenceNumber), () => 1);
        var assets = StandIn<IAssetManager>.Create()
            .On(nameof(IAssetManager.GetAllLoadedAssets), _ => Array.Empty<IAnyAsset>())
            .On(nameof(IAssetManager.GetActiveAssets), _ => Array.Empty<IAnyAsset>())
            .On(nameof(IAssetManager.Load), args =>
            {
                // The success callback is the third argument from the end. It gets null for an
                // asset, as these tests look only at the event's data.
                _loads.Enqueue(() => ((Action<IAsset>)args[^3]!)(null!));
                return null;
            });
        var previews = StandIn<IPreviewManager>.Create().On(nameof(IPreviewManager.RefreshPlayers), _ => null);
        var startPack = new MetadataStartPack
        {
            EditorMetadata = new EditorMetadata
            {
                CharacterEditingAnimation = new() { Id = POSING }, BackgroundCharacterAnimations = [new() { Id = WAITING }],
                CharacterEditingSpawnFormations = [FORMATIONS[1]],
            },
        };
        var metadata = StandIn<IMetadataProvider>.Create().OnGet(nameof(IMetadataProvider.MetadataStartPack), () => startPack)
            .OnGet(nameof(IMetadataProvider.CharacterSpawnPositionFormations), () => FORMATIONS);
        var unloader = new NotUsedAssetsUnloader(null!, null!, assets.Object, null!);
        _changes = new EventChanges(assets.Object, unloader);
        _stage = new DressingStage(
            new TargetEventScene(events.Object, assets.Object, null!, previews.Object, null!), _changes, assets.Object, unloader,
            metadata.Object);
    }

    /// <summary>Of no kind and of every kind: what is asked for is never loaded.</summary>
    private interface IAnyAsset : ICharacterAsset, ISetLocationAsset, IVfxAsset;

    [Fact]
    public async Task Everybody_sits_again_as_before_also_when_the_dressing_room_is_left_before_it_was_ready()
    {
        var before = Describe(_bench);

        var entering = _stage.Enter();
        // Leave is called while the loads of Enter are still unanswered, so it has to wait its
        // turn: the scene first reaches the complete dressing state, and only then goes back.
        var leaving = _stage.Leave();
        await FinishLoads(entering);
        // The expected text is "2 6: 203@2 202@2": position 2, formation 6, the first character
        // waiting and the second posing, because the character being edited has sequence number 1.
        Assert.Equal($"{FLOOR} {DRESSING_LINE}: {WAITING}@{FLOOR} {POSING}@{FLOOR}", Describe(_bench));

        await FinishLoads(leaving);
        Assert.Equal(before, Describe(_bench));
    }

    [Fact]
    public async Task A_move_that_was_still_loading_is_there_when_the_dressing_room_is_left()
    {
        var loaded = new TaskCompletionSource();
        var dancer = _bench.GetCharacterController(0)!;
        // The choice starts before Enter, but its animation arrives only after Enter has begun.
        // While dressing, the dancer, who is not the one being edited, shows 203; after Leave it
        // must have the chosen 204 and not what it had before the choice.
        var choice = _changes.Run(
            DbModelType.BodyAnimation, DANCING, async _ =>
            {
                await loaded.Task;
                return new BodyAnimationInfo { Id = DANCING };
            }, dancer.SetBodyAnimation, dancer);
        var entering = _stage.Enter();
        loaded.SetResult();
        await choice;
        await FinishLoads(entering);
        Assert.Equal(WAITING, dancer.GetBodyAnimationId());

        await FinishLoads(_stage.Leave());
        Assert.Equal(DANCING, dancer.GetBodyAnimationId());
    }

    [Fact]
    public async Task Nobody_has_moved_when_the_user_did_not_wait_until_the_dressing_room_was_ready()
    {
        var before = Describe(_bench);
        using var patience = new CancellationTokenSource();

        var entering = _stage.Enter(patience.Token);
        patience.Cancel();
        // Awaited directly, with no load answered: the cancelled entry must end by itself and
        // without throwing.
        await entering;
        Assert.Equal(before, Describe(_bench));

        // Leaving after an entry that was given up must change nothing either, and must leave no
        // change under way.
        await FinishLoads(_stage.Leave());
        Assert.Equal(before, Describe(_bench));
        Assert.False(_changes.IsAnyUnderWay);
    }

    [Fact]
    public async Task What_another_event_has_is_left_alone()
    {
        var entering = _stage.Enter();
        await FinishLoads(entering);

        _target = SitDown();
        // Without a formation the new event differs from the bench event, so anything restored
        // into it by mistake would show in its description.
        _target.CharacterSpawnPositionFormationId = null;
        var next = Describe(_target);
        var leaving = _stage.Leave();

        // Checked before any further load is answered: with another target there is nothing to put
        // back, so Leave has to be complete when it returns.
        Assert.True(leaving.IsCompletedSuccessfully);
        Assert.Equal(next, Describe(_target));
    }

    private static Event SitDown()
    {
        var ev = TestEvents.Of(cast: [(10, null), (11, null)]);
        ev.GetSetLocation().CharacterSpawnPosition = [new() { Id = BENCH, MovementTypeId = 2 }, new() { Id = FLOOR, MovementTypeId = 3 }];
        ev.CharacterSpawnPositionFormationId = PAIR;
        Place(ev, BENCH);
        return ev;
    }

    private static void Place(Event ev, long spawnPositionId)
    {
        // The event and its characters each hold a position id. Describe prints both, so they have
        // to be set together.
        ev.CharacterSpawnPositionId = spawnPositionId;
        foreach (var actor in ev.CharacterController) actor.CharacterSpawnPositionId = spawnPositionId;
    }

    private static string Describe(Event ev) => $"{ev.CharacterSpawnPositionId} {ev.CharacterSpawnPositionFormationId}: "
        + string.Join(' ', ev.CharacterController.Select(actor => $"{actor.GetBodyAnimationId()}@{actor.CharacterSpawnPositionId}"));

    private async Task FinishLoads(Task work)
    {
        // New loads may be queued only after earlier ones are answered, so the loop yields while
        // the queue is empty and looks again until the work is done.
        while (!work.IsCompleted)
        {
            if (_loads.TryDequeue(out var finish)) finish();
            else await Task.Yield();
        }

        // The task is complete by now; awaiting it brings out its exception, if it has one.
        await work;
    }
}
