/*
 * Records one take: StartRecording starts the clock and then the recorders, and StopRecordingAsync
 * ends them and gathers their files and the take's length. Face and camera get the same stopwatch,
 * so their recordings share one time. Face and voice are optional and come back as null when they
 * weren't recorded, while a camera animation is always part of the output. A take ends either with
 * StopRecordingAsync or with CancelRecording, which the former also calls when something fails.
 */
using Common;
using Modules.CameraSystem.CameraSystemCore;
using Modules.FaceAndVoice.Face.Recording;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>What one take has recorded; its length is in milliseconds.</summary>
public readonly record struct EventRecorderOutput(
    FaceAnimationFullInfo? FaceAnimation, VoiceTrackFullInfo? VoiceTrack, CameraAnimationFullInfo CameraAnimation, long Length);

/// <summary>Runs the clock and the recorders of camera, face and voice for one take.</summary>
public sealed class EventRecorder(
    IStopWatch stopWatch, ICameraSystem cameraSystem, IFaceAnimRecorder faceAnimRecorder, IVoiceRecorder voiceRecorder,
    IPreviewManager previewManager, AudioSourceManager audioSourceManager, IAudioRecordingStateHolder audioRecordingStateHolder,
    IAuthRavura ravura)
{
    /// <summary>
    /// Kept from the start of the take until StopFaceRecording writes it into the face animation as
    /// MusicStartCue.
    /// </summary>
    private int _soundActivationCue;

    public bool IsRecording { get; private set; }

    public void ThrowIfRecording()
    {
        if (IsRecording) throw new InvalidOperationException("Event recording have been running already");
    }

    public void StartRecording(RecordingMode mode, int soundActivationCue, bool recordFaceAnimation)
    {
        ThrowIfRecording();
        _soundActivationCue = soundActivationCue;
        // Start doesn't clear the elapsed time, so without this the take would go on counting from
        // the former one.
        stopWatch.Reset();
        stopWatch.Start();
        IsRecording = true;

        if (recordFaceAnimation) faceAnimRecorder.StartRecording(stopWatch, GetAudioSourceForRecording(mode));
        if (mode == RecordingMode.Story && audioRecordingStateHolder.State == AudioRecordingState.Voice) voiceRecorder.StartRecording();
        cameraSystem.StartRecording(stopWatch);
    }

    /// <summary>When a file cannot be written, all recorders are left ready for the next take.</summary>
    public async Task<EventRecorderOutput> StopRecordingAsync()
    {
        IsRecording = false;
        // The clock stops before the await below. Frames that pass while the face file is being
        // written therefore don't lengthen the take.
        stopWatch.Stop();
        try
        {
            var cameraAnimation = StopCameraAnimationRecording();
            var voiceTrack = StopVoiceRecording();
            var faceAnimation = await StopFaceRecording();
            PauseSong();
            // The length leaves out the latest frame: after three ticks of 500 ms the clock shows
            // 1500, and the take is 1000 long.
            return new EventRecorderOutput(faceAnimation, voiceTrack, cameraAnimation, stopWatch.PreviousFrameMs);
        }
        catch
        {
            CancelRecording();
            throw;
        }
    }

    /// <summary>
    /// Unlike a normal stop, which pauses the camera where it is, this sends it back to its start
    /// position.
    /// </summary>
    public void CancelRecording()
    {
        IsRecording = false;
        faceAnimRecorder.CancelRecording();
        if (voiceRecorder.IsRecording) voiceRecorder.CancelRecording();
        cameraSystem.StopAnimation(returnToStartPosition: true);
        cameraSystem.CancelRecording();
        stopWatch.Stop();
        PauseSong();
    }

    public void PauseSong() => previewManager.PauseAudio();

    /// <summary>
    /// Lip sync hands the song's audio source to the face recorder, and a story has none to hand
    /// over. Other modes throw.
    /// </summary>
    private AudioSource? GetAudioSourceForRecording(RecordingMode targetMode) => targetMode switch
    {
        RecordingMode.LipSync => audioSourceManager.SongAudioSource,
        RecordingMode.Story => null,
        _ => throw new ArgumentOutOfRangeException(nameof(targetMode), targetMode, null),
    };

    private CameraAnimationFullInfo StopCameraAnimationRecording()
    {
        var path = cameraSystem.StopRecording().FilePath;
        cameraSystem.PauseAnimation();
        return new CameraAnimationFullInfo { Files = MainFileAt(path) };
    }

    private async Task<FaceAnimationFullInfo?> StopFaceRecording()
    {
        if (!faceAnimRecorder.IsRecording) return null;

        await faceAnimRecorder.StopRecordingAsync();
        var clip = faceAnimRecorder.AnimationClip!;

        // A take in which no face was seen leaves no file.
        if (!File.Exists(clip.FullSavePath)) return null;

        // The clip's duration is in seconds and is cut to whole milliseconds, so 2.5 becomes 2500.
        return new FaceAnimationFullInfo
        {
            Duration = (int)(clip.Duration * 1000), MusicStartCue = _soundActivationCue, Files = MainFileAt(clip.FullSavePath!),
        };
    }

    private VoiceTrackFullInfo? StopVoiceRecording()
    {
        // StopRecording is called only while the recorder runs. A recording that yields no clip
        // counts as no voice track.
        if (!voiceRecorder.IsRecording || voiceRecorder.StopRecording().AudioClip is not { } clip) return null;

        // The path is the same for each take, so EventSaver has to copy the file before the next
        // one is recorded.
        var path = Path.Combine(World.Current.Settings.DataFolder, Constants.FileDefaultPaths.VOICE_TRACK_PATH);
        AudioSaver.Save(path, clip);
        return new VoiceTrackFullInfo { Files = MainFileAt(path), VoiceOwnerGroupId = ravura.Profile!.GroupId };
    }

    private static List<FileInfo> MainFileAt(string path) => [new(path, FileType.MainFile, FileExtension.Null)];
}
