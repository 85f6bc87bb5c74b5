/*
 * Loads the thumbnail of a tile's record and shows it, with a placeholder when there is no
 * texture. Setup starts the load through the TextureLoader, which hands the texture to Show;
 * destroying the tile clears the loader.
 */
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>An item that shows the thumbnail of its record.</summary>
public abstract class ImagedWardrobeUIItem<T> : EntityUIItem<T> where T : class, IThumbnailOwner
{
    [Optional] private SceneObject? _placeholderImage;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly TextureLoader _loader;

    protected ImagedWardrobeUIItem() => _loader = new TextureLoader(this, Show);

    [Optional] public Resolution ThumbnailResolution { get; set; } = Resolution._128x128;

    [Expected] protected Graphic Thumbnail { get; private set; } = null!;

    public override void Setup(T entity)
    {
        // Compared before base.Setup, which overwrites Entity. A tile bound again to the same
        // instance keeps what its loader holds, even if ThumbnailResolution has changed.
        var isShown = ReferenceEquals(entity, Entity) && !_loader.IsEmpty;
        base.Setup(entity);
        if (isShown || Thumbnail is not RawImage) return;

        _loader.Clear();
        _loader.Load(async token =>
            (await _ravura.GetThumbnailAsync(entity, ThumbnailResolution, cacheFile: true, token)).Object as Texture);
    }

    protected override void OnDestroyed() => _loader.Clear();

    private void Show(Texture? texture)
    {
        ((RawImage)Thumbnail).Texture = texture;
        _placeholderImage?.SetActive(texture is null);
    }
}
