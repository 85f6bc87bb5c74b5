/*
 * Shows the reward for a finished round and lets the user claim it. Initialization passes the
 * level to RaterRewards and plays the entrance; the button then claims the reward for the same
 * level, and RewardClaimed tells RatingFeedView to go on. Both calls to RaterRewards are also
 * given the rating sender's Unsent.
 */
using Models;
using UIManaging.Animated;
using UIManaging.Common;
using UIManaging.Pages.Tasks.TaskRewardFlow;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Coins for whoever has rated all videos.</summary>
public sealed class RatingFeedRaterRewardView : BaseContextDataView<Level>
{
    /// <summary>
    /// Used only for the label and the coin animation: changing it alters what is shown, not what
    /// Claim asks for.
    /// </summary>
    private const int RATER_REWARD_SOFT_CURRENCY = 25;

    [Expected] private ProgressButton _claimRewardButton = null!;
    [Expected] private FlyingCoinsAnimationController _flyingCoinsAnimationController = null!;
    [Expected] private AnimationSequencer _fadeInSequencer = null!;
    [Expected] private LottieAnimationPlayer _successAnimationPlayer = null!;
    [Expected] private Label _amount = null!;

    [Inject] private RaterRewards _rewards = null!;
    [Inject] private VideoRatingSender _ratingSender = null!;

    /// <summary>Whatever the server says, or if it says nothing: there is no other way on.</summary>
    public event Action? RewardClaimed;

    protected override void OnCreated() => _claimRewardButton.OnClick += Claim;

    protected override void OnInitialized()
    {
        _rewards.Earn(ContextData!.Id, _ratingSender.Unsent);
        _amount.Text = $"{RATER_REWARD_SOFT_CURRENCY}";
        _flyingCoinsAnimationController.Initialize(new RewardModel(RATER_REWARD_SOFT_CURRENCY));
        SceneObject.SetActive(true);
        _fadeInSequencer.PlayForwards(onComplete: _successAnimationPlayer.Play);
    }

    protected override void BeforeCleanup()
    {
        if (!IsDestroyed) _flyingCoinsAnimationController.CleanUp();
    }

    private async void Claim()
    {
        if (ContextData is not { } level) return;

        _claimRewardButton.IsBusy = true;
        _flyingCoinsAnimationController.HoldBalance();
        var outcome = await _rewards.Claim(level.Id, _ratingSender.Unsent);
        // The view may be destroyed while the answer is on its way, so this is checked after each
        // wait.
        if (IsDestroyed) return;

        if (outcome == ClaimOutcome.Paid) await _flyingCoinsAnimationController.PlayAnimationAsync();
        if (!IsDestroyed) RewardClaimed?.Invoke();
    }
}
