/*
 * Shows the destinations as a scrolling list and the chosen ones as a strip. The list answers the
 * scroller's questions about number, height and content of cells from the model's Items, and
 * reloads when DataChanged is raised. A tap on a destination changes its model, not the view.
 * Because list and strip hold the same models, a selection changed in one also holds for the
 * other.
 */
using Extensions;
using UIManaging.Common;
using UIManaging.Common.SelectionPanel;
using UIManaging.Localization;
using UIManaging.Pages.Chats;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.SharingPage;

/// <summary>The destinations with their headings.</summary>
public sealed class ShareSelectionList : BaseContextDataView<ShareSelectionListModel>, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;
    [Expected] private CellView _categoryItem = null!;
    [Expected] private CellView _destinationItem = null!;
    [Expected] private CellView _emptyResultsItem = null!;
    [Expected] private CellView _nextPageButton = null!;

    /// <summary>
    /// Without a model the list is empty, so the scroller may ask before initialization or after
    /// cleanup.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.Items.Count ?? 0;

    /// <summary>
    /// Measured on the same template that GetCellView uses, so the space reserved fits the cell.
    /// </summary>
    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => TemplateOf(ContextData!.Items[dataIndex]).Rect.Height;

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var row = ContextData!.Items[dataIndex];
        // The scroller may hand back a cell that showed another row, so its content is set each
        // time.
        var cell = scroller.GetCellView(TemplateOf(row));
        // The row for empty results has no case, because its template needs no data.
        switch (row)
        {
            case ShareSelectionItemModel destination:
                cell.GetComponent<ShareSelectionItem>()!.Initialize(destination);
                break;
            case ShareSelectionCategoryModel category:
                cell.GetComponentInChildren<Label>(true)!.Text = category.Title;
                break;
            case ShareSelectionNextPageButtonModel nextPage:
                cell.GetComponent<ShareSelectionLoadNextPageButton>()!.Initialize(nextPage);
                break;
        }

        return cell;
    }

    protected override void OnInitialized()
    {
        // The presenter loads the first page after this, so the first rows arrive through
        // DataChanged.
        ContextData!.DataChanged += ReloadData;
        _scroller.Source = this;
        _scroller.ReloadData();
    }

    protected override void BeforeCleanup()
    {
        // Taken off while ContextData is still the old model; otherwise that model would go on
        // reloading this list.
        ContextData?.DataChanged -= ReloadData;
        if (_scroller != null) _scroller.Source = null;
    }

    /// <summary>Keeps the scroll position.</summary>
    private void ReloadData() => _scroller.ReloadFrom(0);

    /// <summary>
    /// A new kind of row needs an arm here, or it falls through to the empty-results template, and
    /// a case in GetCellView if it carries data.
    /// </summary>
    private CellView TemplateOf(IShareSelectionItemModel row) => row switch
    {
        ShareSelectionItemModel => _destinationItem,
        ShareSelectionCategoryModel => _categoryItem,
        ShareSelectionNextPageButtonModel => _nextPageButton,
        _ => _emptyResultsItem,
    };
}

public sealed class ShareSelectionLoadNextPageButton : BaseContextDataButton<ShareSelectionNextPageButtonModel>
{
    /// <summary>
    /// The button looks the same for each section, so there is nothing to fill in.
    /// </summary>
    protected override void OnInitialized() { }

    /// <summary>
    /// Adds the next page to the section this row belongs to and rebuilds the list.
    /// </summary>
    protected override void OnUIInteracted() => ContextData?.Click();
}

/// <summary>A chat or friend in the list. A locked one says why when it is tapped.</summary>
public sealed class ShareSelectionItem : BaseContextDataButton<ShareSelectionItemModel>
{
    private const float LOCKED_ALPHA = 0.5f;

    [Expected] private ShareDestinationPortrait _portrait = null!;
    [Expected] private Label _nameText = null!;
    [Expected] private Label _lastMessage = null!;
    [Expected] private SelectionCheckmarkView _selectionCheckmarkView = null!;
    [Expected] private CanvasGroup _canvasGroup = null!;

    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private ProfileLocalization _profileLocalization = null!;
    [Inject] private ChatNoticeLocalization _notices = null!;

    protected override void OnInitialized()
    {
        var item = ContextData!;
        _nameText.Text = item.Title;
        // A friend has no last message, and a chat may have none; the label is then hidden instead
        // of leaving an empty line.
        _lastMessage.Text = (item as ShareSelectionChatsItemModel)?.ChatShortInfo.GetLastMessage(_notices) ?? "";
        _lastMessage.SceneObject.SetActive(_lastMessage.Text != "");
        _canvasGroup.Alpha = item.IsLocked ? LOCKED_ALPHA : 1;
        _portrait.Initialize(item);
        _selectionCheckmarkView.Initialize(item);
        // The model outlives the cell, as the selection keeps it across pages and searches.
        // BeforeCleanup must therefore remove this handler, or a reused cell would also answer for
        // its former destination.
        item.SelectionChangeLocked += OnLockedClicked;
    }

    protected override void BeforeCleanup() => ContextData?.SelectionChangeLocked -= OnLockedClicked;

    /// <summary>
    /// Flips the model and leaves the drawing to the checkmark view, which was given the same
    /// model.
    /// </summary>
    protected override void OnUIInteracted() => ContextData!.IsSelected = !ContextData.IsSelected;

    private void OnLockedClicked()
    {
        // An item can be locked for two reasons. The friend's own lock is tested first and brings
        // a snack bar, even if the sender is locked too; what remains, including each locked chat,
        // is due to the sender and opens the popup.
        if (ContextData is ShareSelectionFriendsItemModel friend && friend.Profile.IsChatLocked())
            _snackBarHelper.ShowMessagesLockedSnackBar(_profileLocalization.MessagesLockedSnackBar);
        else
            _popupManagerHelper.ShowDirectMessagesLockedPopup();
    }
}

/// <summary>The strip of chosen destinations.</summary>
public sealed class ShareSelectionPanel : SelectionPanelView<ShareSelectionPanelModel, ShareSelectionItemModel>;

/// <summary>
/// One entry of the strip, drawn from the same model as its row in the list; the base class
/// initializes first, then title and portrait are added.
/// </summary>
public sealed class ShareSelectionSelectedItem : SelectionItemView<ShareSelectionItemModel>
{
    [Expected] private ShareDestinationPortrait _portrait = null!;
    [Expected] private Label _title = null!;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        _title.Text = ContextData!.Title;
        _portrait.Initialize(ContextData);
    }
}
