using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Who acts in the target event, who is in focus, and how they move and stand.
internal sealed partial class LevelManager
{
    /// <summary>Set while a character is being replaced.</summary>
    private Action? _undoReplacement;

    public event Action? CharacterSpawnStarted;
    public event Action<ICharacterAsset>? CharacterSpawned;
    public event Action<CharacterFullInfo, CharacterFullInfo>? CharacterReplacementStarted;
    public event Action<ICharacterAsset>? CharacterReplaced;
    public event Action? CharacterDestroyed;
    public event Action? CharactersPositionsSwapped;
    public event Action? TargetCharacterSequenceNumberChanged;
    public event Action? EditingCharacterSequenceNumberChanged;
    public event Action? BodyAnimationChanged;

    public int TargetCharacterSequenceNumber
    {
        get => eventEditor.TargetCharacterSequenceNumber;
        set
        {
            if (value == TargetCharacterSequenceNumber) return;

            eventEditor.TargetCharacterSequenceNumber = value;
            eventEditor.EditingCharacterSequenceNumber = value;
            ApplyGroupFocusSettings();
            SetupCameraOnDefaultPosition();
            TargetCharacterSequenceNumberChanged?.Invoke();
        }
    }

    public int EditingCharacterSequenceNumber
    {
        get => eventEditor.EditingCharacterSequenceNumber;
        set
        {
            eventEditor.EditingCharacterSequenceNumber = value;
            EditingCharacterSequenceNumberChanged?.Invoke();
        }
    }

    public bool UseSameBodyAnimation
    {
        get => eventEditor.UseSameBodyAnimation;
        set => eventEditor.UseSameBodyAnimation = value;
    }

    public bool IsReplacingCharacter => _undoReplacement is not null;

    public CharacterController? TargetCharacterController => HasTargetEvent ? eventEditor.TargetCharacterController : null;

    public ICharacterAsset? TargetCharacterAsset => HasTargetEvent ? eventEditor.TargetCharacterAsset : null;

    public CharacterController? EditingCharacterController =>
        eventEditor.TargetEvent?.GetCharacterController(EditingCharacterSequenceNumber);

    public ICharacterAsset? EditingTargetCharacterAsset =>
        EditingCharacterController is { } actor ? FindLoaded<ICharacterAsset>(actor.CharacterId) : null;

    public void SpawnCharacter(CharacterFullInfo character, Action<ICharacterAsset>? onSuccess)
    {
        CharacterSpawnStarted?.Invoke();
        eventEditor.SpawnCharacter(character, asset =>
        {
            if (TargetEvent.CharacterController.Count > 1)
            {
                TargetCharacterSequenceNumber = GROUP_FOCUS;
                EditingCharacterSequenceNumber = GROUP_FOCUS;
            }

            RefreshAssetsOnScene(DbModelType.Character);
            UpdateFaceManagerSettings();
            onSuccess?.Invoke(asset);
            CharacterSpawned?.Invoke(asset);
        });
    }

    public void ReplaceCharacter(
        CharacterFullInfo oldCharacter, CharacterFullInfo newCharacter, bool unloadOld, Action<ICharacterAsset>? onSuccess)
    {
        var actor = TargetEvent.GetCharacterControllerByCharacterId(oldCharacter.Id)
            ?? throw new ArgumentException($"Character {oldCharacter.Id} is not in the event", nameof(oldCharacter));
        var outfit = actor.Outfit;
        _undoReplacement ??= () => actor.SetOutfit(outfit);
        CharacterReplacementStarted?.Invoke(oldCharacter, newCharacter);
        actor.SetOutfit(null);
        eventEditor.ReplaceCharacter(oldCharacter, newCharacter, unloadOld, asset =>
        {
            _undoReplacement = null;
            onSuccess?.Invoke(asset);
            CharacterReplaced?.Invoke(asset);
            RefreshFaceTrackingTarget();
        });
    }

    public void DestroyCharacter(CharacterFullInfo target, Action? onSuccess = null) => eventEditor.DestroyCharacter(target, () =>
    {
        TargetEvent.UpdateCharacterSequenceNumbers();
        eventEditor.LastNonGroupTargetCharacterSequenceNumber = TargetEvent.TargetCharacterSequenceNumber;
        RefreshAssetsOnScene(DbModelType.Character, DbModelType.BodyAnimation);
        onSuccess?.Invoke();
        UpdateFaceManagerSettings();
        CharacterDestroyed?.Invoke();
    });

    /// <summary>Each character moves on to the place of the next one.</summary>
    public void SwapCharacters()
    {
        var actors = TargetEvent.GetOrderedCharacterControllers();
        var places = Array.ConvertAll(actors, actor => (actor.ControllerSequenceNumber, actor.CharacterSpawnPositionId));
        for (var i = 0; i < actors.Length; i++)
            (actors[i].ControllerSequenceNumber, actors[i].CharacterSpawnPositionId) = places[(i + 1) % places.Length];
        TargetEvent.CharacterController = [.. TargetEvent.GetOrderedCharacterControllers()];

        eventEditor.RefreshCharactersOnSpawnPosition();
        cameraFocusManager.UpdateCameraFocus(TargetEvent, recenter: false);
        UpdateFaceManagerSettings();
        amplitudeManager.LogEvent("characters_swapped_position");
        CharactersPositionsSwapped?.Invoke();
    }

    public void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback) =>
        eventEditor.ChangeBodyAnimation(bodyAnimation, () =>
        {
            RefreshAssetsOnScene(DbModelType.BodyAnimation);
            callback?.Invoke();
            BodyAnimationChanged?.Invoke();
        });

    public void ApplyFormation(CharacterSpawnPositionFormation formation)
    {
        eventEditor.ApplyCharacterSpawnFormation(formation);
        var properties = new Dictionary<string, object> { ["Formation ID"] = formation.Id };
        amplitudeManager.LogEventWithEventProperties("characters_formation_changed", properties);
    }

    private void ApplyGroupFocusSettings()
    {
        var isGroupFocus = TargetEvent.IsGroupFocus();
        UseSameBodyAnimation = isGroupFocus;
        UseSameFaceFx = isGroupFocus;
    }

    /// <summary>The old character is still in the scene, in the outfit that the replacement took off its record.</summary>
    private void UndoFailedReplacement()
    {
        _undoReplacement?.Invoke();
        _undoReplacement = null;
    }
}
