/*
 * Directs what follows the start of a round: it hands the videos and the progress to their views,
 * shows the reward once all are rated, and then offers the best-liked creators or moves on. It
 * doesn't choose the next page but raises SkipRequested or MoveNextRequested. Leaving early, by
 * the dialog or by quitting the program, is passed to the view model as a cancellation.
 */
using Common.ApplicationCore;
using Ravura.Services.UserProfile;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Leads from the videos to the reward, and on to the creators whom the user may want to follow.</summary>
public sealed class RatingFeedView : BaseContextDataView<RatingFeedViewModel>
{
    /// <summary>
    /// The lowest score that counts as liking: 4 can bring a creator among the favourites, 3 can't.
    /// </summary>
    private const int MIN_RATING_SCORE = 4;

    /// <summary>For the profiles of the favourites, which were asked for when the last video had its stars.</summary>
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(3);

    [Expected] private RatingVideosListView _ratingVideosListView = null!;
    [Expected] private RatingFeedProgressPanel _progressPanel = null!;
    [Expected] private Button _skipButton = null!;
    [Expected] private RatingFeedRaterRewardView _raterRewardView = null!;
    [Expected] private RatingFeedFavoritesView _favoritesView = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private RatingFeedPageLocalization _loc = null!;
    [Inject] private ISocialRavura _ravura = null!;
    [Inject] private IAppEventsSource _appEventsSource = null!;

    /// <summary>
    /// Starts as a finished, empty result, so there is a task to await even before any request.
    /// </summary>
    private Task<Profile[]> _topRatedProfiles = Task.FromResult<Profile[]>([]);

    public event Action? SkipRequested;

    public event Action? MoveNextRequested;

    protected override void OnCreated()
    {
        _skipButton.OnClick += () => ShowSkipRatingPopup(_loc.SkipRatingDialogDesc);
        _raterRewardView.RewardClaimed += OnRewardClaimed;
        _favoritesView.SkipFavorites += () => ShowSkipRatingPopup(_loc.SkipFavoritesDialogDesc);
        _favoritesView.ShowFavorites += OnShowFavoritesRequested;
    }

    protected override void OnInitialized()
    {
        _progressPanel.Initialize(ContextData!.RatingFeedProgress);
        _ratingVideosListView.Initialize(ContextData);
        ContextData.RatingFeedProgress.Completed += ShowRewardPanel;
        _appEventsSource.ApplicationQuit += OnApplicationQuitting;
    }

    protected override void BeforeCleanup()
    {
        // Without data nothing was subscribed or set up, for example when no videos could be
        // loaded.
        if (ContextData is null) return;

        _appEventsSource.ApplicationQuit -= OnApplicationQuitting;
        ContextData.RatingFeedProgress.Completed -= ShowRewardPanel;
        _popupManager.ClosePopupByType(PopupType.DialogDarkV3);
        if (IsDestroyed) return;

        _ratingVideosListView.CleanUp();
        _progressPanel.CleanUp();
        _raterRewardView.CleanUp();
    }

    /// <summary>
    /// The reason matters: with ApplicationQuit the analytics save their data to files instead of
    /// sending it.
    /// </summary>
    private void OnApplicationQuitting() => ContextData?.CancelRating(VideoRatingCancellationReason.ApplicationQuit);

    private void ShowRewardPanel()
    {
        // The skip dialog may still be open when the last score arrives, and its Yes would cancel
        // a finished round.
        _popupManager.ClosePopupByType(PopupType.DialogDarkV3);
        // Not awaited, so the profiles load while the user looks at the reward.
        _topRatedProfiles = GetTopRatedProfiles();
        _raterRewardView.Initialize(ContextData!.Level);
    }

    /// <summary>Those without a bio have nothing to show on their card. Some may have been followed since the round began.</summary>
    private async Task<Profile[]> GetTopRatedProfiles()
    {
        // IsFollower drops creators already followed when the videos were loaded, and Distinct
        // saves a second request for a creator with two liked videos.
        var creators = ContextData!.RatingVideos
            .Where(rated => rated.Rating.Score >= MIN_RATING_SCORE && rated.Video is { IsFollower: false, Owner: not null })
            .Select(rated => rated.Video.Owner.Id).Distinct();
        // The requests run side by side, and an answer without success is dropped below while the
        // others are kept.
        var answers = await Task.WhenAll(creators.Select(id => _ravura.GetProfile(id)));
        return [.. answers.Where(answer => answer.IsSuccess).Select(answer => answer.Profile)
            .Where(profile => !profile.YouFollowUser && !string.IsNullOrWhiteSpace(profile.Bio))];
    }

    private async void OnRewardClaimed()
    {
        await Task.WhenAny(_topRatedProfiles, Task.Delay(PATIENCE));
        if (ContextData is null || IsDestroyed) return;

        // A request that is still running or has failed counts as no favourites, so a slow server
        // can't hold the user here beyond the 3 seconds.
        var profiles = _topRatedProfiles.IsCompletedSuccessfully ? await _topRatedProfiles : [];

        if (profiles.Length == 0) MoveNextRequested?.Invoke();
        else _favoritesView.Initialize(profiles);
    }

    private void OnShowFavoritesRequested() =>
        _popupManager.ShowPopup(new SwipeToFollowPopupConfiguration(_favoritesView.ContextData!, _ => MoveNextRequested?.Invoke()));

    private void ShowSkipRatingPopup(string description) => _popupManager.ShowPopup(new DialogDarkPopupConfiguration
    {
        PopupType = PopupType.DialogDarkV3,
        Title = _loc.SkipRatingDialogTitle,
        Description = description,
        YesButtonText = _loc.SkipRatingDialogYesButton,
        NoButtonText = _loc.SkipRatingDialogNoButton,
        YesButtonSetTextColorRed = true,
        OnYes = Skip,
    });

    private void Skip()
    {
        // Comes before SkipRequested, so that the analytics hear the reason before the flow leads
        // away from the page.
        ContextData?.CancelRating(VideoRatingCancellationReason.Skipped);
        SkipRequested?.Invoke();
    }
}
