using Extensions;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.LevelManagement;

// Records the target event as a take.
internal sealed partial class LevelManager
{
    private static readonly TimeSpan THUMBNAIL_PATIENCE = TimeSpan.FromSeconds(5);

    /// <summary>Ends without files when the capture has failed.</summary>
    private Task<FileInfo[]> _takeThumbnails = Task.FromResult<FileInfo[]>([]);

    public event Action? EventForRecordingSetup;
    public event Action? RecordingStarted;
    public event Action? RecordingEnded;
    public event Action? RecordingCancelled;

    public RecordingMode CurrentRecordingMode { get; private set; }

    public void ChangeRecordingMode(RecordingMode mode) => CurrentRecordingMode = mode;

    public void StartRecordingEvent()
    {
        if (TargetEvent.Id != 0) throw new InvalidOperationException("Event must be not saved yet to be able record new one");

        eventRecorder.ThrowIfRecording();
        SaveDayNightControllerValues();
        activationCueManager.SetupActivationCues(TargetEvent);
        ChooseRecordingMode();
        previewManager.PlayEvent(PlayMode.Recording, TargetEvent, PreviewCleanMode.KeepLastEvent, StartRecorders);
        _takeThumbnails = CaptureEventThumbnail();
    }

    public async Task StopRecordingEventAsync()
    {
        var take = TargetEvent;
        var output = await eventRecorder.StopRecordingAsync();
        take.SetCameraAnimation(output.CameraAnimation);
        take.Length = (int)output.Length;
        foreach (var actor in take.IsGroupFocus() ? take.CharacterController : [take.GetTargetCharacterController()!])
        {
            var faceAndVoice = actor.GetCharacterControllerFaceVoiceController()!;
            faceAndVoice.FaceAnimation = output.FaceAnimation;
            faceAndVoice.VoiceTrack = output.VoiceTrack;

            // Only the voice of the template or of the take before was muted.
            if (output.VoiceTrack is not null && faceAndVoice.VoiceSoundVolume == 0) faceAndVoice.VoiceSoundVolume = (int)FULL_VOLUME;
        }

        take.Files = [.. await WaitForThumbnails()];
        take.HasActualThumbnail = take.Files.Count > 0;
        RecordingEnded?.Invoke();
    }

    public void CancelRecordingEvent()
    {
        eventRecorder.CancelRecording();
        PlayEvent(PlayMode.PreRecording);
        RecordingCancelled?.Invoke();
    }

    private void ChooseRecordingMode() => CurrentRecordingMode = TargetEvent.HasMusic() ? RecordingMode.LipSync : RecordingMode.Story;

    private void StartRecorders()
    {
        EventForRecordingSetup?.Invoke();
        if (IsFaceRecordingEnabled) SetupFaceRecorder();
        eventRecorder.StartRecording(CurrentRecordingMode, TargetEvent.GetMusicController()?.ActivationCue ?? 0, IsFaceRecordingEnabled);
        RecordingStarted?.Invoke();
    }

    private Task<FileInfo[]> CaptureEventThumbnail()
    {
        var capture = new TaskCompletionSource<FileInfo[]>();
        var (camera, fileName) = (GetActiveCamera(), TargetEvent.Id.ToString());
        RoutineSource.Instance.ExecuteAtEndOfFrame(() =>
        {
            try
            {
                eventThumbnailsCreator.CaptureThumbnails(
                    fileName, camera, thumbnails => capture.TrySetResult(thumbnails), onFailed: () => capture.TrySetResult([]));
            }
            catch (InvalidOperationException exception)
            {
                Log.Warning(exception.Message);
                capture.SetResult([]);
            }
        });
        return capture.Task;
    }

    /// <summary>A take is worth more than its thumbnails: without them it gets the default ones.</summary>
    private async Task<FileInfo[]> WaitForThumbnails()
    {
        var capture = _takeThumbnails;
        await Task.WhenAny(capture, Task.Delay(THUMBNAIL_PATIENCE));
        return capture.IsCompleted ? await capture : [];
    }
}
