/*
 * Shows the crew's current competition and lets the user claim its rewards. OnInitialized fills
 * the texts, rewards and badge from the crew's data, then ShowRanking loads the best members
 * separately and tries again after a failure. While the view is enabled it listens to the reward
 * events, which all pass through Claim with their own way to celebrate. Claim asks the server,
 * answers the caller, and refreshes the balance and the crew. TrophyHuntRules does the sorting and
 * choosing, so the view only passes its results on.
 */
using System.Numerics;
using Common;
using Engine.Files;
using Engine.Tweens;
using Extensions;
using Modules.Crew;
using Navigation.Core;
using Ravura.Models.ClientServer.Crews;
using Ravura.Results;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.Crews.TrophyHunt;

/// <summary>The crew's week: its score, its rewards and its best members.</summary>
public sealed class TrophyHuntView : CrewTabContent
{
    private const double SCROLL_SECONDS_A_REWARD = 0.1;
    private const double LEAST_SCROLL_SECONDS = 0.2;

    [Expected] private RawImage _competitionBackground = null!;
    [Expected] private RawImage _rewardsBackground = null!;
    [Expected] private ScrollView _rewardsScroll = null!;
    [Expected] private Label _weekText = null!;
    [Expected] private Label _timeLeftText = null!;
    [Expected] private Label _crewScoreText = null!;
    [Expected] private SceneObject _announcement = null!;
    [Expected] private SceneObject _aboutView = null!;
    [Expected] private SceneObject _rewardAvailableBadge = null!;
    [Expected] private SceneObject _rewardsProgressView = null!;
    [Expected] private ViewSpawner _rewardRow = null!;
    [Expected] private ViewSpawner _rewardsList = null!;
    [Expected] private ViewSpawner _memberList = null!;
    [Expected] private RewardFlowManager _rewardFlowManager = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private CrewService _crewService = null!;
    [Inject] private RewardEventModel _rewardEventModel = null!;
    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private PageManager _pageManager = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private CrewPageLocalization _texts = null!;

    private readonly DelayedRetry _rankingRetry;

    /// <summary>
    /// Reads ContextData when the retry fires, so it asks for the crew shown then, not the one
    /// whose request failed.
    /// </summary>
    public TrophyHuntView() => _rankingRetry = new DelayedRetry(this, () => ShowRanking(ContextData!));

    public override bool FollowsUpdates => true;

    /// <summary>
    /// Read anew at each use, so it follows the crew data when that is replaced.
    /// </summary>
    private CrewCompetition Hunt => ContextData!.Competition;

    public void ToggleAbout() => _aboutView.SetActive(!_aboutView.IsActive);

    public void ToggleRewards()
    {
        _rewardsProgressView.SetActive(!_rewardsProgressView.IsActive);
        // Scrolls on opening only; closing leaves the list where it is.
        if (_rewardsProgressView.IsActive) ScrollToNextReward();
    }

    public void ViewAllMembers() =>
        _popupManager.ShowPopup(new ViewAllCrewMembersPopupConfiguration(ContextData!.Id, ContextData.CountBlocked()), onTop: true);

    public void ViewTopCrews() => _popupManager.PushPopupToQueue(new CrewTopPopupConfiguration(Hunt.EndDate));

    public void CloseAnnouncement()
    {
        _announcement.SetActive(false);
        // Stores the week instead of a flag, so closing the announcement holds for this week
        // alone. The key is made for the user, so accounts on one device do not share it.
        Preferences.Current.Set(_userData.KeyOf(Constants.Crew.LAST_ANNOUNCEMENT_CLOSED_WEEK), Hunt.WeekNumber);
    }

    protected override void OnEnabled()
    {
        _rewardEventModel.CurrencyRewardClaimed += OnCurrencyRewardClaimed;
        _rewardEventModel.AssetRewardClaimed += OnAssetRewardClaimed;
        _rewardEventModel.LootboxRewardClaimed += OnLootboxRewardClaimed;
        // The data may have changed while the tab was disabled, so it is asked for again each
        // time.
        _crewService.RefreshCrewData();
    }

