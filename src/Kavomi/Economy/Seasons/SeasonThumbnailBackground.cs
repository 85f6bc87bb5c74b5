/*
 * Downloads one of the current season's marketing screenshots and fades it in. OnInitialize keeps
 * the request in _download, so that a retry repeats it with the same screenshot, size and token.
 * The first download completes the initialization, whether or not a picture came; a later one
 * shows its picture directly. The element holds the texture and destroys it in OnCleanUp.
 */
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Gamification;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.SeasonPage;

/// <summary>One of the season's pictures; until it has come, what lies behind it shows.</summary>
public sealed class SeasonThumbnailBackground : UIElementWithPlaceholder<Resolution>
{
    private const double FADE_SECONDS = 0.3;

    [Expected] private RawImage _backgroundImage = null!;
    [Optional] private int _index;

    [Inject] private ISeasonProvider _seasonProvider = null!;
    [Inject] private IStorageRavura _ravura = null!;

    private readonly DelayedRetry _retry;
    private Action? _download;
    private Texture? _backgroundTexture;

    public SeasonThumbnailBackground() =>
        _retry = new DelayedRetry(this, () => _download?.Invoke(), DelayedRetry.ATTEMPTS_FOR_PICTURE);

    public void SetImageIndex(int index) => _index = index;

    public override Task InitializeAsync(Resolution resolution, CancellationToken token = default)
    {
        if (IsInitialized && _backgroundTexture is null) CleanUp(); // it may not have come the last time
        // A call made while another initialization runs gets a finished task, so the end of its
        // await does not mean that the picture is there.
        return IsInitialized || IsInitializing || _seasonProvider.CurrentSeason is null
            ? Task.CompletedTask
            : base.InitializeAsync(resolution, token);
    }

    protected override InitializationResult OnInitialize(Resolution resolution, CancellationToken token)
    {
        // Without a season, or with fewer pictures than the index asks for, there is nothing to
        // wait for or to retry.
        if (_seasonProvider.CurrentSeason?.MarketingScreenshots?.ElementAtOrDefault(_index) is not { } screenshot)
            return InitializationResult.Done;

        _download = () => Download(screenshot, resolution, token);
        _download();
        return InitializationResult.Wait;
    }

    protected override void OnShowContent()
    {
        // Showing the same texture again must not restart the fade.
        if (_backgroundTexture is null || _backgroundImage.Texture == _backgroundTexture) return;

        _backgroundImage.Texture = _backgroundTexture;
        _backgroundImage.FadeTo(1, FADE_SECONDS).From(0).Play();
    }

    protected override void OnCleanUp()
    {
        // The pending retry and its request go first, so that no new download starts for a picture
        // that is being dropped.
        _retry.Reset();
        _download = null;
        _backgroundImage.Texture = null;
        _backgroundTexture?.Destroy();
        _backgroundTexture = null;
    }

    private async void Download(MarketingScreenshot screenshot, Resolution resolution, CancellationToken token)
    {
        // The base begins to wait only after this call has returned.
        await Task.Yield();
        var result = await _ravura.GetThumbnailAsync(screenshot, resolution, cacheFile: true, token);
        var texture = result.IsSuccess ? result.Object as Texture : null;
        // The result came too late for anyone to use, so its texture is destroyed here instead of
        // being stored.
        if (token.IsCancellationRequested || IsDestroyed)
        {
            texture?.Destroy();
            return;
        }

        _backgroundTexture = texture;
        if (texture is null) _retry.Schedule();
        // After a failure this still completes the initialization, which frees whoever awaits it.
        // When a retry succeeds, IsInitialized is already true and the picture only has to be
        // shown.
        if (IsInitialized) ShowContent();
        else CompleteInitialization();
    }
}
