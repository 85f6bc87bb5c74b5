/*
 * Checks which plain clothes take the place of a dress or of an unpaid item when the worn set
 * changes. The clipping matrix lets a dress exclude top and trousers and the other way round, the
 * store says what is owned, and the server supplies one plain top and one pair of jeans. Tests go
 * through Switch, which fetches the plain clothes first and then puts the item on or takes it off,
 * and they feed its result into the next call.
 */
using Configs;
using Modules.KavomiUMA;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;

namespace Kavomi.Tests.Avatars;

public class ClothesCombinerTests
{
    private static readonly string[] CLOTHES = ["Shirts", "Pants"];

    private readonly WardrobeFullInfo _dress = Item(1, "Dress"), _otherDress = Item(2, "Dress");
    private readonly WardrobeFullInfo _plainTop = Item(3, "Shirts"), _jeans = Item(4, "Pants"), _pricedTop = Item(5, "Shirts");
    private readonly CharacterFullInfo _character;
    private readonly ClothesCombiner _combiner;
    private bool _isLineBroken;

    public ClothesCombinerTests()
    {
        _character = new CharacterFullInfo { Id = 7, GenderId = 2, Wardrobes = [_dress] };
        // Shirts and pants both clip the dress but not each other, so the two can be worn
        // together.
        var config = new CharacterManagerConfig
        {
            SlotsClippingMatrix =
            [
                new() { Slot = "Dress", ClippingSlots = CLOTHES },
                .. CLOTHES.Select(slot => new CharacterManagerConfig.SlotClipping { Slot = slot, ClippingSlots = ["Dress"] }),
            ],
        };
        // Everything but the priced top counts as owned; the comparison is by reference, so it has
        // to be the very same object.
        var store = StandIn<IWardrobeStore>.Create()
            .OnGet(nameof(IWardrobeStore.UserHasFreeAccessToAllAssets), () => false)
            .On(nameof(IWardrobeStore.IsOwned), arguments => arguments[0] != _pricedTop);
        // The flag is read on each request, so a test can break and mend the line on one combiner.
        var server = StandIn<IWardrobeRavura>.Create().On("GetWardrobeList", _ => Task.FromResult(
            _isLineBroken ? ArrayResult<WardrobeFullInfo>.Error("no answer") : ArrayResult<WardrobeFullInfo>.Success([_plainTop, _jeans])));
        _combiner = new ClothesCombiner(config, store.Object, server.Object);
    }

    [Fact]
    public async Task A_dress_stays_on_while_nothing_is_known_that_could_be_worn_instead()
    {
        _isLineBroken = true;
        await Assert.ThrowsAsync<IOException>(() => _combiner.FetchPlainClothes(_character, [_dress]));
        _isLineBroken = false;

        var worn = await Switch([_dress], _otherDress);

        Assert.Equal([_otherDress], worn);
        // Getting the plain clothes here shows that the failed fetch was not remembered as an
        // empty answer.
        Assert.Equal([_plainTop, _jeans], await Switch(worn, _otherDress));
    }

    [Fact]
    public async Task Plain_clothes_also_come_in_place_of_what_is_still_to_be_paid_for()
    {
        var worn = await Switch([_dress], _pricedTop);
        // The priced top pushes out the dress but covers just the upper half, so the jeans fill
        // the lower.
        Assert.Equal([_jeans, _pricedTop], worn);
        worn = await Switch(worn, _otherDress);

        // The dress had replaced the priced top. Taking it off brings the plain top, not the
        // unpaid one.
        Assert.Equal([_plainTop, _jeans], (await Switch(worn, _otherDress)).OrderBy(item => item.Id));
    }

    /// <summary>
    /// A shirt covers the upper half, pants the lower, and any other slot, such as a dress, both.
    /// </summary>
    private static WardrobeFullInfo Item(long id, string slot) => new()
    {
        Id = id, OverridesUpperUnderwear = slot != "Pants", OverridesLowerUnderwear = slot != "Shirts",
        UmaBundle = new() { UmaAssets = [new() { SlotId = 1, SlotName = slot }] },
    };

    private async Task<WardrobeFullInfo[]> Switch(WardrobeFullInfo[] worn, WardrobeFullInfo item)
    {
        await _combiner.FetchPlainClothes(_character, worn);
        return worn.Contains(item) ? _combiner.TakeOff(_character, worn, item) : _combiner.PutOn(_character, worn, item);
    }
}
