/*
 * Feeds a RecyclingScroller with the shelves of a subclass and one block of tiles. The scroller
 * asks for count, size and cell by data index; ToShelfIndex turns that into the shelf index the
 * subclass works with.
 */
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Shelves of sounds below each other, with one block of tiles after the first.</summary>
public abstract class ShelfList<TModel> : BaseContextDataView<TModel>, ICellSource
{
    private const int TILES_INDEX = 1;

    [Expected] public RecyclingScroller Scroller { get; private set; } = null!;
    [Expected] protected CellView ShelfTemplate { get; private set; } = null!;
    [Expected] protected CellView TilesTemplate { get; private set; } = null!;

    protected abstract int ShelfCount { get; }

    /// <summary>
    /// Without shelves there are no tiles either; otherwise the block adds one cell, so 4 shelves
    /// give 5 cells.
    /// </summary>
    public int GetNumberOfCells(RecyclingScroller scroller) => ContextData is null || ShelfCount == 0 ? 0 : ShelfCount + 1;

    public float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        dataIndex == TILES_INDEX ? TilesTemplate.Rect.Height : GetShelfHeight(ToShelfIndex(dataIndex));

    public CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var cell = scroller.GetCellView(dataIndex == TILES_INDEX ? TilesTemplate : ShelfTemplate);
        if (dataIndex == TILES_INDEX) ShowTiles(cell);
        else ShowShelf(cell, ToShelfIndex(dataIndex));
        return cell;
    }

    protected override void OnInitialized()
    {
        Scroller.Source = this;
        Scroller.ReloadData();
    }

    protected virtual float GetShelfHeight(int index) => ShelfTemplate.Rect.Height;

    protected abstract void ShowShelf(CellView cell, int index);

    protected abstract void ShowTiles(CellView cell);

    /// <summary>
    /// Data index 0 is shelf 0, 1 is the tiles, 2 is shelf 1. Callers must rule out TILES_INDEX
    /// first, as it would give shelf 0.
    /// </summary>
    private static int ToShelfIndex(int dataIndex) => dataIndex < TILES_INDEX ? dataIndex : dataIndex - 1;
}
