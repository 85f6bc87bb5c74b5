/*
 * Shows the amounts of its configuration in three rows and closes on either button. The claim
 * button only hides the popup, just as the close button does; no payment is started here.
 */
using Extensions;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;

namespace UIManaging.Pages.Tasks.RewardPopUp;

/// <summary>Lists what a finished task or the last quest has paid.</summary>
public sealed class TaskCompletedPopup : BasePopup<TaskCompletedPopupConfiguration>
{
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _claimButton = null!;
    [Expected] private TaskCompletedPopupRewardElement _softCurrencyReward = null!;
    [Expected] private TaskCompletedPopupRewardElement _hardCurrencyReward = null!;
    [Expected] private TaskCompletedPopupRewardElement _experienceReward = null!;

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        _claimButton.OnClick += Hide;
    }

    protected override void OnConfigure(TaskCompletedPopupConfiguration configuration)
    {
        _softCurrencyReward.ShowIfPositive(configuration.SoftCurrencyPayout);
        ShowUnlessZero(_hardCurrencyReward, configuration.HardCurrencyPayout);
        ShowUnlessZero(_experienceReward, configuration.ExperiencePayout);
    }

    /// <summary>
    /// Hides the row only at exactly zero, so a negative amount would be shown with its sign. The
    /// soft currency row differs: it appears only above zero.
    /// </summary>
    private static void ShowUnlessZero(TaskCompletedPopupRewardElement element, int amount)
    {
        element.SetActive(amount != 0);
        element.Show(amount.ToString());
    }
}
