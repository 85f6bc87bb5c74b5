using Engine.Tweens;
using Extensions;
using Ravura.Models.Common;
using Ravura.Services._7Digital.Models;

namespace UIManaging.Common;

/// <summary>
/// The thumbnail of an asset in a recycled cell: a still picture or a moving one, whichever the asset has. What doesn't come is asked for
/// again.
/// </summary>
public sealed class AssetThumbnail : Component
{
    private const double FADE_SECONDS = 0.2;

    [Expected] private RawImage _image = null!;
    [Expected] private GifPlayer _gifPlayer = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly DelayedRetry _retry;
    private IThumbnailOwner? _owner;
    private Resolution _resolution;
    private CancellationTokenSource? _loading;
    private (Type Kind, long Id)? _shown;
    private Texture? _still;

    public AssetThumbnail() => _retry = new DelayedRetry(this, () => _ = Load(), DelayedRetry.ATTEMPTS_FOR_PICTURE);

    /// <summary>False when the thumbnail could not be fetched at once. One that comes after another was asked for is dropped.</summary>
    public Task<bool> Show(IThumbnailOwner? owner, Resolution resolution = Resolution._128x128)
    {
        if (owner is not null && _shown == (owner.GetType(), owner.Id)) return Task.FromResult(true);

        (_owner, _resolution) = (owner, resolution);
        _retry.Reset();
        Clear();
        return owner is null ? Task.FromResult(false) : Load();
    }

    protected override void OnCreated()
    {
        _gifPlayer.Target = _image;
        _gifPlayer.OnReady += FadeIn;
    }

    protected override void OnDestroyed()
    {
        _retry.Cancel();
        DropLoaded();
    }

    private async Task<bool> Load()
    {
        var owner = _owner!;
        DropLoaded();
        var token = (_loading = new CancellationTokenSource()).Token;
        var result = await _ravura.GetThumbnailAsync(owner, _resolution, cacheFile: true, token);
        if (token.IsCancellationRequested)
        {
            if (result.IsSuccess) (result.Object as Texture)?.Destroy();
            return true;
        }

        if (!result.IsSuccess || !Take(result.Object))
        {
            Log.Warning(result.ErrorMessage ?? "Wrong thumbnail format");
            _retry.Schedule();
            return false;
        }

        _shown = (owner.GetType(), owner.Id);
        return true;
    }

    private void Clear()
    {
        DropLoaded();
        _shown = null;
        _gifPlayer.Unload();
        MotionRunner.KillAllOf(_image);
        _image.Texture = null;
        _image.Color = Color.WHITE with { A = 0 };
    }

    private void DropLoaded()
    {
        _loading.CancelAndDispose();
        _still?.Destroy();
        (_loading, _still) = (null, null);
    }

    private bool Take(object? thumbnail)
    {
        switch (thumbnail)
        {
            case byte[] gif:
                _gifPlayer.Load(gif);
                return true;
            case Texture still:
                _image.Texture = _still = still;
                FadeIn();
                return true;
            default:
                return false;
        }
    }

    private void FadeIn() => _image.FadeTo(1, FADE_SECONDS).InRealTime().Play();
}
