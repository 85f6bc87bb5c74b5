using Models;
using UIManaging.Animated;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Tasks.TaskRewardFlow;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.RatingFeed;

/// <summary>Coins for whoever has rated all videos.</summary>
public sealed class RatingFeedRaterRewardView : BaseContextDataView<Level>
{
    private const int RATER_REWARD_SOFT_CURRENCY = 25;

    [Expected] private ProgressButton _claimRewardButton = null!;
    [Expected] private FlyingCoinsAnimationController _flyingCoinsAnimationController = null!;
    [Expected] private AnimationSequencer _fadeInSequencer = null!;
    [Expected] private LottieAnimationPlayer _successAnimationPlayer = null!;
    [Expected] private Label _amount = null!;

    [Inject] private IRewardsRavura _ravura = null!;
    [Inject] private VideoRatingSender _ratingSender = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private RatingFeedPageLocalization _localization = null!;

    /// <summary>Also when the server has refused it: there is no other way on.</summary>
    public event Action? RewardClaimed;

    protected override void OnCreated() => _claimRewardButton.OnClick += Claim;

    protected override void OnInitialized()
    {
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
        await _ratingSender.AllSent;
        var result = await _ravura.ClaimVideoRaterReward(level.Id);
        if (IsDestroyed) return;

        if (result.IsSuccess) await _flyingCoinsAnimationController.PlayAnimationAsync();
        else _snackBarHelper.ShowIfFailed(result, "Failed to claim the reward for rating: ", _localization.RewardRefused);

        if (!IsDestroyed) RewardClaimed?.Invoke();
    }
}
