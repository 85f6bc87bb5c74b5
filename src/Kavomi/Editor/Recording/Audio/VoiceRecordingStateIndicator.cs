/*
 * Reads the target event, the audio state and the microphone permission anew in every update and
 * sets the icon from them, so there are no subscriptions to undo.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.LevelEditor;

/// <summary>A small microphone that tells that a single character is speaking with the user's voice.</summary>
public sealed class VoiceRecordingStateIndicator : Component
{
    [Expected] private Graphic _microphoneIcon = null!;
    [Optional] private Color _enabledColor = Color.WHITE;
    [Optional] private Color _disabledColor = new(0.5f, 0.5f, 0.5f);

    [Inject] private ILevelEditor _levelManager = null!;
    [Inject] private MicrophonePermissionHelper _microphonePermissionHelper = null!;
    [Inject] private AudioRecordingStateController _audioRecordingStateController = null!;

    protected override void OnUpdate()
    {
        // The negated pattern also holds when there is no target event. A count of 0 or 1 gives
        // true, a count of 2 gives false and hides the icon.
        var isAlone = _levelManager.TargetEvent is not { CharacterController.Count: > 1 };
        _microphoneIcon.SetActive(isAlone && _audioRecordingStateController.State == AudioRecordingState.Voice);
        _microphoneIcon.Color = _microphonePermissionHelper.IsPermissionGranted ? _enabledColor : _disabledColor;
    }
}
