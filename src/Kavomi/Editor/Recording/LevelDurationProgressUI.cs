/*
 * Shows how much of MaxDuration is used, through ring images and a label in seconds. SetProgress
 * takes a share from the caller, while ShowLevelDuration works it out from the length the level
 * manager reports. Setup hooks the level manager's events: these swap the stop and record icons
 * and the two containers, and a saved event redraws ring and indicators.
 * PlayDeleteLastEventAnimation temporarily shortens the main ring, and
 * StopDeleteLastEventAnimation must run to restore it.
 */
using Engine.Tweens;
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace UIManaging.Pages.LevelEditor;

/// <summary>The ring around the record button: how much of the level is used, and where each take ends.</summary>
public sealed class LevelDurationProgressUI : Component
{
    private const float BLINK_SECONDS = 0.8f;
    private const float BLINK_ALPHA = 0.3f;
    private const int BLINK_COUNT = 3;

    [Expected] private Image _levelDurationFillImage = null!;
    [Expected] private Image _lastEventFillImage = null!;
    [Expected] private Image _paleEventsFillImage = null!;
    [Expected] private SceneObject _stopIcon = null!;
    [Expected] private SceneObject _recIcon = null!;
    [Expected] private Label _durationText = null!;
    [Expected] private SceneObject _uploadGalleryVideoUiParent = null!;
    [Expected] private SceneObject _uiWithEventContainer = null!;
    [Expected] private EventIndicatorSpawner _eventIndicatorSpawner = null!;

    [Inject] private ILevelManager _levelManager = null!;
    [Inject] private INonLevelVideoUploadFeatureControl _levelVideoUploadFeature = null!;

    private Motion? _fadeLastEventFillImage;

    public float LevelDurationFillAmount => _levelDurationFillImage.FillAmount;

    private float MaxDuration => _levelManager.MaxLevelDurationSec;

    /// <summary>
    /// Call it once before each UnsubscribeEvents: a second call would attach the handlers again
    /// and run them twice per event.
    /// </summary>
    public void Setup()
    {
        _levelManager.RecordingStarted += OnStartRecording;
        _levelManager.RecordingEnded += OnRecordingEnded;
        _levelManager.RecordingCancelled += OnRecordingCancelled;
        _levelManager.EventStarted += OnEventStarted;
        _levelManager.EventSaved += OnEventSaved;
    }

    public void UnsubscribeEvents()
    {
        _levelManager.EventSaved -= OnEventSaved;
        _levelManager.EventStarted -= OnEventStarted;
        _levelManager.RecordingCancelled -= OnRecordingCancelled;
        _levelManager.RecordingEnded -= OnRecordingEnded;
        _levelManager.RecordingStarted -= OnStartRecording;
    }

    /// <summary>
    /// Expects a share of the level, not seconds. The label is computed from the fill read back
    /// from the image, so both agree: with a maximum of 60 seconds, 0.25 gives 15 seconds.
    /// </summary>
    public void SetProgress(float fillAmount)
    {
        _levelDurationFillImage.FillAmount = fillAmount;
        _durationText.Text = $"{MaxDuration * _levelDurationFillImage.FillAmount:F1}s";
    }

    public void ShowLevelDuration() => SetProgress(_levelManager.LevelDurationSeconds / MaxDuration);

    /// <summary>
    /// Clears the old indicators first, so repeated calls do not pile them up. The running sum puts
    /// each one at the end of its take: takes of 3 and 5 seconds with a maximum of 60 land at 0.05
    /// and about 0.13.
    /// </summary>
    public void SetupEventIndicators()
    {
        _eventIndicatorSpawner.DisposeActiveIndicators();
        var end = 0f;
        foreach (var ev in _levelManager.GetRequiredLevel().Event)
        {
            end += ev.Length.ToSeconds();
            _eventIndicatorSpawner.PlaceIndicator(end / MaxDuration, ev.LevelSequence);
        }
    }

    public void RemoveEventIndicator(int eventSequence) => _eventIndicatorSpawner.RemoveIndicator(eventSequence);

