using System.Collections;

namespace Modules.CameraCapturing;

/// <summary>An animated picture of a level.</summary>
public sealed record LevelPreview(string FileName);

/// <summary>Collects snapshots while a level plays, and makes a GIF of them.</summary>
public interface ILevelPreviewCapture
{
    LevelPreview? LastCaptured { get; set; }

    bool IsRunning { get; set; }

    /// <summary>The counts of all starts since the last GIF add up.</summary>
    void StartCapture(int snapshotsCount, int frameRate);

    void StopCapture();

    /// <summary>A routine for the caller to run. While another one runs, it ends without a callback.</summary>
    IEnumerator BakeGif(Action? onCompleted, Action? onFailed);
}
