/*
 * Switches between two galleries as the licence type changes and fills each with its lists.
 * MusicGalleryView initializes a gallery when it is first needed and afterwards just shows and
 * hides it. The gallery of all music chooses between playlists and genres, and looks again when it
 * is shown, because the playlists can arrive late.
 */
using Ravura.Services._7Digital.Models.PlaylistModels;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Shows the gallery of the chosen licence type.</summary>
public sealed class MusicGalleryView : BaseContextlessView
{
    [Expected] private AllMusicGalleryView _allMusicGalleryView = null!;
    [Expected] private CommercialMusicGalleryView _commercialMusicGalleryView = null!;

    [Inject] private MusicLicenseManager _musicLicenseManager = null!;

    protected override void OnInitialized() => _musicLicenseManager.MusicLicenseChanged += ShowGallery;

    protected override void BeforeCleanUp() => _musicLicenseManager.MusicLicenseChanged -= ShowGallery;

    protected override void OnShow() => ShowGallery(_musicLicenseManager.ActiveLicenseType);

    protected override void OnHide() => HideGalleries();

    private void ShowGallery(MusicLicenseType type)
    {
        // Hiding comes first, so that a change of licence does not leave the former gallery
        // displayed beside the new one.
        HideGalleries();
        MusicTypeGalleryViewBase gallery = type == MusicLicenseType.CommercialSounds ? _commercialMusicGalleryView : _allMusicGalleryView;
        gallery.SceneObject.SetActive(true);
        // A gallery is set up once; later visits find its lists as they were.
        if (!gallery.IsInitialized) gallery.Initialize();
        gallery.Show();
    }

    private void HideGalleries()
    {
        // Hide is called just on a gallery that is displayed, so hiding twice in a row does
        // nothing the second time.
        if (_allMusicGalleryView.IsDisplayed) _allMusicGalleryView.Hide();
        if (_commercialMusicGalleryView.IsDisplayed) _commercialMusicGalleryView.Hide();
    }
}

/// <summary>Promoted songs, above the licensed playlists or, for users without those, the genres.</summary>
public sealed class AllMusicGalleryView : MusicTypeGalleryViewBase
{
    [Expected] private PromotedSongsPanel _promotedSongsPanel = null!;
    [Expected] private PlaylistView _playlistView = null!;
    [Expected] private GenresListView _genresListView = null!;

    [Inject] private MusicLicenseManager _musicLicenseManager = null!;

    protected override void OnInitialized() => ShowLists(FindPlaylists());

    protected override void OnShow()
    {
        // They may have come since the gallery was open last.
        if (!_playlistView.IsInitialized && FindPlaylists() is { Length: > 0 } playlists) ShowLists(playlists);
        // Runs after the possible exchange of lists, when the right one is in place.
        base.OnShow();
    }

    /// <summary>
    /// Users without premium sounds get an empty array, which leads ShowLists to the genres even if
    /// the catalogue has playlists.
    /// </summary>
    private PlaylistInfo[] FindPlaylists() => _musicLicenseManager.PremiumSoundsEnabled ? MusicDataProvider.Playlists : [];

    private void ShowLists(PlaylistInfo[] playlists)
    {
        // The two lists exclude each other. A gallery first opened with no playlists shows genres;
        // if 3 playlists are there at a later visit, this runs again and replaces them. Once the
        // playlist view is initialized, OnShow makes no further exchange.
        _playlistView.SceneObject.SetActive(playlists.Length > 0);
        _genresListView.SceneObject.SetActive(playlists.Length == 0);
        if (playlists.Length > 0) _playlistView.Initialize(playlists);
        else _genresListView.Initialize(new GenreListModel(MusicDataProvider, StateController, commercialOnly: false));

        // The promoted songs are tied to the scroller of the visible list, so an exchange of lists
        // has to bind them anew.
        _promotedSongsPanel.Initialize(playlists.Length > 0 ? _playlistView.Scroller : _genresListView.Scroller);
    }
}

public sealed class CommercialMusicGalleryView : MusicTypeGalleryViewBase
{
    [Expected] private GenresListView _genresListView = null!;

    /// <summary>
    /// With the flag set, shelves ask the server for commercial songs, and full lists come from
    /// CommercialSongs instead of the catalogue.
    /// </summary>
    protected override void OnInitialized() =>
        _genresListView.Initialize(new GenreListModel(MusicDataProvider, StateController, commercialOnly: true));
}
