#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>An asset bundle of the avatar builder.</summary>
public class UmaBundleFullInfo : IMainFileContainable, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string AssetBundleHash { get; set; }
    public long UmaBundleTypeId { get; set; }
    public List<FileInfo> Files { get; set; }
    public List<UmaAssetInfo> UmaAssets { get; set; }
    public List<UmaBundleFullInfo> DependentUmaBundles { get; set; } = [];
    [ProtoNewField(1)] public List<long> GenderIds { get; set; }
}

/// <summary>One asset inside an avatar bundle.</summary>
public class UmaAssetInfo : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public long Hash { get; set; } // of its name, in the bundle index
    public long? SlotId { get; set; } // absent or 0 without a slot
    public string SlotName { get; set; }
    public List<UmaAssetFileInfo> UmaAssetFiles { get; set; }
}

/// <summary>The object stored for an asset of an avatar bundle.</summary>
public class UmaAssetFileInfo : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    [ProtoNewField(0)] public List<long> EngineAssetTypesIds { get; set; } // the first names the kind of the object
}
