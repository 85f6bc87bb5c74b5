/*
 * Fills a carousel with five cards without content as soon as it starts, so that it can be tried
 * without data. The record and the item class only bind the generic base to CarouselItemModel.
 */
using UIManaging.Common.Carousel;

namespace Kavomi.Gallery;

public sealed record GalleryCarouselModel(IReadOnlyList<CarouselItemModel> Models) : ICarouselListModel<CarouselItemModel>;

public sealed class GalleryCarouselItem : ClickableCarouselItem<CarouselItemModel>;

public sealed class GalleryCarousel : CarouselViewBase<GalleryCarouselModel, GalleryCarouselItem, CarouselItemModel>
{
    private const int CARDS = 5;

    protected override void OnStarted() =>
        Initialize(new GalleryCarouselModel([.. Enumerable.Range(0, CARDS).Select(_ => new CarouselItemModel())]));
}
