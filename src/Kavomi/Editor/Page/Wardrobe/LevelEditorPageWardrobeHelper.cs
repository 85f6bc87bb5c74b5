/*
 * Runs the user's stay in the wardrobe from opening to return. ShowWardrobe opens a panel, turns
 * input off and loads settings and characters behind a spinner; if the view does not come up,
 * ReturnToScene undoes this. Leaving and saving as favourite go through WhenPaid, which lets one
 * such action run at a time and settles the cart first unless the step is guided. Saves are queued
 * in _saving. IsOpen is asked again after waits, because the component or its panel can be gone by
 * then.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.InputHandling;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.WardrobeManaging;
using Navigation.Args;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor.Selection;
using UIManaging.Pages.UmaEditorPage.Ui;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Opens the dress-up view for a new outfit, and lets the user go when all of it is paid for and saved.</summary>
public sealed class LevelEditorPageWardrobeHelper : Component
{
    [Expected] private ShoppingCartHelper _shoppingCartHelper = null!;
    [Expected] private LevelEditorAssetSelectionManager _assetSelection = null!;

    [Inject] private UmaLevelEditor _dressUpView = null!;
    [Inject] private UmaLevelEditorPanelModel _panelModel = null!;
    [Inject] private LevelEditorPageModel _pageModel = null!;
    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private IMetadataProvider _metadata = null!;
    [Inject] private IEditorSettingsProvider _settingsProvider = null!;
    [Inject] private IWardrobeStore _wardrobeStore = null!;
    [Inject] private IInputManager _inputManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private LevelEditorWardrobeLocalization _localization = null!;

    /// <summary>Under way until the user no longer waits for it.</summary>
    private readonly LatestAttempt _opening = new();

    /// <summary>
    /// The newest save, finished or not; the next one waits for it.
    /// </summary>
    private Task _saving = Task.CompletedTask;
    private bool _isBusy;

    private bool IsOpen => !IsDestroyed && _pageModel.GetStateUnder(this) is not null;

    private bool CanLeave => !_isBusy && !_levelManager.IsChangingWardrobe && !_wardrobeStore.IsProcessingPurchase;

    public async void ShowWardrobe(long categoryId, long? subcategoryId)
    {
        _assetSelection.Dismiss();
        _pageModel.OpenPanel(this, LevelEditorState.Wardrobe);
        _inputManager.Enable(false);
        try
        {
            await BehindSpinner(() => Open(categoryId, subcategoryId));
        }
        finally
        {
            // The view can be missing after a failure, an exception or a cancel. If the attempt
            // still counts as under way, the user did not cancel it himself, and only then is he
            // told.
            if (IsOpen && !_panelModel.IsPanelOpened)
            {
                if (_opening.IsUnderWay) _snackBarHelper.ShowFailSnackBar(_localization.OpeningFailed);
                await BehindSpinner(ReturnToScene);
            }
        }
    }

    /// <summary>Saves nothing.</summary>
    public void CleanUp()
    {
        // Each step asks the view first, since ReturnToScene also comes here when opening ended
        // before Initialize or Show.
        if (_dressUpView.IsDestroyed) return;

        if (_panelModel.IsPanelOpened) _dressUpView.Hide();
        if (_dressUpView.IsInitialized) _dressUpView.CleanUp();
    }

    private async Task Open(long categoryId, long? subcategoryId)
    {
        var opening = _opening.Begin();
        _pageModel.ShowLoadingOverlay("", onLeft: _opening.Cancel);
        if (await _settingsProvider.GetDefaultEditorSettings(opening) is not { } settings || !IsOpen) return;

        await _levelManager.SetupCharactersForEditing(opening);
        // The user can cancel, or the panel can close, while the characters are prepared. The view
        // must then stay shut, and ShowWardrobe goes back to the scene if the panel is still
        // there.
        if (!IsOpen || opening.IsCancellationRequested) return;

        _dressUpView.Initialize(CreateArgs(settings.CharacterEditorSettings));
        _dressUpView.Show(categoryId, subcategoryId);
    }

    private UmaEditorArgs CreateArgs(CharacterEditorSettings? settings)
    {
        var startPack = _metadata.MetadataStartPack!;
        var genderId = _levelManager.EditingCharacterController!.Character.GenderId;
        // Collected from every event of the level, not just the target event, so an outfit worn in
        // another one counts as used.
        var actors = _levelManager.GetRequiredLevel().Event.SelectMany(ev => ev.CharacterController);
        return new UmaEditorArgs
        {
            BackButtonAction = Leave,
            ConfirmAction = _ => Leave(),
            ClickedOutside = Leave,
            SaveOutfitAsFavouriteAction = SaveOutfitAsFavourite,
            CharacterEditorSettings = settings,
            OutfitsUsedInLevel = [.. actors.Select(actor => actor.OutfitId)],
            ConfirmActionType = CharacterEditorConfirmActionType.SaveOutfitAsAutomatic,
            CategoryTypeId = startPack.WardrobeCategoryTypes.Last().Id,
            Gender = startPack.GetGenderById(genderId),
        };
    }

    /// <summary>The guided dressing step has its own cart and saves at its end.</summary>
    private void Leave()
    {
        var isGuided = _pageModel.GetStateUnder(this) == LevelEditorState.Dressing;
        WhenPaid(mayOwe: isGuided, async () =>
        {
            if (isGuided) await _dressUpView.UpdateOutfitThumbnail();
            else await UnlessLeft(SaveOutfit(asFavourite: false));
            if (IsOpen) await ReturnToScene();
        });
    }

    private void SaveOutfitAsFavourite() => WhenPaid(mayOwe: false, () => UnlessLeft(SaveOutfit(asFavourite: true)));

    private async void WhenPaid(bool mayOwe, Func<Task> work)
    {
        // Checked and marked before the first await, so a second tap finds _isBusy set and does
        // nothing. If the cart is closed with something unpaid, the work does not run and the user
        // stays in the wardrobe.
        if (!CanLeave) return;

        _isBusy = true;
        try
        {
            if (mayOwe || await _shoppingCartHelper.TryPurchaseAllAsync()) await BehindSpinner(work);
        }
        finally
        {
            _isBusy = false;
        }
    }

    /// <summary>Who doesn't want to wait for a slow line goes on in the outfit. It is saved all the same.</summary>
    private async Task UnlessLeft(Task saving)
    {
        var leaving = new TaskCompletionSource();
        _pageModel.ShowLoadingOverlay("", onLeft: () => leaving.TrySetResult());
        // The inner await gives whichever task ended first, and the outer one rethrows its
        // exception. If the save fails first, the caller's next step is skipped; if the user
        // leaves first, the save goes on by itself.
        await await Task.WhenAny(saving, leaving.Task);
        if (!saving.IsCompleted) _pageModel.ShowLoadingOverlay("", onLeft: null); // until the scene is back
    }

    /// <summary>One after the other: what the last one still stores would be stored twice.</summary>
    private Task SaveOutfit(bool asFavourite) => _saving = SaveOutfitAfter(_saving, asFavourite);

    private async Task SaveOutfitAfter(Task last, bool asFavourite)
    {
        // A failed earlier save must not stop this one. The panel may have closed during the wait,
        // and then there is nothing left to save from.
        await last.WaitWithoutThrowing(CancellationToken.None);
        if (!IsOpen) return;

        _pageModel.OnOutfitSaveStarted();
        _dressUpView.IsSavingOutfit = true;
        try
        {
            await _dressUpView.UpdateOutfitThumbnail();
            var actor = _levelManager.EditingCharacterController!;
            // Decides whether a failed save is worth telling. With no unsaved outfit and
            // asFavourite false it is false, so a save that returns false stays silent; an
            // automatic outfit that is to become a favourite makes it true.
            var needsSaving = actor.UnsavedOutfitEnabled || asFavourite && actor.Outfit is { SaveMethod: SaveOutfitMethod.Automatic };
            // A manual outfit with Id 7, say, is a favourite already, so SaveEditedOutfit is
            // skipped and success is reported at once.
            var isFavouriteAlready = asFavourite && actor.Outfit is { Id: > 0, SaveMethod: SaveOutfitMethod.Manual };
            var isSaved = isFavouriteAlready || await _levelManager.SaveEditedOutfit(asFavourite);

            // Also to a user who has not waited in the wardrobe.
            if (isSaved && asFavourite) _snackBarHelper.ShowSuccessDarkSnackBar(_localization.FavouriteSaved);
            if (needsSaving && !isSaved) _snackBarHelper.ShowFailSnackBar(_localization.SavingFailed);
            if (!IsOpen) return;

            if (isSaved) _dressUpView.OnOutfitAdded(actor.Outfit!);
            _dressUpView.UpdateSelected();
        }
        catch (OperationCanceledException exception)
        {
            Log.Info(exception.Message);
        }
        finally
        {
            _dressUpView.IsSavingOutfit = false;
            _pageModel.OnOutfitSaved();
        }
    }

    private async Task ReturnToScene()
    {
        CleanUp();
        try
        {
            await _levelManager.StopCharacterEditingMode();
        }
        finally
        {
            // IsOpen has to be read before ClosePanel gives the panel up; input comes back only if
            // the wardrobe was still there. The finally block lets the panel close even when
            // stopping the editing mode throws.
            _inputManager.Enable(IsOpen);
            _pageModel.EnableOutfitChange();
            _pageModel.ClosePanel(this);
        }
    }

    private async Task BehindSpinner(Func<Task> work)
    {
        _pageModel.ShowLoadingOverlay("", onLeft: null); // what goes over the network has a way out of its own
        try
        {
            await work();
        }
        finally
        {
            if (!IsDestroyed) _pageModel.HideLoadingOverlay();
        }
    }
}
