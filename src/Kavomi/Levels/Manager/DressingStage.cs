using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Lines the characters up so that their clothes can be seen, and puts everything back afterwards.</summary>
internal sealed class DressingStage(
    TargetEventScene scene, IEventEditor eventEditor, IAssetManager assetManager, NotUsedAssetsUnloader notUsedAssetsUnloader,
    IMetadataProvider metadata)
{
    private const long STANDING_MOVEMENT_TYPE = 3;

    /// <summary>Leaving waits for entering: the panel can be closed before the animations have loaded.</summary>
    private readonly SemaphoreSlim _turn = new(1);

    private long[] _lockedAnimations = [];
    private Staging? _before;

    private EditorMetadata EditorMetadata => metadata.MetadataStartPack!.EditorMetadata;

    public Task LoadAndKeepAnimations()
    {
        ReleaseAnimations();
        var animations = EditorMetadata.GetAllDressUpAnimations();
        _lockedAnimations = Array.ConvertAll(animations, animation => animation.Id);
        notUsedAssetsUnloader.LockFromUnloading(DbModelType.BodyAnimation, _lockedAnimations);
        return Task.WhenAll(animations.Select(LoadAnimation));
    }

    public void ReleaseAnimations()
    {
        notUsedAssetsUnloader.UnlockForUnloading(DbModelType.BodyAnimation, _lockedAnimations);
        _lockedAnimations = [];
    }

    public Task Enter() => InTurn(async () =>
    {
        if (_before?.Event != scene.Event) RememberStaging();
        await SetAnimations();
        SetFormation();
        StandUp();
        SwitchVfx(isOn: false);
    });

    public Task Leave() => InTurn(async () =>
    {
        if (_before is not { } before || before.Event != scene.Event) return;

        foreach (var actor in before.Actors) await ChangeAnimation(actor.Animation, actor.Controller);
        RestoreSpawnPoints(before);
        RestoreFormation(before);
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
            _turn.Release();
        }
    }

    private void RememberStaging()
    {
        ForgetStaging();
        _before = new Staging(scene.Event);
        notUsedAssetsUnloader.LockFromUnloading(DbModelType.BodyAnimation, _before.AnimationIds);
    }

    private void ForgetStaging()
    {
        notUsedAssetsUnloader.UnlockForUnloading(DbModelType.BodyAnimation, _before?.AnimationIds ?? []);
        _before = null;
    }

    private async Task SetAnimations()
    {
        var ev = scene.Event;
        var edited = scene.EditedActor ?? ev.GetFirstCharacterController()!;
        await ChangeAnimation(EditorMetadata.CharacterEditingAnimation, edited);
        if (EditorMetadata.BackgroundCharacterAnimations?.ToArray() is not [var first, ..] background) return;

        var spare = new Queue<BodyAnimationInfo>(background.Shuffle());
        foreach (var actor in ev.CharacterController.Where(actor => actor != edited).ToArray())
            await ChangeAnimation(spare.TryDequeue(out var animation) ? animation : first, actor);
    }

    private async Task ChangeAnimation(BodyAnimationInfo animation, CharacterController actor)
    {
        await LoadAnimation(animation);
        actor.SetBodyAnimation(animation);
        scene.Refresh(DbModelType.BodyAnimation);
    }

    private async Task LoadAnimation(BodyAnimationInfo animation)
    {
        var (_, error) = await assetManager.LoadAsync(animation);
        if (error is not null) Log.Error(error);
    }

    private void SetFormation()
    {
        if (scene.Event.CharacterSpawnPositionFormationId is null) return;

        var count = scene.Event.GetUniqueCharactersCount();
        eventEditor.ApplyCharacterSpawnFormation(EditorMetadata.CharacterEditingSpawnFormations.First(one => one.CharacterCount == count));
    }

    private void StandUp()
    {
        if (scene.Event.CurrentCharacterSpawnPosition().MovementTypeId == STANDING_MOVEMENT_TYPE) return;

        var standing = scene.Event.GetSpawnPositions().Find(position => position.MovementTypeId == STANDING_MOVEMENT_TYPE);
        if (standing is null) return;

        eventEditor.ChangeCharacterSpawnPosition(
            standing, allowChangingAnimations: false, changedTypes => scene.Refresh([DbModelType.SetLocation, .. changedTypes]));
    }

    private void RestoreSpawnPoints(Staging before)
    {
        if (before.Actors.All(actor => actor.Controller.CharacterSpawnPositionId == actor.SpawnPositionId)) return;

        before.Event.CharacterSpawnPositionId = before.SpawnPositionId;
        foreach (var (controller, _, spawnPositionId) in before.Actors)
        {
            controller.CharacterSpawnPositionId = spawnPositionId;
            if (scene.FindLoaded<ICharacterAsset>(controller.CharacterId) is { } character)
                scene.SetLocation?.Attach(spawnPositionId, character);
        }

        scene.PutCharactersOnStartPositions();
    }

    private void RestoreFormation(Staging before)
    {
        if (before.WasFormationApplied && before.FormationId is { } id)
            eventEditor.ApplyCharacterSpawnFormation(metadata.CharacterSpawnPositionFormations.First(formation => formation.Id == id));
        else
            before.Event.CharacterSpawnPositionFormationId = before.FormationId;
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

        public bool WasFormationApplied { get; } = ev.IsFormationApplied();

        public (CharacterController Controller, BodyAnimationInfo Animation, long SpawnPositionId)[] Actors { get; } =
            [.. ev.CharacterController.Select(actor => (actor, actor.GetBodyAnimation()!, actor.CharacterSpawnPositionId))];

        public long[] AnimationIds => Array.ConvertAll(Actors, actor => actor.Animation.Id);
    }
}
