/*
 * Turns presses into calls to the recording service. OnPointerDown starts a grace period; if it
 * runs out the take starts and the release ends it, while an earlier release starts the take and
 * leaves it running. Both ways, and Toggle, meet in TryStartRecording, which checks the limits and
 * may first ask for the microphone. The service's events drive the breathing circle and a short
 * lock after each take, and the voice recorder's event leads to messages about missing sound.
 */
using System.Collections;
using System.Numerics;
using Engine.Tweens;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.LevelManaging.Editing;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The record button: holding it records until it is let go, a tap starts a take and the next tap ends it.</summary>
public sealed class StopRecordingButton : Component, IPointerDownHandler, IPointerUpHandler
{
    private const float GRACE_PERIOD_TIME = 0.2f;
    private const float BREATHING_INTERVAL = 1.5f;
    private const float INTERVAL_BETWEEN_RECS_MIN = 0.5f;

    [Expected] private RectTransform _recordCircleRect = null!;
    [Optional] private Vector3 _growScale = new(1.18f, 1.18f, 1f);

    [Inject] private EventRecordingService _eventRecordingService = null!;
    [Inject] private AudioRecordingStateController _audioRecordingStateController = null!;
    [Inject] private MicrophonePermissionHelper _microphonePermissionHelper = null!;
    [Inject] private IVoiceRecorder _voiceRecorder = null!;
    [Inject] private SnackBarHelper _snackBarHelper = null!;
    [Inject] private LevelEditorCameraSettingsLocalization _localization = null!;

    private Motion? _breathSequence;
    private Routine? _gracePeriod;
    /// <summary>
    /// The pointer that holds the button, or null when none does; other pointers are ignored
    /// meanwhile.
    /// </summary>
    private long? _currentPointerId;
    /// <summary>
    /// True from a press made outside a recording until that press has tried to start one.
    /// </summary>
    private bool _mayStartOnRelease;
    private bool _hasToldOfSilence;
    private bool _hasToldOfMuting;
    private double _lockedUntil;

    private bool IsRecordingLocked => Time.UnscaledNow < _lockedUntil;

    /// <summary>What a short tap does, for the keyboard.</summary>
    public void Toggle()
    {
        if (!IsActiveAndEnabled || IsRecordingLocked) return;

        // Stopping is checked first, so a running take can be ended even when no further recording
        // is allowed.
        if (_eventRecordingService.IsRecording) _eventRecordingService.StopRecording();
        else if (_eventRecordingService.IsRecordingAllowed) TryStartRecording();
        else DisplayTimeLimitReachedMessage();
    }

    public void OnPointerDown(PointerData pointer)
    {
        if (IsRecordingLocked || _currentPointerId is not null) return;

        _currentPointerId = pointer.Id;
        // A press during a take may only end it. This keeps the grace period from starting
        // anything when the second tap lasts longer than 0.2 seconds.
        _mayStartOnRelease = !_eventRecordingService.IsRecording;
        if (_eventRecordingService.IsRecordingAllowed) _gracePeriod = StartRoutine(HoldGracePeriod());
        else DisplayTimeLimitReachedMessage();
    }

    public void OnPointerUp(PointerData pointer)
    {
        if (pointer.Id != _currentPointerId) return;

        _currentPointerId = null;
        // A release after 0.1 seconds stops the pending start, so the tap below starts the take
        // once. After 0.5 seconds the take is normally running already and is ended instead.
        StopRoutine(_gracePeriod);
        if (_eventRecordingService.IsRecording) _eventRecordingService.StopRecording();
        else if (_mayStartOnRelease && pointer.IsClickAllowed) TryStartRecording();
    }

    protected override void OnEnabled()
    {
        _eventRecordingService.RecordingStarted += PlayBreathingTween;
        _eventRecordingService.RecordingEnded += OnRecordingEnded;
        _eventRecordingService.RecordingCancelled += OnRecordingEnded;
        _voiceRecorder.VoiceMissing += TellOfMissingVoice;
    }

