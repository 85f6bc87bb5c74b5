using Engine.FaceTracking;

namespace Engine;

/// <summary>What the camera tells of the light. It may know some of it, or nothing.</summary>
public readonly record struct ARLightEstimate(float? AverageBrightness)
{
    public float? AverageColorTemperature { get; init; }

    public Color? ColorCorrection { get; init; }

    public System.Numerics.Vector3? MainLightDirection { get; init; }
}

/// <param name="Picture">Upright, not mirrored. It stays the camera's, and shows the next frame later on.</param>
public readonly record struct ARCameraFrame(Texture Picture, ARLightEstimate Light);

/// <summary>Runs the front camera and passes on what it sees. Without a camera it stays silent, so nothing may wait for it.</summary>
[Order(-2)]
[Needs(typeof(ARSession))]
public sealed class ARCameraManager : Component, IFaceSource
{
    private const double SECONDS_BETWEEN_TRIES = 2;

    private readonly FaceInterpolator _faces = new();
    private CameraFeed? _feed;
    private CameraFeed? _endingFeed;
    private Texture? _picture;
    private ARSession _session = null!;
    private double _nextTry;
    private string? _lastProblem;

    public event Action<ARCameraFrame>? FrameReceived;

    /// <summary>The camera has been switched off or pulled out.</summary>
    public event Action? Stopped;

    private bool IsWanted => _session.IsActiveAndEnabled && !World.Current.IsMinimized;

    public void Report(ARCameraFrame frame) => FrameReceived?.Invoke(frame);

    public bool TryRead(TrackedFace face) => _faces.TryRead(face, Time.UnscaledNow);

    protected override void OnCreated() => _session = GetComponent<ARSession>()!;

    protected internal override void OnUpdate()
    {
        if (_feed?.Problem is { } problem && problem != _lastProblem) Log.Warning(_lastProblem = problem);
        if (!IsWanted || _feed is { HasEnded: true } or { HasLostCamera: true }) StopCamera();
        if (IsWanted && _feed is null) TryStartCamera();
        if (_feed?.Take() is not { } sight) return;

        if (sight.HasFace) _faces.Add(sight.Face, Time.UnscaledNow);
        else _faces.Clear();
        ShowPicture(sight);
        _feed.GiveBack(sight);
        Report(new ARCameraFrame(_picture!, new ARLightEstimate(sight.Brightness)));
    }

    protected override void OnDisabled()
    {
        StopCamera();
        _nextTry = 0;
    }

    /// <summary>A camera may be in use, or be plugged in later.</summary>
    private void TryStartCamera()
    {
        if (Time.UnscaledNow < _nextTry || _endingFeed is { HasEnded: false }) return;

        _nextTry = Time.UnscaledNow + SECONDS_BETWEEN_TRIES;
        if (MediaDevices.Current.Query(static device => device is CameraDevice).FirstOrDefault() is CameraDevice camera)
            _feed = new CameraFeed(camera, RestingFace.Folder);
    }

    private void StopCamera()
    {
        if (_feed is null) return;

        _feed.Stop();
        (_endingFeed, _feed) = (_feed, null);
        _faces.Clear();

        // What the camera has seen stays nowhere, also when a view still holds the texture.
        _picture?.Fill(default);
        Stopped?.Invoke();
    }

    private void ShowPicture(CameraSight sight)
    {
        if (_picture is null || _picture.Width != sight.Width || _picture.Height != sight.Height)
            _picture = new Texture(sight.Width, sight.Height);
        sight.Pixels = _picture.ExchangePixels(sight.Pixels) ?? [];
    }
}
