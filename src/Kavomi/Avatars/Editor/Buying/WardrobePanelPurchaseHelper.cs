/*
 * Buys a single wardrobe item from the panel and keeps the cart icons in step with what the
 * character wears unbought. Purchase checks the balance, marks the item in the cabinet while the
 * store is asked, and then refreshes the balance, the panel and the icons. The mark matters to
 * HasToPay, which leaves marked items aside, so the icons do not ask for money that is already
 * being spent.
 */
using Extensions;
using Modules.Amplitude;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;
using UIManaging.SnackBarSystem.Configurations;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>Buys single wardrobe items, and knows whether the user can pay for all that the character wears.</summary>
public sealed class WardrobePanelPurchaseHelper : Component
{
    [Expected] private WardrobePanelUIBase _wardrobePanel = null!;
    [Optional] private SceneObject? _notEnoughMoneyIcon;
    [Optional] private ShoppingBagCounterUI? _bagCounterUI;

    [Inject] private IWardrobeStore _wardrobeStore = null!;
    [Inject] private ClothesCabinet _clothesCabinet = null!;
    [Inject] private INotOwnedWardrobesProvider _notOwnedWardrobesProvider = null!;
    [Inject] private LocalUserDataHolder _localUser = null!;
    [Inject] private IStorageRavura _ravura = null!;
    [Inject] private WardrobesResponsesCache _responsesCache = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;
    [Inject] private SnackBarManager _snackBarManager = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private SignalBus _signalBus = null!;
    [Inject] private UmaEditorPageLocalization _localization = null!;

    private readonly LatestAttempt _showingPurchase = new();

    public List<WardrobeShortInfo> GetNotOwnedWardrobes() => [.. _notOwnedWardrobesProvider.GetNotOwnedWardrobes()];

    /// <summary>Not for what is on its way to being bought, unless something else has to be paid too.</summary>
    public bool HasToPay => GetNotOwnedWardrobes().Exists(item => !_clothesCabinet.IsBeingBought(item.Id));

    /// <summary>
    /// True when nothing is left to pay. Otherwise the balance must cover the sum of all unowned
    /// items, even those being bought, and none may need a higher level: an item of level 5 stops a
    /// user of level 4 however much money there is.
    /// </summary>
    public bool CheckSufficientFunds()
    {
        var items = GetNotOwnedWardrobes();
        return !HasToPay || CanPayFor(items) && !items.Exists(item => item.SeasonLevel > _localUser.CurrentLevel);
    }

    public void UpdateShoppingCartIcons()
    {
        _notEnoughMoneyIcon?.SetActive(!CheckSufficientFunds());
        // With two unowned items of which one is being bought the bag shows 2; with that one alone
        // it shows 0.
        _bagCounterUI?.SetBagNumber(HasToPay ? GetNotOwnedWardrobes().Count : 0);
    }

    public async void Purchase(IEntity purchasedAsset)
    {
        // An item without an offer has no price, so nothing happens.
        if (purchasedAsset is not WardrobeShortInfo { AssetOffer: not null } item) return;
        if (!CanPayFor([item]))
        {
            _popupManagerHelper.OfferStoreForMissingFunds(item.AssetOffer.Price);
            _wardrobePanel.UpdateLoadingState(null);
            return;
        }

        _wardrobePanel.UpdateLoadingState(item);
        List<WardrobeShortInfo> bought = [item];
        _clothesCabinet.BeginPurchase(bought);
        var purchase = await _wardrobeStore.TryPurchase(item);
        _clothesCabinet.EndPurchase(bought);
        if (purchase.IsRequestCanceled) return;

        _ = _localUser.UpdateBalance();
        if (purchase.IsSuccess) OnBought(item);
        else _snackBarHelper.ShowPurchaseFailedSnackBar(_localization.PurchaseFailed);
        // What comes before concerns the account and the whole app and is done even if the panel
        // is gone; what follows touches the panel.
        if (IsDestroyed) return;

        if (purchase.IsSuccess) _wardrobePanel.UpdateAfterPurchase(item);
        else _wardrobePanel.UpdateLoadingState(null);
        UpdateShoppingCartIcons();
    }

    private void OnBought(WardrobeShortInfo item)
    {
        _responsesCache.Invalidate();
        ShowPurchaseSnackBar(item);
        _signalBus.Fire(new AmplitudeEventSignal(new WardrobeItemPurchasedAmplitudeEvent(item)));
    }

    private bool CanPayFor(List<WardrobeShortInfo> items) =>
        _localUser.UserBalance.Money.Covers(items.Sum(item => item.AssetOffer.Price));

    private async void ShowPurchaseSnackBar(WardrobeShortInfo item)
    {
        var picture = await _ravura.GetThumbnailAsync(item, Resolution._256x256, cacheFile: true, _showingPurchase.Begin());
        // A canceled picture means no message at all, while a failed one still gives a message,
        // without the picture.
        if (picture.IsRequestCanceled) return;

        var (title, description) = (_localization.AssetPurchasedSnackbarTitle, _localization.AssetPurchasedSnackbarDesc);
        _snackBarManager.Show(new AssetSnackBarConfiguration(title, description, (picture.Object as Texture)?.ToSprite()));
    }
}