    public void PaleAllEvents() => _paleEventsFillImage.FillAmount = _levelManager.LevelDurationSec / MaxDuration;

    public void UnPaleAllEvents() => _paleEventsFillImage.FillAmount = 0;

    /// <summary>Lets the stretch of the last take blink.</summary>
    public void PlayDeleteLastEventAnimation()
    {
        // Ends a blink that is still running and restores the full ring. Without this the fill
        // copied below would be the already shortened one.
        StopDeleteLastEventAnimation();
        if (_levelManager.GetLastEvent() is not { } lastEvent) return;

        var before = _levelManager.GetRequiredLevel().GetEventsDurationSecBeforeEvent(lastEvent.LevelSequence, include: false);
        // The last-event image takes over the whole fill and the main ring shrinks to what came
        // before. With takes of 3 and 5 seconds out of 60, the images reach about 0.13 and 0.05,
        // so only the last take's stretch blinks outside the main ring.
        _lastEventFillImage.SetActive(true);
        _lastEventFillImage.FillAmount = LevelDurationFillAmount;
        _levelDurationFillImage.FillAmount = before / MaxDuration;
        _fadeLastEventFillImage = new Sequence()
            .AppendCallback(() => FadeLastEvent(1)).AppendInterval(BLINK_SECONDS)
            .AppendCallback(() => FadeLastEvent(BLINK_ALPHA)).AppendInterval(BLINK_SECONDS)
            .Repeat(BLINK_COUNT).For(this).OnComplete(StopDeleteLastEventAnimation).Play();
    }

    public void StopDeleteLastEventAnimation()
    {
        // Without a running blink nothing is touched, so a stray call cannot overwrite live
        // progress with the stored length.
        if (_fadeLastEventFillImage is null) return;

        _fadeLastEventFillImage.Kill();
        _fadeLastEventFillImage = null;
        // Back to full alpha before hiding, because the blink ends on its faint phase.
        FadeLastEvent(1);
        _lastEventFillImage.SetActive(false);
        ShowLevelDuration();
    }

    public bool ShouldShowUploadGalleryVideoUI() => _levelManager.IsLevelEmpty && _levelVideoUploadFeature.IsFeatureEnabled;

    protected override void OnDestroyed() => UnsubscribeEvents();

    /// <summary>The ring is the edge of a circle without a colour of its own.</summary>
    private void FadeLastEvent(float alpha) => _lastEventFillImage.BorderColor = _lastEventFillImage.BorderColor with { A = alpha };

    private void OnStartRecording()
    {
        ShowStopIcon(true);
        _uiWithEventContainer.SetActive(true);
        _uploadGalleryVideoUiParent.SetActive(false);
    }

    private void OnRecordingEnded() => ShowStopIcon(false);

    private void OnRecordingCancelled()
    {
        // Starting a take showed the event container even for an empty level, so a cancelled take
        // has to put the containers right again.
        ShowStopIcon(false);
        RefreshContainers();
    }

    private void OnEventStarted()
    {
        // During a recording the containers stay as OnStartRecording set them; a refresh would
        // hide the event container again if the level still counts as empty.
        if (_levelManager.CurrentPlayMode is not (PlayMode.Preview or PlayMode.Recording)) RefreshContainers();
    }

    /// <summary>The ring was fed with frame times; now the length that was really stored is known.</summary>
    private void OnEventSaved()
    {
        ShowLevelDuration();
        SetupEventIndicators();
    }

    private void ShowStopIcon(bool isShown)
    {
        _stopIcon.SetActive(isShown);
        _recIcon.SetActive(!isShown);
    }

    private void RefreshContainers()
    {
        // The two containers are never shown together, but both are hidden when the level is empty
        // and the upload feature is off.
        _uiWithEventContainer.SetActive(!_levelManager.IsLevelEmpty);
        _uploadGalleryVideoUiParent.SetActive(ShouldShowUploadGalleryVideoUI());
    }
}
