/*
 * Gathers snapshots of a playing level and bakes them into a GIF file. StartCapture runs
 * TakeSnapshots on the CaptureTheGIF component, which fills _snapshots until the limit or a stop.
 * BakeGif then hands the batch to TryBakeAsync and waits for it as a routine. IsRunning guards the
 * capture and _isBaking the baking, so a new batch can fill while the last one is encoded.
 */
using System.Collections;
using System.Globalization;

namespace Modules.CameraCapturing;

public sealed class LevelPreviewCapture : ILevelPreviewCapture
{
    internal const string DIRECTORY = "Assets/LevelPreviews";

    private const int WIDTH = 386;
    private const int HEIGHT = 768;

    private readonly List<RenderTexture> _snapshots = [];
    private Routine? _snapshotRoutine;
    private int _snapshotsMax;
    private float _frameRate;
    private bool _isBaking;

    public LevelPreview? LastCaptured { get; set; }

    public bool IsRunning { get; set; }

    public void StartCapture(int snapshotsCount, int frameRate)
    {
        if (IsRunning) return;

        // A start for 10 that is stopped after 6, followed by a start for 5, runs until there are
        // 15: 9 more.
        _snapshotsMax += snapshotsCount;
        (_frameRate, IsRunning) = (frameRate, true);
        _snapshotRoutine = CaptureTheGIF.Instance.StartRoutine(TakeSnapshots());
    }

    public void StopCapture()
    {
        IsRunning = false;
        // A routine stopped from outside does not reach its own reset of IsRunning, so the flag is
        // cleared here too.
        _snapshotRoutine?.Stop();
    }

    public IEnumerator BakeGif(Action? onCompleted, Action? onFailed)
    {
        if (_isBaking) yield break;
        if (_snapshots.Count == 0)
        {
            onFailed?.Invoke();
            yield break;
        }

        var baking = TryBakeAsync();
        yield return Wait.Until(() => baking.IsCompleted);
        (baking.Result ? onCompleted : onFailed)?.Invoke();
    }

    private IEnumerator TakeSnapshots()
    {
        while (IsRunning && _snapshots.Count < _snapshotsMax)
        {
            yield return Wait.Seconds(1 / _frameRate);
            _snapshots.Add(CaptureTheGIF.Snapshot(WIDTH, HEIGHT));
        }

        IsRunning = false;
    }

    private async Task<bool> TryBakeAsync()
    {
        _isBaking = true;
        try
        {
            await using var file =
                CaptureTheGIF.MakeFile(DIRECTORY, Time.LocalNow.ToString("MM-dd-yyyy-HH_mm_ss", CultureInfo.InvariantCulture));
            // The batch is detached before the first wait, because MakeGif releases these textures
            // while new ones may arrive. If MakeFile fails, this point is not reached and the
            // snapshots remain for another attempt.
            var snapshots = _snapshots.ToArray();
            _snapshots.Clear();
            _snapshotsMax = 0;
            await CaptureTheGIF.MakeGif(snapshots, 1 / _frameRate, file);
            // MakeFile may have added a number to the name, so it is taken from the file itself.
            LastCaptured = new LevelPreview(Path.GetFileName(file.Name));
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The level's preview could not be written: {failure.Message}");
            return false;
        }
        finally
        {
            _isBaking = false;
        }
    }
}
