/*
 * Gathers the metadata of the app in one object: categories, avatar data, camera and movement
 * types, unlock levels and feature flags. Its lists refer to one another partly by id, so
 * resolving a reference means searching another list of the same pack. No member has an
 * initializer: lists and dictionaries are null and numbers zero until they are filled.
 */
#nullable disable
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.CreatorScore;
using Ravura.Models.VideoServer;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>The catalogue that is read once after login and kept while the app runs.</summary>
public class MetadataStartPack : IStartPack
{
    public List<BodyAnimationCategory> BodyAnimationCategories { get; set; }
    public List<CameraAnimationType> CameraAnimationTypes { get; set; }
    public List<CameraCategory> CameraCategories { get; set; }
    public List<CharacterSpawnPositionFormationType> CharacterSpawnPositionFormationTypes { get; set; }
    public List<Gender> Genders { get; set; }
    public List<Genre> Genres { get; set; }
    public List<SetLocationCategory> SetLocationCategories { get; set; }
    public List<SpawnPositionSpaceSize> SpawnPositionSpaceSizes { get; set; }
    public List<TemplateCategory> TemplateCategories { get; set; }
    public List<UmaBundleType> UmaBundleTypes { get; set; }
    public List<UmaSharedColor> UmaSharedColors { get; set; }
    /// <summary>
    /// The 0 does not identify a member: seven share it, whereas 1 to 9 are used once each.
    /// </summary>
    [ProtoNewField(0)] public List<EngineAssetType> EngineAssetTypes { get; set; }
    [ProtoNewField(0)] public List<VfxCategory> VfxCategories { get; set; }
    [ProtoNewField(0)] public List<VoiceFilterFullInfo> VoiceFilters { get; set; }
    [ProtoNewField(0)] public List<WardrobeCategory> WardrobeCategories { get; set; }
    [ProtoNewField(0)] public List<WardrobeCategoryType> WardrobeCategoryTypes { get; set; }
    public List<UmaBundleFullInfo> GlobalUmaBundles { get; set; }
    public List<UmaAdjustment> UmaAdjustments { get; set; }
    public List<CameraFilterCategory> CameraFilterCategories { get; set; }
    [ProtoNewField(0)] public List<VoiceFilterCategory> VoiceFilterCategories { get; set; }
    /// <summary>
    /// Position matters, so do not sort or filter this list in place: level 3 reads the entry at
    /// index 3, the fourth one.
    /// </summary>
    public List<CreatorBadge> CreatorBadges { get; set; } // a badge level is an index into it
    public List<MovementType> MovementTypes { get; set; }
    public List<OnboardingQuestGroup> OnboardingQuests { get; set; }
    /// <summary>
    /// UserCard has an Allow flag for each of the three features unlocked by level.
    /// </summary>
    [ProtoNewField(0)] public int UnlockCreateTemplateFromVideoOnLevel { get; set; }
    [ProtoNewField(1)] public int UnlockVideoToFeedOnLevel { get; set; }
    [ProtoNewField(2)] public int UnlockCrewCreationOnLevel { get; set; }
    [ProtoNewField(3)] public List<ThemeCollectionInfo> ThemeCollections { get; set; }

    /// <summary>What the user is told.</summary>
    [ProtoNewField(4)] public Dictionary<RestrictionReason, string> TemplateFromVideoRestrictionReasons { get; set; }
    [ProtoNewField(5)] public CaptionMetadata CaptionMetadata { get; set; }
    [ProtoNewField(6)] public EditorMetadata EditorMetadata { get; set; }
    [ProtoNewField(7)] public List<IntellectualProperty> IntellectualProperty { get; set; }
    /// <summary>
    /// A universe lists its races by RaceId only; the Race objects, with their names and genders,
    /// sit in the Races of the IntellectualProperty entries.
    /// </summary>
    [ProtoNewField(8)] public List<Universe> Universes { get; set; }
    [ProtoNewField(9)] public List<FeatureFlag> FeatureFlags { get; set; }
}
