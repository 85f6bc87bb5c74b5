/*
 * Declares what the level editor's code may ask of each feature beyond whether it is on. Most
 * interfaces here add nothing and serve as a distinct type to ask for; the others add finer
 * permissions.
 */
using Models;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A feature of the level editor; its installer binds every class that implements this.</summary>
public interface ILevelEditorFeatureControl : IFeatureControl<LevelEditorFeatureType>;

public interface IBodyAnimationFeatureControl : ILevelEditorFeatureControl;

public interface ICameraAnimationFeatureControl : ILevelEditorFeatureControl
{
    bool AllowToUseAllTemplates { get; }

    /// <summary>
    /// Empty when no settings have arrived, so read it together with AllowToUseAllTemplates.
    /// </summary>
    IReadOnlyList<long> TemplateIds { get; }
}

public interface ICameraFilterFeatureControl : ILevelEditorFeatureControl;

public interface ICharacterSelectionFeatureControl : ILevelEditorFeatureControl;

public interface IDeleteEventFeatureControl : ILevelEditorFeatureControl
{
    /// <summary>
    /// Asked per event, since a feature that is on may still refuse a particular one.
    /// </summary>
    bool CanDeleteEvent(Event ev);
}

public interface IMusicSelectionFeatureControl : ILevelEditorFeatureControl
{
    bool AllowUserSoundSelection { get; }
}

public interface INonLevelVideoUploadFeatureControl : ILevelEditorFeatureControl;

public interface IPreviewLastEventFeatureControl : ILevelEditorFeatureControl
{
    bool CanPreviewEvent(Event ev);
}

public interface ISetLocationSelectionFeatureControl : ILevelEditorFeatureControl
{
    bool AllowPhoto { get; }

    bool AllowVideo { get; }
}

public interface ITemplateFeatureControl : ILevelEditorFeatureControl;

/// <summary>
/// Extends the general interface directly; the class that implements it gets
/// ILevelEditorFeatureControl from its base.
/// </summary>
public interface IVfxFeatureControl : IFeatureControl<LevelEditorFeatureType>;

public interface IVoiceFilterFeatureControl : ILevelEditorFeatureControl
{
    bool AllowDisablingVoiceFilter { get; }
}
