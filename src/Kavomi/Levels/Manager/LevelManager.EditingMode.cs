using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Stages the characters so that their clothes can be seen, and puts everything back afterwards.
internal sealed partial class LevelManager
{
    private const long STANDING_MOVEMENT_TYPE = 3;

    /// <summary>Leaving waits for entering: the panel can be closed before the animations have loaded.</summary>
    private readonly SemaphoreSlim _editingModeTurn = new(1);

    private long[] _lockedEditingAnimations = [];
    private Staging? _beforeEditing;

    private EditorMetadata EditorMetadata => _metadataStartPack.EditorMetadata;

    public Task LoadAndKeepEditingAnimations()
    {
        ReleaseEditingAnimations();
        var animations = EditorMetadata.GetAllDressUpAnimations();
        _lockedEditingAnimations = Array.ConvertAll(animations, animation => animation.Id);
        notUsedAssetsUnloader.LockFromUnloading(DbModelType.BodyAnimation, _lockedEditingAnimations);
        return Task.WhenAll(animations.Select(LoadBodyAnimation));
    }

    public void ReleaseEditingAnimations()
    {
        notUsedAssetsUnloader.UnlockForUnloading(DbModelType.BodyAnimation, _lockedEditingAnimations);
        _lockedEditingAnimations = [];
    }

    public Task SetupCharactersForEditing() => InEditingModeTurn(async () =>
    {
        if (_beforeEditing?.Event != TargetEvent) RememberStaging();
        await SetCharacterEditingAnimations();
        SetCharacterEditingFormation();
        SetCharactersOnStandingSpawnPoints();
        ToggleActiveVfx(play: false);
    });

    public Task StopCharacterEditingMode() => InEditingModeTurn(async () =>
    {
        if (_beforeEditing is not { } before || before.Event != TargetEvent) return;

        foreach (var actor in before.Actors) await ChangeBodyAnimationSilent(actor.Animation, actor.Controller);
        RestoreCharacterSpawnPoints(before);
        RestoreFormation(before);
        ToggleActiveVfx(play: true);
        ForgetStaging();
    });

    private async Task InEditingModeTurn(Func<Task> work)
    {
        await _editingModeTurn.WaitAsync();
        try
        {
            await work();
        }
        finally
        {
            _editingModeTurn.Release();
        }
    }

    private void RememberStaging()
    {
        ForgetStaging();
        _beforeEditing = new Staging(TargetEvent);
        notUsedAssetsUnloader.LockFromUnloading(DbModelType.BodyAnimation, _beforeEditing.AnimationIds);
    }

    private void ForgetStaging()
    {
        notUsedAssetsUnloader.UnlockForUnloading(DbModelType.BodyAnimation, _beforeEditing?.AnimationIds ?? []);
        _beforeEditing = null;
    }

    private async Task SetCharacterEditingAnimations()
    {
        var edited = EditingCharacterController ?? TargetEvent.GetFirstCharacterController()!;
        await ChangeBodyAnimationSilent(EditorMetadata.CharacterEditingAnimation, edited);
        if (EditorMetadata.BackgroundCharacterAnimations?.ToArray() is not [var first, ..] background) return;

        var spare = new Queue<BodyAnimationInfo>(background.Shuffle());
        foreach (var actor in TargetEvent.CharacterController.Where(actor => actor != edited).ToArray())
            await ChangeBodyAnimationSilent(spare.TryDequeue(out var animation) ? animation : first, actor);
    }

    private async Task ChangeBodyAnimationSilent(BodyAnimationInfo bodyAnimation, CharacterController actor)
    {
        await LoadBodyAnimation(bodyAnimation);
        actor.SetBodyAnimation(bodyAnimation);
        RefreshAssetsOnScene(DbModelType.BodyAnimation);
    }

    private async Task LoadBodyAnimation(BodyAnimationInfo animation)
    {
        var (_, error) = await assetManager.LoadAsync(animation);
        if (error is not null) Log.Error(error);
    }

    private void SetCharacterEditingFormation()
    {
        if (TargetEvent.CharacterSpawnPositionFormationId is null) return;

        var count = TargetEvent.GetUniqueCharactersCount();
        eventEditor.ApplyCharacterSpawnFormation(EditorMetadata.CharacterEditingSpawnFormations.First(one => one.CharacterCount == count));
    }

    private void SetCharactersOnStandingSpawnPoints()
    {
        if (TargetEvent.CurrentCharacterSpawnPosition().MovementTypeId == STANDING_MOVEMENT_TYPE) return;

        var standing = TargetEvent.GetSpawnPositions().Find(position => position.MovementTypeId == STANDING_MOVEMENT_TYPE);
        if (standing is not null) ChangeCharacterSpawnPosition(standing, allowChangingAnimations: false);
    }

    private void RestoreCharacterSpawnPoints(Staging before)
    {
        if (before.Actors.All(actor => actor.Controller.CharacterSpawnPositionId == actor.SpawnPositionId)) return;

        TargetEvent.CharacterSpawnPositionId = before.SpawnPositionId;
        foreach (var (controller, _, spawnPositionId) in before.Actors)
        {
            controller.CharacterSpawnPositionId = spawnPositionId;
            if (FindLoaded<ICharacterAsset>(controller.CharacterId) is { } character)
                GetTargetEventSetLocationAsset()?.Attach(spawnPositionId, character);
        }

        PutCharactersOnStartPositions();
    }

    private void RestoreFormation(Staging before)
    {
        if (before.WasFormationApplied && before.FormationId is { } id)
        {
            var types = _metadataStartPack.CharacterSpawnPositionFormationTypes;
            var formations = types.SelectMany(type => type.CharacterSpawnPositionFormations);
            eventEditor.ApplyCharacterSpawnFormation(formations.First(formation => formation.Id == id));
        }
        else
        {
            TargetEvent.CharacterSpawnPositionFormationId = before.FormationId;
        }
    }

    private void ToggleActiveVfx(bool play)
    {
        foreach (var effect in assetManager.GetActiveAssets<IVfxAsset>().SelectMany(vfx => vfx.Components))
        {
            if (play) effect.Play();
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
