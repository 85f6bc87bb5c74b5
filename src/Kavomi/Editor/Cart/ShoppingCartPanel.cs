/*
 * Shows the cart, the user's balance against its price, and the button that opens it. The button
 * calls ShowCart on the manager, which calls Show on the panel with itself as the source of assets
 * and totals. The panel draws what it reads at that moment and does not follow later changes,
 * whereas the button recounts at each AssetsUpdated. Buying and closing are only reported as
 * events, for the manager to pass on.
 */
using Common.ShoppingCart;
using Extensions;
using Modules.Amplitude;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.LevelEditor.Cart;

/// <summary>Lists the cart's assets with their totals.</summary>
public sealed class ShoppingCartPanel : Component
{
    [Expected] private ShoppingCartListView _listView = null!;
    [Expected] private CartTotals _totals = null!;
    [Expected] private Button _buyButton = null!;
    [Expected] private Button _closeButton = null!;
    [Expected] private Button _outsideClickButton = null!;

    public event Action? BuyButtonClicked;

    public event Action? PanelClosed;

    public void Show(ShoppingCartManager cart)
    {
        SceneObject.SetActive(true);
        var list = new ShoppingCartListModel(cart.ConfirmedAssets, cart.GetSelectedAssets());
        _listView.Initialize(list);
        // Counted from AssetItems, since Items may also hold the header.
        _totals.Show(list.AssetItems.Count, cart.Total);
    }

    public void Hide()
    {
        Entrance.LeaveAll(SceneObject);
        SceneObject.SetActive(false);
        // Raised last, when the panel is already inactive, so handlers find it closed.
        PanelClosed?.Invoke();
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        _outsideClickButton.OnClick += Hide;
        _buyButton.OnClick += () =>
        {
            // The purchase is announced before the panel hides, so BuyButtonClicked always comes
            // before PanelClosed.
            BuyButtonClicked?.Invoke();
            Hide();
        };
    }
}

/// <summary>What the user has, beside the cart of a publish page.</summary>
public sealed class ShoppingCartBalance : Component
{
    [Expected] private ShoppingCartManager _cartManager = null!;
    [Expected] private CurrencyAmount _softCurrency = null!;
    [Expected] private CurrencyAmount _hardCurrency = null!;

    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public void UpdateCurrencyAmounts()
    {
        var (balance, price) = (_userData.UserBalance.Money, _cartManager.Total);
        // Each currency is judged by itself, with the other's price set to 0. With 100 coins and 5
        // gems against a price of 80 coins and 10 gems, only the gems are marked as short.
        _softCurrency.Show(balance.Coins, isShort: !balance.Covers(price with { Gems = 0 }));
        _hardCurrency.Show(balance.Gems, isShort: !balance.Covers(price with { Coins = 0 }));
    }

    protected override void OnEnabled()
    {
        if (_amplitudeManager.IsShoppingCartFeatureEnabled()) UpdateCurrencyAmounts();
        else SceneObject.SetActive(false);
    }
}

/// <summary>Opens the cart of an editor, and counts its confirmed assets.</summary>
public sealed class ShoppingCartButton : BaseButton
{
    [Expected] private ShoppingCartManager _shoppingCartManager = null!;
    [Expected] private SceneObject _badge = null!;
    [Expected] private Label _assetsNumberText = null!;

    [Inject] private AmplitudeManager _amplitudeManager = null!;

    public void UpdateAssetsCount()
    {
        // Counts confirmed assets only; those of the event being prepared do not show on the
        // badge.
        _badge.SetActive(_shoppingCartManager.ConfirmedAssets.Count > 0);
        _assetsNumberText.Text = _shoppingCartManager.ConfirmedAssets.Count.ToString();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _shoppingCartManager.AssetsUpdated += UpdateAssetsCount;
        // Catches up with changes made while the button was disabled and not subscribed.
        UpdateAssetsCount();
        if (!_amplitudeManager.IsShoppingCartFeatureEnabled()) SceneObject.SetActive(false);
    }

    protected override void OnDisabled()
    {
        _shoppingCartManager.AssetsUpdated -= UpdateAssetsCount;
        base.OnDisabled();
    }

    protected override void OnClickHandler() => _shoppingCartManager.ShowCart();
}
