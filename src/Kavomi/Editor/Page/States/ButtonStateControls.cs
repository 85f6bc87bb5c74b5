/*
 * Binds the editor's buttons to their feature controls, so that each shows only in its listed
 * states and with its feature on. Most need nothing beyond the base class; the music and voice
 * filter buttons add a condition on the level by overriding ShouldBeActive.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

public sealed class BodyAnimationButtonStateControl : DynamicSettingsStateControl<IBodyAnimationFeatureControl, LevelEditorState>;

public sealed class CameraAnimationButtonStateControl : DynamicSettingsStateControl<ICameraAnimationFeatureControl, LevelEditorState>;

public sealed class CameraFilterButtonStateControl : DynamicSettingsStateControl<ICameraFilterFeatureControl, LevelEditorState>;

public sealed class OutfitButtonStateControl : DynamicSettingsStateControl<IOutfitFeatureControl, LevelEditorState>;

public sealed class SetLocationButtonStateControl : DynamicSettingsStateControl<ISetLocationSelectionFeatureControl, LevelEditorState>;

public sealed class TemplateButtonStateControl : DynamicSettingsStateControl<ITemplateFeatureControl, LevelEditorState>;

public sealed class VfxButtonStateControl : DynamicSettingsStateControl<IVfxFeatureControl, LevelEditorState>;

/// <summary>Stays through a preview only when there is music to name.</summary>
public sealed class MusicButtonStateControl : DynamicSettingsStateControl<IMusicSelectionFeatureControl, LevelEditorState>
{
    [Inject] private ILevelEditor _levelManager = null!;

    /// <summary>
    /// The level is searched only for Preview, and only if the base class agrees. One event with
    /// music is enough: a level of three events with a song in the second keeps the button.
    /// </summary>
    protected override bool ShouldBeActive(LevelEditorState nextState) =>
        base.ShouldBeActive(nextState) && (nextState != LevelEditorState.Preview || LevelHasMusic());

    private bool LevelHasMusic() => _levelManager.GetRequiredLevel().Event.Any(ev => ev.HasMusic());
}

/// <summary>A take with music has no voice to filter.</summary>
public sealed class VoiceFilterButtonStateControl : DynamicSettingsStateControl<IVoiceFilterFeatureControl, LevelEditorState>
{
    [Inject] private ILevelEditor _levelManager = null!;

    /// <summary>
    /// The song is looked at when a state arrives, so choosing one within a state shows here only
    /// at the next state change.
    /// </summary>
    protected override bool ShouldBeActive(LevelEditorState nextState) => base.ShouldBeActive(nextState) && !_levelManager.IsSongSelected;
}
