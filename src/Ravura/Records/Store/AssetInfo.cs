#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.AssetStore;

/// <summary>An asset named by its kind and id, with its thumbnails.</summary>
public class AssetInfo : IThumbnailOwner
{
    public long Id { get; set; }
    public AssetStoreAssetType AssetType { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>The kinds of asset that the store and the rewards deal in.</summary>
public enum AssetStoreAssetType
{
    Wardrobe = 0,
    SetLocation = 1,
    CameraFilter = 2,
    Vfx = 3,
    VoiceFilter = 4,
    BodyAnimation = 5,
}
