/*
 * Runs the selection mode of a grid page. The right header button switches the mode, the cells
 * report what is ticked, and the delete bar shows while anything is. SetSelectMode is the way both
 * into and out of the mode and empties the selection each time. The ids are kept here and not in
 * the cells, because cells are reused for other items; ShowState writes the state back to a cell
 * when it comes into view or gets another id.
 */
using UIManaging.Common.Args.Buttons;
using UIManaging.Common.PageHeader;
using UIManaging.Localization;
using UIManaging.PopupSystem;

namespace UIManaging.Common;

/// <param name="Title">Of the page.</param>
/// <param name="OnDeleteButtonClicked">Told the ids in the order of selecting, once the user has confirmed.</param>
/// <param name="OnCloseButtonClicked">The user leaves the page.</param>
public sealed record DeletableGridManagerArgs(string Title, Action<long[]>? OnDeleteButtonClicked, Action? OnCloseButtonClicked);

/// <summary>Lets the user select items of a grid and delete them. It finds the cells of its list by itself.</summary>
public sealed class DeletableGridManager : Component
{
    [Expected] private PageHeaderActionView _pageHeaderActionView = null!;
    [Expected] private RecyclingScroller _recyclingScroller = null!;
    [Expected] private SceneObject _deleteDialog = null!;
    [Expected] private Button _deleteButton = null!;
    [Expected] private Label _deleteButtonText = null!;

    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private DraftGridLocalization _localization = null!;

    /// <summary>
    /// In the order of selecting, and each id once, since OnSelectedStatusChanged removes before it
    /// adds.
    /// </summary>
    private readonly List<long> _selectedIds = [];
    private DeletableGridManagerArgs? _args;
    private bool _isSelectedModeActive;

    public event Action? SelectionModeOn;

    public void Init(DeletableGridManagerArgs args)
    {
        _args = args;
        _pageHeaderActionView.Init(new PageHeaderActionArgs(args.Title, new ButtonArgs("", Close), null));
        TurnOffSelectMode();
    }

    public void TurnOffSelectMode() => SetSelectMode(false);

    protected override void OnCreated()
    {
        _deleteButton.OnClick += AskBeforeDeletion;
        _recyclingScroller.CellViewVisibilityChanged += cell =>
        {
            if (cell.IsInView) TrackViewsIn(cell);
        };
    }

    private void TurnOnSelectMode()
    {
        SetSelectMode(true);
        // Raised here and not in SetSelectMode, so that Init and leaving the mode do not announce
        // it.
        SelectionModeOn?.Invoke();
    }

    private void SetSelectMode(bool isOn)
    {
        _isSelectedModeActive = isOn;
        _selectedIds.Clear();
        // While the mode is on, the way out is Cancel on the right, not the back button.
        _pageHeaderActionView.PageHeaderView.SetBackButtonInteractivity(!isOn);
        _pageHeaderActionView.InitializeRightButton(isOn
            ? new ButtonArgs(_localization.CancelButton, TurnOffSelectMode)
            : new ButtonArgs(_localization.SelectButton, TurnOnSelectMode));
        // A switch of mode brings no cell into view, so the cells already there are updated from
        // here.
        TrackViewsIn(_recyclingScroller);
        RefreshDeleteBar();
    }

    private void TrackViewsIn(Component holder)
    {
        foreach (var view in holder.GetComponentsInChildren<SelectableGridView>())
        {
            // Removing a handler that is not there does nothing, so this pair leaves one
            // subscription however often the same cell comes into view.
            view.OnSelectedStatusChangedEvent -= OnSelectedStatusChanged;
            view.OnSelectedStatusChangedEvent += OnSelectedStatusChanged;
            view.OnIdChangedEvent -= ShowState;
            view.OnIdChangedEvent += ShowState;
            ShowState(view);
        }
    }

    private void ShowState(SelectableGridView view)
    {
        view.SetToggle(_selectedIds.Contains(view.Id));
        view.SetSelectedModeActive(_isSelectedModeActive);
    }

    private void OnSelectedStatusChanged(long id, bool isSelected)
    {
        // Covers deselecting, and keeps an id that is reported as selected twice from being
        // counted twice.
        _selectedIds.Remove(id);
        if (isSelected) _selectedIds.Add(id);
        RefreshDeleteBar();
    }

    private void RefreshDeleteBar()
    {
        var count = _selectedIds.Count;
        // The plural starts at 2; the text for 0 is never seen, as the bar is hidden then.
        _deleteButtonText.Text =
            string.Format(count > 1 ? _localization.DeleteVideosPluralButtonFormat : _localization.DeleteVideosButtonFormat, count);
        _deleteDialog.SetActive(count > 0);
    }

    private void AskBeforeDeletion()
    {
        // A copy, so that the ids deleted are the ones the dialog has counted, and clearing the
        // selection afterwards does not empty the array that the callback holds.
        long[] ids = [.. _selectedIds];
        var title = ids.Length > 1
            ? string.Format(_localization.DeleteVideosPopupTitlePluralFormat, ids.Length)
            : _localization.DeleteVideosPopupTitle;
        _popupManagerHelper.ShowDialogPopup(
            title, _localization.DeleteVideosPopupDesc, _localization.DeleteVideosCancelButton, onNo: null,
            _localization.DeleteVideosConfirmButton, () => Delete(ids), yesRedText: true);
    }

    private void Delete(long[] ids)
    {
        _args?.OnDeleteButtonClicked?.Invoke(ids);
        TurnOffSelectMode();
    }

    private void Close()
    {
        TurnOffSelectMode();
        _args?.OnCloseButtonClicked?.Invoke();
    }
}

public sealed class DraftGridLocalization : LocalizedTexts
{
    public string SelectButton => Text();
    public string CancelButton => Text();
    public string DeleteVideosButtonFormat => Text();
    public string DeleteVideosPluralButtonFormat => Text();
    public string DeleteVideosPopupTitle => Text();
    public string DeleteVideosPopupTitlePluralFormat => Text();
    public string DeleteVideosPopupDesc => Text();
    public string DeleteVideosConfirmButton => Text();
    public string DeleteVideosCancelButton => Text();
}
