using Engine.Tweens;

namespace UIManaging.Common.SelectionPanel;

/// <summary>One of the chosen items, with a button that takes it out again.</summary>
public abstract class SelectionItemView<TItem> : BaseContextDataView<TItem> where TItem : ISelectionItemModel
{
    [Expected] private Button _deselectButton = null!;

    protected override void OnInitialized() => _deselectButton.OnClick += Deselect;

    protected override void BeforeCleanup() => _deselectButton.OnClick -= Deselect;

    private void Deselect()
    {
        var item = ContextData!;
        item.IsSelected = false;
    }
}

/// <summary>
/// The strip of chosen items, which moves to the newest. Its room is kept free from the start: what can be chosen stays under the finger.
/// </summary>
public abstract class SelectionPanelView<TModel, TItem> : BaseContextDataView<TModel>, ICellSource
    where TModel : ISelectionPanelModel<TItem>
    where TItem : ISelectionItemModel
{
    private const float SCROLL_SECONDS = 0.2f;

    [Expected] private CellView _itemTemplate = null!;

    /// <summary>Shows in place of the strip while nothing is chosen.</summary>
    [Optional] private SceneObject? _emptySeats;

    [Expected] protected RecyclingScroller RecyclingScroller { get; private set; } = null!;

    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData?.SelectedItems.Count ?? 0;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _itemTemplate.Rect.Width;

    public virtual CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(_itemTemplate);
        cell.GetComponent<BaseContextDataView<TItem>>()!.Initialize(ContextData!.SelectedItems[dataIndex]);
        return cell;
    }

    protected override void OnInitialized()
    {
        ContextData!.ItemSelectionChanged += OnItemSelectionChanged;
        RecyclingScroller.Source = this;
        RecyclingScroller.ReloadData();
        ShowSeats();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } model) return;

        model.ItemSelectionChanged -= OnItemSelectionChanged;
        if (RecyclingScroller != null) RecyclingScroller.Source = null;
    }

    private void OnItemSelectionChanged(TItem item)
    {
        var count = ContextData!.SelectedItems.Count;
        RecyclingScroller.ReloadFrom(item.IsSelected ? count - 1 : 0);
        ShowSeats();
        if (item.IsSelected) RecyclingScroller.JumpToDataIndex(count, ease: Ease.OutQuad, seconds: SCROLL_SECONDS);
    }

    private void ShowSeats()
    {
        var isEmpty = ContextData!.SelectedItems.Count == 0;
        RecyclingScroller.SceneObject.SetActive(!isEmpty);
        _emptySeats?.SetActive(isEmpty);
    }
}
