/*
 * Brings an asset's picture to a RawImage through a TextureLoader, which owns the texture and
 * drops late answers. The public Show decides whether a load is needed, Download fetches a still
 * texture or has the GifPlayer decode the bytes, and the private Show receives the outcome, or
 * null when the texture goes.
 */
using Engine.Tweens;
using Ravura.Models.Common;

namespace UIManaging.Common;

/// <summary>The thumbnail of an asset in a recycled cell: a still picture or a moving one, whichever the asset has.</summary>
public sealed class AssetThumbnail : Component
{
    private const double FADE_SECONDS = 0.2;

    [Expected] private RawImage _image = null!;
    [Expected] private GifPlayer _gifPlayer = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly TextureLoader _loader;
    private (Type Kind, long Id)? _wanted;

    public AssetThumbnail() => _loader = new TextureLoader(this, Show);

    public void Show(IThumbnailOwner? owner, Resolution resolution = Resolution._128x128)
    {
        (Type, long)? wanted = owner is null ? null : (owner.GetType(), owner.Id);
        // A repeated call for the same asset is ignored while its texture is there or on its way,
        // but starts a new load when the last one brought nothing.
        if (wanted == _wanted && !_loader.IsEmpty) return;

        _wanted = wanted;
        // Takes the former asset's picture out of the cell at once, not only when the new one has
        // come.
        _loader.Clear();
        if (owner is not null) _loader.Load(token => Download(owner, resolution, token));
    }

    protected override void OnDestroyed() => _loader.Clear();

    private async Task<Texture?> Download(IThumbnailOwner owner, Resolution resolution, CancellationToken token)
    {
        var thumbnail = (await _ravura.GetThumbnailAsync(owner, resolution, cacheFile: true, token)).Object;
        if (thumbnail is not byte[] gif || token.IsCancellationRequested) return thumbnail as Texture;

        await _gifPlayer.Load(gif);
        // The loader destroys a texture that a cancelled load returns, so the player's own is held
        // back here.
        return token.IsCancellationRequested ? null : _gifPlayer.Texture;
    }

    private void Show(Texture? texture)
    {
        _image.Texture = texture;
        if (texture is not null)
        {
            _image.FadeTo(1, FADE_SECONDS).InRealTime().Play();
            return;
        }

        _gifPlayer.Unload();
        // A fade still running would raise the alpha again after it is set to 0.
        MotionRunner.KillAllOf(_image);
        _image.Color = Color.WHITE with { A = 0 };
    }
}
