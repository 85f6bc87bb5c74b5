/*
 * Gives access to the characters of the target event and changes who they are, where they stand
 * and how they move. Spawning, replacing, destroying, swapping and formations go to cast, which
 * also holds the target and editing numbers. Body animations and spawn positions go to eventEditor
 * instead, and its callbacks refresh the scene before the matching event is raised here.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Who acts in the target event, and how they move and stand.
internal sealed partial class LevelManager
{
    public event Action? CharacterSpawnStarted;
    public event Action<ICharacterAsset>? CharacterSpawned;
    public event Action<CharacterFullInfo, CharacterFullInfo>? CharacterReplacementStarted;
    public event Action<ICharacterAsset>? CharacterReplaced;
    public event Action? CharacterDestroyed;
    public event Action? CharactersPositionsSwapped;
    public event Action? TargetCharacterSequenceNumberChanged;
    public event Action? EditingCharacterSequenceNumberChanged;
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

    /// <summary>
    /// Comes from the scene, whereas the target character comes from eventEditor. The two have
    /// separate numbers, so they may be different characters.
    /// </summary>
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
            // Runs once the editor calls back, not when the change is requested. The scene is
            // refreshed first, so that both the caller's callback and the listeners of
            // BodyAnimationChanged meet it up to date.
            scene.Refresh(DbModelType.BodyAnimation);
            callback?.Invoke();
            BodyAnimationChanged?.Invoke();
        });

    public void ChangeCharacterSpawnPosition(CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations) =>
        eventEditor.ChangeCharacterSpawnPosition(spawnPosition, allowChangingAnimations, otherChangedTypes =>
        {
            // The set location is refreshed in each case, along with whatever else the editor
            // reports as changed: a reported BodyAnimation gives SetLocation and BodyAnimation, an
            // empty report SetLocation alone.
            scene.Refresh([DbModelType.SetLocation, .. otherChangedTypes]);
            SpawnPositionChanged?.Invoke();
        });

    public void ApplyFormation(CharacterSpawnPositionFormation formation) => cast.ApplyFormation(formation);
}
