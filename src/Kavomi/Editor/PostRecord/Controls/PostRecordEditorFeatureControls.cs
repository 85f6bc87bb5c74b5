/*
 * Answers, feature by feature, what the post-record editor lets the user do. Each control pairs a
 * feature type with a test of its own settings class, and callers ask through the narrow interface
 * of the feature they need. PostRecordEditorFeaturesSetup receives the controls as one array and
 * hands them to the shared setup base. Most rules live in the lambdas given to
 * PostRecordEditorFeatureControlBase; a few controls add values read from their settings, and
 * voice and outfit also depend on services.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.EditorSettings;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>A feature of the post-record editor; its installer binds every class that implements this.</summary>
public interface IPostRecordEditorFeatureControl : IFeatureControl<PostRecordEditorFeatureType>;

public interface IBodyAnimationFeatureControl : IPostRecordEditorFeatureControl;

public interface ICameraFilterFeatureControl : IPostRecordEditorFeatureControl;

public interface ICaptionFeatureControl : IPostRecordEditorFeatureControl;

public interface ICharacterSelectionFeatureControl : IPostRecordEditorFeatureControl;

public interface IMusicSelectionFeatureControl : IPostRecordEditorFeatureControl;

public interface ISetLocationSelectionFeatureControl : IPostRecordEditorFeatureControl;

public interface IVfxFeatureControl : IPostRecordEditorFeatureControl;

public interface IVolumeFeatureControl : IPostRecordEditorFeatureControl;

public interface ICameraAnimationFeatureControl : IPostRecordEditorFeatureControl
{
    /// <summary>
    /// False as well while there are no settings, so read it together with IsFeatureEnabled.
    /// </summary>
    bool AllowToUseAllTemplates { get; }

    /// <summary>
    /// Empty rather than null when the settings are absent or name no templates.
    /// </summary>
    IReadOnlyList<long> TemplateIds { get; }
}

public interface ICreateNewEventFeatureControl : IPostRecordEditorFeatureControl
{
    /// <summary>
    /// Null when the settings are absent or name no template; callers must handle both alike.
    /// </summary>
    long? TemplateId { get; }
}

public interface IDeleteEventFeatureControl : IPostRecordEditorFeatureControl
{
    bool CanDeleteEvent(Event ev);
}

public interface IVoiceFilterFeatureControl : IPostRecordEditorFeatureControl
{
    /// <summary>
    /// Stricter than IsFeatureEnabled: the filter may be open to editing and still not be allowed
    /// to go off.
    /// </summary>
    bool IsVoiceFilterDisablingAllowed { get; }
}

/// <summary>
/// Adds no logic; it fixes the shared base to this editor's control, setting and feature types. A
/// new control reaches it by implementing IPostRecordEditorFeatureControl.
/// </summary>
public sealed class PostRecordEditorFeaturesSetup(IPostRecordEditorFeatureControl[] featureControls)
    : FeaturesSetup<IPostRecordEditorFeatureControl, IPostRecordEditorSetting, PostRecordEditorSettings, PostRecordEditorFeatureType>(
        featureControls);

/// <summary>
/// A subclass passes its feature type and a test of its settings, and inherits the rest. The test
/// runs on each read of IsFeatureEnabled, so a change of settings shows at once.
/// </summary>
public abstract class PostRecordEditorFeatureControlBase<T>(PostRecordEditorFeatureType featureType, Func<T, bool> isEnabled)
    : FeatureControlBase<T, PostRecordEditorFeatureType>, IPostRecordEditorFeatureControl where T : class, IEditorSetting
{
    public override PostRecordEditorFeatureType FeatureType => featureType;

    /// <summary>
    /// Without settings the feature is off, and the test is not called, so the lambdas need no null
    /// check of their own.
    /// </summary>
    public override bool IsFeatureEnabled => Settings is not null && isEnabled(Settings);
}

public sealed class BodyAnimationFeatureControl() : PostRecordEditorFeatureControlBase<BodyAnimationSettings>(
    PostRecordEditorFeatureType.BodyAnimationSelection, settings => settings.AllowEditing), IBodyAnimationFeatureControl;

public sealed class CameraFilterFeatureControl() : PostRecordEditorFeatureControlBase<CameraFilterSettings>(
    PostRecordEditorFeatureType.CameraFilterSelection, settings => settings.AllowEditing), ICameraFilterFeatureControl;

public sealed class CaptionFeatureControl() : PostRecordEditorFeatureControlBase<CaptionSettings>(
    PostRecordEditorFeatureType.Captions, settings => settings.AllowEditing), ICaptionFeatureControl;

public sealed class CharacterSelectionFeatureControl() : PostRecordEditorFeatureControlBase<CharacterSettings>(
    PostRecordEditorFeatureType.CharacterSelection, settings => settings.AllowEditing), ICharacterSelectionFeatureControl;

public sealed class MusicSelectionFeatureControl() : PostRecordEditorFeatureControlBase<MusicSettings>(
    PostRecordEditorFeatureType.MusicSelection, settings => settings.AllowEditing), IMusicSelectionFeatureControl;

public sealed class VfxFeatureControl() : PostRecordEditorFeatureControlBase<VfxSettings>(
    PostRecordEditorFeatureType.VfxSelection, settings => settings.AllowEditing), IVfxFeatureControl;

public sealed class VolumeFeatureControl() : PostRecordEditorFeatureControlBase<VolumeSettings>(
    PostRecordEditorFeatureType.VolumeControl, settings => settings.AllowEditing), IVolumeFeatureControl;

/// <summary>
/// One permitted way of changing the place is enough: with uploads of photos allowed and the other
/// two flags off, the feature is still on.
/// </summary>
public sealed class SetLocationSelectionFeatureControl() : PostRecordEditorFeatureControlBase<SetLocationSettings>(
    PostRecordEditorFeatureType.SetLocationSelection,
    settings => settings.AllowChangeSetLocation || settings.AllowVideoUploading || settings.AllowPhotoUploading),
    ISetLocationSelectionFeatureControl;

public sealed class CameraAnimationFeatureControl() : PostRecordEditorFeatureControlBase<CameraAnimationSettings>(
    PostRecordEditorFeatureType.CameraSelection, settings => settings.AllowEditing), ICameraAnimationFeatureControl
{
    public bool AllowToUseAllTemplates => Settings is { AllTemplatesAvailable: true };

    public IReadOnlyList<long> TemplateIds => Settings?.TemplateIds ?? [];
}

public sealed class CreateNewEventFeatureControl() : PostRecordEditorFeatureControlBase<EventCreationSettings>(
    PostRecordEditorFeatureType.CreateNewEvent, settings => settings.AllowEventCreation), ICreateNewEventFeatureControl
{
    public long? TemplateId => Settings?.TemplateId;
}

public sealed class DeleteEventFeatureControl() : PostRecordEditorFeatureControlBase<EventDeletionSettings>(
    PostRecordEditorFeatureType.EventDeletion, settings => settings.AllowDeleting), IDeleteEventFeatureControl
{
    /// <summary>
    /// The settings alone decide, so the answer is the same for each event.
    /// </summary>
    public bool CanDeleteEvent(Event ev) => IsFeatureEnabled;
}

/// <summary>In a remix, the filter that hides somebody else's voice stays on.</summary>
public sealed class VoiceFilterFeatureControl(ILevelEditor levelEditor, IAuthRavura ravura)
    : PostRecordEditorFeatureControlBase<VoiceFilterSettings>(
    PostRecordEditorFeatureType.VoiceFilterSelection, settings => settings.AllowEditing), IVoiceFilterFeatureControl
{
    /// <summary>
    /// The checks run from left to right: the level is needed only when the feature is on, and the
    /// voices of the target event are read only for a remix.
    /// </summary>
    public bool IsVoiceFilterDisablingAllowed => IsFeatureEnabled && (!levelEditor.GetRequiredLevel().IsRemix() || AreAllVoicesOwn);

    /// <summary>
    /// One track of another group makes this false, as with owners 7 and 9 for a user of group 7.
    /// An event without voice tracks gives true, since All holds for an empty sequence. The profile
    /// must be present once there is a track to compare.
    /// </summary>
    private bool AreAllVoicesOwn => levelEditor.GetRequiredTargetEvent().GetVoiceTracks(
        ).All(voice => voice.VoiceOwnerGroupId == ravura.Profile!.GroupId);
}

/// <summary>
/// Takes its rule from the shared outfit base instead of the settings lambda used above. It names
/// IPostRecordEditorFeatureControl itself, because that base is not tied to this editor and the
/// features setup takes an array of that interface.
/// </summary>
public sealed class OutfitFeatureControl(LocalUserDataHolder userData, ILevelManager levelManager)
    : OutfitFeatureControlBase<PostRecordEditorFeatureType>(userData, levelManager), IPostRecordEditorFeatureControl
{
    public override PostRecordEditorFeatureType FeatureType => PostRecordEditorFeatureType.OutfitSelection;
}
