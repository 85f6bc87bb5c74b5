/*
 * Picks one bonus from the model and shows it in a single row. OnInitialized makes the choice, and
 * each successful claim runs ShowNext, which marks the bonus as claimed and chooses again. The
 * view keeps no position of its own: the choice follows from the user's level and the IsClaimed
 * flags.
 */
using Extensions;
using UIManaging.Common;
using UIManaging.Common.Rewards;
using UIManaging.Localization;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Offers the bonuses beyond the track one at a time: those that can be claimed, then the next one to reach.</summary>
public sealed class SeasonRepeatableBonusesRewardsLevelView : BaseContextDataView<SeasonRepeatableBonusesRewardsLevelModel>
{
    [Expected] private SceneObject _unlockingDescriptionText = null!;
    [Expected] private SceneObject _taskDescriptionContainer = null!;
    [Expected] private Label _taskDescriptionText = null!;
    [Expected] private Toggle _taskToggle = null!;
    [Expected] private Image _backgroundImage = null!;
    [Expected] private Color _lockedColor;
    [Expected] private Color _unlockedColor;
    [Expected] private CurrencyRewardView _freeCurrencyReward = null!;

    [Inject] private SeasonPageLocalization _localization = null!;

    /// <summary>Nothing is left to show.</summary>
    public Action<SeasonRepeatableBonusesRewardsLevelModel>? OnClaimedAllRepeatableBonusesRewards { get; set; }

    private SeasonRepeatableBonusRewardsLevelModel? Claimable => ContextData!.BonusesCanBeClaimed.Find(bonus => !bonus.Reward.IsClaimed);

    protected override void OnCreated() => _freeCurrencyReward.ClaimSuccess += ShowNext;

    protected override void OnInitialized()
    {
        var model = ContextData!;
        // With bonuses at levels 31 to 33 and a user at 32, the row offers 31, then 32, and then
        // shows 33 as obtainable. If 31 is the first hidden level, a user at 29 sees it locked,
        // and one at 30 sees it obtainable.
        if (Claimable is { } claimable) Show(claimable, RewardState.Available);
        else if (model.NextLockedBonus is { } next) Show(next, model.IsBonusesLocked ? RewardState.Locked : RewardState.Obtainable);
        else OnClaimedAllRepeatableBonusesRewards?.Invoke(model);
    }

    private void ShowNext()
    {
        // Without the mark, Claimable would find the same bonus again. The comparison makes sure
        // that only the reward on show is marked, and not the one after it if the first has been
        // marked already.
        if (Claimable is { } claimed && claimed.Reward.Reward == _freeCurrencyReward.Reward) claimed.Reward.IsClaimed = true;
        OnInitialized();
    }

    private void Show(SeasonRepeatableBonusRewardsLevelModel bonus, RewardState state)
    {
        var isLocked = state == RewardState.Locked;
        _unlockingDescriptionText.SetActive(isLocked);
        _taskDescriptionContainer.SetActive(!isLocked);
        _taskDescriptionText.Text = string.Format(_localization.LevelUnlockRequirement, bonus.Level);
        _taskToggle.IsOn = state == RewardState.Available;
        _backgroundImage.Color = isLocked ? _lockedColor : _unlockedColor;
        _freeCurrencyReward.Show(bonus.Reward.Reward!, state);
    }
}
