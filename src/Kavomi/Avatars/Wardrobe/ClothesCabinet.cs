/*
 * Keeps the wardrobe catalogue, the items met so far, and what the user owns or is buying.
 * Construct listens to the data fetcher, and ProcessCatalogue rebuilds the catalogue from the
 * start pack, adds the slider groups and asks for the highlighting clothes. Items come separately,
 * through AddUmaBundleToWardrobe. Ownership is replaced when user assets arrive, and only grows
 * through UpdatePurchasedWardrobes and SetItemAsPurchased; PurchasedItemsUpdated tells listeners.
 * BeginPurchase and EndPurchase enclose a purchase under way. ClearUserData drops ownership and
 * purchases but leaves the catalogue.
 */
using Common;
using Configs;
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.WardrobeManaging;

/// <summary>All that the user can dress, colour and shape avatars with, but for the files.</summary>
public sealed class ClothesCabinet : IStartupPrefetch, IUserDataOwner
{
    private const long GENDER_OF_HIGHLIGHTS = 1;

    private readonly DNASlidersGroupingSettings _dnaSlidersGroupingSettings;
    private readonly IDataFetcher _dataFetcher;
    private readonly ISocialRavura _ravura;
    /// <summary>
    /// Filled one by one as avatars meet wardrobes, and emptied when the catalogue is processed.
    /// </summary>
    private readonly Dictionary<long, WardrobeItem> _wardrobeItems = [];
    private readonly List<WardrobeCategoryType> _types = [];
    private readonly Dictionary<long, WardrobeCategory> _categories = [];
    /// <summary>
    /// A flat index over the sub-categories of the start pack's categories, with the slider groups
    /// added to it.
    /// </summary>
    private readonly Dictionary<long, WardrobeSubCategory> _subCategories = [];

    /// <summary>What the user has agreed to pay for, until the server has answered.</summary>
    private readonly List<List<WardrobeShortInfo>> _purchases = [];

    private Dictionary<long, ThemeCollectionInfo> _themeCollections = [];
    private Dictionary<long, UmaSharedColor> _umaSharedColors = [];
    private Dictionary<long, UmaAdjustment> _umaAdjustments = [];
    /// <summary>
    /// Null while ownership is unknown, and IsWardrobePurchased then answers false.
    /// </summary>
    private HashSet<long>? _purchasedWardrobes;
    private WardrobeFullInfo[]? _highlightingWardrobes;

    public ClothesCabinet(DNASlidersGroupingSettings dnaSlidersGroupingSettings, IDataFetcher dataFetcher, ISocialRavura ravura)
    {
        _dnaSlidersGroupingSettings = dnaSlidersGroupingSettings;
        _dataFetcher = dataFetcher;
        _ravura = ravura;
    }

    public event Action? PurchasedItemsUpdated;

    public IReadOnlyCollection<WardrobeCategoryType> CategoryTypes => _types;

    public IReadOnlyCollection<WardrobeCategory> Categories => _categories.Values;

    public IReadOnlyCollection<WardrobeSubCategory> SubCategories => _subCategories.Values;

    public IReadOnlyCollection<ThemeCollectionInfo> ThemeCollections => _themeCollections.Values;

    public IReadOnlyCollection<WardrobeItem> WardrobeItems => _wardrobeItems.Values;

    public IReadOnlyCollection<UmaSharedColor> UmaSharedColors => _umaSharedColors.Values;

    /// <summary>Null until the server has answered.</summary>
    public IReadOnlyCollection<WardrobeFullInfo>? HighlightingWardrobes => _highlightingWardrobes;

    [Inject]
    public void Construct()
    {
        // Assets may arrive before or after this call: later ones come through the event, those
        // already there are taken on the next line.
        _dataFetcher.OnUserAssetsFetched += OnUserAssetsFetched;
        if (_dataFetcher.DefaultUserAssets is { } known) OnUserAssetsFetched(known);
        // Processing needs both the start pack and the categories for genders; if either is
        // missing, it waits for the event.
        if (_dataFetcher.MetadataStartPack is not null && _dataFetcher.WardrobeCategoriesForGenders.Length > 0) ProcessCatalogue();
        else _dataFetcher.OnDataFetched += ProcessCatalogue;
    }

    public WardrobeItem? GetWardrobeItem(long wardrobeId) => _wardrobeItems.GetValueOrDefault(wardrobeId);

    /// <summary>
    /// Names have no index, so this walks the items and gives the first match, or null.
    /// </summary>
    public WardrobeItem? GetWardrobeItem(string wardrobeName) =>
        _wardrobeItems.Values.FirstOrDefault(item => item.Wardrobe?.Name == wardrobeName);

    public AccessoryItem? GetAccessoryItemByAssetName(string assetName) =>
        _wardrobeItems.Values.OfType<AccessoryItem>().FirstOrDefault(item => item.AssetName == assetName);

    public UmaSharedColor? GetUmaSharedColor(long id) => _umaSharedColors.GetValueOrDefault(id);

