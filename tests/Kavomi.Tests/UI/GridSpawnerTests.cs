/*
 * Checks that the gallery grid makes tiles for the visible part alone and keeps its view when
 * items are added. Show fills the grid as a strip or as rows and lets two steps pass, and Shown
 * then reads the item numbers from the tiles. A strip scrolls in the scroller of its first row,
 * the other form in that of the grid, so the tests choose the scroller by isStrip.
 */
using System.Numerics;
using Kavomi.Gallery;

namespace Kavomi.Tests.UI;

public sealed class GridSpawnerTests : IDisposable
{
    private readonly PieceBench _bench = new();
    private readonly GalleryGrid _grid;

    public GridSpawnerTests() => _grid = _bench.Put<GalleryGrid>("GalleryGrid", new Vector2(984, 700));

    /// <summary>
    /// Read anew from the tiles at each use and sorted, so the order of the tiles in the tree does
    /// not matter and the last entry is the highest number in view.
    /// </summary>
    private int[] Shown => [.. _grid.GetComponentsInChildren<GalleryTile>().Select(tile => tile.ContextData).Order()];

    public void Dispose() => _bench.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Ten_thousand_items_need_only_the_tiles_in_view(bool isStrip)
    {
        Show(isStrip, 10_000);
        var list = isStrip ? _grid.GetFirstRowRecyclingScroller()! : _grid.RecyclingScroller;
        list.ScrollPosition = list.ScrollSize;
        _bench.Step(2);

        Assert.Equal(10_000, Shown[^1]);
        Assert.InRange(_grid.GetComponentsInChildren<GalleryTile>(true).Count(), 4, 40);
    }

    [Fact]
    public void Appended_items_fill_up_the_last_row()
    {
        Show(isStrip: false, 6);

        _grid.ContextData!.AddItems([7, 8, 9], append: true);
        _bench.Step(2);

        Assert.Equal(Enumerable.Range(1, 9), Shown);
        Assert.Equal(3, _grid.RecyclingScroller.NumberOfCells);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void A_page_that_arrives_leaves_in_view_what_was_there(bool isStrip, bool append)
    {
        Show(isStrip, 100);
        (isStrip ? _grid.GetFirstRowRecyclingScroller()! : _grid.RecyclingScroller).ScrollPosition = 1300;
        _bench.Step(2);
        var before = Shown;

        // The numbers 200 to 219 do not occur among the first hundred, so a new item in view would
        // be noticed. Items put in front push the old ones on, and the scroll position has to move
        // along with them.
        _grid.ContextData!.AddItems(Enumerable.Range(200, 20), append);
        _bench.Step(2);

        Assert.Equal(before, Shown);
    }

    private void Show(bool isStrip, int count)
    {
        _grid.Show(isStrip, count);
        _bench.Step(2);
    }
}
