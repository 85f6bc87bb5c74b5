/*
 * Places the carousel above the rows of the RecyclingScroller it gets as context. It reserves room
 * as top padding, waits for the music data and resolves each promotion to a playable sound. If
 * none is left, it hides itself and gives the room back. BeforeCleanUp cancels the run in
 * progress, which then ends without touching the carousel.
 */
using System.Numerics;
using Extensions;
using Ravura.Models.Common;
using Ravura.Services.Advertising;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The carousel of promoted songs. It stands at the head of a list, and scrolls away with it.</summary>
public sealed class PromotedSongsPanel : BaseContextPanel<RecyclingScroller>
{
    [Expected] private PromotedSongsCarousel _carousel = null!;

    [Inject] private MusicDataProvider _musicDataProvider = null!;
    [Inject] private IExternalMusicRavura _ravura = null!;
    [Inject] private MusicLicenseManager _musicLicenseManager = null!;

    private readonly LatestAttempt _loading = new();

    protected override bool IsReinitializable => true;

    protected override async void OnInitialized()
    {
        var (list, token) = (ContextData!, _loading.Begin());
        Transform.SetParent(list.Transform);
        // Reserved before the first wait, so that the rows do not jump when the banners come.
        SetRoom(list, SceneObject.Rect!.Height);

        await _musicDataProvider.Fetching;
        List<PromotedSongCarouselItemModel> items = [];
        foreach (var promotion in _musicDataProvider.PromotedSongs)
        {
            // Resolved one after another, which keeps the order of the promotions; those without a
            // sound are left out.
            if (await Resolve(promotion, token) is { } sound) items.Add(new PromotedSongCarouselItemModel(sound, promotion));
        }

        // The waits above may outlast the panel's use of this list, so a cancelled run must not
        // fill the carousel or change the padding.
        if (token.IsCancellationRequested) return;

        _carousel.Initialize(new PromotedSongsCarouselListModel(items));
        SceneObject.SetActive(items.Count > 0);
        if (items.Count == 0) SetRoom(list, 0);
    }

    protected override void BeforeCleanUp() => _loading.Cancel();

    protected override void OnLateUpdate()
    {
        if (ContextData is { } list) SceneObject.Rect!.AnchoredPosition = new Vector2(0, list.View.Position.Y);
    }

    private static void SetRoom(RecyclingScroller list, float height) => list.Padding = list.Padding with { Top = height };

    private async Task<IPlayableMusic?> Resolve(PromotedSong promotion, CancellationToken token)
    {
        // A SongId takes precedence and needs no licence; it gives null if the fetched songs lack
        // it. An external track needs premium sounds.
        if (promotion.SongId is { } songId) return _musicDataProvider.Songs.FirstOrDefault(song => song.Id == songId);
        if (!_musicLicenseManager.PremiumSoundsEnabled || promotion.ExternalSongId is not { } trackId) return null;

        var details = await _ravura.GetTrackDetails(trackId, token);
        return details.IsSuccess ? details.Model : null;
    }
}
