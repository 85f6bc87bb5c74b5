/*
 * Checks how the wardrobe store decides what belongs to the user. The backend is prepared to fail
 * or cancel the purchase, or to list item 7 as bought; Buy then tries to purchase that item in an
 * opened program and returns the result.
 */
using Modules.WardrobeManaging;
using Ravura.ClientServer.InAppPurchases;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using Ravura.Results;

namespace Kavomi.Tests.Avatars;

public class WardrobeStoreTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_purchase_without_an_answer_has_failed_only_when_the_item_is_not_the_users(bool isSold)
    {
        // The purchase itself gets no answer in either case. The list of purchased assets decides:
        // with 7 in it the purchase counts as a success, without it as a failure.
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.PurchaseAsset), _ => Task.FromResult(Result<AssetPurchaseResult>.Error("no answer")))
            .On(nameof(IRavura.GetPurchasedAssetsInfo),
                _ => Task.FromResult(Result<PurchasedAssetsData>.Success(new PurchasedAssetsData { Wardrobes = isSold ? [7] : [] }))));

        Assert.Equal(isSold, Buy(program).IsSuccess);
    }

    [Fact]
    public void A_purchase_that_a_logout_has_ended_is_no_failure_to_tell()
    {
        using var program = new OpenedProgram(backend => backend
            .On(nameof(IRavura.PurchaseAsset), _ => Task.FromResult(Result<AssetPurchaseResult>.Cancelled())));

        // A cancelled purchase must not look like an error, or the user would be told of a failure
        // after logging out.
        Assert.False(Buy(program).IsError);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_level_has_opened_once_is_the_users_in_the_next_season_too(bool isWorn)
    {
        using var program = new OpenedProgram(backend => backend.On(nameof(IRavura.GetPurchasedAssetsInfo),
            _ => Task.FromResult(Result<PurchasedAssetsData>.Success(new PurchasedAssetsData { Wardrobes = isWorn ? [7] : [] }))));
        program.LoadCatalogue(new MetadataStartPack());
        // Ownership is answered from the list read here, so the reading has to finish before
        // IsOwned is asked.
        var reading = program.Get<ClothesCabinet>().UpdatePurchasedWardrobes();
        program.WaitUntil(() => reading.IsCompleted);

        // The item asks for season level 2, so a user without it owns the item only through the
        // purchased list.
        Assert.Equal(isWorn, program.Get<IWardrobeStore>().IsOwned(new WardrobeFullInfo { Id = 7, SeasonLevel = 2 }));
    }

    private static Result Buy(OpenedProgram program)
    {
        program.LoadCatalogue(new MetadataStartPack());
        var purchase = program.Get<IWardrobeStore>().TryPurchase(
            new WardrobeShortInfo { Id = 7, AssetOffer = new AssetOfferInfo { Id = 3 } });
        // The program runs on until the purchase is done, so reading Result afterwards does not
        // block.
        program.WaitUntil(() => purchase.IsCompleted);
        return purchase.Result;
    }
}
