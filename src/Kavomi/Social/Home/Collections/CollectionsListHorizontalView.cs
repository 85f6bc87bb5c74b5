/*
 * Feeds the scroller one cell per collection, in the order of the list. Size and template both
 * depend on whether the collection has a large thumbnail.
 */
namespace UIManaging.Pages.Home;

/// <summary>The collections in one strip; those with a large picture take more room.</summary>
public sealed class CollectionsListHorizontalView : CollectionsListView
{
    private const float BIG_TILE_WIDTH = 645;
    private const float SMALL_TILE_WIDTH = 300;

    [Expected] private CellView _smallTile = null!;
    [Expected] private CellView _bigTile = null!;

    public override int GetNumberOfCells(RecyclingScroller scroller) => Collections.Count;

    /// <summary>
    /// Must make the same choice as GetCellView, or a tile would be given the room of the other
    /// kind.
    /// </summary>
    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) =>
        Collections[dataIndex].HasLargeMarketingThumbnail ? BIG_TILE_WIDTH : SMALL_TILE_WIDTH;

    public override CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var collection = Collections[dataIndex];
        var cell = scroller.GetCellView(collection.HasLargeMarketingThumbnail ? _bigTile : _smallTile);
        // The cell may have shown another collection before, so it is initialized each time it is
        // handed out.
        cell.GetComponent<CollectionTileView>()!.Initialize(collection);
        return cell;
    }
}
