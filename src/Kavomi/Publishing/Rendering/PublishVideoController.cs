using Common.ApplicationCore;
using Common.Exceptions;
using Engine.Files;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.VideoRecording;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

public sealed class PublishVideoController(
    IVideoRecorder videoRecorder, ILevelManager levelManager, LevelPreviewProgressCounter progressCounter, IAppEventsSource appEventsSource,
    IRavura ravura, IExceptionCatcher exceptionCatcher) : IPublishVideoController
{
    private readonly VideoRenderingState _state = new(videoRecorder);

    private Rendering? _rendering;
    private bool _isReplacingStaleCapture;
    private bool _wasInterruptedByBackgroundMode;

    public event Action? OnRefocus;
    public event Action? RecordingCancelled;

    public bool IsSavingInProgress => _rendering is not null;

    public string? PortraitVideoFilePath { get; private set; }

    public IVideoRenderingState CurrentVideoRenderingState => _state;

    private bool IsLandscapePass => PortraitVideoFilePath is not null;

    public void SubscribeToEvents()
    {
        UnsubscribeFromEvents();
        levelManager.LevelPreviewStarted += OnLevelPreviewStarted;
        levelManager.LevelPiecePlayingCompleted += OnLevelPieceCompleted;
        levelManager.NextLevelPiecePlayingStarted += videoRecorder.ResumeCapture;
        levelManager.LevelPreviewCompleted += videoRecorder.StopCapture;
        levelManager.PreviewCancelled += OnRenderingBrokenOff;
        videoRecorder.VideoReady += OnVideoReady;
        videoRecorder.RecordingCanceled += OnRenderingBrokenOff;
        progressCounter.PreviewElapsed += OnPreviewElapsed;
        appEventsSource.ApplicationFocused += OnApplicationFocused;
    }

    public void UnsubscribeFromEvents()
    {
        appEventsSource.ApplicationFocused -= OnApplicationFocused;
        progressCounter.PreviewElapsed -= OnPreviewElapsed;
        videoRecorder.RecordingCanceled -= OnRenderingBrokenOff;
        videoRecorder.VideoReady -= OnVideoReady;
        levelManager.PreviewCancelled -= OnRenderingBrokenOff;
        levelManager.LevelPreviewCompleted -= videoRecorder.StopCapture;
        levelManager.NextLevelPiecePlayingStarted -= videoRecorder.ResumeCapture;
        levelManager.LevelPiecePlayingCompleted -= OnLevelPieceCompleted;
        levelManager.LevelPreviewStarted -= OnLevelPreviewStarted;
    }

    public void RenderVideo(bool saveToGallery, bool isLandscapeMode, bool isUltraHD, Action? onCompleted)
    {
        PortraitVideoFilePath = null;
        _state.Reset();

        // Picture and sound of a frame are taken in one step, so any delay would be heard.
        videoRecorder.AudioDelayFrames = 0;
        _rendering = new Rendering(saveToGallery, isLandscapeMode, isUltraHD, onCompleted);
        levelManager.PlayLevelPreviewForRendering(isLandscape: false);
    }

    public void Cancel()
    {
        if (IsSavingInProgress && PortraitVideoFilePath is { } unused) File.Delete(unused);

        // First, so that the cancellations below do not count as failures.
        _rendering = null;
        levelManager.GetActiveCamera()?.Target = null;
        levelManager.CancelPreview(PreviewCleanMode.KeepFirstEvent);
        levelManager.DeactivateAllAssets();
        levelManager.CleanUp();
        videoRecorder.CancelCapture();
        _state.IsCanceled = true;
        RecordingCancelled?.Invoke();
    }

    private void OnLevelPreviewStarted()
    {
        if (_rendering is not { } rendering) return;

        _isReplacingStaleCapture = true;
        if (videoRecorder.IsCapturing) videoRecorder.CancelCapture();
        _isReplacingStaleCapture = false;

        if (IsLandscapePass) videoRecorder.StartCapture(saveToGallery: true, isLandscapeMode: true, rendering.IsUltraHD);
        else videoRecorder.StartCapture(rendering.SaveToGallery);
        if (IsSavingInProgress) progressCounter.Run();
    }

    private void OnLevelPieceCompleted()
    {
        if (!IsSavingInProgress) return;

        videoRecorder.PauseCapture();
        GC.Collect();
        Resources.UnloadUnused();
    }

    private void OnPreviewElapsed(float played)
    {
        if (_rendering is not { } rendering) return;

        var (passesDone, passes) = (IsLandscapePass ? 1 : 0, rendering.HasLandscapeCopy ? 2 : 1);
        _state.SetProgress((passesDone + Math.Min(played, 1)) / passes);
    }

    private void OnVideoReady()
    {
        if (_rendering is not { } rendering) return;

        var isLandscapeCopyNext = rendering.HasLandscapeCopy && !IsLandscapePass;

        // The landscape copy is in the gallery by now, and goes nowhere else.
        if (IsLandscapePass) File.Delete(videoRecorder.FilePath);
        PortraitVideoFilePath ??= videoRecorder.FilePath;
        if (isLandscapeCopyNext) levelManager.PlayLevelPreviewForRendering(isLandscape: true);
        else Finish(rendering);
    }

    private void Finish(Rendering rendering)
    {
        _rendering = null;
        levelManager.CleanUp();
        levelManager.UnloadAllAssets();
        ravura.DeleteTempFiles();
        _state.IsFinished = true;
        rendering.OnCompleted?.Invoke();
    }

    /// <summary>The level could not be loaded or the file not written. Only a caught exception lets the overlay offer a way back.</summary>
    private void OnRenderingBrokenOff()
    {
        if (!IsSavingInProgress || _isReplacingStaleCapture) return;

        Cancel();
        exceptionCatcher.TryCatchBlockTriggered();
    }

    private void OnApplicationFocused(bool hasFocus)
    {
        if (!hasFocus && IsSavingInProgress)
        {
            Cancel();
            _wasInterruptedByBackgroundMode = true;
        }
        else if (hasFocus && _wasInterruptedByBackgroundMode)
        {
            _wasInterruptedByBackgroundMode = false;
            OnRefocus?.Invoke();
        }
    }

    private sealed record Rendering(bool SaveToGallery, bool HasLandscapeCopy, bool IsUltraHD, Action? OnCompleted);

    private sealed class VideoRenderingState(IVideoRecorder recorder) : IVideoRenderingState
    {
        public event Action<float>? ProgressUpdated;

        public float Progress { get; private set; }

        public bool IsRendering => recorder.IsRendering;

        public bool IsFinished { get; set; }

        public bool IsCanceled { get; set; }

        public void SetProgress(float value)
        {
            Progress = value;
            ProgressUpdated?.Invoke(value);
        }

        public void Reset() => (IsFinished, IsCanceled, Progress) = (false, false, 0);
    }
}
