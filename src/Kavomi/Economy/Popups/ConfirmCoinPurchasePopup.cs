/*
 * Fills two labels with ready-made amount strings from the configuration and wires the buttons
 * once, at creation: cancel and overlay only hide the popup, while confirm passes the
 * configuration's callback to Answer.
 */
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

/// <summary>Asks before gems are spent on coins.</summary>
public sealed class ConfirmCoinPurchasePopup : BasePopup<ConfirmCoinPurchasePopupConfiguration>
{
    [Expected] private Label _softCurrencyAmountText = null!;
    [Expected] private Label _hardCurrencyAmountText = null!;
    [Expected] private Button _confirmButton = null!;
    [Expected] private Button _cancelButton = null!;
    [Expected] private Button _overlayButton = null!;

    protected override void OnCreated()
    {
        _cancelButton.OnClick += Hide;
        _overlayButton.OnClick += Hide;
        // Config is read inside the lambda, at click time, because OnCreated runs without a
        // configuration at hand.
        _confirmButton.OnClick += () => Answer(Config?.OnConfirm);
    }

    protected override void OnConfigure(ConfirmCoinPurchasePopupConfiguration configuration)
    {
        _softCurrencyAmountText.Text = configuration.SoftCurrencyAmount ?? "";
        _hardCurrencyAmountText.Text = configuration.HardCurrencyCost ?? "";
    }
}
