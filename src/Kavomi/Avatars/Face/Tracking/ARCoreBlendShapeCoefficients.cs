/*
 * Produces the expression array for each tracked frame. CalculateBlendShapeCoefficients first
 * decides whether the face looks at the camera, then either measures the mouth and, after it, the
 * eyes, or writes the closed-eyes face; debug overrides come last. A single array is shared by
 * measuring, the neutral face and the overrides, so each result lasts only until the next call.
 * The centring events follow changes of the tracking flag, which OnOwnerDisabled clears.
 */
using System.Globalization;
using System.Numerics;
using static Modules.FaceAndVoice.Face.Tracking.NonDepthBlendShapeConstants;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>
/// Turns one frame of the tracked face into expressions of 0 to 100, in the order of <see cref="NonDepthBlendShapeConstants"/>. While the
/// face looks elsewhere, the eyes are closed and the user is asked to come back.
/// </summary>
public sealed class ARCoreBlendShapeCoefficients
{
    public const int NUM_COEFFICIENTS = BlendShapesConstants.BLENDSHAPE_COUNT;

    /// <summary>Of 19 degrees. The face looks at the camera when its forward direction has more than this along z.</summary>
    public const float MIN_PLAYER_TO_CAMERA_COSINE = 0.9455185532569885f;

    private const float FULL = 100;
    private const float NEUTRAL_EYE_WIDE = 50;

    public readonly ARCoreBlendShapeMouth ArCoreBlendShapeMouth = new();
    public readonly ARCoreBlendShapeEyes ArCoreBlendShapeEyes = new();

    private readonly float[] _blendshapes = new float[NUM_COEFFICIENTS];
    /// <summary>
    /// Sorted, so that the debug text lists the overrides by index.
    /// </summary>
    private readonly SortedDictionary<int, float> _debugOverrides = [];
    private bool _canTrackFace;
    private bool _doDataCollection;
    private bool _zeroOutAllExceptOverrides;

    public event Action? RequestPlayerCenterFaceStarted;

    public event Action? RequestPlayerCenterFaceFinished;

    public string DebugText { get; private set; } = "";

    public bool EnableDebugTextMouth
    {
        get => ArCoreBlendShapeMouth.EnableDebugText;
        set => ArCoreBlendShapeMouth.EnableDebugText = value;
    }

    public bool EnableDebugTextEyes
    {
        get => ArCoreBlendShapeEyes.EnableDebugText;
        set => ArCoreBlendShapeEyes.EnableDebugText = value;
    }

    /// <summary>
    /// Overrides act only while this is true; with both texts off they stay stored but have no
    /// effect.
    /// </summary>
    private bool IsDebuggerEnabled => EnableDebugTextMouth || EnableDebugTextEyes;

    /// <summary>Answers with the same array every time.</summary>
    public float[] CalculateBlendShapeCoefficients(
        Vector3[] vertices, Vector3 faceForward, Vector3 facePos, Vector3 cameraForward, Vector3 cameraPos)
    {
        if (IsDebuggerEnabled) DebugText = "";
        // Raises an event only when the answer differs from the stored flag. The flag starts as
        // false, so a first frame that looks away raises nothing.
        SetCanTrackFace(faceForward.Z > MIN_PLAYER_TO_CAMERA_COSINE);
        if (_canTrackFace)
        {
            Measure(vertices, faceForward, facePos, cameraForward, cameraPos);
        }
        else
        {
            GetOffScreenFace(_blendshapes);
            if (IsDebuggerEnabled) DebugText += "\n PLEASE CENTER THE CAMERA ON YOUR FACE, AND HOLD THE PHONE STEADY\n";
        }

        // Runs after rounding and clamping, so a forced value is used as given, even above 100.
        if (IsDebuggerEnabled && _debugOverrides.Count > 0) ApplyOverrides();
        return _blendshapes;
    }

    /// <summary>Eyes closed, all else at rest.</summary>
    public float[] GetOffScreenFace(float[] blendshapes)
    {
        // Fills the caller's array, which needs room for at least NUM_COEFFICIENTS values.
        blendshapes.AsSpan(0, NUM_COEFFICIENTS).Clear();
        blendshapes[EYE_BLINK_LEFT] = blendshapes[EYE_BLINK_RIGHT] = FULL;
        return blendshapes;
    }

