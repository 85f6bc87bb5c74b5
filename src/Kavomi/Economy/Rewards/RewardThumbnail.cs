using Engine.Tweens;
using Extensions;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace UIManaging.Common.Rewards;

/// <summary>
/// The still picture of a reward; of a moving thumbnail its first frame. What comes for a former reward is dropped, and what
/// doesn't come is asked for again.
/// </summary>
public sealed class RewardThumbnail : Component
{
    private const double FADE_SECONDS = 0.3;

    [Expected] private Image _image = null!;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly DelayedRetry _retry;
    private IThumbnailOwner? _wanted;
    private Resolution _resolution;
    private CancellationTokenSource? _cancellationSource;
    private bool _isHandedOver;

    public RewardThumbnail() => _retry = new DelayedRetry(this, Load, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    /// <summary>Asking for the picture that is there, or on its way, changes nothing.</summary>
    public void Show(IThumbnailOwner? owner, Resolution resolution)
    {
        if (owner == _wanted) return;

        Clear();
        if (owner?.Files is not [_, ..]) return;

        (_wanted, _resolution) = (owner, resolution);
        Load();
    }

    /// <summary>The picture, for a popup that may outlast this view.</summary>
    public Sprite? HandOver()
    {
        _isHandedOver = _image.Sprite is not null;
        return _image.Sprite?.Texture.ToSprite();
    }

    public void Clear()
    {
        DropPicture();
        MotionRunner.KillAllOf(_image);
        (_image.Sprite, _image.Color) = (null, Color.WHITE with { A = 0 });
    }

    protected override void OnDestroyed() => DropPicture();

    private async void Load()
    {
        _cancellationSource.CancelAndDispose();
        var token = (_cancellationSource = new CancellationTokenSource()).Token;
        var texture = await Download(_wanted!, _resolution, token);

        if (token.IsCancellationRequested) texture?.Destroy();
        else if (texture is null) _retry.Schedule();
        else
        {
            _image.Sprite = texture.ToSprite();
            _ = _image.FadeTo(1, FADE_SECONDS).InRealTime().Play();
        }
    }

    private async Task<Texture?> Download(IThumbnailOwner owner, Resolution resolution, CancellationToken token)
    {
        if (!owner.Files.Exists(file => file.Resolution == resolution)) resolution = owner.Files.Max(file => file.Resolution) ?? resolution;

        var result = owner is AssetInfo asset
            ? await _ravura.GetThumbnailAsync(asset, resolution, cacheFile: true, token)
            : await _ravura.GetThumbnailAsync(owner, resolution, cacheFile: true, token);
        if (result.IsError) Log.Warning($"Failed to load icon for reward. {owner} {owner.Id}: {result.ErrorMessage}");
        if (!result.IsSuccess) return null;

        var texture = result.Object is byte[] gif ? Texture.Decode(gif) : result.Object as Texture;
        if (texture is null) Log.Warning("Wrong thumbnail format");
        return texture;
    }

    private void DropPicture()
    {
        _retry.Reset();
        _cancellationSource.CancelAndDispose();
        if (!_isHandedOver) _image.Sprite?.Texture.Destroy();
        (_cancellationSource, _wanted, _isHandedOver) = (null, null, false);
    }
}
