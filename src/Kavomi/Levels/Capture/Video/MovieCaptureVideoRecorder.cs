/*
 * Films the level's viewport through MovieCapture and reports the outcome by events. StartCapture
 * gives the viewport the size of the video, switches the pipeline and starts the encoder; pausing
 * and resuming then steer encoder and viewport together. StopCapture and CancelCapture both pass
 * through EndRecording, which hides the viewport and releases its texture. The encoder's
 * callbacks, hooked up in OnCreated, start a routine that raises VideoReady or RecordingCanceled
 * later, when IsCapturing may long be false.
 */
using System.Collections;
using Common;
using Engine.Files;
using Modules.RenderingPipelineManagement;
using ViewPort = Modules.LevelViewPort.LevelViewPort;

namespace Modules.VideoRecording;

/// <summary>Gives the level's viewport the size of the video and films it, in the high-quality pipeline.</summary>
[Needs(typeof(MovieCapture))]
public sealed class MovieCaptureVideoRecorder : Component, IVideoRecorder
{
    [Inject] private IRenderingPipelineManager _renderingPipelineManager = null!;
    [Inject] private INativeGallery _nativeGallery = null!;

    private MovieCapture _capture = null!;
    private ViewPort? _viewPort;
    /// <summary>
    /// The routine last started by an encoder callback, WatchFileWriting or GiveUp, kept so that
    /// the next StartCapture can stop it.
    /// </summary>
    private Routine? _fileWritingWatcher;
    /// <summary>
    /// Kept from the start of the capture, because the file is finished after the recording has
    /// ended.
    /// </summary>
    private bool _savesToGallery;
    /// <summary>
    /// EndRecording leaves it as it is and StartCapture resets it, which is why IsRendering checks
    /// IsCapturing as well.
    /// </summary>
    private bool _isPaused;

    public event Action? VideoReady;

    public event Action? RecordingStarted;

    public event Action? RecordingEnded;

    public event Action? RecordingCanceled;

    public bool IsCapturing { get; private set; }

    public bool IsRendering => IsCapturing && !_isPaused;

    public string FilePath => _capture.FilePath;

    public int AudioDelayFrames { get => _capture.AudioDelayFrames; set => _capture.AudioDelayFrames = value; }

    public void StartCapture(bool saveToGallery, bool isLandscapeMode, bool isUltraHD)
    {
        if (IsCapturing) return;

        // A former film that is still being written loses its watcher here: it is neither saved to
        // the gallery nor announced, and cannot raise its events in the middle of the new capture.
        StopRoutine(_fileWritingWatcher);
        // Throws when there is no viewport. That happens before the pipeline and IsCapturing
        // change, so the recorder stays ready for another start.
        SetupRecorder(new VideoRecorderSettings(isLandscapeMode, isUltraHD, saveToGallery));
        _renderingPipelineManager.SetHighQualityPipeline();
        (IsCapturing, _isPaused) = (true, false);
        _capture.StartCapture();
        ShowViewPortInNextFrame();
        RecordingStarted?.Invoke();
    }

    public void PauseCapture()
    {
        if (_isPaused) return;

        _isPaused = true;
        _capture.PauseCapture();
        ShowViewPort(false);
    }

    public void ResumeCapture()
    {
        if (!_isPaused) return;

        _isPaused = false;
        _capture.ResumeCapture();
        ShowViewPortInNextFrame();
    }

    public void StopCapture()
    {
        if (!IsCapturing) return;

        if (!_capture.IsCapturing)
        {
            // The encoder never started.
            CancelCapture();
            return;
        }

        // The encoder has to stop first, since EndRecording destroys the texture that is its
        // source.
        _capture.StopCapture();
        EndRecording();
        RecordingEnded?.Invoke();
    }

    public void CancelCapture()
    {
        if (!IsCapturing) return;

        _capture.CancelCapture();
        EndRecording();
        RecordingCanceled?.Invoke();
    }

