/*
 * Ties the shared state-driven controls to the states of the post-record editor. Most classes here
 * only close a generic base over PostRecordEditorState, and the button controls add the feature
 * whose settings matter to them. The visibility changer gets its states from the page model's
 * StateChanged event. Logic of its own is found in BackgroundImageControl, which reacts to a
 * state, and in the music button, which narrows the base's decision.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using UIManaging.Pages.LevelEditor;

namespace UIManaging.Pages.PostRecordEditor;

public sealed class PostRecordEditorVisibilityChanger : VisibilityChanger<PostRecordEditorState>
{
    [Inject] private PostRecordEditorPageModel _pageModel = null!;

    /// <summary>
    /// The base supplies the handler; the method below must be given an equal delegate, or the
    /// subscription would remain.
    /// </summary>
    protected override void StartListeningStateChanging(Action<PostRecordEditorState> onStateChanged) =>
        _pageModel.StateChanged += onStateChanged;

    protected override void StopListeningStateChanging(Action<PostRecordEditorState> onStateChanged) =>
        _pageModel.StateChanged -= onStateChanged;
}

public sealed class PostRecordEditorStateListenersInitializer : SceneStateListenersInitializer<PostRecordEditorState>;

public sealed class PostRecordEditorDefaultStateListener : DefaultStateListener<PostRecordEditorState>;

/// <summary>Takes the touches beside an open panel.</summary>
public sealed class BackgroundImageControl : StateListenerBase<PostRecordEditorState>
{
    [Expected] private Image _image = null!;
    /// <summary>
    /// States in which touches pass through the image to what lies behind it; in a state not listed
    /// here the image takes them.
    /// </summary>
    [Optional] private PostRecordEditorState[] _unblockUiRaycastStates = [PostRecordEditorState.Default];

    public override void OnStateChanged(PostRecordEditorState state) => _image.IsTouchTarget = !_unblockUiRaycastStates.Contains(state);

    /// <summary>
    /// Without this call the image would not follow the state, as nothing else here starts the
    /// listening.
    /// </summary>
    protected override void OnInitialize() => StartListenToStateChanging();
}

// Documents name a class without its namespace, so these differ from the recording editor's by a prefix.
public abstract class PostRecordButtonStateControl<TFeature> : DynamicSettingsStateControl<TFeature, PostRecordEditorState>
    where TFeature : class, IFeatureControl;

/// <summary>
/// Like the controls below, it differs from its siblings only in the feature interface, which
/// selects whose settings count.
/// </summary>
public sealed class PostRecordBodyAnimationButtonStateControl : PostRecordButtonStateControl<IBodyAnimationFeatureControl>;

public sealed class PostRecordCameraAnimationButtonStateControl : PostRecordButtonStateControl<ICameraAnimationFeatureControl>;

public sealed class PostRecordCameraFilterButtonStateControl : PostRecordButtonStateControl<ICameraFilterFeatureControl>;

public sealed class PostRecordOutfitButtonStateControl : PostRecordButtonStateControl<IOutfitFeatureControl>;

public sealed class PostRecordSetLocationButtonStateControl : PostRecordButtonStateControl<ISetLocationSelectionFeatureControl>;

public sealed class PostRecordVfxButtonStateControl : PostRecordButtonStateControl<IVfxFeatureControl>;

public sealed class PostRecordVoiceFilterButtonStateControl : PostRecordButtonStateControl<IVoiceFilterFeatureControl>;

public sealed class CaptionButtonStateControl : PostRecordButtonStateControl<ICaptionFeatureControl>;

public sealed class CharacterSelectionButtonStateControl : PostRecordButtonStateControl<ICharacterSelectionFeatureControl>;

public sealed class CreateNewEventButtonStateControl : PostRecordButtonStateControl<ICreateNewEventFeatureControl>;

public sealed class VolumeButtonStateControl : PostRecordButtonStateControl<IVolumeFeatureControl>;

/// <summary>Stays through a preview only when there is music to name.</summary>
public sealed class PostRecordMusicButtonStateControl : PostRecordButtonStateControl<IMusicSelectionFeatureControl>
{
    [Inject] private ILevelEditor _levelManager = null!;

    /// <summary>
    /// The base must agree first; music can only take the button away, not bring it back. In a
    /// preview one event with music is enough: of three events with a song in the second, the
    /// button stays. Outside a preview the level is not read.
    /// </summary>
    protected override bool ShouldBeActive(PostRecordEditorState nextState) =>
        base.ShouldBeActive(nextState)
            && (nextState != PostRecordEditorState.Preview || _levelManager.GetRequiredLevel().Event.Any(ev => ev.HasMusic()));
}
