/*
 * Implements the level editor's feature controls, each a thin reading of one settings record. The
 * setup finds a control by its settings type and calls Setup; from then on the properties answer
 * from that record. Every check is a pattern match on Settings, which fails on null, so a feature
 * without a record is off. Nothing is cached, so a new record takes effect at the next question.
 */
using Models;
using Ravura.Models.ClientServer.EditorSettings;

namespace UIManaging.Pages.LevelEditor;

/// <summary>
/// Ties a settings type to a feature type. Both serve as lookup keys, so a new control needs a pair
/// that no other control uses.
/// </summary>
public abstract class LevelEditorFeatureControlBase<T>(LevelEditorFeatureType featureType)
    : FeatureControlBase<T, LevelEditorFeatureType>, ILevelEditorFeatureControl where T : class, IEditorSetting
{
    public override LevelEditorFeatureType FeatureType => featureType;
}

public sealed class DeleteEventFeatureControl(LevelEditorPageModel pageModel)
    : LevelEditorFeatureControlBase<EventDeletionSettings>(LevelEditorFeatureType.EventDeletion), IDeleteEventFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowDeleting: true };

    /// <summary>
    /// Two conditions: deletion is on, and, where the page only lets new events go, the event was
    /// not in the level at opening.
    /// </summary>
    public bool CanDeleteEvent(Event ev) => IsFeatureEnabled && (!pageModel.OpeningPageArgs.NewEventsDeletionOnly || IsNew(ev));

    /// <summary>
    /// Opened with events 5 and 6, event 7 is new and 6 is not. Without an opened level, or with an
    /// empty one, every event is new.
    /// </summary>
    private bool IsNew(Event ev) => pageModel.OpeningPageArgs.LevelData?.Event.All(opened => opened.Id != ev.Id) ?? true;
}

public sealed class PreviewLastEventFeatureControl()
    : LevelEditorFeatureControlBase<PreviewLastEventSettings>(LevelEditorFeatureType.LastEventPreview), IPreviewLastEventFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowPreview: true };

    /// <summary>
    /// The event plays no part in the answer; the feature's switch decides for all of them.
    /// </summary>
    public bool CanPreviewEvent(Event ev) => IsFeatureEnabled;
}

public sealed class CharacterSelectionFeatureControl()
    : LevelEditorFeatureControlBase<CharacterSettings>(LevelEditorFeatureType.CharacterSelection), ICharacterSelectionFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };
}

public sealed class SetLocationSelectionFeatureControl()
    : LevelEditorFeatureControlBase<SetLocationSettings>(LevelEditorFeatureType.SetLocationSelection), ISetLocationSelectionFeatureControl
{
    /// <summary>
    /// On only when location, time of day and video are all allowed; the photo permission is not
    /// counted. With video refused the feature is off, though AllowPhoto may still be true.
    /// </summary>
    public override bool IsFeatureEnabled =>
        Settings is { AllowChangeSetLocation: true, AllowChangeDayTime: true, AllowVideoUploading: true };

    public bool AllowPhoto => Settings is { AllowPhotoUploading: true };

    public bool AllowVideo => Settings is { AllowVideoUploading: true };
}

public sealed class VoiceFilterFeatureControl()
    : LevelEditorFeatureControlBase<VoiceFilterSettings>(LevelEditorFeatureType.VoiceFilterSelection), IVoiceFilterFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };

    /// <summary>
    /// Independent of AllowEditing, so a caller that needs both has to ask both.
    /// </summary>
    public bool AllowDisablingVoiceFilter => Settings is { AllowDisablingVoiceFilter: true };
}

public sealed class TemplateFeatureControl()
    : LevelEditorFeatureControlBase<TemplateSettings>(LevelEditorFeatureType.TemplateSelection), ITemplateFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };
}

public sealed class MusicSelectionFeatureControl()
    : LevelEditorFeatureControlBase<MusicSettings>(LevelEditorFeatureType.MusicSelection), IMusicSelectionFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };

    /// <summary>
    /// The nested pattern also answers false when UserSoundSettings is null.
    /// </summary>
    public bool AllowUserSoundSelection => Settings is { UserSoundSettings.AllowUserSounds: true };
}

public sealed class VfxFeatureControl()
    : LevelEditorFeatureControlBase<VfxSettings>(LevelEditorFeatureType.VfxSelection), IVfxFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };
}

public sealed class BodyAnimationFeatureControl()
    : LevelEditorFeatureControlBase<BodyAnimationSettings>(LevelEditorFeatureType.BodyAnimationSelection), IBodyAnimationFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };
}

public sealed class NonLevelVideoUploadFeatureControl()
    : LevelEditorFeatureControlBase<NonLevelVideoUploadSettings>(LevelEditorFeatureType.NonLevelVideoUploading),
        INonLevelVideoUploadFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowUploading: true };
}

public sealed class CameraFilterFeatureControl()
    : LevelEditorFeatureControlBase<CameraFilterSettings>(LevelEditorFeatureType.CameraFilterSelection), ICameraFilterFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };
}

public sealed class CameraAnimationFeatureControl()
    : LevelEditorFeatureControlBase<CameraAnimationSettings>(LevelEditorFeatureType.CameraAnimationSelection),
        ICameraAnimationFeatureControl
{
    public override bool IsFeatureEnabled => Settings is { AllowEditing: true };

    public bool AllowToUseAllTemplates => Settings is { AllTemplatesAvailable: true };

    /// <summary>
    /// Never null as long as the record carries a list; before a record arrives it is empty.
    /// </summary>
    public IReadOnlyList<long> TemplateIds => Settings?.TemplateIds ?? [];
}
