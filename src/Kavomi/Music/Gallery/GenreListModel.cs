/*
 * Prepares the genres for a gallery and opens what is tapped. Shelves and tiles carry callbacks
 * into DisplayGenreList, which picks songs from lists already in memory and passes them on with
 * the navigation command. The commercialOnly flag decides both which list that is and what a shelf
 * asks the server for.
 */
using Ravura.Models.ClientServer.StartPack.Metadata;
using UIManaging.Localization;
using static Common.Constants.Genres;

namespace UIManaging.Pages.MusicSelection;

public sealed record GenrePanelModel(Genre Genre, bool CommercialOnly, Action ShowFullList);

/// <summary>The genres of the catalogue as shelves and tiles. Opening one asks the server nothing.</summary>
public sealed class GenreListModel(MusicDataProvider musicDataProvider, MusicSelectionStateController stateController, bool commercialOnly)
{
    private const int NEWEST_SONGS = 50;

    /// <summary>
    /// Built at the first read and kept, so genres that arrive later do not show up in this model.
    /// </summary>
    public IReadOnlyList<GenrePanelModel> GenrePanelsData => field ??=
    [
        .. musicDataProvider.Genres.OrderBy(genre => genre.SortOrder)
            .Select(genre => new GenrePanelModel(genre, commercialOnly, () => DisplayGenreList(genre))),
    ];

    public IReadOnlyList<MusicTileModel> AllGenres => field ??=
    [
        .. AddNewestSongsGenreIfNeeded(musicDataProvider.Genres)
            .Select(genre => new MusicTileModel(genre.Name.Localized(), () => DisplayGenreList(genre))),
    ];

    public static IEnumerable<Genre> AddNewestSongsGenreIfNeeded(IReadOnlyCollection<Genre> allGenres)
    {
        // A catalogue that has a genre of this name is returned untouched, in its own order.
        if (allGenres.Any(genre => genre.Name == NEW_GENRE_NAME)) return allGenres;

        var newest = new Genre { Id = NEW_GENRE_ID, Name = NEW_GENRE_NAME, SortOrder = NEW_GENRE_SORT_ORDER };
        // The sort is stable, so being prepended puts the added genre ahead of others with the
        // same SortOrder.
        return allGenres.Prepend(newest).OrderBy(genre => genre.SortOrder);
    }

    public void DisplayAllGenres() => stateController.FireAsync(MusicNavigationCommand.OpenGenres, new MusicTilesViewModel(AllGenres));

    public void DisplayGenreList(Genre genre)
    {
        var source = commercialOnly ? musicDataProvider.CommercialSongs : musicDataProvider.Songs;
        // The added genre has no songs of its own: the 50 highest ids stand for the newest. Other
        // genres are matched by GenreId and not limited.
        var songs = genre.Id == NEW_GENRE_ID
            ? source.OrderByDescending(song => song.Id).Take(NEWEST_SONGS)
            : source.Where(song => song.GenreId == genre.Id);
        stateController.FireAsync(MusicNavigationCommand.OpenPlaylist, new FullPlaylistListModel(genre.Name.Localized(), [.. songs]));
    }
}
