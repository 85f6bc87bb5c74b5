/*
 * Ties a TextureLoader to the life of a data view: each new model starts the subclass's Download,
 * cleanup clears the texture, and Show puts the outcome on the image.
 */
using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>Fades a picture in when it has come.</summary>
public abstract class DownloadedThumbnail<T> : BaseContextDataView<T>
{
    private const double FADE_SECONDS = 0.2;

    [Expected] private RawImage _thumbnail = null!;

    private readonly TextureLoader _loader;

    protected DownloadedThumbnail() => _loader = new TextureLoader(this, Show);

    public event Action? OnThumbnailReady;

    /// <summary>The picture in view stays until the new one has come.</summary>
    public void RefreshThumbnail()
    {
        if (ContextData is { } model) _loader.Load(token => Download(model, token));
    }

    protected abstract Task<Texture?> Download(T model, CancellationToken token);

    protected override void OnInitialized() => RefreshThumbnail();

    protected override void BeforeCleanup() => _loader.Clear();

    private void Show(Texture? texture)
    {
        // An empty image starts out transparent so that the fade can be seen; a picture that
        // directly replaces another goes on from the present alpha.
        if (_thumbnail.Texture is null) _thumbnail.Color = Color.WHITE with { A = 0 };
        _thumbnail.Texture = texture;
        if (texture is null) return;

        _thumbnail.FadeTo(1, FADE_SECONDS).InRealTime().Play();
        // Raised for each texture that arrives, so again after RefreshThumbnail, but not when the
        // picture is cleared.
        OnThumbnailReady?.Invoke();
    }
}
