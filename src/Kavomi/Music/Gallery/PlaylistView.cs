/*
 * Supplies playlists to the ShelfList, which asks for heights and hands over cells to fill. Each
 * shelf is a PlaylistPanel, and the tile block repeats the first six playlists as tiles. Shelves
 * and tiles open a playlist through the same Open, which fires a navigation command with its title
 * and tracks.
 */
using Ravura.Services._7Digital.Models.PlaylistModels;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The playlists of licensed music, as shelves and tiles.</summary>
public sealed class PlaylistView : ShelfList<PlaylistInfo[]>
{
    private const int PLAYLISTS_PANEL_ITEMS_COUNT = 6;

    [Inject] private MusicSelectionStateController _stateController = null!;

    protected override int ShelfCount => ContextData!.Length;

    /// <summary>
    /// Measured on the template, as the size is asked by index and no cell is at hand.
    /// </summary>
    protected override float GetShelfHeight(int index) => ShelfTemplate.GetComponent<PlaylistPanel>()!.GetHeight(ContextData![index]);

    protected override void ShowShelf(CellView cell, int index)
    {
        var playlist = ContextData![index];
        // The closure holds the playlist itself, not the index.
        cell.GetComponent<PlaylistPanel>()!.Initialize(new PlaylistPanelModel(playlist, () => Open(playlist)));
    }

    protected override void ShowTiles(CellView cell)
    {
        var playlists = ContextData!.Take(PLAYLISTS_PANEL_ITEMS_COUNT);
        MusicTileModel[] tiles = [.. playlists.Select(playlist => new MusicTileModel(playlist.Title.Localized(), () => Open(playlist)))];
        cell.GetComponent<MusicTilesPanel>()!
            .Show(tiles, () => _stateController.FireAsync(MusicNavigationCommand.OpenPlaylists, new MusicTilesViewModel(tiles)));
    }

    private void Open(PlaylistInfo playlist) =>
        _stateController.FireAsync(MusicNavigationCommand.OpenPlaylist, new FullPlaylistListModel(playlist.Title.Localized(), playlist.Tracks));
}
