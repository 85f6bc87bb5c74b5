/*
 * Feeds the scroller rows that hold one large collection or up to two small ones. Arrange first
 * groups the collections into ContainerData, and from then on the scroller's indexes count rows,
 * not collections. GetCellView then fills a row with fresh copies of the tile templates.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.Home;

/// <summary>The collections below each other: a large one fills a row, two small ones share one.</summary>
public sealed class CollectionsListVerticalView : CollectionsListView
{
    private const float CELL_HEIGHT = 760;

    [Expected] private CellView _row = null!;
    [Expected] private SceneObject _smallTile = null!;
    [Expected] private SceneObject _bigTile = null!;

    private List<ContainerData> _containersData = [];

    public override int GetNumberOfCells(RecyclingScroller scroller) => _containersData.Count;

    public override float GetCellViewSize(RecyclingScroller scroller, int dataIndex) => CELL_HEIGHT;

    public override CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        var row = scroller.GetCellView(_row);
        // A recycled row still holds its former tiles, and new ones would pile up beside them. The
        // children are copied to an array first because destroying them can change the collection
        // being walked.
        foreach (var tile in row.Transform.Children.ToArray()) tile.SceneObject.Destroy();

        var data = _containersData[dataIndex];
        if (data.BigItem is not null)
        {
            AddTile(_bigTile, row, data.BigItem);
            return row;
        }

        AddTile(_smallTile, row, data.FirstSmallItem);
        // Null when the number of small collections is odd; the blank tile then keeps the first
        // one at half width.
        AddTile(_smallTile, row, data.SecondSmallItem);
        return row;
    }

    /// <summary>A small collection fills up the row of the last one that stands alone, even with large ones between them.</summary>
    internal static List<ContainerData> Arrange(IEnumerable<ThemeCollectionInfo> collections)
    {
        var rows = new List<ContainerData>();
        // The row that still has a free second place; there is never more than one.
        ContainerData? pending = null;
        foreach (var collection in collections)
        {
            if (collection.HasLargeMarketingThumbnail) rows.Add(new ContainerData { BigItem = collection });
            else if (pending is not null)
            {
                // Fills a row already in the list, so small A, large B, small C become the rows A
                // with C, then B.
                pending.SecondSmallItem = collection;
                pending = null;
            }
            else rows.Add(pending = new ContainerData { FirstSmallItem = collection });
        }

        if (pending is null) return rows;

        // A small one left alone moves to the end, so that the gap beside it is the last thing in
        // the list: small A, large B become B, then A with a blank.
        rows.Remove(pending);
        rows.Add(pending);
        return rows;
    }

    protected override void OnInitialized()
    {
        // Must precede the base call, which reloads the scroller and so makes it ask for the
        // number of rows.
        _containersData = Arrange(Collections);
        base.OnInitialized();
    }

    private static void AddTile(SceneObject template, CellView row, ThemeCollectionInfo? collection)
    {
        var tile = template.Copy(row.Transform).GetComponent<CollectionTileView>()!;
        if (collection is null) tile.ShowEmpty();
        else tile.Initialize(collection);
    }

    /// <summary>One row.</summary>
    internal sealed class ContainerData
    {
        public ThemeCollectionInfo? BigItem { get; init; }

        public ThemeCollectionInfo? FirstSmallItem { get; init; }

        /// <summary>
        /// Settable, unlike the others, because Arrange fills it after the row has been created.
        /// </summary>
        public ThemeCollectionInfo? SecondSmallItem { get; set; }
    }
}
