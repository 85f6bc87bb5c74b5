using Extensions;

namespace UIManaging.Common;

/// <summary>
/// Loads the texture that a view shows, and owns it. Only the newest load counts: what comes for a former one is freed. What doesn't
/// come is asked for again.
/// </summary>
public sealed class TextureLoader
{
    private readonly Component _view;
    private readonly Action<Texture?> _show;
    private readonly Action<Texture> _free;
    private readonly DelayedRetry _retry;
    private readonly LatestAttempt _attempt = new();
    private Func<CancellationToken, Task<Texture?>>? _download;
    private Texture? _texture;

    /// <param name="view">Has to call <see cref="Clear"/> when it is destroyed.</param>
    /// <param name="show">Gets null when the texture is about to go.</param>
    /// <param name="free">For textures that others may show as well; without it they are destroyed.</param>
    public TextureLoader(Component view, Action<Texture?> show, Action<Texture>? free = null)
    {
        (_view, _show, _free) = (view, show, free ?? (texture => texture.Destroy()));
        _retry = new DelayedRetry(view, Ask, DelayedRetry.ATTEMPTS_FOR_PICTURE);
    }

    /// <summary>Nothing is there, and nothing on its way.</summary>
    public bool IsEmpty => _texture == null && !_attempt.IsUnderWay;

    /// <summary>The texture in view stays until the new one has come.</summary>
    public void Load(Func<CancellationToken, Task<Texture?>> download)
    {
        _download = download;
        _retry.Reset();
        Ask();
    }

    public void Clear()
    {
        _attempt.Cancel();
        _retry.Reset();
        Replace(null);
    }

    private async void Ask()
    {
        var token = _attempt.Begin();
        var texture = await _download!(token);
        if (token.IsCancellationRequested || _view.IsDestroyed)
        {
            if (texture is not null) _free(texture);
            return;
        }

        _attempt.Cancel();
        if (texture is null) _retry.Schedule();
        else Replace(texture);
    }

    private void Replace(Texture? texture)
    {
        var former = _texture;
        _texture = texture;
        if (!_view.IsDying) _show(texture);
        if (former is not null) _free(former);
    }
}
