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

    private Texture? _backgroundTexture;

    public void SetImageIndex(int index) => _index = index;

    public override Task InitializeAsync(Resolution resolution, CancellationToken token = default) =>
        IsInitialized || IsInitializing || _seasonProvider.CurrentSeason is null
            ? Task.CompletedTask
            : base.InitializeAsync(resolution, token);

    protected override InitializationResult OnInitialize(Resolution resolution, CancellationToken token)
    {
        if (_seasonProvider.CurrentSeason?.MarketingScreenshots?.ElementAtOrDefault(_index) is not { } screenshot)
            return InitializationResult.Done;

        Download(screenshot, resolution, token);
        return InitializationResult.Wait;
    }

    protected override void OnShowContent()
    {
        if (_backgroundTexture is null || _backgroundImage.Texture == _backgroundTexture) return;

        _backgroundImage.Texture = _backgroundTexture;
        _backgroundImage.FadeTo(1, FADE_SECONDS).From(0).Play();
    }

    protected override void OnCleanUp()
    {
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
        if (token.IsCancellationRequested || IsDestroyed)
        {
            texture?.Destroy();
            return;
        }

        _backgroundTexture = texture;
        CompleteInitialization();
    }
}