    /// <summary>
    /// Must undo each subscription of OnEnabled. One left over would run Claim twice for a single
    /// tap once the tab has been enabled again.
    /// </summary>
    protected override void OnDisabled()
    {
        _rewardEventModel.CurrencyRewardClaimed -= OnCurrencyRewardClaimed;
        _rewardEventModel.AssetRewardClaimed -= OnAssetRewardClaimed;
        _rewardEventModel.LootboxRewardClaimed -= OnLootboxRewardClaimed;
    }

    protected override void OnInitialized()
    {
        // Asks the service only while there is no texture yet. If it has none, the image is
        // hidden, and the next initialization asks again.
        _competitionBackground.Texture ??= _crewService.GetTrophyHuntBackground();
        _competitionBackground.SceneObject.SetActive(_competitionBackground.Texture is not null);
        _rewardsBackground.Texture ??= _crewService.GetTrophyHuntRewardsBackground();
        _rewardsBackground.SceneObject.SetActive(_rewardsBackground.Texture is not null);
        _weekText.Text = string.Format(_texts.TrophyHuntWeekFormat, Hunt.WeekNumber);
        _timeLeftText.Text = string.Format(_texts.TrophyHuntTimeLeftFormat, Hunt.EndDate.GetFormattedTimeLeft());
        _crewScoreText.Text = Hunt.TrophyScore.ToString();
        var closedWeek = Preferences.Current.GetInt(_userData.KeyOf(Constants.Crew.LAST_ANNOUNCEMENT_CLOSED_WEEK));
        // Any week other than the closed one shows the announcement, so it returns by itself when
        // the week number changes.
        _announcement.SetActive(closedWeek != Hunt.WeekNumber);

        var rewards = TrophyHuntRules.SortRewards(Hunt);
        _rewardAvailableBadge.SetActive(rewards.Exists(reward => reward.State == RewardState.Available));
        // The row shows up to five rewards around the user's progress, while the list below takes
        // them all. Both use the same sorted wrappers, so their states agree.
        _rewardRow.Spawn<CrewRewardWrapper, TrophyHuntRewardListItem>(TrophyHuntRules.PickRow(rewards));
        _rewardsList.Spawn<CrewRewardWrapper, TrophyHuntRewardListItem>(rewards);
        ShowRanking(ContextData!);
    }

    /// <summary>
    /// The retry's callback needs ContextData, so no retry may stay pending once the data is
    /// cleaned up.
    /// </summary>
    protected override void BeforeCleanup() => _rankingRetry.Reset();

    private void ScrollToNextReward()
    {
        var rewards = TrophyHuntRules.SortRewards(Hunt);
        var start = TrophyHuntRules.FindStart(rewards);
        // Start 0 is the top of the list, where no scrolling is needed. An empty list also gives
        // 0, so the division by rewards.Count below is never reached with zero.
        if (start == 0) return;

        // Takes the share of the content above the start: start 4 of 20 rewards in a content 2000
        // high gives 400, capped at the end of the scroll range. The time grows with the distance,
        // here 0.4 seconds, but start 1 still takes 0.2. Multiplying by the height first keeps
        // start / rewards.Count from being cut to 0 as whole numbers.
        _rewardsScroll.ScrollTo(
            () => new Vector2(0, Math.Min(_rewardsScroll.Content.Height * start / rewards.Count, _rewardsScroll.Range.Y)),
            Math.Max(start * SCROLL_SECONDS_A_REWARD, LEAST_SCROLL_SECONDS), Ease.OutQuad);
    }

