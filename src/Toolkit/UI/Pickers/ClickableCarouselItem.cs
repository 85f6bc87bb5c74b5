namespace UIManaging.Common.Carousel;

public class CarouselItemModel(Action? onItemClicked = null)
{
    /// <summary>The carousel sets it when it shows the item.</summary>
    public Action? OnItemClicked { get; set; } = onItemClicked;
}

/// <summary>An item of a carousel: a picture, which it owns, and a button.</summary>
public class ClickableCarouselItem<TCarouselItemModel> : BaseContextDataView<TCarouselItemModel>
    where TCarouselItemModel : CarouselItemModel
{
    [Expected] private Button _button = null!;

    [Expected] protected Image Thumbnail { get; private set; } = null!;

    protected override void OnInitialized() => _button.OnClick += OnClicked;

    protected override void BeforeCleanup() => _button.OnClick -= OnClicked;

    protected override void OnDestroyed() => Thumbnail.Sprite?.Destroy();

    protected virtual void OnClicked() => ContextData!.OnItemClicked?.Invoke();
}
