/*
 * Shows one collection of sounds in whichever of two lists fits its records. The model brings the
 * name and the sounds, and OnInitialized sorts these by type, wraps them for the scroller and
 * fills the list it makes visible. Nothing is fetched here.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Holds either songs or licensed tracks.</summary>
public sealed class FullPlaylistListModel(string? name, IPlayableMusic[] playables) : MusicViewModel
{
    /// <summary>
    /// A missing name gives an empty title.
    /// </summary>
    public string Name => name ?? "";

    public IPlayableMusic[] Playables => playables;
}

/// <summary>All sounds of a genre or playlist.</summary>
public sealed class FullPlaylistView : MusicViewBase<FullPlaylistListModel>
{
    [Expected] private SongList _songList = null!;
    [Expected] private TrackList _trackList = null!;

    private string _title = "";

    protected override string Title => _title;

    protected override void OnInitialized(FullPlaylistListModel model)
    {
        _title = model.Name;
        var tracks = model.Playables.OfType<ExternalTrackInfo>().Select(track => new PlayableTrackModel(track)).ToArray();
        var songs = model.Playables.OfType<SongInfo>().Select(song => new PlayableSongModel(song)).ToArray();
        // A single track is enough to choose the track list, and songs beside it would not appear.
        // With no sounds at all the song list is shown, empty.
        _trackList.SceneObject.SetActive(tracks.Length > 0);
        _songList.SceneObject.SetActive(tracks.Length == 0);
        if (tracks.Length > 0) _trackList.Initialize(new BaseRecyclingScroller<PlayableTrackModel>(tracks));
        else _songList.Initialize(new BaseRecyclingScroller<PlayableSongModel>(songs));
    }

    /// <summary>
    /// Going back fires the playlist's own closing command, the counterpart of the OpenPlaylist
    /// that brings the model here.
    /// </summary>
    protected override void MoveBack() => StateController.Fire(MusicNavigationCommand.ClosePlaylist);
}
