/*
 * Carries the tracked face to the character's blend shapes and watches the camera's light.
 * OnEnabled finds the face and camera managers and subscribes to them; FaceChanged then keeps the
 * current face, and UpdateFaceFeatures turns its vertices into shapes. Camera frames go a separate
 * way, updating the light estimate and the advice about lighting. OnDisabled withdraws the advice,
 * returns the character to a neutral face and unsubscribes.
 */
using System.Numerics;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Lets a character mirror the face that the camera tracks, and asks its user to centre the face or to make more light.</summary>
public sealed partial class ARCoreBlendShapeVisualizer : NonTrueDepthBlendShapeVisualizer
{
    /// <summary>
    /// Exactly 0.4 already counts as enough light.
    /// </summary>
    private const float REQUIRED_LIGHTING_BRIGHTNESS_THRESHOLD = 0.4f;

    private readonly ARCoreBlendShapeCoefficients _blendShapeCoefficients = new();
    /// <summary>
    /// Refilled at each update, which spares a new array per frame.
    /// </summary>
    private readonly Vector3[] _vertices = new Vector3[TrackedFace.VERTEX_COUNT];
    private ARFaceManager? _arFaceManager;
    private ARCameraManager? _arCameraManager;
    /// <summary>
    /// Holds the last known value of each reading, since a frame may lack some of them.
    /// </summary>
    private ARLightEstimate _light;

    public ARCoreBlendShapeVisualizer()
    {
        // Subscribed in the constructor because OnEnabled can run many times and would add the
        // handlers again.
        _blendShapeCoefficients.RequestPlayerCenterFaceStarted += PlayerNeedsToCenterFaceStart;
        _blendShapeCoefficients.RequestPlayerCenterFaceFinished += OnPlayerNeedsToCenterFaceFinished;
    }

    protected override bool IsFaceDriven => Face is { Vertices.Length: > 0 };

    protected override void OnCreated() => HideMeshDebugger();

    /// <summary>Also runs when a face is set, so it must not listen twice.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        _blendShapeCoefficients.ResetToStartingValues();
        // Has to come before the lookups: they overwrite the fields, and the handlers could then
        // no longer be removed from the earlier managers.
        StopListening();
        _arFaceManager = World.Current.Scenes.FindComponent<ARFaceManager>();
        _arCameraManager = World.Current.Scenes.FindComponent<ARCameraManager>();
        if (_arFaceManager is not null) _arFaceManager.FacesChanged += FaceChanged;
        // Without a camera manager the face is still followed, only without news of the light.
        if (_arCameraManager is null) return;

        _arCameraManager.FrameReceived += CameraFrameUpdated;
        _arCameraManager.Stopped += TakeBackAdvice;
    }

    protected override void OnDisabled()
    {
        TakeBackAdvice();
        // Otherwise the character would keep the last expression it was given.
        if (IsBlendShapeMeshValid()) SetBlendShapes(_blendShapeCoefficients.GetNeutralScreenFace());
        StopListening();
        base.OnDisabled();
    }

    protected override void OnDestroyed() => StopListening();

    protected override void UpdateFaceFeatures()
    {
        if (!IsBlendShapeMeshValid() || Face is not { Vertices.Length: > 0 } face) return;

        face.Vertices.CopyTo(_vertices);
        var camera = _arCameraManager != null ? _arCameraManager.Transform : null;
        // Without a camera, zero vectors go in, so the offset from camera to face becomes the
        // face's own position.
        var shapes = _blendShapeCoefficients.CalculateBlendShapeCoefficients(
            _vertices, face.Transform.Forward, face.Transform.Position, camera?.Forward ?? default, camera?.Position ?? default);
        SetBlendShapes(shapes);
        UpdateCustomBlendShapes();
    }

    /// <summary>
    /// May be called repeatedly, as removing a handler that is not attached does nothing.
    /// </summary>
    private void StopListening()
    {
        if (_arFaceManager is not null) _arFaceManager.FacesChanged -= FaceChanged;
        if (_arCameraManager is null) return;

        _arCameraManager.Stopped -= TakeBackAdvice;
        _arCameraManager.FrameReceived -= CameraFrameUpdated;
    }

    /// <summary>No further picture comes that could do so.</summary>
    private void TakeBackAdvice()
    {
        _blendShapeCoefficients.OnOwnerDisabled();
        OnPlayerNeedsBetterLightingFinished();
    }

    private void FaceChanged(ARFacesChanged changes)
    {
        // Only the first updated face is followed. An empty list keeps the face set before.
        if (changes.Updated is [var face, ..]) Face = face;
    }

    /// <summary>Tells the state of the light with every frame, not only when it changes.</summary>
    private void CameraFrameUpdated(ARCameraFrame frame)
    {
        // Each reading that the frame lacks is carried over from the estimate before.
        _light = new ARLightEstimate(frame.Light.AverageBrightness ?? _light.AverageBrightness)
        {
            AverageColorTemperature = frame.Light.AverageColorTemperature ?? _light.AverageColorTemperature,
            ColorCorrection = frame.Light.ColorCorrection ?? _light.ColorCorrection,
            MainLightDirection = frame.Light.MainLightDirection ?? _light.MainLightDirection,
        };
        // Tests the frame's own brightness, not the carried one, so an old reading neither starts
        // nor ends the advice.
        if (frame.Light.AverageBrightness is not { } brightness) return;

        if (brightness < REQUIRED_LIGHTING_BRIGHTNESS_THRESHOLD) PlayerNeedsBetterLightingStarted();
        else OnPlayerNeedsBetterLightingFinished();
    }
}
