#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.EditorSettings;

/// <summary>The settings of one feature of an editor.</summary>
public interface IEditorSetting;

/// <summary>The settings of a feature of the level editor.</summary>
public interface ILevelEditorSetting : IEditorSetting;

/// <summary>The settings of a feature of the post-record editor.</summary>
public interface IPostRecordEditorSetting : IEditorSetting;

/// <summary>The settings of a feature of the character editor.</summary>
public interface ICharacterEditorSetting : IEditorSetting;

/// <summary>The settings of one editor.</summary>
public interface IEditorSettings<TEditorSetting> where TEditorSetting : IEditorSetting
{
    /// <summary>The settings of those features that the server has set.</summary>
    TEditorSetting[] Settings { get; }
}

/// <summary>Which features of the editors a user may use in a creation flow.</summary>
public class EditorsSettings
{
    public LevelEditorSettings LevelEditorSettings { get; set; }
    public PostRecordEditorSettings PostRecordEditorSettings { get; set; }
    public CharacterEditorSettings CharacterEditorSettings { get; set; }
}

/// <summary>What the level editor allows.</summary>
public class LevelEditorSettings : IEditorSettings<ILevelEditorSetting>
{
    public BodyAnimationSettings BodyAnimationSettings { get; set; }
    public CharacterSettings CharacterSettings { get; set; }
    public EventDeletionSettings EventDeletionSettings { get; set; }
    public MusicSettings MusicSettings { get; set; }
    public NonLevelVideoUploadSettings NonLevelVideoUploadSettings { get; set; }
    public PreviewLastEventSettings PreviewLastEventSettings { get; set; }
    public SetLocationSettings SetLocationSettings { get; set; }
    public TemplateSettings TemplateSettings { get; set; }
    public VfxSettings VfxSettings { get; set; }
    public VoiceFilterSettings VoiceFilterSettings { get; set; }
    public OutfitSettings OutfitSettings { get; set; }
    public CameraAnimationSettings CameraAnimationSettings { get; set; }
    public CameraFilterSettings CameraFilterSettings { get; set; }
    public FaceTrackingSettings FaceTrackingSettings { get; set; }
    [ProtoNewField(1)] public VideoMessageSettings VideoMessageSettings { get; set; }
    public ILevelEditorSetting[] Settings => this.AllSettings();
}

/// <summary>What the post-record editor allows.</summary>
public class PostRecordEditorSettings : IEditorSettings<IPostRecordEditorSetting>
{
    public BodyAnimationSettings BodyAnimationSettings { get; set; }
    public CameraAnimationSettings CameraAnimationSettings { get; set; }
    public CameraFilterSettings CameraFilterSettings { get; set; }
    public CaptionSettings CaptionSettings { get; set; }
    public CharacterSettings CharacterSettings { get; set; }
    public EventCreationSettings EventCreationSettings { get; set; }
    public EventDeletionSettings EventDeletionSettings { get; set; }
    public MusicSettings MusicSettings { get; set; }
    public OutfitSettings OutfitSettings { get; set; }
    public SetLocationSettings SetLocationSettings { get; set; }
    public VfxSettings VfxSettings { get; set; }
    public VoiceFilterSettings VoiceFilterSettings { get; set; }
    public VolumeSettings VolumeSettings { get; set; }
    public IPostRecordEditorSetting[] Settings => this.AllSettings();
}

/// <summary>What the character editor allows.</summary>
public class CharacterEditorSettings : IEditorSettings<ICharacterEditorSetting>
{
    public ICharacterEditorSetting[] Settings => this.AllSettings();
    public List<WardrobeCategorySettings> WardrobeCategories { get; set; }
    public FilterSettings FilterSettings { get; set; }
    public SavingCharacterSettings SavingCharacterSettings { get; set; }
    public SavingOutfitSettings SavingOutfitSettings { get; set; }
    public ZoomSettings ZoomSettings { get; set; }
}
