/*
 * Loads a short preview of one genre and shows it with states for loading, failure and content.
 * Binding a genre empties the grid and starts Load, and a retry runs Load again for the genre then
 * bound.
 */
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The first songs of a genre, in columns that are swiped sideways.</summary>
public sealed class GenrePanel : BaseContextDataView<GenrePanelModel>
{
    [Expected] private Label _title = null!;
    [Expected] private Button _seeAllButton = null!;
    [Expected] private GenrePanelGridSpawner _gridSpawner = null!;
    [Expected] private ContentStates _states = null!;
    [Optional] private int _previewGenreSongsCount = 12;

    [Inject] private IMusicRavura _ravura = null!;

    private readonly RecyclingScrollerGridSpawnerModel<PlayableSongModel> _songs = new();

    protected override void OnCreated()
    {
        // Hooked up once for the life of the panel; the genre is looked up at the click, so a
        // reused panel opens the one it shows.
        _seeAllButton.OnClick += () => ContextData?.ShowFullList();
        _states.RetryRequested += Load;
    }

    protected override void OnInitialized()
    {
        _title.Text = ContextData!.Genre.Name.Localized();
        _gridSpawner.Initialize(_songs);
        // Clears the songs of the genre shown before, which would otherwise stay until the answer
        // comes.
        _songs.SetItems([]);
        Load();
    }

    private async void Load()
    {
        var model = ContextData!;
        _states.Show(ContentState.Loading);
        var result = await _ravura.GetSongsAsync(_previewGenreSongsCount, 0, genreId: model.Genre.Id, commercialOnly: model.CommercialOnly);
        // The panel may have been given another genre during the wait. The late answer must then
        // touch neither the states nor the songs, as they belong to the new one.
        if (!ReferenceEquals(model, ContextData)) return;

        if (result.IsError) Log.Error("### Failed to load songs. Reason: " + result.ErrorMessage);
        _states.Show(result.IsError ? ContentState.Failed : ContentState.Content);
        // A failure has no models, which leaves the grid empty behind the failed state.
        _songs.SetItems((result.Models ?? []).Select(song => new PlayableSongModel(song)));
    }
}

public sealed class GenrePanelGridSpawner : RecyclingScrollerGridSpawner<SongItem, SongListRow, PlayableSongModel>;

public sealed class SongListRow : RecyclingScrollerOptimizedItemsRow<SongItem, PlayableSongModel>;
