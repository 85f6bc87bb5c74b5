/*
 * Loads the thumbnail of a reward and fades it into an image. The public Show remembers the owner
 * and starts a load through the TextureLoader, which works with three methods of this class:
 * Download fetches the texture, the private Show displays it and Free destroys it.
 */
using Engine.Tweens;
using Extensions;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace UIManaging.Common.Rewards;

/// <summary>The still picture of a reward; of a moving thumbnail its first frame.</summary>
public sealed class RewardThumbnail : Component
{
    private const double FADE_SECONDS = 0.3;

    [Expected] private Image _image = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly TextureLoader _loader;
    private IThumbnailOwner? _wanted;
    /// <summary>
    /// The texture whose sprite was given away by HandOver. Free spares it, because the popup may
    /// still be drawing it.
    /// </summary>
    private Texture? _handedOver;

    public RewardThumbnail() => _loader = new TextureLoader(this, Show, Free);

    /// <summary>Asking for the picture that is there, or on its way, changes nothing.</summary>
    public void Show(IThumbnailOwner? owner, Resolution resolution)
    {
        // Only the owner is compared, so the same owner at another resolution keeps the present
        // picture.
        if (owner == _wanted && !_loader.IsEmpty) return;

        Clear();
        _wanted = owner;
        if (owner?.Files is [_, ..]) _loader.Load(token => Download(owner, resolution, token));
    }

    /// <summary>The picture, for a popup that may outlast this view.</summary>
    public Sprite? HandOver() => (_handedOver = _image.Sprite?.Texture)?.ToSprite();

    public void Clear() => _loader.Clear();

    protected override void OnDestroyed() => _loader.Clear();

    private async Task<Texture?> Download(IThumbnailOwner owner, Resolution resolution, CancellationToken token)
    {
        // Without a file of the wanted resolution the largest one is taken; if no file states a
        // resolution, the wanted one stays.
        if (!owner.Files.Exists(file => file.Resolution == resolution)) resolution = owner.Files.Max(file => file.Resolution) ?? resolution;

        var result = owner is AssetInfo asset
            ? await _ravura.GetThumbnailAsync(asset, resolution, cacheFile: true, token)
            : await _ravura.GetThumbnailAsync(owner, resolution, cacheFile: true, token);
        if (result.IsError) Log.Warning($"Failed to load icon for reward. {owner} {owner.Id}: {result.ErrorMessage}");
        if (!result.IsSuccess) return null;

        // Raw bytes are decoded, a texture is used as it is, and anything else ends as null with a
        // warning.
        var texture = result.Object is byte[] gif ? Texture.Decode(gif) : result.Object as Texture;
        if (texture is null) Log.Warning("Wrong thumbnail format");
        return texture;
    }

    private void Show(Texture? texture)
    {
        // A fade still running from the previous picture would go on changing the alpha that is
        // reset here.
        MotionRunner.KillAllOf(_image);
        (_image.Sprite, _image.Color) = (texture?.ToSprite(), Color.WHITE with { A = 0 });
        if (texture is not null) _image.FadeTo(1, FADE_SECONDS).InRealTime().Play();
    }

    private void Free(Texture texture)
    {
        if (texture != _handedOver) texture.Destroy();
    }
}
