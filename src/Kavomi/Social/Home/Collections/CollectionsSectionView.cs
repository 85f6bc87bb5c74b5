/*
 * Shows the theme collections as a section and gives its lists their common base. The section
 * hides itself when there are none and passes the collections on to its list view. That view is
 * the scroller's cell source: a new model reloads the scroller, which then asks the derived class
 * for the number, size and content of its cells.
 */
using Modules.ThemeCollection;
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Common;

namespace UIManaging.Pages.Home;

public sealed class CollectionSectionModel(IEnumerable<ThemeCollectionInfo> collections)
{
    /// <summary>
    /// A copy, so later changes to the source don't alter what the section shows.
    /// </summary>
    public List<ThemeCollectionInfo> Collections { get; } = [.. collections];
}

public sealed class CollectionListModel(List<ThemeCollectionInfo> collections)
{
    /// <summary>
    /// Hands on the very list it was given, without copying.
    /// </summary>
    public List<ThemeCollectionInfo> Collections => collections;
}

/// <summary>Clothes that belong together, for the universe of the selected character.</summary>
public sealed class CollectionsSectionView : BaseContextDataView<CollectionSectionModel>
{
    [Expected] private CollectionsListView _collectionsList = null!;
    [Optional] private Button? _viewAllButton;

    [Inject] private IThemeCollectionService _collectionService = null!;

    protected override void OnCreated()
    {
        // The button is optional, so a layout may leave it out.
        if (_viewAllButton != null) _viewAllButton.OnClick += () => _viewAllButton.Run(() => _collectionService.ShowCollection());
    }

    /// <summary>Without collections nothing of the section shows.</summary>
    protected override void OnInitialized()
    {
        SceneObject.SetActive(ContextData!.Collections.Count > 0);
        // Also done for an empty list, so the tiles of an earlier model don't stay behind.
        _collectionsList.Initialize(new CollectionListModel(ContextData.Collections));
    }
}

/// <summary>Lays out the collections; only the tiles in view exist.</summary>
public abstract class CollectionsListView : BaseContextDataView<CollectionListModel>, ICellSource
{
    [Expected] private RecyclingScroller _scroller = null!;

    /// <summary>
    /// Empty while there is no model, so a scroller that asks too early gets no cells instead of a
    /// failure.
    /// </summary>
    protected List<ThemeCollectionInfo> Collections => ContextData?.Collections ?? [];

    public abstract int GetNumberOfCells(RecyclingScroller scroller);

    public abstract float GetCellViewSize(RecyclingScroller scroller, int dataIndex);

    public abstract CellView GetCellView(RecyclingScroller scroller, int dataIndex, int cellIndex);

    protected override void OnCreated() => _scroller.Source = this;

    protected override void OnInitialized() => _scroller.ReloadData();
}
