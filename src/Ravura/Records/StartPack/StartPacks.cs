#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack;

/// <summary>One of the packs that the app reads when it starts.</summary>
public interface IStartPack;

/// <summary>What the app downloads ahead of use.</summary>
public class PreFetchPack : IStartPack
{
    public List<PreFetchEntityInfo> BodyAnimations { get; set; }
    public List<PreFetchEntityInfo> CameraFilterVariants { get; set; }
    public List<PreFetchEntityInfo> SetLocationBundles { get; set; }
    public List<PreFetchEntityInfo> Vfxs { get; set; }
    public List<PreFetchEntityInfo> UmaBundles { get; set; }
}

/// <summary>An entity whose files are downloaded ahead of use.</summary>
public class PreFetchEntityInfo : IFilesAttachedEntity
{
    public long Id { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>What a user starts with.</summary>
public class DefaultUserAssets : IStartPack
{
    public long? MainCharacterId { get; set; }
    public List<CharacterInfo> UserCharacters { get; set; }
    public long TemplateId { get; set; }
    public long TemplateEventId { get; set; }
    public bool HasInvitationReward { get; set; }
    public PurchasedAssetsData PurchasedAssetsData { get; set; }
    [ProtoNewField(1)] public long OnboardingTemplateId { get; set; }
    [ProtoNewField(2)] public List<long> MainCharacterIds { get; set; } // one for each race at most
}

/// <summary>The ids of the assets that the user owns.</summary>
public class PurchasedAssetsData
{
    public List<long> Wardrobes { get; set; }
    public List<long> SetLocations { get; set; }
    public List<long> CameraFilters { get; set; }
    public List<long> Vfxs { get; set; }
    public List<long> VoiceFilters { get; set; }
    public List<long> BodyAnimations { get; set; }
}
