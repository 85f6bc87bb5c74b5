using Engine.FaceTracking;

namespace Engine;

/// <summary>What the camera saw at one moment.</summary>
internal sealed class CameraSight
{
    /// <summary>The bottom row first, as textures have them.</summary>
    public byte[] Pixels { get; set; } = [];

    public int Width { get; set; }

    public int Height { get; set; }

    public float Brightness { get; set; }

    public bool HasFace { get; set; }

    public TrackedFace Face { get; } = new();
}

/// <summary>
/// Reads a camera and follows the face that it sees, on a thread of its own. Only the newest sight waits to be taken.
/// Ends by itself when the camera cannot be opened or is pulled out.
/// </summary>
internal sealed class CameraFeed
{
    private const int MILLISECONDS_BETWEEN_LOOKS = 2;

    private readonly CameraDevice _camera;
    private readonly string _modelFolder;
    private readonly ManualResetEventSlim _isStopping = new();
    private readonly Thread _thread;
    private CameraSight? _newest;
    private CameraSight? _spare;

    public CameraFeed(CameraDevice camera, string modelFolder)
    {
        (_camera, _modelFolder) = (camera, modelFolder);
        _thread = new(Run) { IsBackground = true, Name = "face tracking" };
        _thread.Start();
    }

    public bool HasEnded => !_thread.IsAlive;

    public bool HasLostCamera => _camera.IsGone;

    /// <summary>Why there is no picture, or no face on it.</summary>
    public string? Problem { get; private set; }

    /// <summary>What has come since the last time; null when nothing has. Give it back when it is done with.</summary>
    public CameraSight? Take() => Interlocked.Exchange(ref _newest, null);

    public void GiveBack(CameraSight sight) => Volatile.Write(ref _spare, sight);

    /// <summary>Some cameras take a second to open or close, so nobody waits for the end.</summary>
    public void Stop() => _isStopping.Set();

    private void Run()
    {
        FaceTracker? tracker = null;
        try
        {
            if (!_camera.Start())
            {
                Problem = $"The camera '{_camera.Name}' cannot be opened.";
                return;
            }

            tracker = OpenTracker();
            Watch(tracker);
        }
        catch (Exception exception)
        {
            Problem = $"The camera '{_camera.Name}' has stopped: {exception.Message}";
        }
        finally
        {
            _camera.Stop();
            tracker?.Dispose();
        }
    }

    /// <summary>Without it the camera still serves those who want its picture.</summary>
    private FaceTracker? OpenTracker()
    {
        try
        {
            return new FaceTracker(_modelFolder);
        }
        catch (Exception exception)
        {
            Problem = $"Faces cannot be tracked: {exception.Message}";
            return null;
        }
    }

    private void Watch(FaceTracker? tracker)
    {
        var picture = new CameraPicture();
        while (!_isStopping.IsSet)
        {
            switch (_camera.Read(picture))
            {
                case CameraReading.Waiting:
                    _isStopping.Wait(MILLISECONDS_BETWEEN_LOOKS);
                    break;
                case CameraReading.Picture:
                    Offer(picture, tracker);
                    break;
                case CameraReading.Lost:
                    return;
            }
        }
    }

    private void Offer(CameraPicture picture, FaceTracker? tracker)
    {
        var sight = Interlocked.Exchange(ref _spare, null) ?? new CameraSight();
        sight.HasFace = tracker?.Track(picture, sight.Face) ?? false;
        sight.Brightness = picture.MeasureBrightness();
        (sight.Width, sight.Height) = (picture.Width, picture.Height);
        if (sight.Pixels.Length != picture.Pixels.Length) sight.Pixels = new byte[picture.Pixels.Length];
        var row = picture.Width * 4;
        for (var y = 0; y < picture.Height; y++)
            picture.Pixels.AsSpan(y * row, row).CopyTo(sight.Pixels.AsSpan((picture.Height - 1 - y) * row));

        if (Interlocked.Exchange(ref _newest, sight) is { } missed) GiveBack(missed);
    }
}
