/*
 * Builds the pop-ups about outfits, resetting and leaving, and passes the user's answer on through
 * the actions that callers hand in. Outfit and reset choices go through ShowSheet, while yes-or-no
 * questions fill in a dialog configuration of their own. Keeping an automatic outfit and
 * DeleteOutfit go to the outfits manager from here, with ShowAlert for messages.
 */
using Modules.CharacterManagement;
using Ravura.Models.ClientServer.Assets;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The questions that the editor and the dress-up view ask alike.</summary>
public sealed class WardrobePrompts(
    PopupManager popupManager, PopupManagerHelper popupManagerHelper, OutfitsManager outfitsManager, UmaEditorPageLocalization texts)
{
    public void ShowOutfitOptions(OutfitShortInfo outfit, Action select, Action delete)
    {
        // An outfit that was not saved automatically can be deleted or chosen; an automatic one
        // can be chosen or kept, with no delete option. In the first sheet, index 0 marks the
        // delete entry as both main and warning, so the indexes must follow any reordering.
        if (outfit.SaveMethod != SaveOutfitMethod.Automatic)
        {
            ShowSheet(
                texts.OutfitOptionsHeader,
                [0],
                [0],
                new(texts.DeleteOutfitOption, delete),
                new(texts.ChangeToThisOutfitOption, select));
            return;
        }

        ShowSheet(
            texts.OutfitOptionsHeader,
            [],
            [],
            new(texts.ChangeToThisLookOption, select),
            new(texts.AddToFavouriteOutfitOption, Keep));

        async void Keep() => await outfitsManager.SaveAutosavedAsManual(outfit, ShowAlert);
    }

    public void ShowResetOptions(Action startOver, Action backToLastSaved)
    {
        // The first entry only opens a second question, and startOver runs from its yes button;
        // going back to the last saved look is not confirmed again.
        ShowSheet(
            texts.ResetPopupTitle,
            [0],
            [],
            new(texts.ResetPopupDesignNewLookOption, AskToStartOver),
            new(texts.ResetPopupGoBackToLastSavedOption, backToLastSaved));

        void AskToStartOver() => popupManager.ShowPopup(new DialogPopupConfiguration
        {
            PopupType = PopupType.Dialog,
            Title = texts.ResetPopupDesignNewLookOption,
            Description = texts.StartOverPopupDesc,
            YesButtonText = texts.StartOverPopupOkButton,
            NoButtonText = texts.StartOverPopupCancelButton,
            OnYes = startOver,
        });
    }

    public void AskToExit(Action exit) => popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDarkV2,
        Title = texts.ExitPopupTitle,
        Description = texts.ExitPopupUnsavedChangesDesc,
        YesButtonText = texts.ExitPopupExitButton,
        NoButtonText = texts.ExitPopupCancelButton,
        OnYes = exit,
    });

    /// <summary>An outfit that the level being made uses stays, and the user is told why.</summary>
    public async void DeleteOutfit(OutfitShortInfo outfit, HashSet<long?>? outfitsUsedInLevel)
    {
        // A null set counts as no outfit in use. Deletion is awaited, and only a result with
        // IsError set brings the alert, so a null result passes silently.
        if (outfitsUsedInLevel?.Contains(outfit.Id) == true) ShowAlert(texts.CannotDeleteCharacterUsedInRecordingSnackbarDesc);
        else if (await outfitsManager.DeleteOutfit(outfit) is { IsError: true }) ShowAlert(texts.OutfitNotDeleted);
    }

    public void ShowAlert(string message) => popupManagerHelper.ShowAlertPopup(message);

    private void ShowSheet(
        string description, int[] mainVariants, int[] warningVariants, params KeyValuePair<string, Action?>[] variants) =>
        popupManager.ShowPopup(new ActionSheetPopupConfiguration
        {
            PopupType = PopupType.ActionSheetDark,
            Description = description,
            Variants = [.. variants],
            MainVariantIndexes = mainVariants,
            WarningVariantIndexes = warningVariants,
        });
}
