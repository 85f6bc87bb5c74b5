/*
 * Fills a simple home page with the user's portrait and the season's picture, which load
 * independently under one token from _loading. ShowContent begins the attempt and OnHidingBegin
 * cancels it, so a profile that arrives after the page has begun to hide is not drawn.
 */
using Extensions;
using Navigation.Args;
using Ravura.Models.Common;
using UIManaging.Common.Portraits;
using UIManaging.Pages.SeasonPage;

namespace UIManaging.Pages.Home;

/// <summary>A home page without sections: the character before the season's picture, and the buttons around it.</summary>
public sealed class HomePageSimple : BaseHomePage<HomePageSimpleArgs>
{
    [Expected] private UserPortrait _thumbnailPortrait = null!;
    [Expected] private SeasonThumbnailBackground _seasonThumbnailBackground = null!;
    [Expected] private SeasonPageButton _seasonPageButton = null!;

    [Inject] private ISocialRavura _ravura = null!;

    private readonly LatestAttempt _loading = new();

    public override PageId Id => PageId.HomePageSimple;

    protected override bool AnimatesTaskXp => true;

    protected override void ShowContent()
    {
        // A repeated call while an attempt is under way leaves that attempt running instead of
        // starting both downloads again.
        if (_loading.IsUnderWay) return;

        var token = _loading.Begin();
        LoadPortrait(token);
        _seasonThumbnailBackground.LoadAndShow(Resolution._512x512, token);
    }

    protected override void OnUserRefreshed() => _seasonPageButton.RefreshNotificationBadge();

    protected override void OnHidingBegin(Action? onComplete)
    {
        _loading.Cancel();
        base.OnHidingBegin(onComplete);
    }

    private async void LoadPortrait(CancellationToken token)
    {
        var result = await _ravura.GetMyProfile(token);
        if (result.IsError) Log.Error("Loading portrait error: " + result.ErrorMessage);
        if (result.IsSuccess && !token.IsCancellationRequested)
            await _thumbnailPortrait.InitializeAsync(result.Profile, Resolution._512x512, token);
        // The token is checked again because the page may have begun to hide while the portrait
        // was being prepared.
        if (!result.IsError && !token.IsCancellationRequested) _thumbnailPortrait.ShowContent();
    }
}
