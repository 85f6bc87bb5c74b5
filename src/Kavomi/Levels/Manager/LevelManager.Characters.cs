using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Who acts in the target event, and how they move and stand.
internal sealed partial class LevelManager
{
    public event Action? CharacterSpawnStarted { add => cast.SpawnStarted += value; remove => cast.SpawnStarted -= value; }

    public event Action<ICharacterAsset>? CharacterSpawned { add => cast.Spawned += value; remove => cast.Spawned -= value; }

    public event Action<CharacterFullInfo, CharacterFullInfo>? CharacterReplacementStarted
    {
        add => cast.ReplacementStarted += value;
        remove => cast.ReplacementStarted -= value;
    }

    public event Action<ICharacterAsset>? CharacterReplaced { add => cast.Replaced += value; remove => cast.Replaced -= value; }

    public event Action? CharacterDestroyed { add => cast.Destroyed += value; remove => cast.Destroyed -= value; }

    public event Action? CharactersPositionsSwapped { add => cast.PositionsSwapped += value; remove => cast.PositionsSwapped -= value; }

    public event Action? TargetCharacterSequenceNumberChanged
    {
        add => cast.TargetNumberChanged += value;
        remove => cast.TargetNumberChanged -= value;
    }

    public event Action? EditingCharacterSequenceNumberChanged
    {
        add => cast.EditingNumberChanged += value;
        remove => cast.EditingNumberChanged -= value;
    }

    public event Action? BodyAnimationChanged;

    public event Action? SpawnPositionChanged;

    public int TargetCharacterSequenceNumber { get => cast.TargetNumber; set => cast.TargetNumber = value; }

    public int EditingCharacterSequenceNumber { get => cast.EditingNumber; set => cast.EditingNumber = value; }

    public bool UseSameBodyAnimation
    {
        get => eventEditor.UseSameBodyAnimation;
        set => eventEditor.UseSameBodyAnimation = value;
    }

    public bool IsReplacingCharacter => cast.IsReplacing;

    public CharacterController? TargetCharacterController => eventEditor.TargetCharacterController;

    public ICharacterAsset? TargetCharacterAsset => eventEditor.TargetCharacterAsset;

    public CharacterController? EditingCharacterController => scene.EditedActor;

    public ICharacterAsset? EditingTargetCharacterAsset => scene.EditedCharacter;

    public void SpawnCharacter(Chosen<CharacterFullInfo> character, Action<ICharacterAsset>? onSuccess) => cast.Spawn(character, onSuccess);

    public void ReplaceCharacter(
        CharacterFullInfo oldCharacter, Chosen<CharacterFullInfo> newCharacter, bool unloadOld, Action<ICharacterAsset>? onSuccess) =>
        cast.Replace(oldCharacter, newCharacter, unloadOld, onSuccess);

    public void DestroyCharacter(CharacterFullInfo target, Action? onSuccess = null) => cast.Destroy(target, onSuccess);

    public void SwapCharacters() => cast.SwapPositions();

    public void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback) =>
        eventEditor.ChangeBodyAnimation(bodyAnimation, () =>
        {
            scene.Refresh(DbModelType.BodyAnimation);
            callback?.Invoke();
            BodyAnimationChanged?.Invoke();
        });

    public void ChangeCharacterSpawnPosition(CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations) =>
        eventEditor.ChangeCharacterSpawnPosition(spawnPosition, allowChangingAnimations, otherChangedTypes =>
        {
            scene.Refresh([DbModelType.SetLocation, .. otherChangedTypes]);
            SpawnPositionChanged?.Invoke();
        });

    public void ApplyFormation(CharacterSpawnPositionFormation formation) => cast.ApplyFormation(formation);
}
