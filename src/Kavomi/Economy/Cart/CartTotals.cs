using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace Common.ShoppingCart;

/// <summary>How many items a cart holds and what they cost together, with a flag beside a sum that the balance does not cover.</summary>
public sealed class CartTotals : Component
{
    [Expected] private Label _itemsText = null!;
    [Expected] private CurrencyAmount _softPrice = null!;
    [Expected] private CurrencyAmount _hardPrice = null!;

    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private ShoppingCartLocalization _localization = null!;

    public void Show(int itemCount, Money total)
    {
        var balance = _userData.UserBalance.Money;
        _itemsText.Text = string.Format(_localization.ItemsCounterTextFormat, itemCount);
        _softPrice.SceneObject.SetActive(total.Coins > 0 || total.Gems == 0);
        _hardPrice.SceneObject.SetActive(total.Gems > 0);
        _softPrice.Show(total.Coins, isShort: !balance.Covers(total with { Gems = 0 }));
        _hardPrice.Show(total.Gems, isShort: !balance.Covers(total with { Coins = 0 }));
    }
}

/// <summary>An amount of coins or gems, with a flag for when the user has too few.</summary>
public sealed class CurrencyAmount : Component
{
    [Expected] private Label _amountText = null!;
    [Expected] private SceneObject _redFlag = null!;

    public void Show(int amount, bool isShort)
    {
        _amountText.Text = amount.ToString();
        _redFlag.SetActive(isShort);
    }
}
