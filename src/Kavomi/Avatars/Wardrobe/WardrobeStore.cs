/*
 * Buys wardrobes and answers whether the user may wear one. TryPurchase sends the offer through
 * Purchase and then settles the outcome against ClothesCabinet, the shared record of bought items
 * that IsOwned reads too. The user's level and star status come from LocalUserDataHolder.
 */
using Ravura.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.WardrobeManaging;

public interface IWardrobeStore
{
    bool IsProcessingPurchase { get; }

    bool UserHasFreeAccessToAllAssets { get; }

    /// <summary>Buys an offer; the id is that of the wardrobe's offer.</summary>
    Task<Result<AssetPurchaseResult>> Purchase(long wardrobeId);

    /// <summary>A success when the item is the user's now. When only the answer got lost, the list of purchases tells.</summary>
    Task<Result> TryPurchase(WardrobeShortInfo item);

    bool IsOwned(WardrobeFullInfo wardrobe);
}

public sealed class WardrobeStore(IInAppPurchasesRavura ravura, LocalUserDataHolder localUserDataHolder, ClothesCabinet clothesCabinet)
    : IWardrobeStore
{
    public bool IsProcessingPurchase { get; private set; }

    public bool UserHasFreeAccessToAllAssets => localUserDataHolder.IsStarCreator || localUserDataHolder.IsStarCreatorCandidate;

    public async Task<Result<AssetPurchaseResult>> Purchase(long wardrobeId)
    {
        IsProcessingPurchase = true;
        try
        {
            return await ravura.PurchaseAsset(wardrobeId);
        }
        finally
        {
            // Runs after an exception too, so a failed request cannot leave the flag set.
            IsProcessingPurchase = false;
        }
    }

    public async Task<Result> TryPurchase(WardrobeShortInfo item)
    {
        var result = await Purchase(item.AssetOffer!.Id);
        // A lost answer leaves open whether the purchase went through, so the list is refreshed
        // before the check below relies on it.
        if (result.IsLost) await clothesCabinet.UpdatePurchasedWardrobes();
        if (result.IsRequestCanceled) return result;
        if (result is { IsSuccess: true, Model.Ok: true } || clothesCabinet.IsWardrobePurchased(item.Id))
        {
            clothesCabinet.SetItemAsPurchased(item.Id);
            return new SuccessResult();
        }

        var reason = result.Model?.ErrorMessage ?? result.ErrorMessage;
        Log.Error($"Failed to purchase asset {item.Id}, reason: {reason}");
        // An answer with Ok false need not be an error result, so it is wrapped to keep callers
        // from reading it as success.
        return result.IsError ? result : new ErrorResult(reason);
    }

    public bool IsOwned(WardrobeFullInfo wardrobe)
    {
        if (clothesCabinet.IsWardrobePurchased(wardrobe.Id)) return true;

        // An item without a price is owned from its season level on: for season level 5, level 4
        // gives false and level 5 gives true.
        return !wardrobe.AssetOffer.HasPrice && !(localUserDataHolder.CurrentLevel < wardrobe.SeasonLevel);
    }
}
