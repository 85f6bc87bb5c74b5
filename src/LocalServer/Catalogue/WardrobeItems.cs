using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace LocalServer.Catalogue;

/// <summary>
/// The wardrobe's whole records. An item, its bundle and what lies in the bundle share one name, so the table names it once.
/// </summary>
public class WardrobeItems
{
    private const long WARDROBE_BUNDLE = 1;
    private const long SLOT_ASSET = 2;
    private const long OVERLAY_ASSET = 3;
    private const long RECIPE_ASSET = 4;

    private readonly Dictionary<long, WardrobeFullInfo> _items;
    private readonly Dictionary<long, Plan> _plans;

    public WardrobeItems(WorldTables tables, WorldFiles files)
    {
        _plans = tables.All<Plan>(WorldTable.WARDROBE).ToDictionary(plan => plan.Id);
        _items = tables.All<WardrobeFullInfo>(WorldTable.WARDROBE).ToDictionary(item => item.Id);
        foreach (var item in _items.Values)
        {
            item.UmaBundleId = item.Id;
            item.UmaBundle = Describe(item.Name, _plans[item.Id], files);
        }
    }

    public IReadOnlyCollection<WardrobeFullInfo> All => _items.Values;

    public WardrobeFullInfo Get(long id) => _items.GetValueOrDefault(id) ?? throw Refusal.NotFound("This");

    /// <summary>Without those that have left the wardrobe since.</summary>
    public List<WardrobeFullInfo> Find(IEnumerable<long> ids) => [.. ids.Where(_items.ContainsKey).Select(Get)];

    /// <summary>With those that are the same item, made for other genders.</summary>
    public IEnumerable<long> AllMadeAlike(long id) => _items.GetValueOrDefault(id)?.WardrobeGenderGroupId is { } group
        ? _items.Values.Where(item => item.WardrobeGenderGroupId == group).Select(item => item.Id)
        : [id];

    public bool IsInCollection(long id, long collection) => _plans[id].ThemeCollectionIds.Contains(collection);

    private UmaBundleFullInfo Describe(string name, Plan plan, WorldFiles files) => new()
    {
        Id = plan.Id,
        Name = name,
        UmaBundleTypeId = WARDROBE_BUNDLE,
        Files = files.Of(AssetKind.Named("UmaBundle"), plan.Id),
        UmaAssets =
        [
            DescribeAsset(plan.Id * 10, name, RECIPE_ASSET, plan.Slot),
            DescribeAsset(plan.Id * 10 + 1, name, SLOT_ASSET, slot: null),
            DescribeAsset(plan.Id * 10 + 2, name, OVERLAY_ASSET, slot: null),
        ],
        // A colour or print uses the mesh of the item that it varies.
        DependentUmaBundles = plan.VariantOf is { } original ? [Describe(_items[original].Name, _plans[original], files)] : [],
        GenderIds = [],
    };

    private static UmaAssetInfo DescribeAsset(long id, string name, long type, string? slot) => new()
    {
        Id = id,
        Name = name,
        Hash = BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(name))),
        SlotId = slot is null ? null : 1,
        SlotName = slot,
        UmaAssetFiles = [new UmaAssetFileInfo { Id = id, Name = name, EngineAssetTypesIds = [type] }],
    };

    private sealed class Plan : IEntity
    {
        public long Id { get; set; }
        /// <summary>None for a shape of body or face, which is not worn.</summary>
        public string? Slot { get; set; }
        public long? VariantOf { get; set; }
        public List<long> ThemeCollectionIds { get; set; } = [];
    }
}
