/*
 * Shows one playlist as a shelf, with its title, a button to the full list and its first tracks in
 * a grid. Each initialization refills the same _tracks model. GetHeight takes the playlist as an
 * argument and needs no ContextData, so it can be asked of a template.
 */
using Ravura.Services._7Digital.Models.PlaylistModels;
using UIManaging.Common;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

public sealed record PlaylistPanelModel(PlaylistInfo Playlist, Action ShowFullList);

/// <summary>The first tracks of a playlist, in columns that are swiped sideways.</summary>
public sealed class PlaylistPanel : BaseContextDataView<PlaylistPanelModel>
{
    /// <summary>
    /// GetHeight takes one TRACK_HEIGHT off for each track missing from the first column: one track
    /// lowers the panel by 2 * 160 = 320, three or more by nothing.
    /// </summary>
    private const int TRACKS_IN_COLUMN = 3;
    private const float TRACK_HEIGHT = 160;

    [Expected] private Label _title = null!;
    [Expected] private Button _seeAllButton = null!;
    [Expected] private PlaylistPanelGridSpawner _gridSpawner = null!;
    [Optional] private int _pageTrackCount = 12;

    private readonly RecyclingScrollerGridSpawnerModel<PlayableTrackModel> _tracks = new();

    /// <summary>A playlist that does not fill one column needs less room than the template has.</summary>
    public float GetHeight(PlaylistInfo playlist) =>
        SceneObject.Rect!.Height - Math.Max(TRACKS_IN_COLUMN - playlist.Tracks.Length, 0) * TRACK_HEIGHT;

    /// <summary>
    /// ContextData is read at the tap, so the button follows whichever playlist the panel holds
    /// then.
    /// </summary>
    protected override void OnCreated() => _seeAllButton.OnClick += () => ContextData?.ShowFullList();

    protected override void OnInitialized()
    {
        var playlist = ContextData!.Playlist;
        _title.Text = playlist.Title.Localized();
        _gridSpawner.Initialize(_tracks);
        _tracks.SetItems(playlist.Tracks.Take(_pageTrackCount).Select(track => new PlayableTrackModel(track)));
    }
}

public sealed class PlaylistPanelGridSpawner : RecyclingScrollerGridSpawner<TrackItem, TrackListRow, PlayableTrackModel>;

public sealed class TrackListRow : RecyclingScrollerOptimizedItemsRow<TrackItem, PlayableTrackModel>;
