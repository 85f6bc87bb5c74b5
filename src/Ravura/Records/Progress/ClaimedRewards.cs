/*
 * Carries the outcome of claiming a reward as data: a success flag with an error code, and the
 * amounts and assets paid. LootBoxAsset stores its values flat and builds an AssetInfo from them
 * on request.
 */
#nullable disable
using Newtonsoft.Json;
using Ravura.Models.ClientServer.AssetStore;
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.UserActivity;

/// <summary>What came of claiming a reward.</summary>
public class ClaimRewardResultDto
{
    public bool Ok { get; set; }
    public string ErrorCode { get; set; }
    public int Xp { get; set; }
    public int? SoftCurrency { get; set; }
    public int? HardCurrency { get; set; }
    public List<long> SeasonRewardIds { get; set; }
    public AssetInfo Asset { get; set; }
    public List<LootBoxAsset> LootBoxAssets { get; set; }
}

/// <summary>An asset found in a loot box.</summary>
public class LootBoxAsset : IThumbnailOwner
{
    public long Id { get; set; }
    public long AssetTierId { get; set; }
    public AssetStoreAssetType AssetType { get; set; }
    public int? SoftCurrency { get; set; }
    public int? HardCurrency { get; set; }
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Each read builds a new object, so a property set on the result is lost. Having no setter, it
    /// is skipped by Json.NET on reading: Replace stops it from filling the temporary object.
    /// </summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public AssetInfo Asset => new() { Id = Id, AssetType = AssetType, Files = Files };
}
