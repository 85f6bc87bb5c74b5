/*
 * Hands changes of clothes and colours, their undo history and the saving of outfits to outfits.
 * The state comes from two places: eventEditor knows whether an outfit is changing, outfits
 * whether a single wardrobe item is.
 */
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

// What the edited character wears.
internal sealed partial class LevelManager
{
    /// <summary>
    /// Raised from eventEditor, while CharactersOutfitsUpdated is raised from outfits, so the start
    /// and the end of an update are reported by different classes.
    /// </summary>
    public event Action? CharactersOutfitsUpdatingBegan;
    public event Action? CharactersOutfitsUpdated;
    /// <summary>
    /// The array may be null, so a listener has to check it before reading the items.
    /// </summary>
    public event Action<WardrobeFullInfo[]?>? OnOutfitUpdated;
    public event Action? OnTrySavingEmptyOutfit;

    public bool IsChangingOutfit => eventEditor.IsChangingOutfit;

    public bool IsChangingWardrobe => outfits.IsChangingWardrobe;

    /// <summary>
    /// Kept in avatarHelper and not here, so whatever else uses that helper sees the same value.
    /// </summary>
    public bool AllowReducingCharactersQuality
    {
        get => avatarHelper.ReduceTexturesQuality;
        set => avatarHelper.ReduceTexturesQuality = value;
    }

    public Task ChangeOutfit(Chosen<OutfitFullInfo> outfit) => outfits.ChangeOutfit(outfit);

    public Task RemoveOutfit() => outfits.RemoveOutfit();

    public Task SwitchWardrobe(long characterId, WardrobeFullInfo wardrobeModel) => outfits.SwitchWardrobe(characterId, wardrobeModel);

    public Task EditCharacterColor(string colorName, Color32 newColor) => outfits.EditColor(colorName, newColor);

    public void UndressCharacter() => outfits.Undress();

    public void ResetCharacterToInitialState() => outfits.Reset();

    public void UndoLastCharacterOutfitChange() => outfits.Undo();

    public void RedoLastCharacterOutfitChange() => outfits.Redo();

    public void ClearCharacterModificationHistory() => outfits.ClearHistory();

    public Task<bool> SaveEditedOutfit(bool saveManual) => outfits.Save(saveManual);

    public void WarmupUmaBundlesForWardrobesModification() => outfits.WarmupUmaBundles();

    public void UnloadUmaBundles() => outfits.UnloadUmaBundles();
}