    protected override void OnCreated()
    {
        _capture = GetComponent<MovieCapture>()!;
        // The callback hands over a file that may still be in the making, so a routine waits for
        // it.
        _capture.OnFinishing += file => _fileWritingWatcher = StartRoutine(WatchFileWriting(file));
        _capture.OnFailed += error => _fileWritingWatcher = StartRoutine(GiveUp(error));
        DeleteLeftovers();
    }

    /// <summary>Films of an earlier run that ended before they were whole, or before they were uploaded.</summary>
    private void DeleteLeftovers()
    {
        var folder = new DirectoryInfo(Path.Combine(World.Current.Settings.DataFolder, _capture.Folder));
        if (!folder.Exists) return;

        // The pattern also catches names that go on after the extension, such as "a.mp4.part".
        foreach (var film in folder.GetFiles("*.mp4*")) SafeFile.CleanUp(film.FullName);
    }

    private void SetupRecorder(VideoRecorderSettings settings)
    {
        _viewPort = FindViewPort() ?? throw new InvalidOperationException("There is no level viewport to film.");
        // Init replaces the viewport's texture, so RenderTexture must be read after it; one read
        // earlier would already be destroyed.
        _viewPort.Init(settings.Resolution);
        _savesToGallery = settings.SaveToGallery;
        _capture.Source = _viewPort.RenderTexture;
        _capture.AverageBitRate = _capture.MaxBitRate = settings.Bitrate;
        _capture.AntiAliasing = settings.MssaSamples;
    }

    /// <summary>Pages that are not shown have viewports too; the one that counts may itself be switched off.</summary>
    private static ViewPort? FindViewPort() => World.Current.Scenes.All.Append(World.Current.Scenes.Lasting)
        .SelectMany(scene => scene.Roots)
        .SelectMany(root => root.GetComponentsInChildren<ViewPort>(includeInactive: true))
        .Where(viewPort => !viewPort.SceneObject.IsDying)
        .MaxBy(viewPort => viewPort.Transform.Parent?.SceneObject.IsActiveInHierarchy ?? true);

    private void EndRecording()
    {
        // Lowered before the callers raise their events, so that a handler can start the next
        // capture at once.
        IsCapturing = false;
        ShowViewPort(false);
        _viewPort?.ReleaseTexture();
        (_viewPort, _capture.Source) = (null, null);
        // Without the optimized scale the high-quality pipeline simply stays on after the capture.
        if (AppSettings.UseOptimizedRenderingScale) _renderingPipelineManager.SetDefaultPipeline();
    }

    /// <summary>Its texture is empty until the camera has drawn once.</summary>
    private void ShowViewPortInNextFrame() => RoutineSource.Instance.ExecuteWithFrameDelay(() => ShowViewPort(IsRendering));

    private void ShowViewPort(bool isShown)
    {
        if (_viewPort != null) _viewPort.SceneObject.SetActive(isShown);
    }

    private IEnumerator WatchFileWriting(MovieFile file)
    {
        // At least one frame passes before a result is raised, even if the file is complete
        // already.
        yield return null;
        yield return Wait.Until(() => file.Completion.IsCompleted);
        yield return Wait.EndOfFrame;
        if (!file.IsReady)
        {
            Log.Error($"The video could not be encoded: {file.Error}");
            RecordingCanceled?.Invoke();
            yield break;
        }

        if (_savesToGallery)
            _nativeGallery.SaveVideoToGallery(file.Path, Constants.FileDefaultPaths.RECORDED_VIDEOS_FOLDER, Path.GetFileName(file.Path));
        VideoReady?.Invoke();
    }

    /// <summary>A frame later, so that whoever started the capture has finished doing so.</summary>
    private IEnumerator GiveUp(MediaError error)
    {
        Log.Error($"The video could not be encoded: {error}");
        yield return null;
        // Does nothing if the capture has been stopped or cancelled during that frame, so
        // RecordingCanceled is not raised from here then.
        CancelCapture();
    }
}
