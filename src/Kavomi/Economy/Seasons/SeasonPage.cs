/*
 * Shows the running season in two tabs and keeps it up to date. Opening the page, a retry and the
 * end of the season lead to Load, which fetches a season when none is running, refreshes the user
 * and then fills the current tab. Between those loads, the toggles only switch tabs, and a change
 * of the user's balance runs ShowProgress, which updates the level, the reward rows and the likes
 * indicator. _currentTab and _isUserInfoUpdated decide what ShowTab puts up: content or a
 * skeleton.
 */
using Extensions;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.Common;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Feed.Core;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.SeasonPage;

/// <summary>The running season: its track of rewards, and its likes quests.</summary>
public sealed partial class SeasonPage : GenericPage<SeasonPageArgs>
{
    [Expected] private Button _backButton = null!;
    [Expected] private Button _infoButton = null!;
    [Expected] private Toggle _rewardsToggle = null!;
    [Expected] private Toggle _questsToggle = null!;
    [Expected] private SeasonRewardsContent _rewardsContent = null!;
    [Expected] private SeasonLikesContent _likesContent = null!;
    [Expected] private SceneObject _likesTabIndicator = null!;
    [Expected] private SeasonLevelInfoView _levelInfoView = null!;
    [Expected] private SeasonInfoView _seasonInfoView = null!;
    [Expected] private SeasonThumbnailBackground _background = null!;
    [Expected] private RewardFlowManager _rewardFlowManager = null!;
    [Expected] private SeasonRewardPreviewPopup _previewPopup = null!;
    [Expected] private ContentStates _states = null!;

    [Inject] private PopupManager _popupManager = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IDataFetcher _dataFetcher = null!;
    [Inject] private RewardEventModel _rewardEventModel = null!;
    [Inject] private FeedPopupHelper _feedPopupHelper = null!;

    private readonly LatestAttempt _load = new();
    private SeasonPageArgs.Tab _currentTab;
    /// <summary>
    /// Set once a load succeeds and kept through later loads, so that switching tabs shows content
    /// at once; TryChangeSeason clears it.
    /// </summary>
    private bool _isUserInfoUpdated;
    /// <summary>
    /// The end date that the last TryChangeSeason started from, or null if there was no season
    /// then. OnUpdate needs it to react only once to each end.
    /// </summary>
    private DateTime? _handledSeasonEnd;

    public override PageId Id => PageId.SeasonInfo;

    /// <summary>
    /// False when there is no season, because a comparison with null is false; Load therefore
    /// checks for null on its own. A season that ends exactly now has ended.
    /// </summary>
    private bool HasSeasonEnded => _dataFetcher.CurrentSeason?.EndDate <= Time.UtcNow;

    protected override void OnInit(PageManager pageManager)
    {
        _backButton.OnClick += () => (OpenPageArgs.MoveBack ?? pageManager.MoveBack)();
        _infoButton.OnClick += ShowInfo;
        _states.RetryRequested += Load;
        _rewardsToggle.OnValueChanged += isOn => OnToggled(isOn, SeasonPageArgs.Tab.Rewards);
        _questsToggle.OnValueChanged += isOn => OnToggled(isOn, SeasonPageArgs.Tab.Quests);
        _likesContent.SwitchToRewardTabRequested += SwitchToRewardsTab;
    }

    protected override void OnEnabled()
    {
        _rewardEventModel.CurrencyRewardClaimed += OnCurrencyRewardClaimed;
        _rewardEventModel.AssetRewardClaimed += OnAssetRewardClaimed;
        _rewardEventModel.PreviewRequested += OnPreviewRequested;
        _rewardEventModel.LockedRewardClicked += OnLockedRewardClicked;
        _localUser.UserBalanceUpdated += ShowProgress;
    }

    /// <summary>
    /// Mirrors OnEnabled: a handler left subscribed here would run twice after the page is enabled
    /// again.
    /// </summary>
    protected override void OnDisabled()
    {
        _load.Cancel();
        _localUser.UserBalanceUpdated -= ShowProgress;
        _rewardEventModel.LockedRewardClicked -= OnLockedRewardClicked;
        _rewardEventModel.PreviewRequested -= OnPreviewRequested;
        _rewardEventModel.AssetRewardClaimed -= OnAssetRewardClaimed;
        _rewardEventModel.CurrencyRewardClaimed -= OnCurrencyRewardClaimed;
    }

    protected override void OnDisplayStart(SeasonPageArgs args)
    {
        _currentTab = args.StartingTab;
        // Set without notice, since OnToggled would call ShowTab before Load has chosen between
        // skeleton and content.
        _rewardsToggle.SetIsOnWithoutNotify(_currentTab == SeasonPageArgs.Tab.Rewards);
        _questsToggle.SetIsOnWithoutNotify(_currentTab == SeasonPageArgs.Tab.Quests);
        _rewardFlowManager.ReleaseWallet();
        ShowProgress();
        Load();
        base.OnDisplayStart(args);
    }

