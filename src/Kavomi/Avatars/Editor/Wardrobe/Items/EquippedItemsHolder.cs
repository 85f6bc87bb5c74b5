/*
 * Supplies the scroller with rows of the items that were worn when ShowItems ran. ShowItems copies
 * the selection into _entities, and the cell methods read only that snapshot; later calls of
 * UpdateSelections change the marks on the tiles but not the list.
 */
using Extensions;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>What the character wore when the list was opened; an item that is taken off keeps its place.</summary>
public sealed class EquippedItemsHolder : WardrobeRowsHolder
{
    [Optional] private float _entitySize = 245;

    private IEntity[] _entities = [];

    public void ShowItems()
    {
        // Full records become short ones first, because OfType keeps only the short ones and so
        // drops outfits.
        _entities = [.. GetSelectedItems().Select(item => item.ToListed()).OfType<WardrobeShortInfo>().DistinctBy(item => item.Id)];
        ReloadRows();
    }

    public override int GetNumberOfCells(RecyclingScroller scroller) => RowsFor(_entities.Length);

    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => _entitySize;

    public override CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var row = scroller.GetCellView(RowTemplate);
        row.Setup(new WardrobeRowArgs([.. _entities.Skip(dataIndex * CountInRow).Take(CountInRow)], this));
        return row;
    }

    protected override void ClearItems()
    {
        _entities = [];
        ReloadRows();
    }
}
