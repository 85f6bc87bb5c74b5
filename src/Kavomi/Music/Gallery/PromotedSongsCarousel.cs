/*
 * Shows promoted songs as banners in a carousel. Each item pairs a promotion, which supplies the
 * picture, with a playable sound, which supplies the sound details and the selection look. A tap
 * only posts a SongSelectedEvent; the gallery on show listens for it and does the playing.
 */
using Ravura.Models.Common;
using Ravura.Services.Advertising;
using UIManaging.Common;
using UIManaging.Common.Carousel;

namespace UIManaging.Pages.MusicSelection;

/// <summary>
/// The promotion names its song only by an id, so the playable sound must be resolved before an
/// item is made.
/// </summary>
public sealed class PromotedSongCarouselItemModel(IPlayableMusic playable, PromotedSong promotedSong) : CarouselItemModel
{
    public IPlayableMusic Playable => playable;

    public PromotedSong PromotedSong => promotedSong;
}

public sealed record PromotedSongsCarouselListModel(IReadOnlyList<PromotedSongCarouselItemModel> Models)
    : ICarouselListModel<PromotedSongCarouselItemModel>;

public sealed class PromotedSongsCarousel
    : CarouselViewBase<PromotedSongsCarouselListModel, PromotedSongCarouselItem, PromotedSongCarouselItemModel>;

/// <summary>The banner of a promoted song. A tap plays it.</summary>
public sealed class PromotedSongCarouselItem : BaseContextDataButton<PromotedSongCarouselItemModel>
{
    [Expected] private PromotedSongBanner _banner = null!;
    [Expected] private SoundInfoPanel _soundInfoPanel = null!;
    [Expected] private SoundSelectionLook _selectionLook = null!;

    protected override void OnInitialized()
    {
        _banner.Initialize(ContextData!.PromotedSong);
        _soundInfoPanel.UpdateSoundInfo(ContextData.Playable);
        _selectionLook.Initialize(ContextData.Playable);
    }

    protected override void OnUIInteracted()
    {
        // OnItemClicked may be null; it runs before the event is posted.
        ContextData!.OnItemClicked?.Invoke();
        // The gallery toggles, so a tap on the song being played stops it.
        EventBus<SongSelectedEvent>.Post(new SongSelectedEvent(ContextData.Playable));
    }
}

public sealed class PromotedSongBanner : DownloadedThumbnail<PromotedSong>
{
    [Inject] private MusicDownloadHelper _musicDownloadHelper = null!;

    protected override Task<Texture?> Download(PromotedSong model, CancellationToken token) =>
        _musicDownloadHelper.DownloadThumbnail(model, Resolution._512x512, token);
}
