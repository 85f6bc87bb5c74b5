/*
 * Shows the average that a video has reached, with its tier and its coins, and claims those coins
 * at the press of a button. OnConfigure fills the labels, and OnShown refreshes the balance,
 * prepares the flying coins and celebrates a gold tier. ClaimReward goes through RewardClaimer,
 * records the outcome in the RatingResult and closes the popup.
 */
using System.Collections;
using Ravura.Models.VideoServer;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>
/// The RatingResult is held by reference, so whoever opened the popup can see there whether the
/// reward is still to be had.
/// </summary>
public sealed class VideoRatingRewardPopupConfiguration(long videoId, RatingResult ratingResult, Action<object?>? onClose = null)
    : PopupConfiguration(PopupType.VideoRatingRewardPopup, onClose, null)
{
    public long VideoId => videoId;

    public RatingResult RatingResult => ratingResult;
}

/// <summary>Tells the user how others have rated a video, and pays for it.</summary>
public sealed class VideoRatingRewardPopup : BasePopup<VideoRatingRewardPopupConfiguration>
{
    /// <summary>
    /// Ends of the bar in tenths of a star. The upper one equals the gold threshold: a rating of 25
    /// fills (25 - 10) / (35 - 10) = 60 percent, and from 35 on the bar is full.
    /// </summary>
    private const int MIN_RATING = 10;
    private const int MAX_RATING = 35;

    [Expected] private ProgressButton _claimButton = null!;
    [Expected] private Label _softCurrencyAmount = null!;
    [Expected] private Label _tierName = null!;
    [Expected] private VideoRatingBadge _tierBadge = null!;
    [Expected] private Slider _progressBar = null!;
    [Expected] private Label _rating = null!;
    [Expected] private FlyingCoinsAnimationController _flyingCoinsAnimationController = null!;
    [Expected] private UIParticleEffect _confettiVfx = null!;
    [Optional] private float _confettiDelay = 0.25f;

    [Inject] private IRewardsRavura _ravura = null!;
    [Inject] private RewardClaimer _claimer = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private RatingFeedPageLocalization _localization = null!;

    protected override void OnCreated() => _claimButton.OnClick += () => _claimButton.Run(ClaimReward);

    protected override void OnConfigure(VideoRatingRewardPopupConfiguration configuration)
    {
        var result = configuration.RatingResult;
        _softCurrencyAmount.Text = result.SoftCurrency.ToString();
        _tierName.Text = _localization.GetVideoRatingTier(new VideoRatingTierModel(result.Rating).Tier);
        _tierBadge.Show(result.Rating);
        _rating.Text = result.Rating.ToString();
        (_progressBar.MinValue, _progressBar.MaxValue) = (MIN_RATING, MAX_RATING);
        // Only the bar is limited; the label above shows the rating as it is.
        _progressBar.Value = Math.Clamp(result.Rating, MIN_RATING, MAX_RATING);
    }

    protected override void OnShown()
    {
        // Not awaited, so the popup doesn't wait for the server.
        _ = _localUser.UpdateBalance(); // others may have paid since it was read
        _flyingCoinsAnimationController.Initialize(new RewardModel(Config!.RatingResult.SoftCurrency));
        if (new VideoRatingTierModel(Config.RatingResult.Rating).Tier == VideoRatingRewardTier.Gold) StartRoutine(Celebrate());
    }

    protected override void OnHidden()
    {
        _flyingCoinsAnimationController.CleanUp();
        _confettiVfx.Stop();
    }

    private IEnumerator Celebrate()
    {
        yield return Wait.Seconds(_confettiDelay);
        _confettiVfx.Play();
    }

    /// <summary>After a refusal the reward stays where it is, and is offered again.</summary>
    private async Task ClaimReward()
    {
        if (IsLeaving) return;

        // The claim and the animation take time, in which the popup may get another configuration.
        // The outcome must go to the one that was claimed, and only that one may be hidden at the
        // end.
        var claimed = Config!;
        _flyingCoinsAnimationController.HoldBalance();
        var outcome = await _claimer.Claim(() => _ravura.ClaimRatedVideoReward(claimed.VideoId));
        // Whatever isn't a refusal uses up the reward, but coins fly only for Paid. The popup
        // closes in each case.
        if (outcome != ClaimOutcome.Refused) claimed.RatingResult.IsRewardAvailable = false;
        if (outcome == ClaimOutcome.Paid) await _flyingCoinsAnimationController.PlayAnimationAsync();
        if (IsShowing(claimed)) Hide(true);
    }
}
