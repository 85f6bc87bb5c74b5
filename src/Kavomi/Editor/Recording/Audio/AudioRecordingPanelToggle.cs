using Modules.LevelManaging.Editing;
using UIManaging.Common;
using UIManaging.PopupSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Off for the voice, on for music. Asks before a chosen sound is dropped.</summary>
public sealed class AudioRecordingPanelToggle : BaseContextlessPanel
{
    [Expected] private Toggle _toggle = null!;

    [Inject] private AudioRecordingStateController _stateController = null!;
    [Inject] private PopupManagerHelper _popupManagerHelper = null!;

    public event Action<bool>? ValueChanged;

    protected override void OnInitialized()
    {
        _toggle.OnValueChanged += OnToggleValueChanged;
        _stateController.TransitionStarted += OnTransitionStarted;
        _stateController.RecordingStateChanged += OnRecordingStateChanged;
    }

    protected override void BeforeCleanUp()
    {
        _stateController.RecordingStateChanged -= OnRecordingStateChanged;
        _stateController.TransitionStarted -= OnTransitionStarted;
        _toggle.OnValueChanged -= OnToggleValueChanged;
    }

    private void OnTransitionStarted(AudioRecordingState source, AudioRecordingState destination) => _toggle.Interactable = false;

    private void OnRecordingStateChanged(AudioRecordingState source, AudioRecordingState destination)
    {
        _toggle.Interactable = destination != AudioRecordingState.MusicPreviewed;
        _toggle.SetIsOnWithoutNotify(destination is AudioRecordingState.MusicActivated or AudioRecordingState.MusicSelected);
    }

    private void OnToggleValueChanged(bool isMusic)
    {
        if (isMusic || _stateController.State != AudioRecordingState.MusicSelected)
        {
            ValueChanged?.Invoke(isMusic);
            return;
        }

        // Stays on however the dialog is left, but for a yes.
        _toggle.SetIsOnWithoutNotify(true);
        _popupManagerHelper.ShowDialogPopup(
            "Are you sure?",
            "If you want to record with microphone we need to remove your selected sound",
            noText: "Cancel",
            onNo: null,
            yesText: "Yes",
            onYes: SwitchToVoice);
    }

    private void SwitchToVoice()
    {
        _toggle.SetIsOnWithoutNotify(false);
        ValueChanged?.Invoke(false);
    }
}
