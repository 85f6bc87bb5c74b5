/*
 * Decides whether the audio panel is active in an editor state: the base rule must agree, and
 * there must be music to name or a way to pick some. With the voice chosen, recording and preview
 * therefore hide it.
 */
using Modules.LevelManaging.Editing;
using UIManaging.Pages.MusicSelection;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Through a take or a preview the audio panel stays only to name the music.</summary>
public sealed class AudioRecordingPanelStateControl : DynamicSettingsStateControl<IMusicSelectionFeatureControl, LevelEditorState>
{
    [Inject] private AudioRecordingStateController _audioRecordingStateController = null!;

    /// <summary>
    /// MusicActivated does not count, since no song is chosen in it.
    /// </summary>
    private bool HasMusic =>
        _audioRecordingStateController.State is AudioRecordingState.MusicSelected or AudioRecordingState.MusicPreviewed;

    protected override bool ShouldBeActive(LevelEditorState nextState) =>
        base.ShouldBeActive(nextState) && (HasMusic || CanPickMusic(nextState));

    private bool CanPickMusic(LevelEditorState state) =>
        state is not (LevelEditorState.Recording or LevelEditorState.Preview)
        && GetComponentInChildren<OpenSongsMenuButton>(includeInactive: true)!.HasMusicPage;
}
