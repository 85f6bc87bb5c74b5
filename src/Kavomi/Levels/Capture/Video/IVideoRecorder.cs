namespace Modules.VideoRecording;

/// <summary>Films the level's viewport, with the sound, into an MP4. Calls in the wrong state are ignored.</summary>
public interface IVideoRecorder
{
    /// <summary>The file of the last stopped capture is complete.</summary>
    event Action? VideoReady;

    event Action? RecordingStarted;

    event Action? RecordingEnded;

    /// <summary>There will be no file: the capture was cancelled, or could not be encoded.</summary>
    event Action? RecordingCanceled;

    bool IsCapturing { get; }

    /// <summary>Capturing, and not paused.</summary>
    bool IsRendering { get; }

    string FilePath { get; }

    int AudioDelayFrames { get; set; }

    void StartCapture(bool saveToGallery, bool isLandscapeMode = false, bool isUltraHD = false);

    void PauseCapture();

    void ResumeCapture();

    void StopCapture();

    void CancelCapture();
}
