/*
 * Gets an image by its key, from the cache if it is there and else from the server, and gives its
 * texture to a TextureLoader, which owns it and passes it to Show. GetSprite can also be called by
 * itself; the sprite is then neither shown nor freed here.
 */
using Extensions;

namespace UIManaging.Common;

/// <summary>Shows artwork that the server keeps under a key. Without it, what lies behind the image stays in view.</summary>
public sealed class ImageByKeyLoader : Component
{
    [Expected] private Image _image = null!;
    [Optional] private bool _preserveAspect = true;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly TextureLoader _loader;

    public ImageByKeyLoader() => _loader = new TextureLoader(this, Show);

    public event Action? Loaded;

    /// <summary>
    /// A failed request yields null, upon which the loader schedules another attempt and leaves the
    /// present image alone.
    /// </summary>
    public void LoadImageAsync(string key) => _loader.Load(async token => (await GetSprite(key, token))?.Texture);

    public async Task<Sprite?> GetSprite(string key, CancellationToken token = default)
    {
        var result = _ravura.HasImageCached(key) ? _ravura.GetImageFromCache(key) : await _ravura.GetImageAsync(key, cache: true, token);
        return result.IsSuccess ? result.Model.ToSprite() : null;
    }

    protected override void OnDestroyed() => _loader.Clear();

    private void Show(Texture? texture)
    {
        (_image.Sprite, _image.PreservesAspect) = (texture?.ToSprite(), _preserveAspect);
        // Only the alpha is changed, so a tint given to the image is kept.
        _image.Color = _image.Color with { A = texture is null ? 0 : 1 };
        Loaded?.Invoke();
    }
}
