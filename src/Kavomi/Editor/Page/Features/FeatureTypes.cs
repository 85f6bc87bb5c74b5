/*
 * Names the features that settings can switch, separately for each editor. The numbers belong to
 * their own enum: CharacterSelection is 30 in the first and 20 in the second, so never cast one to
 * the other.
 */
namespace UIManaging.Pages.LevelEditor;

public enum LevelEditorFeatureType
{
    EventDeletion = 10,
    LastEventPreview = 20,
    CharacterSelection = 30,
    SetLocationSelection = 40,
    VoiceFilterSelection = 50,
    TemplateSelection = 60,
    MusicSelection = 70,
    VfxSelection = 80,
    BodyAnimationSelection = 90,
    NonLevelVideoUploading = 100,
    OutfitSelection = 110,
    CameraFilterSelection = 120,
    CameraAnimationSelection = 130,
}

public enum PostRecordEditorFeatureType
{
    EventDeletion = 10,
    CharacterSelection = 20,
    SetLocationSelection = 30,
    VoiceFilterSelection = 40,
    MusicSelection = 50,
    CameraSelection = 60,
    OutfitSelection = 70,
    VfxSelection = 80,
    CameraFilterSelection = 90,
    BodyAnimationSelection = 100,
    Captions = 110,
    VolumeControl = 120,
    CreateNewEvent = 130,
}
