/*
 * Fills a recycling grid with the numbers from 1 upwards, one per tile, to try out long scrolling.
 * OnStarted sets up the category tabs and shows the rows; Show can be called again later to change
 * direction or count.
 */
using UIManaging.Common;
using UIManaging.Common.Abstract.Tabs;

namespace Kavomi.Gallery;

/// <summary>Ten thousand numbered tiles below their categories, as a strip or as rows.</summary>
public sealed class GalleryGrid : RecyclingScrollerGridSpawner<GalleryTile, GalleryGridRow, int>
{
    private const int TILES = 10_000;

    private static readonly string[] CATEGORIES = ["Dance", "Funny", "Sport", "Moods", "Friends", "Everyday", "Party", "Holidays"];

    [Optional] private AssetCategoryTabsManagerView? _tabs;

    public void ShowAsStrip() => Show(isStrip: true, TILES);

    public void ShowAsRows() => Show(isStrip: false, TILES);

    public void Show(bool isStrip, int count)
    {
        // The model is made on the first call only; later calls replace its items. This has to
        // come before ContextData is used below.
        if (!IsInitialized) Initialize(new RecyclingScrollerGridSpawnerModel<int>());
        SetRowsScrollable(isStrip);
        SetGridScrollable(!isStrip);
        ContextData!.SetItems(Enumerable.Range(1, count));
    }

    protected override void OnStarted()
    {
        // Without tabs nothing is shown at the start, and the grid waits for a caller of Show.
        if (_tabs == null) return;

        // Index 1, "Funny", is marked as containing something new, so that the mark can be seen
        // beside tabs without it.
        TabModel[] tabs = [.. CATEGORIES.Select((name, index) => new TabModel(index, name) { ContainsNew = index == 1 })];
        _tabs.Init(new AssetCategoryTabsManagerArgs(tabs, showMyAssetsCategory: true, () => true));
        ShowAsRows();
    }
}

public sealed class GalleryGridRow : RecyclingScrollerOptimizedItemsRow<GalleryTile, int>;

public sealed class GalleryTile : BaseContextDataView<int>
{
    [Expected] private Label _number = null!;

    protected override void OnInitialized() => _number.Text = ContextData.ToString();
}
