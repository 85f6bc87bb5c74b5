using Extensions;
using Modules.Amplitude;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Pages.LevelEditor.Cart;

/// <summary>Lists the cart's assets with their totals, and flags a total that the balance does not cover.</summary>
public sealed class ShoppingCartPanel : Component
{
    [Expected] private ShoppingCartListView _listView = null!;
    [Expected] private Label _totalItemsText = null!;
    [Expected] private CurrencyAmount _softPrice = null!;
    [Expected] private CurrencyAmount _hardPrice = null!;
    [Expected] private Button _buyButton = null!;

    [Inject] private LocalUserDataHolder _userData = null!;
    [Inject] private ShoppingCartLocalization _localization = null!;

    public event Action? BuyButtonClicked;

    public event Action? PanelClosed;

    public void Show(ShoppingCartManager cart)
    {
        SceneObject.SetActive(true);
        var list = new ShoppingCartListModel(cart.ConfirmedAssets, cart.GetSelectedAssets());
        _listView.Initialize(list);
        _totalItemsText.Text = string.Format(_localization.ItemsCounterTextFormat, list.AssetItems.Count);
        var soft = cart.TotalSoftPrice + cart.GetSoftPriceForSelectedAssets();
        var hard = cart.TotalHardPrice + cart.GetHardPriceForSelectedAssets();
        _softPrice.Show(soft, isShort: soft > 0 && _userData.UserBalance.SoftCurrencyAmount < soft);
        _hardPrice.Show(hard, isShort: hard > 0 && _userData.UserBalance.HardCurrencyAmount < hard);
    }

    public void Hide()
    {
        Entrance.LeaveAll(SceneObject);
        SceneObject.SetActive(false);
        PanelClosed?.Invoke();
    }

    protected override void OnCreated() => _buyButton.OnClick += () =>
    {
        BuyButtonClicked?.Invoke();
        Hide();
    };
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
        var (soft, hard) = (_userData.UserBalance.SoftCurrencyAmount, _userData.UserBalance.HardCurrencyAmount);
        _softCurrency.Show(soft, isShort: soft < _cartManager.TotalSoftPrice + _cartManager.GetSoftPriceForSelectedAssets());
        _hardCurrency.Show(hard, isShort: hard < _cartManager.TotalHardPrice + _cartManager.GetHardPriceForSelectedAssets());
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
        _badge.SetActive(_shoppingCartManager.ConfirmedAssets.Count > 0);
        _assetsNumberText.Text = _shoppingCartManager.ConfirmedAssets.Count.ToString();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _shoppingCartManager.AssetsUpdated += UpdateAssetsCount;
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