    public float[] GetNeutralScreenFace()
    {
        // Reuses the array that CalculateBlendShapeCoefficients returns, so an earlier result
        // changes with it.
        Array.Clear(_blendshapes);
        _blendshapes[EYE_WIDE_LEFT] = _blendshapes[EYE_WIDE_RIGHT] = NEUTRAL_EYE_WIDE;
        return _blendshapes;
    }

    public void ResetToStartingValues() => ArCoreBlendShapeMouth.ResetJawToStartValue();

    /// <summary>Ends a request to the user, too.</summary>
    public void OnOwnerDisabled()
    {
        // With the flag cleared, the next frame that faces the camera raises the finished event
        // again.
        _canTrackFace = false;
        RequestPlayerCenterFaceFinished?.Invoke();
    }

    /// <summary>Forces an expression to a value while debug texts are on; a negative value frees it again.</summary>
    public void SetOverrideValue(string index, string value)
    {
        // Text that is no number throws, while an index out of range is ignored before the value
        // is even read.
        var place = int.Parse(index, CultureInfo.InvariantCulture);
        if (place is < 0 or >= NUM_COEFFICIENTS) return;

        var forced = float.Parse(value, CultureInfo.InvariantCulture);
        if (forced >= 0) _debugOverrides[place] = forced;
        else _debugOverrides.Remove(place);
    }

    public void ToggleZeroAllExceptOverrides() => _zeroOutAllExceptOverrides = !_zeroOutAllExceptOverrides;

    public void ToggleDataCollection()
    {
        // Each part flips its own flag, so the three agree only if the parts are not toggled
        // separately.
        _doDataCollection = !_doDataCollection;
        ArCoreBlendShapeMouth.ToggleDataCollection();
        ArCoreBlendShapeEyes.ToggleDataCollection();
        Log.Info(_doDataCollection ? "DataCollection begin\n" : "DataCollection end\n");
    }

    private void SetCanTrackFace(bool canTrackFace)
    {
        if (_canTrackFace == canTrackFace) return;

        _canTrackFace = canTrackFace;
        if (canTrackFace) RequestPlayerCenterFaceFinished?.Invoke();
        else RequestPlayerCenterFaceStarted?.Invoke();
    }

    private void Measure(Vector3[] vertices, Vector3 faceForward, Vector3 facePos, Vector3 cameraForward, Vector3 cameraPos)
    {
        Array.Clear(_blendshapes);
        // The mouth goes first because the eyes read its jaw and smile from this array, which was
        // just cleared.
        ArCoreBlendShapeMouth.CalculateMouthBlendShapeCoefficients(vertices, _blendshapes, faceForward, facePos, cameraForward, cameraPos);
        if (EnableDebugTextMouth) DebugText += ArCoreBlendShapeMouth.DebugText;
        ArCoreBlendShapeEyes.CalculateEyeBlendShapeCoefficients(vertices, _blendshapes, faceForward, facePos, cameraForward, cameraPos);
        if (EnableDebugTextEyes) DebugText += ArCoreBlendShapeEyes.DebugText;

        // Rounds to hundredths, then limits: 45.678 becomes 45.68, 103 becomes 100 and -2 becomes
        // 0.
        foreach (ref var value in _blendshapes.AsSpan()) value = Math.Clamp(MathF.Round(value * 100) / 100, 0, FULL);
    }

    private void ApplyOverrides()
    {
        DebugText += "OVERRIDES:";
        // Clears the measured values so that the forced ones can be seen alone.
        if (_zeroOutAllExceptOverrides)
        {
            Array.Clear(_blendshapes);
            DebugText += "(ZERO) ";
        }

        foreach (var (index, value) in _debugOverrides)
        {
            _blendshapes[index] = value;
            DebugText += FormattableString.Invariant($" {index}: {value:000.000} ,");
        }

        DebugText += "\n";
    }
}
