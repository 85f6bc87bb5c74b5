/*
 * Lays out the genres as a list of shelves with a panel of tiles for all of them, both read from
 * one GenreListModel. MoodsCategoryView makes such a model over the whole catalogue whenever it is
 * initialized.
 */
namespace UIManaging.Pages.MusicSelection;

public sealed class GenresListView : ShelfList<GenreListModel>
{
    protected override int ShelfCount => ContextData!.GenrePanelsData.Count;

    /// <summary>
    /// The index must be below ShelfCount, and the cell must carry a GenrePanel; neither is checked
    /// here.
    /// </summary>
    protected override void ShowShelf(CellView cell, int index) =>
        cell.GetComponent<GenrePanel>()!.Initialize(ContextData!.GenrePanelsData[index]);

    protected override void ShowTiles(CellView cell) =>
        cell.GetComponent<MusicTilesPanel>()!.Show(ContextData!.AllGenres, ContextData.DisplayAllGenres);
}

public sealed class MoodsCategoryView : MusicViewBase<MusicViewModel>
{
    [Expected] private GenresListView _genresListView = null!;

    [Inject] private MusicDataProvider _musicDataProvider = null!;

    protected override string Title => Localization.MoodsCategoryHeader;

    protected override void OnInitialized(MusicViewModel model) =>
        _genresListView.Initialize(new GenreListModel(_musicDataProvider, StateController, commercialOnly: false));
}
