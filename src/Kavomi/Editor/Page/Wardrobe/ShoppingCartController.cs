/*
 * Buys the given items side by side, then refreshes what depends on them: the cached responses,
 * the purchased assets and the balance.
 */
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Buys the clothes that the cart of the dress-up view lists.</summary>
public sealed class ShoppingCartController(
    IWardrobeStore wardrobeStore, LocalUserDataHolder userData, WardrobesResponsesCache responsesCache, UmaLevelEditor dressUpView)
{
    /// <returns>False when one of them could not be bought.</returns>
    public async Task<bool> PurchaseAssetsAsync(IReadOnlyCollection<WardrobeShortInfo> items)
    {
        if (items.Count == 0) return true;

        var outcomes = await Task.WhenAll(items.Select(Purchase));
        // Done even when some purchases failed, because others may have gone through: of three
        // items with one not for sale, two are tried and the result is still false.
        responsesCache.Invalidate();
        await userData.UpdatePurchasedAssetsInfo();
        await userData.UpdateBalance();
        return !Array.Exists(outcomes, outcome => outcome.IsError);
    }

    private async Task<Result> Purchase(WardrobeShortInfo item)
    {
        if (item.AssetOffer is null) return new ErrorResult($"Wardrobe {item.Id} is not for sale.");

        var purchase = await wardrobeStore.TryPurchase(item);
        // The view can be destroyed while the purchase runs; the result is returned all the same.
        if (purchase.IsSuccess && !dressUpView.IsDestroyed) dressUpView.UpdateAfterPurchase(item);
        return purchase;
    }
}
