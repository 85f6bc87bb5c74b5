/*
 * Keeps one tile for each offer key and reuses it whenever the list is filled again. OnInitialized
 * hides all tiles, then shows and fills those whose offers are in the new model, creating the
 * missing ones. Taps on a tile are passed on through ProductSelected.
 */
using Extensions;
using Modules.InAppPurchasing;
using UIManaging.Common;
using UIManaging.Pages.Common.UsersManagement;

namespace UIManaging.Popups.Store;

public sealed record StoreProductsListModel(PurchasableProduct[] Products);

/// <summary>The offers as tiles, below the banner of those who have the premium pass.</summary>
public sealed class StoreProductsListView : BaseContextDataView<StoreProductsListModel>
{
    [Expected] private Transform _container = null!;
    [Expected] private PurchasedPassView _premiumPassPurchased = null!;
    [Expected] private SceneObject _noOffersNotice = null!;

    /// <summary>One template for each offer key; an unknown key gets the first.</summary>
    [Expected] private List<BuyCoinsItemView> _coinCurrencyItemViews = [];

    [Inject] private LocalUserDataHolder _userDataHolder = null!;

    private readonly Dictionary<string, BuyCoinsItemView> _productItems = [];

    public event Action<PurchasableProduct>? ProductSelected;

    protected override void OnInitialized()
    {
        _premiumPassPurchased.SetActive(_userDataHolder.HasPremiumPass);
        _noOffersNotice.SetActive(ContextData!.Products.Length == 0);
        // Offers that are no longer in the model keep their tile, but hidden.
        foreach (var tile in _productItems.Values) tile.SetActive(false);

        foreach (var product in ContextData.Products.OfType<SoftCurrencyProduct>())
        {
            // Keys are compared exactly here, while CreateTile ignores case: "Small" and "small"
            // share a template but get a tile each.
            if (!_productItems.TryGetValue(product.ReferenceId, out var tile))
                tile = _productItems[product.ReferenceId] = CreateTile(product);
            tile.SetActive(true);
            tile.Initialize(product);
        }
    }

    private BuyCoinsItemView CreateTile(PurchasableProduct product)
    {
        var template = _coinCurrencyItemViews.Find(
            view => view.ItemIdentifier.Equals(product.ReferenceId, StringComparison.OrdinalIgnoreCase));
        // Needs at least one template in the list, or the fallback throws.
        var tile = (template ?? _coinCurrencyItemViews[0]).SceneObject.Copy(_container).GetComponent<BuyCoinsItemView>()!;
        // Subscribed once, at creation, so refilling a tile doesn't multiply its events.
        tile.Selected += selected => ProductSelected?.Invoke(selected);
        return tile;
    }
}
