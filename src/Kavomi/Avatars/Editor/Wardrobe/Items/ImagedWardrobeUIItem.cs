using Extensions;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>An item that shows the thumbnail of its record, and holds no other. One that doesn't come is asked for again.</summary>
public abstract class ImagedWardrobeUIItem<T> : EntityUIItem<T> where T : class, IThumbnailOwner
{
    [Optional] private SceneObject? _placeholderImage;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly DelayedRetry _retry;
    private CancellationTokenSource? _cancellationTokenSource;

    protected ImagedWardrobeUIItem() => _retry = new DelayedRetry(this, LoadThumbnail, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    [Optional] public Resolution ThumbnailResolution { get; set; } = Resolution._128x128;

    [Expected] protected Graphic Thumbnail { get; private set; } = null!;

    public override void Setup(T entity)
    {
        var isShown = ReferenceEquals(entity, Entity) && Thumbnail is RawImage { Texture: not null };
        base.Setup(entity);
        if (isShown || Thumbnail is not RawImage) return;

        _retry.Reset();
        LoadThumbnail();
    }

    protected override void OnDestroyed()
    {
        _retry.Cancel();
        ReleaseThumbnail();
    }

    private async void LoadThumbnail()
    {
        ReleaseThumbnail();
        _placeholderImage?.SetActive(true);
        var token = (_cancellationTokenSource = new CancellationTokenSource()).Token;
        var result = await _ravura.GetThumbnailAsync(Entity, ThumbnailResolution, cacheFile: true, token);
        var texture = result.Object as Texture;
        if (token.IsCancellationRequested || IsDestroyed) texture?.Destroy();
        else if (texture is null)
        {
            Log.Warning(result.ErrorMessage ?? "Wrong thumbnail format");
            _retry.Schedule();
        }
        else
        {
            ((RawImage)Thumbnail).Texture = texture;
            _placeholderImage?.SetActive(false);
        }
    }

    private void ReleaseThumbnail()
    {
        _cancellationTokenSource.CancelAndDispose();
        _cancellationTokenSource = null;
        if (Thumbnail is not RawImage image) return;

        image.Texture?.Destroy();
        if (!image.IsDestroyed) image.Texture = null;
    }
}
