using UIManaging.Localization;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.PopupSystem.Popups;

public sealed class NotEnoughFundsPopup : BasePopup<NotEnoughFundsPopupConfiguration>
{
    [Expected] private Label _description = null!;
    [Expected] private Button _okButton = null!;

    [Inject] private NotEnoughFundsLocalization _localization = null!;

    protected override void OnCreated() => _okButton.OnClick += Hide;

    protected override void OnConfigure(NotEnoughFundsPopupConfiguration configuration) =>
        _description.Text = configuration.IsOnboarding ? _localization.OnboardingText : _localization.DefaultText;
}

/// <summary>Stays open after "buy", until its caller has opened the store.</summary>
public sealed class NotEnoughFundsWithBuyOptionPopup : BasePopup<NotEnoughFundsWithBuyOptionPopupConfiguration>
{
    [Expected] private Button _buyButton = null!;
    [Expected] private Button _cancel = null!;

    protected override void OnCreated()
    {
        _buyButton.OnClick += () => Config?.OnBuyClicked?.Invoke();
        _cancel.OnClick += () => Answer(Config?.OnCancelClicked);
    }

    protected override void OnConfigure(NotEnoughFundsWithBuyOptionPopupConfiguration configuration) { }
}

public sealed class NotEnoughFundsLocalization : LocalizedTexts
{
    public string OnboardingText => Text();
    public string DefaultText => Text();
}
