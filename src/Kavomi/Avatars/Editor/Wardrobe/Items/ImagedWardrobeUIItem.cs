using Extensions;
using Ravura.Models.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>An item that shows the thumbnail of its record, and holds no other.</summary>
public abstract class ImagedWardrobeUIItem<T> : EntityUIItem<T> where T : class, IThumbnailOwner
{
    [Optional] private SceneObject? _placeholderImage;

    [Inject] private IStorageRavura _ravura = null!;

    private CancellationTokenSource? _cancellationTokenSource;

    [Optional] public Resolution ThumbnailResolution { get; set; } = Resolution._128x128;

    [Expected] protected Graphic Thumbnail { get; private set; } = null!;

    public override void Setup(T entity)
    {
        var isShown = ReferenceEquals(entity, Entity) && Thumbnail is RawImage { Texture: not null };
        base.Setup(entity);
        if (!isShown && Thumbnail is RawImage image) LoadThumbnail(image);
    }

    protected override void OnDestroyed() => ReleaseThumbnail();

    private async void LoadThumbnail(RawImage image)
    {
        ReleaseThumbnail();
        _placeholderImage?.SetActive(true);
        var token = (_cancellationTokenSource = new CancellationTokenSource()).Token;
        var result = await _ravura.GetThumbnailAsync(Entity, ThumbnailResolution, cacheFile: true, token);
        var texture = result.Object as Texture;
        if (token.IsCancellationRequested || IsDestroyed) texture?.Destroy();
        else if (texture is null) Log.Warning(result.ErrorMessage ?? "Wrong thumbnail format");
        else
        {
            image.Texture = texture;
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
