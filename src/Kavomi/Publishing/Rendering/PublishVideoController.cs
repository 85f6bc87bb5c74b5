/*
 * Renders a level into a video file by playing its preview while the recorder captures it.
 * RenderVideo starts the portrait preview, and from there events drive the work: the preview's
 * start opens the capture, its end closes it, and the finished file leads either to a second,
 * landscape pass or to Finish. _rendering holds the order being worked on, and null means that
 * there is none. Cancel clears it before stopping anything, so the handlers that still fire can
 * tell a cancellation from a failure.
 */
using Common.Exceptions;
using Engine.Files;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.LevelManaging.Editing.Players;
using Modules.VideoRecording;
using UIManaging.PopupSystem.Configurations;

namespace UIManaging.Pages.PublishPage;

public sealed class PublishVideoController(
    IVideoRecorder videoRecorder, ILevelManager levelManager, LevelPreviewProgressCounter progressCounter, IRavuraCache ravura,
    IExceptionCatcher exceptionCatcher) : IPublishVideoController
{
    /// <summary>
    /// Shared by all renderings, so RenderVideo resets it and listeners have to detach themselves.
    /// </summary>
    private readonly VideoRenderingState _state = new(videoRecorder);

    private Rendering? _rendering;
    private bool _isReplacingStaleCapture;

    public event Action? RecordingCancelled;

    public bool IsSavingInProgress => _rendering is not null;

    public string? PortraitVideoFilePath { get; private set; }

    public IVideoRenderingState CurrentVideoRenderingState => _state;

    /// <summary>
    /// The portrait path is set when the first pass ends and cleared by RenderVideo, so during a
    /// rendering it marks the second pass.
    /// </summary>
    private bool IsLandscapePass => PortraitVideoFilePath is not null;

    public void RenderVideo(bool saveToGallery, bool isLandscapeMode, bool isUltraHD, Action? onCompleted)
    {
        PortraitVideoFilePath = null;
        _state.Reset();

        // Picture and sound of a frame are taken in one step, so any delay would be heard.
        videoRecorder.AudioDelayFrames = 0;
        _rendering = new Rendering(saveToGallery, isLandscapeMode, isUltraHD, onCompleted);
        SubscribeToEvents();
        levelManager.PlayLevelPreviewForRendering(isLandscape: false);
    }

    public void Cancel()
    {
        // In the second pass the portrait file exists already, but the completion that would hand
        // it over will not come. After Finish nothing is in progress, so a completed video
        // survives a late call.
        if (IsSavingInProgress && PortraitVideoFilePath is { } unused) File.Delete(unused);

        // First, so that the cancellations below do not count as failures.
        _rendering = null;
        levelManager.GetActiveCamera()?.Target = null;
        levelManager.CancelPreview(PreviewCleanMode.KeepFirstEvent);
        levelManager.DeactivateAllAssets();
        levelManager.CleanUp();
        videoRecorder.CancelCapture();
        if (!_state.IsWritingFile) UnsubscribeFromEvents(); // else the file that is still to come has to be deleted
        (_state.IsCanceled, _state.IsWritingFile) = (true, false);
        RecordingCancelled?.Invoke();
    }

    private void SubscribeToEvents()
    {
        // A cancellation during file writing leaves the handlers attached; without this step the
        // next rendering would run them twice.
        UnsubscribeFromEvents();
        levelManager.LevelPreviewStarted += OnLevelPreviewStarted;
        levelManager.LevelPiecePlayingCompleted += OnLevelPieceCompleted;
        levelManager.NextLevelPiecePlayingStarted += videoRecorder.ResumeCapture;
        levelManager.LevelPreviewCompleted += OnLevelPreviewCompleted;
        levelManager.PreviewCancelled += OnRenderingBrokenOff;
        videoRecorder.VideoReady += OnVideoReady;
        videoRecorder.RecordingCanceled += OnRenderingBrokenOff;
        progressCounter.PreviewElapsed += OnPreviewElapsed;
    }

    private void UnsubscribeFromEvents()
    {
        progressCounter.PreviewElapsed -= OnPreviewElapsed;
        videoRecorder.RecordingCanceled -= OnRenderingBrokenOff;
        videoRecorder.VideoReady -= OnVideoReady;
        levelManager.PreviewCancelled -= OnRenderingBrokenOff;
        levelManager.LevelPreviewCompleted -= OnLevelPreviewCompleted;
        levelManager.NextLevelPiecePlayingStarted -= videoRecorder.ResumeCapture;
        levelManager.LevelPiecePlayingCompleted -= OnLevelPieceCompleted;
        levelManager.LevelPreviewStarted -= OnLevelPreviewStarted;
    }

    private void OnLevelPreviewStarted()
    {
        if (_rendering is not { } rendering) return;

        // Dropping an old capture can raise RecordingCanceled, which would otherwise end the
        // rendering that is just beginning.
        _isReplacingStaleCapture = true;
        if (videoRecorder.IsCapturing) videoRecorder.CancelCapture();
        _isReplacingStaleCapture = false;

        if (IsLandscapePass) videoRecorder.StartCapture(saveToGallery: true, isLandscapeMode: true, rendering.IsUltraHD);
        else videoRecorder.StartCapture(rendering.SaveToGallery);
        // A capture that breaks off at once has already cleared _rendering through Cancel, and
        // then there is no progress to count.
        if (IsSavingInProgress) progressCounter.Run();
    }

    private void OnLevelPieceCompleted()
    {
        if (!IsSavingInProgress) return;

        videoRecorder.PauseCapture();
        GC.Collect();
        Resources.UnloadUnused();
    }

    private void OnLevelPreviewCompleted()
    {
        // Set before the capture stops, so that IsRendering stays true without a gap and
        // OnVideoReady is the one to clear it.
        _state.IsWritingFile = IsSavingInProgress;
        videoRecorder.StopCapture();
    }

    private void OnPreviewElapsed(float played)
    {
        if (_rendering is not { } rendering) return;

        // With a landscape copy each pass fills one half: 0.5 played gives (0 + 0.5) / 2 = 0.25 in
        // the first and (1 + 0.5) / 2 = 0.75 in the second. Min keeps a value above 1 from
        // reaching beyond its own pass.
        var (passesDone, passes) = (IsLandscapePass ? 1 : 0, rendering.HasLandscapeCopy ? 2 : 1);
        _state.SetProgress((passesDone + Math.Min(played, 1)) / passes);
    }

    private void OnVideoReady()
    {
        if (_rendering is not { } rendering)
        {
            UnsubscribeFromEvents();
            File.Delete(videoRecorder.FilePath); // the user has cancelled while it was written
            return;
        }

        _state.IsWritingFile = false;
        // Read before the path is stored below, since that turns IsLandscapePass to true. The
        // deletion has to come before it too, or it would hit the portrait file.
        var isLandscapeCopyNext = rendering.HasLandscapeCopy && !IsLandscapePass;

        // The landscape copy is in the gallery by now, and goes nowhere else.
        if (IsLandscapePass) File.Delete(videoRecorder.FilePath);
        PortraitVideoFilePath ??= videoRecorder.FilePath;
        if (isLandscapeCopyNext) levelManager.PlayLevelPreviewForRendering(isLandscape: true);
        else Finish(rendering);
    }

    private void Finish(Rendering rendering)
    {
        // Cleared before the callback runs, so that the callback sees no saving in progress and a
        // rendering it starts is not wiped afterwards.
        _rendering = null;
        UnsubscribeFromEvents();
        levelManager.CleanUp();
        levelManager.UnloadAllAssets();
        ravura.DeleteTempFiles();
        _state.Finish();
        rendering.OnCompleted?.Invoke();
    }

    /// <summary>The level could not be loaded or the file not written. Only a caught exception lets the overlay offer a way back.</summary>
    private void OnRenderingBrokenOff()
    {
        if (!IsSavingInProgress || _isReplacingStaleCapture) return;

        Cancel();
        exceptionCatcher.TryCatchBlockTriggered();
    }

    private sealed record Rendering(bool SaveToGallery, bool HasLandscapeCopy, bool IsUltraHD, Action? OnCompleted);

    private sealed class VideoRenderingState(IVideoRecorder recorder) : IVideoRenderingState
    {
        public event Action<float>? ProgressUpdated;

        public float Progress { get; private set; }

        public bool IsRendering => recorder.IsRendering || IsWritingFile;

        public bool IsFinished { get; private set; }

        public bool IsCanceled { get; set; }

        /// <summary>All frames are taken.</summary>
        public bool IsWritingFile { get; set; }

        public void SetProgress(float value)
        {
            Progress = value;
            ProgressUpdated?.Invoke(value);
        }

        public void Finish()
        {
            // Comes first because the loading overlay checks IsFinished inside the progress
            // notification to hide its cancel button.
            IsFinished = true;
            SetProgress(1);
        }

        public void Reset() => (IsFinished, IsCanceled, IsWritingFile, Progress) = (false, false, false, 0);
    }
}