    public bool TryGetUmaAdjustment(long id, ref UmaAdjustment? adjustment)
    {
        // On a miss the caller's adjustment keeps its value, which an out parameter would not
        // allow.
        if (!_umaAdjustments.TryGetValue(id, out var found)) return false;

        adjustment = found;
        return true;
    }

    /// <summary>Makes the item of a wardrobe that an avatar has met; the first one stays.</summary>
    public void AddUmaBundleToWardrobe(WardrobeFullInfo wardrobeFullInfo, long wardrobeId)
    {
        // A wardrobe with a Uma asset becomes an accessory, any other a preset. The cast gives
        // both sides of ?? a common type.
        if (!_wardrobeItems.ContainsKey(wardrobeId))
            _wardrobeItems.Add(wardrobeId, (WardrobeItem?)ToAccessory(wardrobeFullInfo) ?? ToPreset(wardrobeFullInfo));
    }

    /// <summary>Gives categories their groups of sliders. They come anew, without any, when the user's assets are loaded again.</summary>
    public void AddSliders(IEnumerable<WardrobeCategory> categories)
    {
        foreach (var category in categories) AddSliderSubCategories(category);
    }

    public bool IsWardrobePurchased(long id) => _purchasedWardrobes?.Contains(id) == true;

    /// <summary>
    /// An item in two open purchases counts as being bought until both have ended.
    /// </summary>
    public bool IsBeingBought(long id) => _purchases.Exists(items => items.Exists(item => item.Id == id));

    public void BeginPurchase(List<WardrobeShortInfo> items)
    {
        _purchases.Add(items);
        PurchasedItemsUpdated?.Invoke();
    }

    /// <summary>Whatever has come of it.</summary>
    public void EndPurchase(List<WardrobeShortInfo> items)
    {
        // Lists are compared by reference, so this must be the very list given to BeginPurchase;
        // another with the same items removes nothing and raises no event.
        if (_purchases.Remove(items)) PurchasedItemsUpdated?.Invoke();
    }

    public async Task UpdatePurchasedWardrobes()
    {
        _dataFetcher.FetchUserAssets();
        // Assets that are there aren't fetched again, but the user may have won clothes since.
        var owned = (await _ravura.GetPurchasedAssetsInfo()).ModelOrNull("The user's purchases could not be loaded: ")?.Wardrobes ?? [];
        // With 5 and 7 known, an answer of 5, 7 and 9 goes on because of 9, while 5 alone stops
        // here. A failed request gives an empty list, which stops here too.
        if (owned.TrueForAll(IsWardrobePurchased)) return;

        (_purchasedWardrobes ??= []).UnionWith(owned);
        PurchasedItemsUpdated?.Invoke();
    }

    public void SetItemAsPurchased(long wardrobeId)
    {
        (_purchasedWardrobes ??= []).Add(wardrobeId);
        PurchasedItemsUpdated?.Invoke();
    }

    public void ClearUserData()
    {
        _purchasedWardrobes = null;
        _purchases.Clear();
    }

    /// <summary>The editor can be reached before the rest of the data is there.</summary>
    void IStartupPrefetch.OnCriticalDataLoaded()
    {
        // Processing adds at least one type, so an empty list means that it has not run yet.
        if (_types.Count == 0) ProcessCatalogue();
    }

    public WardrobeFullInfo? GetHighlightingWardrobe(string wardrobeName) =>
        _highlightingWardrobes?.FirstOrDefault(wardrobe => wardrobe.Name == wardrobeName);

    /// <summary>
    /// Makes a new item at each call and doesn't put it among the wardrobe items.
    /// </summary>
    public AccessoryItem? GetHighlightingAccessoryItem(string wardrobeName) =>
        GetHighlightingWardrobe(wardrobeName) is { } wardrobe ? ToAccessory(wardrobe) : null;

    /// <summary>
    /// Null means that the wardrobe has no Uma asset and so isn't an accessory.
    /// </summary>
    private static AccessoryItem? ToAccessory(WardrobeFullInfo wardrobe) =>
        wardrobe.GetUmaAsset() is { } asset
            ? new AccessoryItem { Wardrobe = wardrobe, Slot = asset.SlotName, AssetName = asset.Name } : null;

    /// <summary>
    /// Needs a bundle with at least one asset that has at least one file, as the first file's name
    /// becomes the asset name.
    /// </summary>
    private static PresetItem ToPreset(WardrobeFullInfo wardrobe) => new()
    {
        Wardrobe = wardrobe,
        PresetBundle = wardrobe.UmaBundle,
        AssetName = wardrobe.UmaBundle.UmaAssets[0].UmaAssetFiles[0].Name,
        PresetCategory = wardrobe.WardrobeCategoryId.ToString(),
    };

    /// <summary>
    /// Starts the group with one adjustment; AddSliderSubCategories appends the rest to the same
    /// list.
    /// </summary>
    private static WardrobeSubCategory CreateSliderSubCategory(
        DNASlidersGroupingSettings.DNASliderGroupingSetting grouping, UmaAdjustment first) => new()
    {
        Id = grouping.GetId(),
        Name = grouping.Group,
        SortOrder = grouping.SortOrder,
        UmaAdjustments = [first.Id],
        HasFreeAssets = true,
    };

