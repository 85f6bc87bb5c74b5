using Extensions;

namespace UIManaging.Common;

/// <summary>
/// Fades a picture in when it has come, and owns it from then on. What comes for a former model is thrown away, and what doesn't come is
/// asked for again.
/// </summary>
public abstract class DownloadedThumbnail<T> : BaseContextDataView<T>
{
    private const double FADE_SECONDS = 0.2;

    [Expected] private RawImage _thumbnail = null!;

    private readonly DelayedRetry _retry;
    private CancellationTokenSource? _cancellationSource;

    protected DownloadedThumbnail() => _retry = new DelayedRetry(this, RefreshThumbnail, DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public event Action? OnThumbnailReady;

    /// <summary>The picture in view stays until the new one has come.</summary>
    public void RefreshThumbnail()
    {
        CancelThumbnailLoading();
        if (ContextData is not { } model) return;

        var source = _cancellationSource = new CancellationTokenSource();
        Download(model, texture => Take(texture, source), () => OnFailed(source), source.Token);
    }

    public void CancelThumbnailLoading()
    {
        _retry.Cancel();
        _cancellationSource.CancelAndDispose();
        _cancellationSource = null;
    }

    protected abstract void Download(T model, Action<Texture> onDownloaded, Action onFailed, CancellationToken token);

    protected override void OnInitialized()
    {
        _retry.Reset();
        RefreshThumbnail();
    }

    protected override void BeforeCleanup()
    {
        CancelThumbnailLoading();
        _thumbnail.Texture?.Destroy();
        _thumbnail.Texture = null;
    }

    private void OnFailed(CancellationTokenSource source)
    {
        if (_cancellationSource == source) _retry.Schedule();
    }

    private void Take(Texture texture, CancellationTokenSource source)
    {
        if (_cancellationSource != source)
        {
            texture.Destroy();
            return;
        }

        _retry.Reset();
        if (_thumbnail.Texture is { } former) former.Destroy();
        else _thumbnail.Color = Color.WHITE with { A = 0 };
        _thumbnail.Texture = texture;
        _thumbnail.FadeTo(1, FADE_SECONDS).InRealTime().Play();
        OnThumbnailReady?.Invoke();
    }
}
