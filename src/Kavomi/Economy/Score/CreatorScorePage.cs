/*
 * Shows the user's creator score, rank and next reward, and lets that reward be claimed. Each
 * opening refreshes the user's data in Load, and ShowProgress then draws the reward card, the
 * statistics and the ranks. A claim runs from the card through ClaimReward to a level-up popup,
 * whose callback plays the coins and refreshes the page again. Since the user may leave during any
 * request, the methods that wait keep the arguments of their opening and ask IsShowing before they
 * touch the views. The fields for the claimed badge and the rank-up carry a claim across these
 * refreshes.
 */
using Common;
using Engine.Files;
using Engine.Tweens;
using Extensions;
using Modules.AssetsStoraging.Core;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.ClientServer.UserActivity;
using Ravura.Models.Common;
using Ravura.Results;
using TipsManagment;
using UIManaging.Common;
using UIManaging.Common.Portraits;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.CreatorScore;

/// <summary>How far the user has come as a creator, what the ranks are, and the next reward to claim.</summary>
public sealed class CreatorScorePage : GenericPage<CreatorScorePageArgs>
{
    private const double FADE_IN_TIME = 0.25;
    private const double INFO_FADE_SECONDS = 0.1;

    [Expected] private ContentStates _states = null!;
    [Expected] private CanvasGroup _rootCanvasGroup = null!;
    [Expected] private UserPortrait _userPortrait = null!;
    [Expected] private Image _backgroundImage = null!;
    [Expected] private Label _usernameText = null!;
    [Expected] private Label _creatorScoreText = null!;
    [Expected] private Label _followersText = null!;
    [Expected] private Label _likesText = null!;
    [Expected] private Label _videosCountText = null!;
    [Expected] private ViewSpawner _badgeItems = null!;
    [Expected] private ViewSpawner _rankDescriptionItems = null!;
    [Expected] private Button _showInfoButton = null!;
    [Expected] private Button _hideInfoButton = null!;
    [Expected] private CanvasGroup _infoScreen = null!;
    [Expected] private RewardFlowManager _rewardFlowManager = null!;
    [Expected] private CreatorBadgeRewardItemView _activeRewardItem = null!;
    [Expected] private CreatorBadgeRewardItemView _swappedRewardItem = null!;

    [Inject] private IRavura _ravura = null!;
    [Inject] private IMetadataProvider _catalogue = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private CreatorScoreHelper _creatorScoreHelper = null!;
    [Inject] private LocalUserDataHolder _dataHolder = null!;
    [Inject] private TipManager _tipManager = null!;
    [Inject] private CreatorScorePageLocalization _localization = null!;

    /// <summary>
    /// Filled once in OnInit, in catalogue order. The position gives the rank: the badge at index 0
    /// leads to rank 1.
    /// </summary>
    private List<CreatorBadge> _rankUpRewards = [];
    /// <summary>
    /// The rank that the strip was last drawn for; -1 means that this opening has drawn none yet.
    /// </summary>
    private int _userRank = -1;
    /// <summary>
    /// Set when the popup of a rank-up is queued and used up by the next ShowProgress with fresh
    /// data, so a failed refresh only puts the celebration off.
    /// </summary>
    private bool _claimedRankUp;
    /// <summary>
    /// Set from the start of a claim until its outcome is known, so that a refresh in between can't
    /// offer the same badge again.
    /// </summary>
    private CreatorBadge? _badgeBeingClaimed;

    public override PageId Id => PageId.CreatorScore;

    private List<CreatorBadge> Badges => _catalogue.MetadataStartPack?.CreatorBadges ?? [];

    /// <summary>
    /// May be null; readers then fall back to 0, and comparisons with it come out false.
    /// </summary>
    private UserCard? Progress => _dataHolder.LevelingProgress;

    /// <summary>The server pays each reward of a badge by itself, so some may have been paid at an earlier try.</summary>
    public static bool IsPaid(ClaimRewardResult[] results) =>
        Array.Exists(results, result => result.IsSuccess)
        && Array.TrueForAll(results, result => result.IsSuccess || result.IsRewardGone());

