using Configs;
using Engine.Files;
using Modules.AssetsStoraging.Core;
using Modules.WardrobeManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Results;

namespace Kavomi.Tests.Avatars;

public sealed class ClothesCabinetTests : IDisposable
{
    private const long WON = 8;

    private readonly AppWorld _world = new();
    /// <summary>
    /// Starts with two subcategories, which is why tests skip two to reach the groups the cabinet
    /// adds. The second has no sliders and must not give a group of its own.
    /// </summary>
    private readonly WardrobeCategory _face = new()
    {
        Id = 2, SubCategories = [new WardrobeSubCategory { Id = 201, UmaAdjustments = [1, 2, 3] }, new WardrobeSubCategory { Id = 202, UmaAdjustments = [] }],
    };

    /// <summary>
    /// Filled when the cabinet subscribes, which has happened by the time Open returns. Tests
    /// invoke it to play a finished fetch of user assets.
    /// </summary>
    private Action<DefaultUserAssets>? _onUserAssetsFetched;
    private bool _hasCatalogue = true;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Sliders_stand_in_groups_under_their_new_names()
    {
        var cabinet = Open();

        var groups = _face.SubCategories.Skip(2).Select(group => (group.Name, Sliders: group.UmaAdjustments.ToArray()));
        // The sliders come in as 1, 2, 3 but leave as Head with 3, then Nose with 2 before 1, so
        // the order does not follow the ids.
        Assert.Equal([("Head", [3L]), ("Nose", [2L, 1L])], groups);
        UmaAdjustment? slider = null;
        Assert.True(cabinet.TryGetUmaAdjustment(1, ref slider));
        // The catalogue calls this slider "?", so the name must have been replaced.
        Assert.Equal("Nose width", slider!.Name);
        Assert.All(_face.SubCategories.Skip(2), group => Assert.Contains(group, cabinet.SubCategories));
    }

    [Fact]
    public void Categories_that_come_again_get_their_groups_once()
    {
        var cabinet = Open();
        // A separate object with the same id and sliders, as a second fetch would bring. It has
        // one subcategory of its own, hence Skip(1) below.
        var again = new WardrobeCategory { Id = 2, SubCategories = [new WardrobeSubCategory { Id = 201, UmaAdjustments = [1, 2, 3] }] };

        // _face already got its groups in Open, so by the end it has been through the grouping
        // three times and must still hold two groups.
        cabinet.AddSliders([_face, again]);
        cabinet.AddSliders([_face, again]);

        Assert.Equal(["Head", "Nose"], _face.SubCategories.Skip(2).Select(group => group.Name));
        Assert.Equal(["Head", "Nose"], again.SubCategories.Skip(1).Select(group => group.Name));
    }

    /// <summary>
    /// The catalogue lists Body, Make-up, Clothes and knows no "My assets": the cabinet has to move
    /// one type and append another.
    /// </summary>
    [Fact]
    public void Clothes_come_second_and_own_things_last() =>
        Assert.Equal(["Body", "Clothes", "Make-up", "My assets"], Open().CategoryTypes.Select(type => type.Name));

    [Fact]
    public void Categories_are_there_with_the_catalogue_whatever_else_is_still_on_its_way()
    {
        _hasCatalogue = false;
        var cabinet = Open();

        _hasCatalogue = true;
        ((IStartupPrefetch)cabinet).OnCriticalDataLoaded();

        Assert.NotEmpty(cabinet.CategoryTypes);
    }

    [Fact]
    public void A_bundle_with_a_slot_is_something_to_wear_and_any_other_a_preset()
    {
        var cabinet = Open();
        cabinet.AddUmaBundleToWardrobe(Make("hat", slot: "Hats"), 1);
        // Added with the same number as the hat; the lookup by 1 below still finds the hat, so a
        // later bundle does not displace the first.
        cabinet.AddUmaBundleToWardrobe(Make("other", slot: "Shoes"), 1);
        cabinet.AddUmaBundleToWardrobe(Make("round_face", slot: null), 2);

        Assert.Equal(
            ("hat", "Hats"), (cabinet.GetAccessoryItemByAssetName("hat")!.AssetName, ((AccessoryItem)cabinet.GetWardrobeItem(1)!).Slot));
        // A preset is found by the asset's name but carries the name of its file, whereas the
        // accessory above keeps the asset's name.
        Assert.Equal("round_face.asset", Assert.IsType<PresetItem>(cabinet.GetWardrobeItem("round_face")).AssetName);
    }