    private void OnUserAssetsFetched(DefaultUserAssets userAssets)
    {
        // Missing purchase data says nothing about ownership, so the known set stays.
        if (userAssets.PurchasedAssetsData is not { } purchased) return;

        // Who owns nothing is told so without a list; what another user owned must not stay.
        _purchasedWardrobes = [.. purchased.Wardrobes ?? []];
        PurchasedItemsUpdated?.Invoke();
    }

    private void ProcessCatalogue()
    {
        // Removing a handler that was not added does nothing, so the direct calls may pass here
        // too.
        _dataFetcher.OnDataFetched -= ProcessCatalogue;
        var startPack = _dataFetcher.MetadataStartPack!;
        _wardrobeItems.Clear();
        _types.Clear();
        _categories.Clear();
        _subCategories.Clear();

        // The server sends make-up before clothes; the editor shows clothes first.
        _types.AddRange(startPack.WardrobeCategoryTypes);
        // Swaps the second and third: A, B, C, D becomes A, C, B, D. Two types or fewer stay as
        // they are.
        if (_types.Count > 2) (_types[1], _types[2]) = (_types[2], _types[1]);
        _types.Add(new WardrobeCategoryType { Id = Constants.Wardrobes.DRESS_UP_CATEGORY_TYPE_ID, Name = "My assets" });

        foreach (var category in startPack.WardrobeCategories)
        {
            // Add throws on a repeated id, so category ids must be unique, and sub-category ids
            // unique across all categories.
            _categories.Add(category.Id, category);
            foreach (var subCategory in category.SubCategories) _subCategories.Add(subCategory.Id, subCategory);
        }

        if (startPack.ThemeCollections is { } themes) _themeCollections = themes.ToDictionary(theme => theme.Id);
        _umaSharedColors = startPack.UmaSharedColors.ToDictionary(color => color.Id);
        _umaAdjustments = startPack.UmaAdjustments.ToDictionary(adjustment => adjustment.Id);

        var ofGenders = _dataFetcher.WardrobeCategoriesForGenders.SelectMany(entry => entry.WardrobeCategories ?? []);
        // The start pack's categories come last, so when a gender's category and one of these both
        // add a group, the index keeps the latter's.
        AddSliders(ofGenders.Concat(startPack.WardrobeCategories));
        FetchHighlightingWardrobes();
    }

    private void AddSliderSubCategories(WardrobeCategory category)
    {
        var groups = _dnaSlidersGroupingSettings.GroupingSettings;
        // A category that already holds one of the groups has been through here; without this
        // check a second call would add them again.
        if (category.SubCategories.Exists(known => groups.Exists(group => group.GetId() == known.Id))) return;

        // Shared by all sub-categories of the category, so a group can gather adjustments from
        // several of them.
        var added = new List<WardrobeSubCategory>();
        foreach (var subCategory in category.SubCategories.Where(subCategory => subCategory.UmaAdjustments is { Count: > 0 }))
        {
            var adjustments = _umaAdjustments.Values.Where(adjustment => subCategory.UmaAdjustments.Contains(adjustment.Id)).ToArray();
            // Joins sliders to adjustments by key; an adjustment that no slider names is left out.
            // The order holds within one sub-category, and the next one's adjustments follow
            // after.
            var rows = from grouping in groups
                       from slider in grouping.DNASliderSettings
                       from adjustment in adjustments
                       where adjustment.Key == slider.DNAKey
                       orderby slider.SortOrder
                       select (grouping, slider, adjustment);
            foreach (var (grouping, slider, adjustment) in rows)
            {
                // Renames the shared object itself, so TryGetUmaAdjustment hands out the new name
                // as well.
                if (slider.NewName.Length > 0) adjustment.Name = slider.NewName;
                // The first match creates the group and later ones extend it: adjustments 4 and 9
                // of one group give [4], then [4, 9].
                if (added.Find(known => known.Id == grouping.GetId()) is { } present) present.UmaAdjustments.Add(adjustment.Id);
                else added.Add(CreateSliderSubCategory(grouping, adjustment));
            }
        }

        // Set by index, not with Add, because several categories can bring the same group; the
        // last one stays.
        foreach (var subCategory in added) _subCategories[subCategory.Id] = subCategory;
        // Only after the loop, which reads this very list and would throw if it grew meanwhile.
        category.SubCategories.AddRange(added);
    }

    /// <summary>
    /// Nobody waits for this; until the answer is there, the lookups by name find nothing on a
    /// first run.
    /// </summary>
    private async void FetchHighlightingWardrobes()
    {
        // Groups without a highlighting item have an empty name and are skipped; a name shared by
        // several groups is asked for once.
        var names = _dnaSlidersGroupingSettings.GroupingSettings.Select(grouping => grouping.HighlightingItemName)
            .Where(name => name.Length > 0).Distinct().ToArray();
        _highlightingWardrobes = await _dataFetcher.GetHighlightingWardrobes((int)GENDER_OF_HIGHLIGHTS, names);
    }
}