    public void GoBack() => Manager.MoveBack();

    protected override void OnInit(PageManager pageManager)
    {
        _showInfoButton.OnClick += () => ShowInfo(true);
        _hideInfoButton.OnClick += () => ShowInfo(false);
        // A retry runs the whole Load again, with the loading state first.
        _states.RetryRequested += Load;
        _rankUpRewards = Badges.FindAll(badge => !string.IsNullOrEmpty(badge.Milestone));
    }

    protected override void OnDisplayStart(CreatorScorePageArgs args)
    {
        base.OnDisplayStart(args);
        // A claim whose popup closes after the user has left the page doesn't release the wallet,
        // so each opening starts by doing it.
        _rewardFlowManager.ReleaseWallet();
        // Makes ShowRank draw even if the rank is the same as at the last opening.
        _userRank = -1;
        // Both cards take turns as the active one, so both are hidden lest an earlier visit's
        // reward shows during the load.
        _activeRewardItem.SceneObject.SetActive(false);
        _swappedRewardItem.SceneObject.SetActive(false);
        Load();
    }

    private async void Load()
    {
        // Stands for this opening. Once the page is closed or opened anew, the rest of this run
        // must not draw.
        var args = OpenPageArgs;
        _states.Show(ContentState.Loading);
        var isRefreshed = await _dataHolder.RefreshUserInfoAsync();
        if (!IsShowing(args)) return;

        _states.Show(isRefreshed ? ContentState.Content : ContentState.Failed);
        if (!isRefreshed) return;

        ShowProgress(isRefreshed);
        ShowPortrait();
        // The content is already filled in, so it starts out invisible and fades in as a whole.
        _rootCanvasGroup.Alpha = 0;
        _ = _rootCanvasGroup.FadeTo(1, FADE_IN_TIME).Play();
        // The hint points at a reward to claim, so it needs one whose score has been reached.
        if (args.ShowHintsOnDisplay && FindNextReward() is { } next && IsReached(next)) _tipManager.ShowTipsById(TipId.QuestCreatorScore);
    }

    /// <summary>Its own way back takes the back key for as long as it is active.</summary>
    private void ShowInfo(bool isShown)
    {
        // A hide that is still fading would otherwise finish later and switch off the screen that
        // has just been opened.
        MotionRunner.KillAllOf(_infoScreen);
        _infoScreen.SceneObject.SetActive(true);
        // Touches follow the new state at once, while the object itself stays active until a
        // fade-out has ended.
        _infoScreen.BlocksTouches = _infoScreen.Interactable = isShown;
        _infoScreen.FadeTo(isShown ? 1 : 0, INFO_FADE_SECONDS).With(isShown ? Ease.OutQuad : Ease.InQuad)
            .OnComplete(() => _infoScreen.SceneObject.SetActive(isShown)).Play();
    }

    /// <summary>
    /// Unlike Load it keeps the content on screen, and a failure only takes the reward card away.
    /// </summary>
    private async Task RefreshRewardsAsync()
    {
        var args = OpenPageArgs;
        var isRefreshed = await _dataHolder.RefreshUserInfoAsync();
        if (IsShowing(args)) ShowProgress(isRefreshed);
    }

    /// <summary>Without an answer after a claim the page shows what is known of the user, and offers nothing more to claim.</summary>
    private void ShowProgress(bool isRefreshed)
    {
        if (isRefreshed && _claimedRankUp)
        {
            // Cleared first, so that one claim is celebrated once however many refreshes follow.
            _claimedRankUp = false;
            CelebrateNewRank();
        }

        // Null makes ShowNextReward hide the present card without bringing in another.
        ShowNextReward(isRefreshed ? FindNextReward() : null);
        ShowStatistics();
        ShowRank(_creatorScoreHelper.GetBadgeRank(Progress?.CreatorScoreBadge ?? 0));
    }

