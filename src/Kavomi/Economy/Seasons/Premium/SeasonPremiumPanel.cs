/*
 * Switches between the buy button and the badge of an owned pass. The click handler is attached
 * once and calls whichever callback UpdatePremiumState stored last.
 */
using Extensions;

namespace UIManaging.Pages.SeasonPage;

/// <summary>Offers the premium pass, or tells that the user has it.</summary>
public sealed class SeasonPremiumPanel : Component
{
    [Expected] private Button _buyPremiumButton = null!;
    [Expected] private SceneObject _hardCurrencyPrice = null!;
    [Expected] private SceneObject _takeForFreeText = null!;
    [Expected] private Label _premiumPriceText = null!;
    [Expected] private SceneObject _unlockedPremiumBadge = null!;

    private Action? _onBuy;

    public void UpdatePremiumState(bool isPremium, int premiumPrice, Action? premiumButtonCallback)
    {
        _buyPremiumButton.SetActive(!isPremium);
        _unlockedPremiumBadge.SetActive(isPremium);
        // For an owner the price and the callback keep their former values.
        if (isPremium) return;

        _hardCurrencyPrice.SetActive(premiumPrice != 0);
        _takeForFreeText.SetActive(premiumPrice == 0);
        _premiumPriceText.Text = premiumPrice.ToString();
        // Replaced, not added, so repeated updates do not stack up and one click makes one call.
        _onBuy = premiumButtonCallback;
    }

    protected override void OnCreated() => _buyPremiumButton.OnClick += () => _onBuy?.Invoke();
}
