using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The characters of the target event, and what they wear.</summary>
public interface ILevelCharactersManager
{
    event Action CharacterSpawnStarted;
    event Action<ICharacterAsset> CharacterSpawned;

    /// <summary>With the old and the new character.</summary>
    event Action<CharacterFullInfo, CharacterFullInfo> CharacterReplacementStarted;
    event Action<ICharacterAsset> CharacterReplaced;
    event Action CharacterDestroyed;
    event Action TargetCharacterSequenceNumberChanged;
    event Action EditingCharacterSequenceNumberChanged;
    event Action CharactersOutfitsUpdatingBegan;
    event Action CharactersOutfitsUpdated;
    event Action<WardrobeFullInfo[]?> OnOutfitUpdated;
    event Action OnTrySavingEmptyOutfit;

    bool IsReplacingCharacter { get; }
    bool IsChangingOutfit { get; }
    bool IsChangingWardrobe { get; }

    /// <summary>The character that the camera follows; -1 for all of them.</summary>
    int TargetCharacterSequenceNumber { get; set; }

    /// <summary>The character that changes apply to; -1 for all of them.</summary>
    int EditingCharacterSequenceNumber { get; set; }

    bool AllowReducingCharactersQuality { get; set; }
    ICharacterAsset? TargetCharacterAsset { get; }
    ICharacterAsset? EditingTargetCharacterAsset { get; }
    CharacterController? TargetCharacterController { get; }
    CharacterController? EditingCharacterController { get; }

    Task LoadAndKeepEditingAnimations();
    void ReleaseEditingAnimations();

    /// <summary>
    /// Lines the characters up for dressing, until <see cref="StopCharacterEditingMode"/> puts everything back. They stay as they were when
    /// nobody waits for that any more.
    /// </summary>
    Task SetupCharactersForEditing(CancellationToken token = default);

    Task StopCharacterEditingMode();

    /// <summary>Puts an item on, or takes it off when it is worn.</summary>
    Task SwitchWardrobe(long characterId, WardrobeFullInfo wardrobeModel);

    Task EditCharacterColor(string colorName, Color32 newColor);
    void UndoLastCharacterOutfitChange();
    void RedoLastCharacterOutfitChange();
    void UndressCharacter();
    void ResetCharacterToInitialState();
    void ClearCharacterModificationHistory();
    void WarmupUmaBundlesForWardrobesModification();
    void UnloadUmaBundles();
    Task ChangeOutfit(Chosen<OutfitFullInfo> outfit);
    Task RemoveOutfit();

    /// <summary>False when there was nothing to save, or the server refused. Cancelled when the user has logged out meanwhile.</summary>
    Task<bool> SaveEditedOutfit(bool saveManual);

    void SwapCharacters();
}
