/*
 * Makes short recordings of what a StageSet shows, which needs its characters and, for Film, a
 * place. Both ways begin with GoLive, which clears away an earlier replay. RecordAndReplay records
 * camera, face and voice side by side, then loads the results as assets from local files and plays
 * them on the first of the cast. Film captures a video with a watermark and returns when the
 * recorder reports it ready; a cancelled recording throws.
 */
using Common;
using Common.TimeManaging;
using Extensions;
using Modules.AssetsStoraging.Core;
using Modules.CameraSystem.CameraSystemCore;
using Modules.FaceAndVoice.Face.Recording;
using Modules.FaceAndVoice.Voice.Recording;
using Modules.LevelManaging.Assets;
using Modules.VideoRecording;
using Modules.WatermarkManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Kavomi.Stage;

/// <summary>Tries the recorders on the stage: a take of camera, face and voice that is played back, and a video in the gallery.</summary>
public sealed class StageTakes(
    StageSet set,
    ICameraSystem cameras,
    IFaceAnimRecorder faceRecorder,
    IVoiceRecorder voiceRecorder,
    IVideoRecorder videoRecorder,
    IWatermarkService watermark,
    IEngineTimeBasedTimeSource clock,
    AudioSourceManager audioSources,
    IMetadataProvider metadata)
{
    private const float SECONDS = 2;
    private const long LOCAL_ID = -1;

    private static readonly DbModelType[] TAKE_KINDS = [DbModelType.CameraAnimation, DbModelType.FaceAnimation, DbModelType.VoiceTrack];

    /// <summary>
    /// The face player stops and the camera returns to its template move before the loop unloads
    /// the clips that a replay had given them. Exchange with null loads nothing.
    /// </summary>
    public async Task GoLive()
    {
        set.Cast[0].FaceAnimPlayer.Stop();
        set.RestartCameraMove();
        foreach (var kind in TAKE_KINDS) await set.Exchange(kind, null);
    }

    public async Task RecordAndReplay()
    {
        await GoLive();
        // Started before the recorders, because camera and face both take their time from this
        // clock.
        clock.Start(0);
        cameras.StartRecording(clock);
        faceRecorder.Init(set.Cast[0].SkinnedMeshRenderer);
        faceRecorder.StartRecording(clock, null);
        // With no microphone the id is null.
        voiceRecorder.SetMicrophone(MediaDevices.Current.Query(device => device is Microphone).FirstOrDefault()?.UniqueId);
        voiceRecorder.StartRecording();
        await RoutineSource.Instance.ExecuteWithDelay(SECONDS, null);

        var cameraFile = cameras.StopRecording().FilePath;
        // Null if the voice recorder isn't running at this point; Replay then goes without sound.
        var voice = voiceRecorder.IsRecording ? voiceRecorder.StopRecording().AudioClip : null;
        await faceRecorder.StopRecordingAsync();
        // The path of the face clip is read only after StopRecordingAsync has been awaited.
        await Replay(cameraFile, faceRecorder.AnimationClip.FullSavePath!, voice);
    }

    public async Task Film()
    {
        await GoLive();
        await ShowWatermark();
        var ended = new TaskCompletionSource();
        // Attached before the capture starts, so that no early end is missed. As local functions
        // they can be taken off again in the finally block.
        videoRecorder.VideoReady += OnReady;
        videoRecorder.RecordingCanceled += OnCanceled;
        try
        {
            videoRecorder.StartCapture(saveToGallery: true);
            // Stopping is not the end: after the two seconds the method still waits for VideoReady
            // or RecordingCanceled to complete the task.
            await RoutineSource.Instance.ExecuteWithDelay(SECONDS, videoRecorder.StopCapture);
            await ended.Task;
        }
        finally
        {
            videoRecorder.RecordingCanceled -= OnCanceled;
            videoRecorder.VideoReady -= OnReady;
            watermark.SetRenderState(false);
            watermark.ReleaseWatermarkTexture();
        }

        void OnReady() => ended.TrySetResult();

        void OnCanceled() => ended.TrySetException(new IOException("The video could not be made."));
    }

    private static List<FileInfo> Local(string path, FileExtension extension) => [new(path, FileType.MainFile, extension)];

    private async Task Replay(string cameraFile, string faceFile, AudioClip? voice)
    {
        var move = await set.Load<ICameraAnimationAsset>(
            new CameraAnimationFullInfo { Id = LOCAL_ID, Files = Local(cameraFile, FileExtension.Txt) });
        var face = await set.Load<IFaceAnimationAsset>(
            new FaceAnimationFullInfo { Id = LOCAL_ID, Files = Local(faceFile, FileExtension.Txt) });
        if (voice is not null) await PlayVoice(voice);

        // All loading is over by now, so camera and face start together from 0 and no wait comes
        // between them.
        clock.Start(0);
        cameras.PlayAnimation(move.Clip);
        set.Cast[0].FaceAnimPlayer.SetClip(face.FaceAnimationClip);
        set.Cast[0].FaceAnimPlayer.Play(clock);
    }

    private async Task PlayVoice(AudioClip voice)
    {
        // The asset loader wants a file, so the clip is written out first. The path is the same
        // for each take.
        var path = Path.Combine(World.Current.Settings.DataFolder, Constants.FileDefaultPaths.VOICE_TRACK_PATH);
        AudioSaver.Save(path, voice);
        var track = await set.Load<IVoiceTrackAsset>(new VoiceTrackFullInfo { Id = LOCAL_ID, Files = Local(path, FileExtension.Wav) });
        audioSources.CharacterAudioSource.Clip = track.VoiceClip.AudioClip;
        audioSources.CharacterAudioSource.Play();
    }

    private async Task ShowWatermark()
    {
        var brand = metadata.MetadataStartPack!.IntellectualProperty[0];
        await watermark.FetchWaterMark(brand);
        watermark.IsLandscape = false;
        watermark.SetIntellectualProperty(brand);
        // ShowPlace must have run before, as the watermark is drawn for the camera of the place.
        watermark.SetTargetCamera(set.Place!.Camera);
        watermark.SetRenderState(true);
    }
}