    /// <summary>Nothing of a season that is over may be claimed or bought.</summary>
    protected override void OnUpdate()
    {
        // For a season that ends at 12:00, the first update from then on calls Load, and
        // TryChangeSeason stores 12:00 before its first await. The next update finds the two dates
        // equal and returns, so a failed fetch is not repeated every frame but waits for a retry.
        if (!HasSeasonEnded || _dataFetcher.CurrentSeason!.EndDate == _handledSeasonEnd) return;

        _previewPopup.Hide();
        Load();
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        _previewPopup.Hide();
        _rewardsContent.Hide();
        _likesContent.Hide();
        base.OnHidingBegin(onComplete);
    }

    /// <summary>
    /// Shows the skeleton, then the content or the failed state. The page may be disabled during an
    /// await, so the token is checked after each one before anything is touched.
    /// </summary>
    private async void Load()
    {
        var token = _load.Begin();
        _states.Show(ContentState.Loading);
        ShowTab(isLoaded: false);

        // TryChangeSeason runs only if there is no season or it has ended; a running season is
        // kept as it is.
        var isSeasonKnown = _dataFetcher.CurrentSeason is not null && !HasSeasonEnded || await TryChangeSeason();
        if (token.IsCancellationRequested) return;

        // Not awaited, so a slow picture does not hold back the content.
        _background.LoadAndShow(Resolution._512x512, token);
        var isRefreshed = await _localUser.RefreshUserInfoAsync();
        if (token.IsCancellationRequested) return;

        // The season is checked again because a fetch can succeed and still bring none.
        var isLoaded = isSeasonKnown && isRefreshed && _dataFetcher.CurrentSeason is not null;
        _isUserInfoUpdated |= isLoaded;
        _states.Show(isLoaded ? ContentState.Content : ContentState.Failed);
        if (!isLoaded) return;

        ShowTab(isLoaded: true, OpenPageArgs.StartQuestId);
        _feedPopupHelper.AnnounceSeason(onExplore: () => { });
    }

    /// <summary>
    /// Returns whether the fetch went through, not whether a season came of it. The old end date is
    /// stored before the fetch, as CurrentSeason may differ afterwards.
    /// </summary>
    private async Task<bool> TryChangeSeason()
    {
        (_handledSeasonEnd, _isUserInfoUpdated) = (_dataFetcher.CurrentSeason?.EndDate, false);
        try
        {
            await _dataFetcher.FetchSeason();
        }
        catch (InvalidOperationException exception)
        {
            Log.Warning(exception.Message);
            return false;
        }

        if (IsDestroyed) return false;

        // Drops the old season's picture; while that is held, InitializeAsync returns without
        // asking for a new one.
        _background.CleanUp();
        // It hides itself when there is no season.
        _seasonInfoView.SetActive(true);
        _seasonInfoView.Refresh();
        return true;
    }

    private void OnToggled(bool isOn, SeasonPageArgs.Tab tab)
    {
        // The toggle that goes off reports too, and only the one that goes on names the new tab.
        if (!isOn) return;

        _currentTab = tab;
        ShowTab(_isUserInfoUpdated);
    }

    private void ShowTab(bool isLoaded, long? startQuestId = null)
    {
        if (_currentTab == SeasonPageArgs.Tab.Rewards)
        {
            _likesContent.Hide();
            if (isLoaded) _rewardsContent.Show();
            else _rewardsContent.ShowSkeleton();
            return;
        }

        _rewardsContent.Hide();
        if (isLoaded) _likesContent.Show(startQuestId);
        else _likesContent.ShowSkeleton();
    }

    /// <summary>
    /// Rebuilds the rows first, because Show merely refreshes them while the season is the same.
    /// Turning the toggle on then leads through OnToggled to ShowTab.
    /// </summary>
    private void SwitchToRewardsTab()
    {
        _rewardsContent.ReloadData();
        _rewardsToggle.IsOn = true;
    }

    private void ShowProgress()
    {
        // The level view is left alone while the reward flow runs; the rows and the indicator are
        // updated regardless.
        if (!_rewardFlowManager.IsRunning) _levelInfoView.Initialize(new SeasonLevelInfoStaticModel(_localUser));
        _rewardsContent.RefreshActiveData();
        UpdateTabIndicators();
    }

    /// <summary>Only the lowest quest counts.</summary>
    private void UpdateTabIndicators()
    {
        var lowest = _dataFetcher.CurrentSeason?.Quests.MinBy(quest => quest.Value);
        // With quests at 10 and 50 likes and 12 received, 10 is reached and the indicator shows
        // until that quest's first reward is claimed; the quest at 50 plays no part. A missing
        // season, quest or progress makes the comparison false.
        var isReached = lowest?.Value <= _localUser.LevelingProgress?.LikesReceivedThisSeason;
        _likesTabIndicator.SetActive(isReached && lowest!.Rewards is [var reward, ..] && !_localUser.ClaimedRewards.Contains(reward.Id));
    }

    private void ShowInfo() =>
        _popupManager.ShowPopup(
            new SeasonInfoPopupConfiguration { OnChallengesButtonClickCallback = () => Manager.MoveNext(new TasksPageArgs()) });
}
