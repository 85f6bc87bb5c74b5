/*
 * Checks what is computed over all events of a level: their order, their total length and the
 * assets that still have to be bought. Events are put into the list out of order, so that the
 * results must come from LevelSequence and not from the place in the list.
 */
using Extensions;
using Models;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.Common;

namespace Ravura.Tests.Levels;

public class LevelExtensionsTests
{
    [Fact]
    public void Events_play_in_the_order_of_their_numbers()
    {
        var level = new Level { Event = [Take(3, 2500), Take(1, 3000), Take(2, 4500)] };

        Assert.Equal([1, 2, 3], level.GetOrderedEvents().Select(ev => ev.LevelSequence));
        Assert.Equal(10f, level.GetEventsDurationSec());
        // Lengths are in milliseconds and sums in seconds: 3000 + 4500 gives 7.5 without event 3,
        // and its 2500 makes it 10.
        Assert.Equal(7.5f, level.GetEventsDurationSecBeforeEvent(3, include: false));
        Assert.Equal(2, level.GetEventBefore(level.GetLastEvent()!)!.LevelSequence);
        Assert.Null(level.GetEventBefore(level.GetFirstEvent()!));
        Assert.Empty(level.GetEventsAfter(level.GetLastEvent()!));
        Assert.Equal(0, new Level().GetEventsDurationSec());
    }

    [Fact]
    public void What_must_be_bought_is_listed_once()
    {
        var place = new SetLocationFullInfo { Id = 5, AssetOffer = new AssetOfferInfo { AssetId = 5 } };
        var owned = new VfxInfo { Id = 6, AssetOffer = new AssetOfferInfo { AssetId = 6 } };
        var level = new Level { Event = [Take(1, 1), Take(2, 1)] };
        foreach (var ev in level.Event)
        {
            ev.SetSetLocation(place);
            ev.SetVfxController(new VfxController());
            ev.SetVfx(owned);
        }

        // Both events use the same place and effect. Effect 6 is left out as purchased, and Single
        // fails if the place is listed twice.
        Assert.Same(place, level.GetStoreAssets(new PurchasedAssetsData { Vfxs = [6] }).Single());
    }

    private static Event Take(int number, int length) => new() { LevelSequence = number, Length = length };
}
