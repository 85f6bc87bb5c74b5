/*
 * Shows the drafts and lets the user go on with one or delete some. Each display creates a new
 * DraftsLoader, starts it with the drafts that the opener passed and hooks up the grid and
 * buttons; hiding unhooks them. A single pick lives in SelectedItem, which drives the marks of the
 * cells and the action panel, while several picks live in the DeletableGridManager, whose mode
 * clears the single one when it starts. Both ways of deleting end in Delete.
 */
using Common.RavuraAdapter;
using Models;
using Navigation.Args;
using Navigation.Core;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.PublishPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.DraftsPage;

public sealed class DraftsPageArgs(BaseLevelItemArgs[] levelsArgs) : PageArgs
{
    public override PageId TargetPage => PageId.DraftsPage;

    /// <summary>What the opener has loaded. The page empties it, since it is out of date when the user comes back.</summary>
    public BaseLevelItemArgs[] LevelsArgs { get; set; } = levelsArgs;
}

/// <summary>The user's unpublished levels: one is picked to go on with it, or several to delete them.</summary>
public sealed class DraftsPage : GenericPage<DraftsPageArgs>
{
    [Expected] private DeletableGridManager _deletableGridManager = null!;
    [Expected] private VideoGrid _grid = null!;
    [Expected] private SceneObject _actionPanel = null!;
    [Expected] private LevelEditButton _editButton = null!;
    [Expected] private Button _deleteButton = null!;

    [Inject] private ILevelService _levelService = null!;
    [Inject] private DraftsSource _source = null!;
    [Inject] private DraftChoices _choices = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private DraftsPageLocalization _loc = null!;

    private DraftsLoader _drafts = null!;

    public override PageId Id => PageId.DraftsPage;

    public BaseLevelItemArgs? SelectedItem { get; private set; }

    protected override void OnDisplayStart(DraftsPageArgs args)
    {
        // A tap on the draft that is already selected deselects it.
        _drafts = new DraftsLoader(_source, item => Select(item == SelectedItem ? null : item));
        // The levels are wrapped anew by the loader, so that taps on them reach this page's
        // handler and not the one the opener's items carry.
        _drafts.Add(args.LevelsArgs.Select(item => item.Level!));
        args.LevelsArgs = [];
        base.OnDisplayStart(args);
        _deletableGridManager.Init(new DeletableGridManagerArgs(_loc.PageHeader, Delete, Manager.MoveBack));
        _grid.Initialize(_drafts);
        _deletableGridManager.SelectionModeOn += ClearSelection;
        _deleteButton.OnClick += AskBeforeDeletion;
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        // Undoes what OnDisplayStart subscribed; otherwise a second display would ask twice before
        // deleting.
        _deletableGridManager.SelectionModeOn -= ClearSelection;
        _deleteButton.OnClick -= AskBeforeDeletion;
        ClearSelection();
        base.OnHidingBegin(onComplete);
    }

    private void ClearSelection() => Select(null);

    private void Select(BaseLevelItemArgs? item)
    {
        // Set before the cells are walked: the loop reaches those that exist now, and a cell
        // initialized later reads this property by itself.
        SelectedItem = item;
        foreach (var cell in _grid.GetComponentsInChildren<DraftItem>()) cell.SetSelected(item is not null && cell.ContextData == item);
        _actionPanel.SetActive(item is not null);
        if (item is not null) _editButton.Setup(item.Level!.Id);
    }

    private void AskBeforeDeletion()
    {
        // The level is held by the dialog's callback, so confirming deletes the draft that was
        // asked about, whatever is selected by then.
        if (SelectedItem?.Level is not { } level) return;

        _popupManagerHelper.ShowDialogPopup(
            _loc.DeletePopupTitle, _loc.DeletePopupDesc, _loc.DeletePopupNegative, onNo: null,
            _loc.DeletePopupPositive, () => Delete([level.Id]), yesRedText: true);
    }

    /// <summary>
    /// Sends one request for each id and goes on with those that succeeded, so a failure of one
    /// draft leaves the others deleted.
    /// </summary>
    private async void Delete(long[] levelIds)
    {
        var results = await _popupManager.ShowLoadingWhile(
            _loc.DeletingDraftsMessage, _ => Task.WhenAll(levelIds.Select(id => _levelService.DeleteLevelAsync(id))), onTop: true);
        // Task.WhenAll gives its results in the order of its tasks, so both share an index: for
        // ids 5, 8 and 9 with a failure in the middle, 5 and 9 remain.
        long[] deleted = [.. levelIds.Where((_, index) => results[index].IsSuccess)];
        foreach (var id in deleted) _choices.Forget(id);
        TellOutcome(results, deleted.Length);
        // What follows touches the page, which may be gone after the wait; forgetting the choices
        // and telling the outcome are due either way.
        if (IsDestroyed) return;

        // Clears the pick as well, or the action panel would go on offering a draft that no longer
        // exists.
        if (SelectedItem?.Level is { } selected && deleted.Contains(selected.Id)) ClearSelection();
        _drafts.Remove(deleted);
    }

    /// <summary>Also to a user who has not waited on the page.</summary>
    private void TellOutcome(Result[] results, int deleted)
    {
        // One failure decides the message even if other drafts were deleted, and the first one
        // found is logged. Results that are neither errors nor successes bring no message of their
        // own.
        if (Array.Find(results, result => result.IsError) is { } failure)
        {
            Log.Error($"Not all drafts were deleted: {failure.ErrorMessage}");
            _snackBarHelper.ShowFailSnackBar(_loc.DeletionFailedMessage);
        }
        else if (deleted > 0)
        {
            _snackBarHelper.ShowInformationSnackBar(
                deleted > 1 ? _loc.DraftsDeletedMessage : _loc.DraftDeletedMessage, SnackBarHelper.BRIEF_TIME);
        }
    }
}

public sealed class DraftsPageLocalization : LocalizedTexts
{
    public string PageHeader => Text();
    public string DeletingDraftsMessage => Text();
    public string DraftDeletedMessage => Text();
    public string DraftsDeletedMessage => Text();
    public string DeletionFailedMessage => Text();
    public string DeletePopupTitle => Text();
    public string DeletePopupDesc => Text();
    public string DeletePopupPositive => Text();
    public string DeletePopupNegative => Text();
}