    private void CelebrateNewRank()
    {
        var startPack = _catalogue.MetadataStartPack!;
        var level = Progress!.CreatorScoreBadge;
        // The level has to equal an unlock level exactly. If both features unlock at the same
        // level, only the crew popup is queued.
        if (level == startPack.UnlockCrewCreationOnLevel) TellUnlocked(PopupType.CrewCreationUnlocked);
        else if (level == startPack.UnlockVideoToFeedOnLevel)
        {
            TellUnlocked(PopupType.VideoToFeedUnlocked);
            // The page where videos begin would say the same again.
            Preferences.Current.Set(_dataHolder.KeyOf(Constants.Features.VIDEO_TO_FEED_UNLOCKED_POPUP_DISPLAYED), 1);
        }

        _popupManagerHelper.ShowRateAppPopup();

        void TellUnlocked(PopupType feature) => _popupManager.PushPopupToQueue(new AlertPopupConfiguration { PopupType = feature });
    }

    private void ShowStatistics()
    {
        _creatorScoreText.Text = (Progress?.CreatorScore ?? 0).ToString();
        Show(_followersText, Progress?.TotalFollowers ?? 0);
        Show(_likesText, Progress?.TotalLikes ?? 0);
        Show(_videosCountText, Progress?.TotalVideos ?? 0);

        static void Show(Label amount, long count) => amount.SetCount(count, count.ToShortenedString());
    }

    private void ShowRank(int rank)
    {
        // Spawning both lists again is only worth it when the rank has changed.
        if (rank == _userRank) return;

        _userRank = rank;
        _backgroundImage.Color = RankMedal.ColorOf(rank);
        // The strip opens with rank 0, which needs no score. At rank 2 the badges at index 0 and
        // 1, ranks 1 and 2, are unlocked, and index 2, rank 3, is locked.
        _badgeItems.Spawn<RankBadgeItemModel, RankBadgeItemView>(
        [
            new(0, IsUnlocked: true, 0),
            .. _rankUpRewards.Select((badge, index) => new RankBadgeItemModel(index + 1, index < rank, badge.CreatorScoreRequired)),
        ]);
        // This list leaves out rank 0. The names count from 0 but the ranks from 1, hence index
        // beside index + 1.
        _rankDescriptionItems.Spawn<RankDescriptionModel, RankDescriptionItem>(_rankUpRewards.Select(
            (badge, index) => new RankDescriptionModel(index + 1, _localization.GetRankNameLocalized(index), badge.CreatorScoreRequired)));
    }

    private void ShowPortrait()
    {
        _usernameText.Text = _dataHolder.NickName;
        if (_dataHolder.UserProfile is { MainCharacter: not null } profile) _userPortrait.LoadAndShow(profile, Resolution._128x128);
    }

    /// <summary>
    /// Takes the first match in catalogue order, so the badges have to be sorted by level. With
    /// badge 4 held, a level 5 without rewards is passed over for level 6. Without progress nothing
    /// matches.
    /// </summary>
    private CreatorBadge? FindNextReward() => Badges.Find(badge => badge.Level > Progress?.CreatorScoreBadge && badge.Rewards is [_, ..]);

    private bool IsReached(CreatorBadge badge) => Progress?.CreatorScore >= badge.CreatorScoreRequired;

    /// <summary>The card of the next reward rises into the place of the former one.</summary>
    private void ShowNextReward(CreatorBadge? next)
    {
        (_activeRewardItem, _swappedRewardItem) = (_swappedRewardItem, _activeRewardItem);
        // The fields have just traded places, so this is the card that was on show until now.
        _swappedRewardItem.PlayHideAnimation();
        if (next is null) return;

        // Reopening the page during a claim finds the same badge as next; its card then appears
        // without a working claim.
        var canBeClaimed = IsReached(next) && next != _badgeBeingClaimed;
        _activeRewardItem.Initialize(new CreatorBadgeRewardModel(next, canBeClaimed, IsMilestoneReward(next), ClaimReward));
        _activeRewardItem.PlayShowAnimation();
    }

