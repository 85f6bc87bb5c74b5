using Common;
using Extensions;
using Models;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing;

internal sealed partial class EventEditor
{
    private bool _useSameFaceFx;
    private int _runningOutfitChanges;

    public event Action? UseSameFaceFxChanged;

    public event Action? CharactersOutfitsUpdatingBegan;

    public bool UseSameBodyAnimation { get; set; }

    public bool IsChangingOutfit => _runningOutfitChanges > 0;

    public bool UseSameFaceFx
    {
        get => _useSameFaceFx;
        set
        {
            if (_useSameFaceFx == value) return;

            _useSameFaceFx = value;
            if (value) GiveTargetFaceToAll();
            UseSameFaceFxChanged?.Invoke();
        }
    }

    private CharacterController[] TargetCharacterControllers =>
        [.. Target.CharacterController.Where(each => IsGroupSelected || each.ControllerSequenceNumber == EditingCharacterSequenceNumber)];

    public async void SpawnCharacter(CharacterFullInfo character, Action<ICharacterAsset>? onSuccess = null)
    {
        if (Target.GetCharactersCount() >= Constants.CHARACTERS_IN_EVENT_MAX) return;

        var animation = await newCharacterAnimationLoader.StartFetchingBodyAnimationForNewSpawnedCharacter(Target);
        var ev = Target;
        charactersChanger.SpawnCharacter(character, ev, asset => OnCharacterSpawned(asset, ev, animation, onSuccess));
    }

    public void ReplaceCharacter(
        CharacterFullInfo oldCharacter, CharacterFullInfo newCharacter, bool unloadOld, Action<ICharacterAsset>? onSuccess = null)
    {
        var ev = Target;
        charactersChanger.ReplaceCharacter(oldCharacter, newCharacter, ev, unloadOld, asset =>
        {
            // All were put back on their spawn positions, where those of a formation would stand in each other.
            RestoreFormation(ev);
            onSuccess?.Invoke(asset);
        });
    }

    public void DestroyCharacter(CharacterFullInfo target, Action? onSuccess = null) => characterRemover.Run(Target, target, onSuccess);

    public Task RemoveOutfit() => ChangeOutfit(null);

    public async Task ChangeOutfit(OutfitFullInfo? outfitFullInfo)
    {
        var ev = Target;
        var characters = TargetCharacterControllers
            .Select(controller => assetManager.GetActiveAssetOfType<ICharacterAsset>(controller.CharacterId))
            .OfType<ICharacterAsset>()
            .ToArray();
        _runningOutfitChanges++;
        try
        {
            CharactersOutfitsUpdatingBegan?.Invoke();
            await Task.WhenAll(characters.Select(character => Dress(character, ev, outfitFullInfo)));
        }
        catch
        {
            EndOutfitChange();
            OnAssetUpdatingFailed(DbModelType.Outfit);
            throw;
        }

        EndOutfitChange();
    }

    public async void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback = null)
    {
        await ChangeBodyAnimation(bodyAnimation, TargetCharacterControllers);
        callback?.Invoke();
    }

    private async Task ChangeBodyAnimation(BodyAnimationInfo animation, CharacterController[] characterControllers)
    {
        var formationId = Target.CharacterSpawnPositionFormationId;
        await bodyAnimationChanger.Run(Target, [new BodyAnimLoadArgs(animation, characterControllers)]);
        if (Target.CharacterSpawnPositionFormationId != formationId) OnSpawnFormationChanged();
        notUsedAssetsUnloader.UnloadNotUsedAssets(DbModelType.BodyAnimation, [Target]);
    }

    private async void OnCharacterSpawned(ICharacterAsset asset, Event ev, BodyAnimationInfo? animation, Action<ICharacterAsset>? onSuccess)
    {
        ev.CharacterSpawnPositionFormationId = formationProvider.GetDefaultSpawnFormationId(ev);
        try
        {
            if (ev.HasSetupMultiCharacterAnimation()) await defaultAnimationLoader.ApplyDefaultBodyAnimationForAllCharacters(ev);
            else if (animation is not null) await ChangeBodyAnimation(animation, [ev.GetCharacterControllerByCharacterId(asset.Id)!]);
        }
        catch (InvalidOperationException exception)
        {
            // The character is part of the event by now, with the animation of the one it was copied from.
            Log.Exception(exception);
        }

        if (ShouldUseSpawnFormation(ev)) formationChanger.Run(ev.CharacterSpawnPositionFormationId, ev);
        asset.SetActive(ev == TargetEvent);
        onSuccess?.Invoke(asset);
    }

    private static bool ShouldUseSpawnFormation(Event ev)
    {
        var spawnPosition = ev.CurrentCharacterSpawnPosition();
        return !spawnPosition.HasGroup() || !spawnPosition.AllowUsingSubSpawnPositions || ev.IsFormationApplied();
    }

    private async Task Dress(ICharacterAsset character, Event ev, OutfitFullInfo? outfit)
    {
        if (!await outfitChanger.Run(character, outfit)) return;

        ev.CharacterController.GetControllersByCharacterId(character.Id).SetOutfitForAllControllers(outfit);
    }

    private void EndOutfitChange()
    {
        if (--_runningOutfitChanges == 0) avatarHelper.UnloadAllUmaBundles();
    }

    /// <summary>All get the face, and only the first gets the voice, so that it is heard once.</summary>
    private void GiveTargetFaceToAll()
    {
        var source = TargetEvent?.GetTargetCharacterController();
        if (source is null) return;

        var (face, voice) = (source.GetFaceAnimation(), source.GetVoiceTrack());
        var faceVoices = Target.CharacterController
            .Select(controller => controller.GetCharacterControllerFaceVoiceController())
            .OfType<CharacterControllerFaceVoice>();
        foreach (var (index, faceVoice) in faceVoices.Index())
        {
            faceVoice.SetFaceAnimation(face);
            faceVoice.SetVoiceTrack(index == 0 ? voice : null);
        }

        if (face is not null) Show(face, new FaceAnimationLoadArgs());
        if (voice is not null) Show(voice, new VoiceTrackLoadArgs());

        void Show<TRecord, TArgs>(TRecord record, TArgs args) where TRecord : class, IEntity where TArgs : LoadAssetArgs<TRecord>, new() =>
            _ = changes.Run(record.GetModelType(), record.Id, change => change.Load(record, args), asset => asset.SetActive(true));
    }
}