    /// <summary>
    /// Loads the ranking apart from the crew data, so the rest of the view is filled without
    /// waiting for it.
    /// </summary>
    private async void ShowRanking(CrewModel crew)
    {
        var result = await _ravura.GetCrewMembersTopList(crew.Id);
        if (result.IsError) Log.Error("Failed to load the crew's ranking: " + result.ErrorMessage);
        // The view may have moved to another crew or been cleaned up during the request. A late
        // answer is then dropped, and no retry is scheduled for it.
        if (!IsShowing(crew)) return;

        if (!result.IsSuccess)
        {
            _rankingRetry.Schedule();
            return;
        }

        _rankingRetry.Reset();
        var members = result.Models;
        // Places are indexes into members, so the array must be in rank order. With 10 members and
        // the user at index 7, the places are 0, 1, 2 and 7, shown as 1, 2, 3 and 8. A user
        // missing from the list gives -1, which leaves just the first four.
        var places = TrophyHuntRules.PickPlaces(members.Length, Array.FindIndex(members, member => member.Group.Id == _userData.GroupId));
        _memberList.ShowMembers(places.Select(place =>
            TrophyHuntRules.RankRow(members[place], place, _userData.GroupId) with { OnTap = () => _pageManager.OpenProfile(members[place]) }));
    }

    private void OnCurrencyRewardClaimed(long rewardId, Action<bool> callback) => Claim(rewardId, callback, (reward, _) =>
    {
        // The answer comes after a wait, and the wallet animation belongs to this view, so it is
        // skipped if the view is gone or hidden. The claim itself still stands.
        if (IsDestroyed || !SceneObject.IsActiveInHierarchy) return;

        // Claim refreshes the balance only after this callback, so the wallet is held before the
        // new amounts arrive.
        _rewardFlowManager.HoldWallet();
        _rewardFlowManager.StartAnimation(0, reward.Money.Coins, reward.Money.Gems);
    });

    private void OnAssetRewardClaimed(long rewardId, Sprite? thumbnail, Action<bool> callback) => Claim(rewardId, callback, (_, _) =>
    {
        var notice = new AssetClaimedPopupConfiguration { Title = _texts.TrophyHuntRewardClaimedSnackbarMessage, Thumbnail = thumbnail };
        _popupManager.ShowPopup(notice, onTop: true);
    });

    /// <summary>
    /// The possible assets and the prize come from the claim's answer, the title from the reward
    /// itself. Without possible assets the popup gets an empty list and skips its roulette.
    /// </summary>
    private void OnLootboxRewardClaimed(long rewardId, Sprite? thumbnail, Action<bool> callback) => Claim(rewardId, callback, (reward, won) =>
        _popupManager.ShowPopup(
            new LootboxClaimedPopupConfiguration(won.LootBoxAssets ?? [], won.Asset, reward.LootBox.Title, thumbnail), onTop: true));

    /// <summary>Crew and balance are read again either way. Without an answer, the crew tells whether the reward was claimed.</summary>
    private async void Claim(long rewardId, Action<bool> callback, Action<CrewReward, ClaimRewardResult> celebrate)
    {
        // Looked up before the request, because the refresh below can replace the crew data while
        // celebrate still needs this reward.
        var reward = Hunt.Rewards.Find(reward => reward.Id == rewardId)!;
        var result = await _ravura.ClaimTrophyHuntReward(rewardId);
        if (result.IsSuccess)
        {
            // Success is reported before the refresh, so neither the caller nor the celebration
            // waits for it.
            callback(true);
            celebrate(reward, result);
        }

        // Both refreshes must finish before the check below, which reads the crew they bring. A
        // canceled request skips them.
        if (!result.IsRequestCanceled) await Task.WhenAll(_userData.RefreshUserInfoAsync(), _crewService.RefreshCrewDataAsync());
        if (result.IsSuccess) return;

        // A lost answer leaves open whether the server made the claim. If the refreshed crew lists
        // the reward id as claimed, the caller gets true and the user a success message, but
        // celebrate does not run, as there is no result to show. Any other failure gives false.
        var isClaimed = result.IsLost && _crewService.Model?.Competition.ClaimedRewardIds?.Contains(rewardId) == true;
        callback(isClaimed);
        if (isClaimed) _snackBarHelper.ShowSuccessDarkSnackBar(_texts.TrophyHuntRewardClaimedSnackbarMessage);
        else if (result.IsError)
        {
            // Tells a reward that can no longer be claimed from a request that merely failed.
            _snackBarHelper.ShowFailSnackBar(
                result.IsRewardGone() ? _texts.TrophyHuntRewardGoneMessage : _texts.RequestFailedSnackbarMessage);
        }
    }
}
