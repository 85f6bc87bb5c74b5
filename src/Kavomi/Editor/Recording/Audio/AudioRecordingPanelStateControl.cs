using Modules.LevelManaging.Editing;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Through a take or a preview the audio panel stays only to name the music.</summary>
public sealed class AudioRecordingPanelStateControl : DynamicSettingsStateControl<IMusicSelectionFeatureControl, LevelEditorState>
{
    [Inject] private AudioRecordingStateController _audioRecordingStateController = null!;

    private bool HasMusic =>
        _audioRecordingStateController.State is AudioRecordingState.MusicSelected or AudioRecordingState.MusicPreviewed;

    protected override bool ShouldBeActive(LevelEditorState nextState) =>
        base.ShouldBeActive(nextState) && (HasMusic || nextState is not (LevelEditorState.Recording or LevelEditorState.Preview));
}
