/*
 * Holds the texts that the character editor shows: popups, snackbars, buttons, loading titles and
 * the welcome gift. Each property calls Text() on every read and keeps no string itself, so a
 * caller gets what the lookup returns at that moment. The panel, for one, reads ItemFailed only
 * when a change has had no effect.
 */
namespace UIManaging.Localization;

/// <summary>
/// Covers the editor page itself. The two failure texts for saving and purchasing stand beside
/// ItemFailed, which the panel uses for both single items and outfits.
/// </summary>
public sealed class UmaEditorPageLocalization : LocalizedTexts
{
    public string ResetPopupTitle => Text();
    public string ResetPopupDesignNewLookOption => Text();
    public string ResetPopupGoBackToLastSavedOption => Text();
    public string StartOverPopupOkButton => Text();
    public string StartOverPopupCancelButton => Text();
    public string StartOverPopupDesc => Text();
    public string AssetPurchasedSnackbarTitle => Text();
    public string AssetPurchasedSnackbarDesc => Text();
    public string OutfitOptionsHeader => Text();
    public string DeleteOutfitOption => Text();
    public string OutfitNotDeleted => Text();
    public string ChangeToThisOutfitOption => Text();
    public string ChangeToThisLookOption => Text();
    public string AddToFavouriteOutfitOption => Text();
    public string ExitPopupTitle => Text();
    public string ExitPopupUnsavedChangesDesc => Text();
    public string ExitPopupCancelButton => Text();
    public string ExitPopupExitButton => Text();
    public string SavingCharacterLoadingTitle => Text();
    public string UpdatingCharacterLoadingTitle => Text();
    public string CannotDeleteCharacterUsedInRecordingSnackbarDesc => Text();
    public string SaveOutfitButton => Text();
    public string SaveButton => Text();
    public string SaveOutfitBuyButton => Text();
    public string SaveOutfitNotEnoughFundsButton => Text();
    public string SaveFailed => Text();
    public string PurchaseFailed => Text();
    public string ItemFailed => Text();
}

public sealed class CharacterEditorLocalization : LocalizedTexts
{
    /// <summary>
    /// A format by its name, unlike the plain texts above, so check its placeholders when the
    /// wording changes.
    /// </summary>
    public string WelcomeGiftOverlayDescriptionFormat => Text();
}

/// <summary>The names of the sliders.</summary>
public sealed class UmaEditorCharacterParametersLocalization : LocalizationMapping;