    protected override void OnDisabled()
    {
        _voiceRecorder.VoiceMissing -= TellOfMissingVoice;
        _eventRecordingService.RecordingCancelled -= OnRecordingEnded;
        _eventRecordingService.RecordingEnded -= OnRecordingEnded;
        _eventRecordingService.RecordingStarted -= PlayBreathingTween;
        // The release may never arrive while disabled; an id left behind would make OnPointerDown
        // refuse every other pointer.
        _currentPointerId = null;
        StopBreathingTween();
    }

    /// <summary>Nobody expects a minimised program to go on listening and watching.</summary>
    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused && _eventRecordingService.IsRecording && !World.Current.IsClosing) _eventRecordingService.StopRecording();
    }

    private IEnumerator HoldGracePeriod()
    {
        yield return Wait.Seconds(GRACE_PERIOD_TIME);

        if (_mayStartOnRelease) TryStartRecording();
    }

    private void TryStartRecording()
    {
        // One press asks once: letting go after the take has ended by itself must not start another.
        _mayStartOnRelease = false;
        // Checked again here, since the state may have changed during the grace period and the
        // release does not look at the lock.
        if (!_eventRecordingService.IsRecordingAllowed || _eventRecordingService.IsSavingLastRecording || IsRecordingLocked) return;

        // Without a microphone there is no permission to be had, and waiting for one would lock the user out.
        var needsPermission = _audioRecordingStateController.State == AudioRecordingState.Voice
            && _microphonePermissionHelper is { HasMicrophone: true, IsPermissionGranted: false };
        if (needsPermission) StartWithPermission();
        else _eventRecordingService.StartRecording();
    }

    private void StartWithPermission()
    {
        // After a tap this is null, as OnPointerUp clears the id first, so the take starts if no
        // new press is under way. While holding it is the pointer's id, and letting go before the
        // answer makes the comparison fail.
        var pointerId = _currentPointerId;
        _microphonePermissionHelper.RequestPermission(result =>
        {
            // Whoever has let go meanwhile has ended what he began.
            if (!result.IsGranted || !IsActiveAndEnabled || _currentPointerId != pointerId) return;

            _hasToldOfSilence = false;
            _eventRecordingService.StartRecording();
        });
    }

    /// <summary>Who has no microphone, or a muted one, knows after the first time.</summary>
    private void TellOfMissingVoice(bool hadMicrophone)
    {
        _microphonePermissionHelper.UpdatePermissionStatus();
        if (hadMicrophone) TellOfBadVoice();
        else if (!_hasToldOfSilence)
            _snackBarHelper.ShowInformationSnackBar(_localization.NoMicrophoneSnackbarMessage, SnackBarHelper.BRIEF_TIME);
        // A take with a microphone resets this, so losing the device later is reported again.
        _hasToldOfSilence = !hadMicrophone;
    }

    private void TellOfBadVoice()
    {
        var isMuted = _voiceRecorder.IsSilent;
        // A muted microphone is mentioned once in the life of this button, a voice missing for
        // another reason each time.
        if (!isMuted || !_hasToldOfMuting) _snackBarHelper.ShowInformationSnackBar(_localization.VoiceMissingSnackbarMessage);
        _hasToldOfMuting |= isMuted;
    }

    private void DisplayTimeLimitReachedMessage() =>
        _snackBarHelper.ShowInformationSnackBar(_localization.TimeLimitReachedSnackbarMessage, SnackBarHelper.BRIEF_TIME);

    private void PlayBreathingTween()
    {
        // Ends the previous tween first, so that two do not pull at the same scale.
        StopBreathingTween();
        _breathSequence = new Sequence()
            .Append(_recordCircleRect.ScaleTo(_growScale, BREATHING_INTERVAL).With(Ease.InOutSine))
            .Append(_recordCircleRect.ScaleTo(Vector3.One, BREATHING_INTERVAL).With(Ease.InOutSine))
            .Repeat().For(this).Play();
    }

    private void StopBreathingTween()
    {
        _breathSequence?.Kill();
        _recordCircleRect.LocalScale = Vector3.One;
    }

    private void OnRecordingEnded()
    {
        StopBreathingTween();
        // A take ending at 10.0 blocks presses and starts until 10.5. Unscaled time keeps the
        // pause independent of the game's time scale.
        _lockedUntil = Time.UnscaledNow + INTERVAL_BETWEEN_RECS_MIN;
    }
}
