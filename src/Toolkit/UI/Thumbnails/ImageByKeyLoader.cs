using Extensions;

namespace UIManaging.Common;

/// <summary>Shows artwork that the server keeps under a key. Without it, what lies behind the image stays in view.</summary>
public sealed class ImageByKeyLoader : Component
{
    [Expected] private Image _image = null!;
    [Optional] private bool _preserveAspect = true;

    [Inject] private IStorageRavura _ravura = null!;

    private readonly CancellationTokenSource _tokenSource = new();
    private readonly DelayedRetry _retry;
    private string _key = "";

    public ImageByKeyLoader() => _retry = new DelayedRetry(this, Load, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    /// <summary>Also raised when there is no such picture.</summary>
    public event Action? Loaded;

    public void LoadImageAsync(string key)
    {
        _key = key;
        _retry.Reset();
        Load();
    }

    public async Task<Sprite?> GetSprite(string key, CancellationToken token = default)
    {
        var result = _ravura.HasImageCached(key) ? _ravura.GetImageFromCache(key) : await _ravura.GetImageAsync(key, cache: true, token);
        return result.IsSuccess ? result.Model.ToSprite() : null;
    }

    protected override void OnDestroyed() => _tokenSource.CancelAndDispose();

    private async void Load()
    {
        var key = _key;
        var sprite = await GetSprite(key, _tokenSource.Token);
        if (IsDestroyed || _key != key) return;

        (_image.Sprite, _image.PreservesAspect) = (sprite, _preserveAspect);
        _image.Color = _image.Color with { A = sprite is null ? 0 : 1 };
        if (sprite is null) _retry.Schedule();
        Loaded?.Invoke();
    }
}