    [Fact]
    public void The_next_user_owns_nothing_of_the_one_before()
    {
        var cabinet = Open();
        _onUserAssetsFetched!(new DefaultUserAssets { PurchasedAssetsData = new PurchasedAssetsData { Wardrobes = [7] } });
        Assert.True(cabinet.IsWardrobePurchased(7));

        // The second fetch names no wardrobes. Item 7 must go, so a fetch replaces the earlier
        // purchases and does not add to them.
        _onUserAssetsFetched(new DefaultUserAssets { PurchasedAssetsData = new PurchasedAssetsData() });

        Assert.False(cabinet.IsWardrobePurchased(7));
    }

    [Fact]
    public void What_was_won_since_the_start_is_owned_once_somebody_asks()
    {
        var cabinet = Open();
        var updates = 0;
        cabinet.PurchasedItemsUpdated += () => updates++;

        cabinet.UpdatePurchasedWardrobes();
        cabinet.UpdatePurchasedWardrobes();

        Assert.True(cabinet.IsWardrobePurchased(WON));
        Assert.Equal(1, updates);
    }

    /// <summary>
    /// A null slot leaves both the slot id and the slot name empty, which is what makes the bundle
    /// a preset. Any other slot gets id 1, whatever its name.
    /// </summary>
    private static WardrobeFullInfo Make(string name, string? slot) => new()
    {
        Name = name,
        UmaBundle = new UmaBundleFullInfo
        {
            UmaAssets = [new UmaAssetInfo { Name = name, SlotId = slot is null ? null : 1, SlotName = slot, UmaAssetFiles = [new UmaAssetFileInfo { Name = name + ".asset" }] }],
        },
    };

    private ClothesCabinet Open()
    {
        var startPack = new MetadataStartPack
        {
            WardrobeCategoryTypes = [new() { Name = "Body" }, new() { Name = "Make-up" }, new() { Name = "Clothes" }],
            WardrobeCategories = [_face],
            UmaSharedColors = [],
            UmaAdjustments = [new() { Id = 1, Key = "noseWidth", Name = "?" }, new() { Id = 2, Key = "noseSize" }, new() { Id = 3, Key = "headSize" }],
        };
        // The getters run their lambdas on each read, so a test can change _hasCatalogue after
        // Open and the cabinet sees it.
        var data = StandIn<IDataFetcher>.Create()
            .OnAdd(nameof(IDataFetcher.OnUserAssetsFetched), handlers => _onUserAssetsFetched = (Action<DefaultUserAssets>?)handlers[0])
            .OnAdd(nameof(IDataFetcher.OnDataFetched), _ => null).OnRemove(nameof(IDataFetcher.OnDataFetched), _ => null)
            .OnGet(nameof(IDataFetcher.DefaultUserAssets), () => new DefaultUserAssets())
            .OnGet(nameof(IDataFetcher.MetadataStartPack), () => _hasCatalogue ? startPack : null)
            .OnGet(nameof(IDataFetcher.WardrobeCategoriesForGenders), () => new[] { new WardrobeCategoriesForGender { GenderId = 1 } })
            .On(nameof(IDataFetcher.GetHighlightingWardrobes), _ => Task.FromResult<WardrobeFullInfo[]?>(null))
            .On(nameof(IDataFetcher.FetchUserAssets), _ => null);
        var ravura = StandIn<ISocialRavura>.Create().On(
            nameof(ISocialRavura.GetPurchasedAssetsInfo),
            _ => Task.FromResult(Result<PurchasedAssetsData>.Success(new PurchasedAssetsData { Wardrobes = [WON] })));
        // Loaded from the project's resources and not made here, so a change to that asset can
        // change what the slider tests see.
        var settings = Resources.Load<DNASlidersGroupingSettings>("Avatars/DNASlidersGroupingSettings");
        var cabinet = new ClothesCabinet(settings, data.Object, ravura.Object);
        cabinet.Construct();
        return cabinet;
    }
}