    /// <summary>
    /// Decides whether a claim raises the rank. A milestone of "0" counts as none.
    /// </summary>
    private static bool IsMilestoneReward(CreatorBadge badge) => !string.IsNullOrEmpty(badge.Milestone) && badge.Milestone != "0";

    /// <summary>
    /// Claims all rewards of the badge, then leads to the level-up popup or the failure popup.
    /// </summary>
    private async void ClaimReward(CreatorBadgeRewardItemView card, CreatorBadge badge)
    {
        if (badge.Rewards is null) return;

        var args = OpenPageArgs;
        _badgeBeingClaimed = badge;

        // The server pays at once, but the coins are to fly into the wallet as it was.
        _rewardFlowManager.HoldWallet();
        // Read before the claim, because the popup counts up from the rank that the user had.
        var rank = _creatorScoreHelper.GetBadgeRank(Progress?.CreatorScoreBadge ?? 0);
        // One request for each reward, all under way together; the results keep the order of the
        // rewards.
        var results = await Task.WhenAll(badge.Rewards.Select(reward => _ravura.ClaimCreatorScoreReward(reward.Id)));
        // One success beside one reward already gone counts as paid, two gone ones do not. If that
        // test fails and an answer was lost, the user's own data decides, through HasBadge.
        var isPaid = IsPaid(results)
            || Array.Find(results, result => result.IsLost) is { } lost && await _dataHolder.IsPaid(lost, HasBadge);
        // Cleared before any return below, or the badge could not be claimed again on this page.
        _badgeBeingClaimed = null;
        if (Array.Exists(results, result => result.HasLoginEnded)) return;

        // With the page gone there is no card to change, but the stored user data still has to
        // catch up.
        if (IsShowing(args)) card.SetClaimButtonState(isActive: false);
        else _dataHolder.RefreshUserInfo();

        // Either popup is queued even when the user has moved on to another page.
        if (isPaid) ShowLevelUpPopup(badge, rank, results);
        else if (Array.Exists(results, result => result.IsError)) OnClaimFailed(results);

        bool HasBadge(UserCard progress) => progress.CreatorScoreBadge >= badge.Level;
    }

    private void ShowLevelUpPopup(CreatorBadge badge, int rank, ClaimRewardResult[] results)
    {
        _claimedRankUp = IsMilestoneReward(badge);
        // A milestone claimed at rank 2 shows the step from 2 to 3; any other badge shows 2 on
        // both sides. The coins wait for the popup's callback.
        _popupManager.PushPopupToQueue(new CreatorScoreLevelUpPopupConfiguration(
            rank, _claimedRankUp ? rank + 1 : rank, badge.Level, badgeSprite: null, badge.Rewards, _ => PlayRewardFlow(results)));
    }

    private void OnClaimFailed(ClaimRewardResult[] results)
    {
        // Ends the hold that ClaimReward began, as no coins will fly.
        if (!IsDestroyed) _rewardFlowManager.ReleaseWallet();
        _popupManager.PushPopupToQueue(new AlertPopupConfiguration
        {
            PopupType = PopupType.AlertPopup,
            Title = _localization.RewardClaimFailedPopupTitle,
            Description = results.FirstOrDefault()?.IsRewardGone() is true ? _localization.RewardNotAvailableMessage : "",
            ConfirmButtonText = _localization.RewardClaimFailedCloseButton,
        });
        // ClaimReward has switched the card's button off; the refresh brings in a new card that
        // can be claimed if the reward is still due.
        _ = RefreshRewardsAsync();
    }

    private void PlayRewardFlow(ClaimRewardResult[] results)
    {
        // The popup may outlast the page, and then only the data is refreshed, without any
        // animation.
        if (!IsShowing(OpenPageArgs))
        {
            _dataHolder.RefreshUserInfo();
            return;
        }

        _ = RefreshRewardsAsync();
        var money = results.Sum(result => result.Money);
        // A claim that brought no money has nothing to animate, so the held wallet is released
        // here.
        if (money != default) _rewardFlowManager.StartAnimation(0, money.Coins, money.Gems);
        else _rewardFlowManager.ReleaseWallet();
    }
}
