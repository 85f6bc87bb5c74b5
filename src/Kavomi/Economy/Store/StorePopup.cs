/*
 * Joins the store's parts: the offers, the wallet, the success window and the creator's section.
 * Events of the purchase manager drive it. A confirmed exchange opens the success window if the
 * store is shown, and closing that window pays out; otherwise a snack bar tells of it and the
 * balance is updated. The wallet switches between a model that follows the local balance and one
 * that animates the payout.
 */
using Engine.Input;
using Modules.InAppPurchasing;
using UIManaging.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.Tasks.RewardPopUp;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.PopupSystem.Popups;
using UIManaging.SnackBarSystem;

namespace UIManaging.Popups.Store;

/// <summary>Where gems are turned into coins, and a creator is supported.</summary>
public sealed class StorePopup : BasePopup<StorePopupConfiguration>
{
    private const float COINS_ARRIVE_SECONDS = 1.5f;
    private const float COUNT_SECONDS = 0.5f;

    [Expected] private CurrencyPurchaseSuccessWindow _currencyPurchaseSuccessWindow = null!;
    [Expected] private FlyingRewardsAnimationController _flyingRewardsAnimationController = null!;
    [Expected] private UserBalanceView _animatedUserBalance = null!;
    [Expected] private StoreProductsListView _storeProductsListView = null!;
    [Expected] private SupportCreatorView _supportCreatorView = null!;
    [Expected] private Button _closeButton = null!;

    /// <summary>Lifts the wallet above the popup that asks for confirmation.</summary>
    [Expected] private Canvas _wallerSortOrderControl = null!;

    [Inject] private IIAPManager _iapManager = null!;
    [Inject] private LocalUserDataHolder _localUserDataHolder = null!;
    [Inject] private PopupManager _popupManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private StorePageLocalization _localization = null!;

    internal override bool HidesPage => true;

    public override void Show()
    {
        // Its questions come up in popups that may be older than this one.
        Transform.Parent!.SetAsFirstSibling();
        base.Show();

        ShowProducts();
        FollowBalance();
        _supportCreatorView.Initialize();
        // Undoes a lift that a tap on an offer may have left behind.
        _wallerSortOrderControl.OverridesSorting = false;
    }

    protected override void OnCreated()
    {
        _closeButton.OnClick += Hide;
        // The tile raises this before it opens its question, so the wallet is already lifted when
        // the popup appears.
        _storeProductsListView.ProductSelected += _ => _wallerSortOrderControl.OverridesSorting = true;
        // When the last coin has landed, the animated model gives way to the one that follows the
        // balance.
        _flyingRewardsAnimationController.LastElementReachedTarget += FollowBalance;
        _popupManager.PopupHidden += LowerWallet;

        // Also while closed: an answer may come after the user has left.
        _iapManager.InitializeFinished += ShowProducts;
        _iapManager.PurchaseConfirmed += OnPurchaseConfirmed;
        _iapManager.PurchaseFailed += OnPurchaseFailed;
    }

    protected override void OnConfigure(StorePopupConfiguration configuration) { }

    protected override void OnEnabled() => InputQueue.Current.IsMultiTouch = false;

    /// <summary>Also when the popup goes with a logout.</summary>
    protected override void OnDisabled() => InputQueue.Current.IsMultiTouch = true;

    protected override void OnHidden()
    {
        // Leaving with the success window still open skips PayOut, so the local balance knows
        // nothing of the exchange and has to be updated here.
        if (_currencyPurchaseSuccessWindow.Dismiss()) _ = _localUserDataHolder.UpdateBalance();
        Config?.OnClosed?.Invoke();
    }

    /// <summary>
    /// The manager's events reach this popup for as long as it is subscribed, so each subscription
    /// to the manager and to the popups made in OnCreated is taken back.
    /// </summary>
    protected override void OnDestroyed()
    {
        _iapManager.PurchaseFailed -= OnPurchaseFailed;
        _iapManager.PurchaseConfirmed -= OnPurchaseConfirmed;
        _iapManager.InitializeFinished -= ShowProducts;
        _popupManager.PopupHidden -= LowerWallet;
    }

    /// <summary>
    /// Runs at each Show and again when the manager has finished asking; until offers have come the
    /// array is empty and the list shows its notice.
    /// </summary>
    private void ShowProducts() => _storeProductsListView.Initialize(new StoreProductsListModel(_iapManager.GetAvailableProducts()));

    private void FollowBalance() => ShowInWallet(new StaticUserBalanceModel(_localUserDataHolder));

    /// <summary>
    /// Any popup that hides lowers the wallet, whatever its type.
    /// </summary>
    private void LowerWallet(PopupType _) => _wallerSortOrderControl.OverridesSorting = false;

    private void OnPurchaseConfirmed(PurchasableProduct product)
    {
        if (IsShown)
        {
            _currencyPurchaseSuccessWindow.Show($"{product.Amount}", () => PayOut(product));
            return;
        }

        _snackBarHelper.ShowPurchaseSuccessSnackBar(Terms.Current.Get("STORE_EXCHANGE_DONE"));
        _ = _localUserDataHolder.UpdateBalance();
    }

    /// <summary>The answer may have been lost after the server had acted.</summary>
    private void OnPurchaseFailed()
    {
        _snackBarHelper.ShowFailSnackBar(_localization.ExchangeFailedMessage);
        _ = _localUserDataHolder.UpdateBalance();
    }

    private void PayOut(PurchasableProduct product)
    {
        // The gems go first, so that "before" already lacks them and only the coins are animated.
        // From 1000 coins and 500 gems, an offer of 300 coins for 100 gems leaves 400 gems at once
        // and counts from 1000 to 1300 coins.
        _localUserDataHolder.AddHardCurrency(-product.Price);

        var (before, amount) = (_localUserDataHolder.UserBalance.Money, product.Amount ?? 0);
        ShowInWallet(
            new AnimatedUserBalanceModel(new UserBalanceArgs(COINS_ARRIVE_SECONDS, COUNT_SECONDS, before, before + new Money(amount))));
        _flyingRewardsAnimationController.Play(true, false, false);

        // Only after "before" was read and the animated model is in place, or the coins would be
        // counted twice in the target.
        _localUserDataHolder.AddSoftCurrency(amount);
        _ = _localUserDataHolder.UpdateBalance();
    }

    private void ShowInWallet(IUserBalanceModel model)
    {
        // The outgoing model is cleaned up before another replaces it; at the first call there is
        // none.
        _animatedUserBalance.ContextData?.CleanUp();
        _animatedUserBalance.Initialize(model);
    }
}
