/*
 * Runs one take of the target event. Start checks the event and has it played in recording mode,
 * with StartRecorders as the callback that turns the recorders on, while a routine captures
 * thumbnails into a task. StopAsync writes the recorded camera, face, voice and length into the
 * event, then waits for that task before it reports the end. Cancel stops the routine, drops the
 * recording and returns to the pre-recording play. Start comes first, since the routine and the
 * task that it leaves in the fields are what the other two pick up.
 */
using System.Collections;
using Extensions;
using Modules.CameraCapturing;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using Modules.LevelManaging.Editing.Players.EventPlaying;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Plays the target event for recording, and writes into it what was recorded.</summary>
internal sealed class TakeRecorder(
    TargetEventScene scene, EventRecorder eventRecorder, FaceMirror faceMirror, LevelPlayer player, IPreviewManager previewManager,
    ActivationCueManager activationCueManager, EventThumbnailsCreatorManager eventThumbnailsCreator)
{
    private const int FULL_VOLUME = 100;

    /// <summary>
    /// Counted from the moment StopAsync begins to wait, not from the start of the capture.
    /// </summary>
    private static readonly TimeSpan THUMBNAIL_PATIENCE = TimeSpan.FromSeconds(5);

    /// <summary>Ends without files when the capture has failed.</summary>
    private Task<FileInfo[]> _thumbnails = Task.FromResult<FileInfo[]>([]);

    /// <summary>
    /// Kept so that both ways of ending a take can stop a capture that still waits for a video to
    /// finish seeking.
    /// </summary>
    private Routine? _capturing;

    /// <summary>The event has loaded for recording; the recorders start next.</summary>
    public event Action? EventForRecordingSetup;
    public event Action? RecordingStarted;
    public event Action? RecordingEnded;
    public event Action? RecordingCancelled;

    public RecordingMode Mode { get; set; }

    public void ChooseMode() => Mode = scene.Event.HasMusic() ? RecordingMode.LipSync : RecordingMode.Story;

    /// <summary>
    /// Both checks come before the first change, so a refused start leaves the event as it was. The
    /// mode is chosen before playing begins, because StartRecorders reads it.
    /// </summary>
    public void Start()
    {
        var take = scene.Event;
        if (take.Id != 0) throw new InvalidOperationException("Event must be not saved yet to be able record new one");

        eventRecorder.ThrowIfRecording();
        scene.StoreTimeOfDay();
        activationCueManager.SetupActivationCues(take);
        ChooseMode();
        previewManager.PlayEvent(PlayMode.Recording, take, PreviewCleanMode.KeepLastEvent, StartRecorders);
        _thumbnails = CaptureThumbnails();
    }

    public async Task StopAsync()
    {
        var take = scene.Event;
        var output = await eventRecorder.StopRecordingAsync();
        take.SetCameraAnimation(output.CameraAnimation);
        take.Length = (int)output.Length;
        // With group focus every character gets the same face animation and voice track; otherwise
        // only the target character does, and it must exist.
        foreach (var actor in take.IsGroupFocus() ? take.CharacterController : [take.GetTargetCharacterController()!])
        {
            var faceAndVoice = actor.GetCharacterControllerFaceVoiceController()!;
            faceAndVoice.FaceAnimation = output.FaceAnimation;
            faceAndVoice.VoiceTrack = output.VoiceTrack;

            // Only the voice of the template or of the take before was muted.
            if (output.VoiceTrack is not null && faceAndVoice.VoiceSoundVolume == 0) faceAndVoice.VoiceSoundVolume = FULL_VOLUME;
        }

        // Files and flag are set before the event is raised, so listeners find the take complete.
        // An empty result clears the flag.
        take.Files = [.. await WaitForThumbnails()];
        take.HasActualThumbnail = take.Files.Count > 0;
        RecordingEnded?.Invoke();
    }

    public void Cancel()
    {
        RoutineSource.Instance.SafeStopRoutine(_capturing);
        eventRecorder.CancelRecording();
        player.PlayEvent(PlayMode.PreRecording);
        RecordingCancelled?.Invoke();
    }

    private void StartRecorders()
    {
        EventForRecordingSetup?.Invoke();
        if (faceMirror.IsRecordingEnabled) faceMirror.SetupRecorder();
        // An event without music is recorded with cue 0.
        eventRecorder.StartRecording(Mode, scene.Event.GetMusicController()?.ActivationCue ?? 0, faceMirror.IsRecordingEnabled);
        RecordingStarted?.Invoke();
    }

    private Task<FileInfo[]> CaptureThumbnails()
    {
        var capture = new TaskCompletionSource<FileInfo[]>();
        // Start lets only events with id 0 through, so the file name here is "0".
        _capturing = RoutineSource.Instance.StartRoutine(CaptureWithFilm(capture, scene.SetLocation, scene.Event.Id.ToString()));
        return capture.Task;
    }

    /// <summary>Until the film on the wall has its picture, it shows what was there before.</summary>
    private IEnumerator CaptureWithFilm(TaskCompletionSource<FileInfo[]> capture, ISetLocationAsset? place, string fileName)
    {
        // Waits for the end of at least one frame, then for as long as the video seeks. Without a
        // place it goes on after that one frame.
        do yield return Wait.EndOfFrame;
        while (place is { IsVideoSeeking: true });

        try
        {
            eventThumbnailsCreator.CaptureThumbnails(
                fileName, place?.Camera, thumbnails => capture.TrySetResult(thumbnails), onFailed: () => capture.TrySetResult([]));
        }
        catch (InvalidOperationException exception)
        {
            Log.Warning(exception.Message);
            capture.SetResult([]);
        }
    }

    /// <summary>A take is worth more than its thumbnails: without them it gets the default ones.</summary>
    private async Task<FileInfo[]> WaitForThumbnails()
    {
        var capture = _thumbnails;
        // Whichever ends first decides: a capture done after 4 seconds gives its files, one that
        // would need 6 gives an empty array. The routine is stopped in both cases.
        await Task.WhenAny(capture, Task.Delay(THUMBNAIL_PATIENCE));
        RoutineSource.Instance.SafeStopRoutine(_capturing);
        return capture.IsCompleted ? await capture : [];
    }
}
