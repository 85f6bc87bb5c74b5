/*
 * Swaps the staging of the target event for a plain line-up and later restores it from a snapshot.
 * Enter records the formation, positions and moves in a Staging, loads the new moves, then writes
 * places and moves together through EventChanges; Leave does the same in reverse from the
 * snapshot. Both run one at a time behind a semaphore. Animations that are needed again are locked
 * against unloading, in two separate sets: the dress-up ones until ReleaseAnimations, and those of
 * the snapshot until it is forgotten.
 */
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using static Ravura.Models.ServerConstants;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Lines the characters up so that their clothes can be seen, and puts everything back afterwards.</summary>
internal sealed class DressingStage(
    TargetEventScene scene, EventChanges changes, IAssetManager assetManager, NotUsedAssetsUnloader notUsedAssetsUnloader,
    IMetadataProvider metadata)
{
    /// <summary>Leaving waits for entering: the panel can be closed before the animations have loaded.</summary>
    private readonly SemaphoreSlim _turn = new(1);

    /// <summary>
    /// The ids that were locked are kept, so that the unlocking names the same ones; empty when
    /// nothing is locked.
    /// </summary>
    private long[] _lockedAnimations = [];
    /// <summary>
    /// Null when there is nothing to restore. It outlasts a Leave that could not write, or that
    /// found another event as the target.
    /// </summary>
    private Staging? _before;

    private EditorMetadata EditorMetadata => metadata.MetadataStartPack!.EditorMetadata;

    public Task LoadAndKeepAnimations()
    {
        // The earlier set is unlocked first, because the field is about to be overwritten and its
        // ids would be lost.
        ReleaseAnimations();
        var animations = EditorMetadata.GetAllDressUpAnimations();
        _lockedAnimations = Array.ConvertAll(animations, animation => animation.Id);
        notUsedAssetsUnloader.LockFromUnloading(DbModelType.BodyAnimation, _lockedAnimations);
        return Task.WhenAll(animations.Select(animation => LoadAnimation(animation)));
    }

    public void ReleaseAnimations()
    {
        notUsedAssetsUnloader.UnlockForUnloading(DbModelType.BodyAnimation, _lockedAnimations);
        _lockedAnimations = [];
    }

    public Task Enter(CancellationToken token = default) => InTurn(async () =>
    {
        var isWritten = await changes.Arrange(async change =>
        {
            // What the user chose just before has to come back afterwards.
            await change.WaitForTurn().WaitAsync(token);
            // Entering again for the same event keeps the first snapshot. Taking a new one would
            // record the line-up itself as the state to go back to.
            if (_before?.Event != scene.Event) RememberStaging();
            var moves = await Load(ChooseMoves(), token);
            // LoadAnimation only logs an error that comes back from loading, so the token is
            // checked once more before the moves are passed on for writing.
            token.ThrowIfCancellationRequested();
            return moves;
        }, moves =>
        {
            LineUp(scene.Event);
            Give(moves);
        });
        // Effects stop only once the line-up is really written; otherwise the event is still as
        // the user left it.
        if (isWritten) SwitchVfx(isOn: false);
    });

    public Task Leave() => InTurn(async () =>
    {
        // A snapshot of another event is left untouched here; the next Enter replaces it.
        if (_before is not { } before || before.Event != scene.Event) return;

        var isWritten = await changes.Arrange(_ => Load(before.Actors.Select(actor => (actor.Controller, actor.Animation))), moves =>
        {
            PutBack(before);
            Give(moves);
        });
        // The snapshot and its locks stay when nothing was written, so that a later Leave can
        // still restore from them.
        if (!isWritten) return;

        SwitchVfx(isOn: true);
        ForgetStaging();
    });

    private async Task InTurn(Func<Task> work)
    {
        await _turn.WaitAsync();
        try
        {
            await work();
        }
        finally
        {
            // Released even when the work throws or is cancelled, or each later Enter and Leave
            // would wait forever.
            _turn.Release();
        }
    }

    private void RememberStaging()
    {
        // This unlocks the animations of the previous snapshot before its ids are replaced.
        ForgetStaging();
        _before = new Staging(scene.Event);
        notUsedAssetsUnloader.LockFromUnloading(DbModelType.BodyAnimation, _before.AnimationIds);
    }

    private void ForgetStaging()
    {
        notUsedAssetsUnloader.UnlockForUnloading(DbModelType.BodyAnimation, _before?.AnimationIds ?? []);
        _before = null;
    }

    /// <summary>
    /// The edited character gets the editing animation and the others get background ones in random
    /// order, without repeats while they last. With two background animations and three others, the
    /// third gets the first of the unshuffled list. Without background animations the others are
    /// not in the result and keep their moves.
    /// </summary>
    private IEnumerable<(CharacterController Actor, BodyAnimationInfo Move)> ChooseMoves()
    {
        var ev = scene.Event;
        var edited = scene.EditedActor ?? ev.GetFirstCharacterController()!;
        yield return (edited, EditorMetadata.CharacterEditingAnimation);
        if (EditorMetadata.BackgroundCharacterAnimations?.ToArray() is not [var first, ..] background) yield break;

        var spare = new Queue<BodyAnimationInfo>(background.Shuffle());
        foreach (var actor in ev.CharacterController.Where(actor => actor != edited))
            yield return (actor, spare.TryDequeue(out var animation) ? animation : first);
    }

    private async Task<(CharacterController Actor, BodyAnimationInfo Move)[]> Load(
        IEnumerable<(CharacterController Actor, BodyAnimationInfo Move)> moves, CancellationToken token = default)
    {
        // The sequence is run through once and kept: ChooseMoves shuffles anew on each
        // enumeration, so a second pass could give moves other than those loaded.
        var all = moves.ToArray();
        await Task.WhenAll(all.Select(each => LoadAnimation(each.Move, token)));
        return all;
    }

    private void Give((CharacterController Actor, BodyAnimationInfo Move)[] moves)
    {
        foreach (var (actor, move) in moves) actor.SetBodyAnimation(move);
        scene.Refresh(DbModelType.BodyAnimation);
    }

    private async Task LoadAnimation(BodyAnimationInfo animation, CancellationToken token = default)
    {
        var (_, error) = await assetManager.LoadAsync(animation, new BodyAnimationLoadArgs { CancellationToken = token });
        if (error is not null) Log.Error(error);
    }

    /// <summary>Nobody has chosen this place: camera, effect and captions stay where the take has them.</summary>
    private void LineUp(Event ev)
    {
        // An event without a formation stays without one. Otherwise the metadata must have an
        // editing formation for exactly this number of characters, or First throws.
        if (ev.CharacterSpawnPositionFormationId is not null)
        {
            var count = ev.GetUniqueCharactersCount();
            var line = EditorMetadata.CharacterEditingSpawnFormations.First(formation => formation.CharacterCount == count);
            ev.CharacterSpawnPositionFormationId = line.Id;
        }

        // All characters share one position here. The current one is kept if it is for standing,
        // or if the place has none that is.
        ev.CharacterSpawnPositionId = FindStandingPosition(ev).Id;
        foreach (var actor in ev.CharacterController) actor.CharacterSpawnPositionId = ev.CharacterSpawnPositionId;
        scene.PutCharactersOnStartPositions();
    }

    private static CharacterSpawnPositionInfo FindStandingPosition(Event ev)
    {
        var current = ev.CurrentCharacterSpawnPosition();
        return IsForStanding(current) ? current : ev.GetSpawnPositions().Find(IsForStanding) ?? current;

        static bool IsForStanding(CharacterSpawnPositionInfo position) => position.MovementTypeId == MetaData.STANDING_MOVEMENT_TYPE_ID;
    }

    private void PutBack(Staging before)
    {
        var ev = before.Event;
        (ev.CharacterSpawnPositionFormationId, ev.CharacterSpawnPositionId) = (before.FormationId, before.SpawnPositionId);
        // Characters may have stood on different positions, so each loaded one is attached to its
        // own again before all are put on their start positions.
        foreach (var (controller, _, spawnPositionId) in before.Actors)
        {
            controller.CharacterSpawnPositionId = spawnPositionId;
            if (scene.FindLoaded<ICharacterAsset>(controller.CharacterId) is { } character)
                scene.SetLocation?.Attach(spawnPositionId, character);
        }

        scene.PutCharactersOnStartPositions();
    }

    private void SwitchVfx(bool isOn)
    {
        foreach (var effect in assetManager.GetActiveAssets<IVfxAsset>().SelectMany(vfx => vfx.Components))
        {
            if (isOn) effect.Play();
            else effect.Stop();
        }
    }

    /// <summary>How the characters of an event stood and moved at one moment.</summary>
    private sealed class Staging(Event ev)
    {
        public Event Event { get; } = ev;

        public long SpawnPositionId { get; } = ev.CharacterSpawnPositionId;

        public long? FormationId { get; } = ev.CharacterSpawnPositionFormationId;

        /// <summary>
        /// Read once, when the snapshot is made, so later changes to the controllers don't alter
        /// the recorded moves and positions. AnimationIds is computed from it and gives the same
        /// ids for locking and unlocking.
        /// </summary>
        public (CharacterController Controller, BodyAnimationInfo Animation, long SpawnPositionId)[] Actors { get; } =
            [.. ev.CharacterController.Select(actor => (actor, actor.GetBodyAnimation()!, actor.CharacterSpawnPositionId))];

        public long[] AnimationIds => Array.ConvertAll(Actors, actor => actor.Animation.Id);
    }
}
