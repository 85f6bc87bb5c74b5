/*
 * Shows one offer of coins and starts its exchange. A tap first raises Selected, then compares the
 * price with the local balance, and opens either the notice about missing gems or the
 * confirmation. Only the confirmation calls the purchase manager, with the button running the task
 * until it ends.
 */
using Modules.InAppPurchasing;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;

namespace UIManaging.Popups.Store;

/// <summary>The tile of one offer. A tap asks for confirmation, or says that the gems do not suffice.</summary>
public sealed class BuyCoinsItemView : BaseContextDataView<SoftCurrencyProduct>
{
    private const string CURRENCY_ICON = "<sprite index=0> ";

    [Expected] private Label _name = null!;
    [Expected] private Label _price = null!;
    [Expected] private Button _buyButton = null!;
    [Optional] private string _identifier = "";

    [Inject] private IIAPManager _iapManager = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private LocalUserDataHolder _localUserDataHolder = null!;

    public event Action<PurchasableProduct>? Selected;

    public string ItemIdentifier => _identifier;

    protected override void OnCreated() => _buyButton.OnClick += Buy;

    protected override void OnInitialized()
    {
        _name.Text = CURRENCY_ICON + ContextData!.Amount;
        _price.Text = CURRENCY_ICON + ContextData.PriceText;

        // Who has closed the store meanwhile and opens it again must not pay twice.
        if (_iapManager.FindExchange(ContextData.ReferenceId) is { } exchange) _buyButton.Run(() => exchange);
    }

    private void Buy()
    {
        // Kept in a local, so the confirmation buys the offer that was tapped even if the tile has
        // been given another since.
        var product = ContextData!;
        var price = new Money(Gems: product.Price);
        Selected?.Invoke(product);

        if (!_localUserDataHolder.UserBalance.Money.Covers(price)) _popupManagerHelper.ShowNotEnoughFundsPopup(price);
        else _popupManagerHelper.ShowConfirmPopup(
            () => _buyButton.Run(() => _iapManager.BuySoftCurrency(product.ReferenceId)), product.Amount, product.PriceText);
    }
}
