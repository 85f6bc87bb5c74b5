/*
 * Turns the user's switch into ValueChanged and keeps the toggle in step with the audio state
 * controller. It fires no trigger itself: a listener of ValueChanged does that, and the
 * controller's announcements come back to set the toggle. It is locked from the announced start of
 * a change to its end.
 */
using Modules.LevelManaging.Editing;
using UIManaging.Common;
using UIManaging.Localization;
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
        // Stays locked in MusicPreviewed, where the controller accepts neither of the two triggers
        // that a switch leads to.
        _toggle.Interactable = destination != AudioRecordingState.MusicPreviewed;
        // Set without notifying, or OnToggleValueChanged would take the update for a choice of the
        // user.
        _toggle.SetIsOnWithoutNotify(destination is AudioRecordingState.MusicActivated or AudioRecordingState.MusicSelected);
    }

    private void OnToggleValueChanged(bool isMusic)
    {
        // Only leaving a selected song for the voice needs an answer. From MusicActivated there is
        // no sound to lose, so the change goes straight through.
        if (isMusic || _stateController.State != AudioRecordingState.MusicSelected)
        {
            ValueChanged?.Invoke(isMusic);
            return;
        }

        // Stays on however the dialog is left, but for a yes.
        _toggle.SetIsOnWithoutNotify(true);
        // ValueChanged waits for the yes, so the state and the song remain untouched while the
        // dialog is open.
        _popupManagerHelper.ShowDialogPopup(
            Terms.Current.Get("ARE_YOU_SURE"),
            Terms.Current.Get("MICROPHONE_REMOVES_SOUND"),
            noText: Terms.Current.Get("POPUP_CANCEL"),
            onNo: null,
            yesText: Terms.Current.Get("ANSWER_YES"),
            onYes: SwitchToVoice);
    }

    private void SwitchToVoice()
    {
        // A notified change would enter OnToggleValueChanged with MusicSelected still current, and
        // the question would be asked again.
        _toggle.SetIsOnWithoutNotify(false);
        ValueChanged?.Invoke(false);
    }
}
