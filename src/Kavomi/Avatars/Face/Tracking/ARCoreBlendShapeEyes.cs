/*
 * Converts the heights of two upper-lid vertices into wide, blink and squint weights. Each frame
 * first runs the reset countdown, then MeasureEye for both eyes, then copies the more open eye's
 * weights to the other, and only then stores jaw, smile and brow for the next frame. MeasureEye
 * smooths the lid height, compares it with its moving average and turns the distance into an open
 * ratio from 0 to 1. The state lives in the two Eye objects and the shared countdown, so frames
 * must come in order and once each.
 */
using System.Numerics;
using static Modules.FaceAndVoice.Face.Tracking.ARCoreFaceMeshConstants;
using static Modules.FaceAndVoice.Face.Tracking.NonDepthBlendShapeConstants;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>
/// Measures how far the eyes are open, by the height of the upper lids over their own average. Both eyes show what the more open one
/// does. It reads jaw and smile of the same frame, so it runs after the mouth.
/// </summary>
public sealed class ARCoreBlendShapeEyes
{
    public const float COEFFICIENT_SCALE = 100;

    /// <summary>
    /// A lid exactly at its average counts as 80 percent open; the other 20 percent are for lids
    /// above it.
    /// </summary>
    private const float EYE_DEFAULT_OPEN_PERCENT = 0.8f;
    private const float FULL_JAW = 120;
    private const float BROW_COMPENSATOR_GAIN = 0.0005f;
    private const double LEAST_DYNAMIC_HEIGHT = 0.0001;
    private const float MOST_SQUINTED_RATIO = 0.3f;
    private const float MOST_SQUINT = 0.6f;
    private const float SAMPLING_FREQUENCY = 30;

    /// <summary>How far below its average a lid closes the eye, in metres.</summary>
    public float EyeHeightDown = 0.00035f;

    /// <summary>How far above its average a lid opens the eye fully.</summary>
    public float EyeHeightUp = 0.0003f;

    /// <summary>
    /// The latest distances below and above the average. Both eyes write them, and each measurement
    /// renews just one of the two.
    /// </summary>
    public float lastLow;
    public float lastHigh;
    /// <summary>
    /// Changing a window size has no effect until the averages are rebuilt or a countdown starts or
    /// ends.
    /// </summary>
    public int MovingAverageSize = 120;
    public int JawMovingAverageSize = 1;
    public int MovingAverageSizeMinMax = 3;
    public int JawMovingAverageSizeMinMax = 1;
    public float SmileCompensatorGain = 0.0049f;

    /// <summary>A jaw or smile that changes faster than this moves the lids too: the eyes then ease towards their usual openness.</summary>
    public float JawDiffAveResetThreshold = 0.1f;

    public float SmileDiffAveResetThreshold = 0.2f;
    public int MouthResetFrames = 45;
    public float MouthCountSmoothTime = 0.15f;

    /// <summary>Takes the closing height from the blinks that were seen.</summary>
    public bool UseDynamicHeights;

    /// <summary>
    /// Read only by ResetLowpass, so a change needs that call, which also gives both eyes fresh
    /// filters.
    /// </summary>
    public uint _Order = 4;
    public float _CutoffFrequency = 3;

    private readonly Eye _right = new("Right", EYE_RIGHT_TOP_LID, EYE_RIGHT_BOTTOM_LID, EYE_WIDE_LEFT, EYE_BLINK_LEFT, EYE_SQUINT_LEFT);
    private readonly Eye _left = new("Left", EYE_LEFT_TOP_LID, EYE_LEFT_BOTTOM_LID, EYE_WIDE_RIGHT, EYE_BLINK_RIGHT, EYE_SQUINT_RIGHT);
    private float _lastSmilePercent;
    private float _lastJawPercent;
    private float _lastBrowRaw;
    private Vector3 _lastCenterTransform;
    private int _countLastMouthReset;
    private bool _isMouthCountDown;
    /// <summary>
    /// True only in the frame that ends a countdown, and used only in the log.
    /// </summary>
    private bool _extendAverage;
    private bool _doDataCollection;
    private bool _printDataHeader;
    private bool _dataMark;

    public ARCoreBlendShapeEyes()
    {
        // The eyes start without averages and filters, so both calls must come before the first
        // frame.
        ResetMovingAverage();
        ResetLowpass();
    }

    public bool EnableDebugText { get; set; }

    public string DebugText { get; private set; } = "";

    /// <summary>Fills in six expressions and leaves the others alone.</summary>
    public float[] CalculateEyeBlendShapeCoefficients(Vector3[] vertices, float[] blendshapes,
        Vector3 faceForward, Vector3 facePos, Vector3 cameraForward, Vector3 cameraPos)
    {
        if (EnableDebugText) DebugText = DescribeFrame(blendshapes, faceForward);
        if (_doDataCollection) LogLandmarks(vertices, faceForward);

        CountDown();
        MeasureEye(_right, vertices, blendshapes, faceForward, facePos - cameraPos);
        MeasureEye(_left, vertices, blendshapes, faceForward, facePos - cameraPos);
        // With ratios of 0.8 and 0.5, both eyes get 80 wide and 20 blink. On a tie the values from
        // the right landmarks are used.
        var (open, other) = blendshapes[_left.Wide] > blendshapes[_right.Wide] ? (_left, _right) : (_right, _left);
        blendshapes[other.Wide] = blendshapes[open.Wide];
        blendshapes[other.Blink] = blendshapes[open.Blink];
        blendshapes[other.Squint] = blendshapes[open.Squint];

        // Stored only after both eyes are measured, since both compare with the frame before.
        _lastCenterTransform = faceForward;
        _lastBrowRaw = blendshapes[BROW_UP];
        _lastJawPercent = ToShare(blendshapes[JAW_OPEN], COEFFICIENT_SCALE);
        _lastSmilePercent = ToShare(blendshapes[MOUTH_SMILE_LEFT], COEFFICIENT_SCALE);
        return blendshapes;
    }

    public void ResetMovingAverage()
    {
        foreach (var eye in (ReadOnlySpan<Eye>)[_right, _left])
        {
            eye.TopLid = new(MovingAverageSize);
            eye.Peaks = new(MovingAverageSizeMinMax);
            eye.Troughs = new(MovingAverageSizeMinMax);
        }
    }

    public void ResetLowpass()
    {
        _right.LowPass = new ButterworthFilter(_Order, SAMPLING_FREQUENCY, _CutoffFrequency, 1);
        _left.LowPass = new ButterworthFilter(_Order, SAMPLING_FREQUENCY, _CutoffFrequency, 1);
    }

    /// <summary>Marks the logged lines, so that a moment can be found again.</summary>
    public void DataMark(bool value) => _dataMark = value;

    /// <summary>Logs what is measured, for those who tune this.</summary>
    public void ToggleDataCollection()
    {
        _doDataCollection = !_doDataCollection;
        if (_doDataCollection) _printDataHeader = true;
        Log.Info(_doDataCollection ? "DataCollection begin\n" : "DataCollection end\n");
    }

    /// <summary>
    /// Limits first, so 60 of 100 gives 0.6, 150 gives 1 and -5 gives 0.
    /// </summary>
    private static float ToShare(float value, float full) => Math.Clamp(value, 0, full) / full;

    private static string DescribeFrame(float[] shapes, Vector3 faceForward) =>
        FormattableString.Invariant($"Face Forward x: {faceForward.X:0.000}, y: {faceForward.Y:0.000}, z: {faceForward.Z:0.000}\n")
        + FormattableString.Invariant($"Brow Up: {shapes[BROW_UP]} Brow Down: {shapes[BROW_DOWN]} Smile Left: {shapes[MOUTH_SMILE_LEFT]} ")
        + FormattableString.Invariant($"Smile Right: {shapes[MOUTH_SMILE_RIGHT]} JawOpen: {shapes[JAW_OPEN]}\n");

    private void CountDown()
    {
        _extendAverage = false;
        // With MouthResetFrames at 45, counting goes on while the result is 0 or more, so the 46th
        // frame after the last reset restores the long windows.
        if (!_isMouthCountDown || --_countLastMouthReset >= 0) return;

        _isMouthCountDown = false;
        _extendAverage = true;
        _right.SetWindows(MovingAverageSize, MovingAverageSizeMinMax);
        _left.SetWindows(MovingAverageSize, MovingAverageSizeMinMax);
    }

    private void MeasureEye(Eye eye, Vector3[] vertices, float[] blendshapes, Vector3 faceForward, Vector3 toFaceFromCamera)
    {
        var smile = ToShare(blendshapes[MOUTH_SMILE_LEFT], COEFFICIENT_SCALE);
        // A smile of 50 adds 0.5 * 0.0049 = 0.00245 to the lid height, before the filter, so that
        // both are smoothed together.
        var smileCompensation = MathF.Min(smile * SmileCompensatorGain, SmileCompensatorGain);
        // The filter carries its past with it, so each eye has its own and feeds it once a frame.
        var lid = eye.LowPass.Smooth(vertices[eye.TopLidVertex].Y + smileCompensation);

        var jaw = ToShare(blendshapes[JAW_OPEN], FULL_JAW);
        var jawDiff = MathF.Abs(jaw - _lastJawPercent);
        var smileDiff = smile - _lastSmilePercent;
        // A smile that goes from 30 to 55 gives 0.25, which is over 0.2 and starts a countdown.
        var isReset = jawDiff > JawDiffAveResetThreshold || MathF.Abs(smileDiff) > SmileDiffAveResetThreshold;
        if (isReset)
        {
            (_isMouthCountDown, _countLastMouthReset) = (true, MouthResetFrames);
            // Forgets the old heights and shortens the windows, so the average stays near the
            // newest lid height and the target ratio near 0.8. A new reset in mid-countdown starts
            // the count afresh.
            eye.Reset();
            eye.SetWindows(JawMovingAverageSize, JawMovingAverageSizeMinMax);
        }

        var average = eye.TopLid.AddValue(lid);
        // The peak average is only logged; the trough average can replace the closing height.
        var peakAverage = eye.Peaks.AddIfMaxPeakLastFrame(lid, average);
        var troughAverage = eye.Troughs.AddIfMinPeakLastFrame(lid, average);
        // An average of 0.0200 and a trough of 0.0196 give a closing height of 0.0004. Without a
        // positive trough average clearly below the lid's, the fixed EyeHeightDown is used, which
        // also keeps a tiny difference from becoming the divisor.
        var isBlinkKnown = troughAverage > 0 && average - troughAverage > LEAST_DYNAMIC_HEIGHT;
        var heightDown = UseDynamicHeights && isBlinkKnown ? average - troughAverage : EyeHeightDown;

        var ratio = MeasureOpenRatio(average - lid, heightDown);
        // While the countdown runs, the ratio glides from the eye's previous one, softening the
        // jump that the reset makes.
        if (_isMouthCountDown)
        {
            var speed = 0f;
            ratio = Smoothing.SmoothDamp(eye.PreviousRatio, ratio, ref speed, MouthCountSmoothTime, Time.DeltaTime);
        }

        // Stored in every frame, so that gliding can begin from the last ratio at any time. It is
        // this eye's own, from before the two are matched.
        eye.PreviousRatio = ratio;
        blendshapes[eye.Wide] = ratio * COEFFICIENT_SCALE;
        blendshapes[eye.Blink] = (1 - ratio) * COEFFICIENT_SCALE;
        // Squint peaks at a ratio of 0.3 and falls to 0 on both sides: 0.15 gives 0.5, so 30; 0.3
        // gives 1, so 60; 0.8 gives 0.5 / -0.7 + 1 = 0.29, so about 17.
        var squint = ratio <= MOST_SQUINTED_RATIO
            ? ratio / MOST_SQUINTED_RATIO
            : (ratio - MOST_SQUINTED_RATIO) / (MOST_SQUINTED_RATIO - 1) + 1;
        blendshapes[eye.Squint] = squint * MOST_SQUINT * COEFFICIENT_SCALE;

        if (EnableDebugText) DebugText += Describe();
        if (_doDataCollection) LogMeasures();

        // Only for debug text and log; the lid height does not include it.
        float MeasureBrowCompensation() => ToShare(blendshapes[BROW_UP], COEFFICIENT_SCALE) * BROW_COMPENSATOR_GAIN;

        string Describe()
        {
            // Measured against the frame before, as _lastCenterTransform is renewed after both
            // eyes.
            var turn = faceForward - _lastCenterTransform;
            return FormattableString.Invariant($"{eye.Name}, FaceV mag: {turn.Length():0.000000} ({turn.X:+0.000000;-#.000000},")
                + FormattableString.Invariant($"{turn.Y:+0.000000;-#.000000},{turn.Z:+0.000000;-#.000000}\n")
                + FormattableString.Invariant($"brow comp {MeasureBrowCompensation():0.0000} , smile comp {smileCompensation:0.0000}, ")
                + FormattableString.Invariant($"open ratio {ratio:00.0000}, closed ratio {1 - ratio:00.0000}");
        }

        void LogMeasures()
        {
            LogHeader();
            // The values must keep the order of the columns in LogHeader. Invariant formatting
            // keeps decimal commas from splitting a column.
            Log.Info(FormattableString.Invariant($" {_dataMark},{ratio},{jaw},{vertices[eye.TopLidVertex].Y},{lid},{average},")
                + FormattableString.Invariant($"{peakAverage},{troughAverage},")
                + FormattableString.Invariant(
                    $"{eye.TopLid.Count},{isReset},{_extendAverage},{smile},{smileDiff},{jawDiff},{blendshapes[JAW_OPEN]},")
                + FormattableString.Invariant($"{blendshapes[MOUTH_CLOSE]},{blendshapes[BROW_UP] - _lastBrowRaw},")
                + FormattableString.Invariant($"{MeasureBrowCompensation()},{smileCompensation},")
                + FormattableString.Invariant($"{faceForward.X},{faceForward.Y},{blendshapes[BROW_UP]},{vertices[eye.TopLidVertex].Y},")
                + FormattableString.Invariant(
                    $"{vertices[eye.BottomLidVertex].Y},{(float)Time.UnscaledNow},{toFaceFromCamera.X}, {toFaceFromCamera.Y},")
                + FormattableString.Invariant($"{toFaceFromCamera.Z}, {MathF.Abs(average - lid)},{EyeHeightUp},{EyeHeightDown} ")
                + FormattableString.Invariant($"//quib data {eye.Name} "));
        }
    }

    /// <param name="drop">How far the lid stands below its average.</param>
    private float MeasureOpenRatio(float drop, float heightDown)
    {
        // A lid 0.00015 above its average gives 0.8 + 0.5 * 0.2 = 0.9; from 0.0003 upwards the eye
        // is fully open.
        if (drop < 0)
        {
            lastHigh = -drop;
            return Math.Clamp(EYE_DEFAULT_OPEN_PERCENT + -drop / EyeHeightUp * (1 - EYE_DEFAULT_OPEN_PERCENT), 0, 1);
        }

        // With a closing height of 0.00035, a drop of 0.000175 gives 0.8 - 0.5 * 0.8 = 0.4, and a
        // drop of 0.00035 gives 0.
        lastLow = drop;
        return Math.Clamp(EYE_DEFAULT_OPEN_PERCENT - drop / heightDown * EYE_DEFAULT_OPEN_PERCENT, 0, 1);
    }

    private void LogHeader()
    {
        // The flag is raised when collecting starts, so the header appears once, before the right
        // eye's first row.
        if (!_printDataHeader) return;

        _printDataHeader = false;
        Log.Info("_dataMark,openRatio,jawopenPercent,topLidYRaw,topLidY,averageTopLid,averageTopLidMax,averageTopLidMin,_eyeTopLidAve.Count,reset,"
            + "extendAverage,smilePercent,smilediff,jawDiff,jawopenRAW,mouthClosedPercent,browRAWDiff,browcompensation,smilecompensationNew,"
            + "faceForward.x,faceForward.y,browRawPercent,vertices[topLidVertIndex].y,vertices[bottomLidVertIndex].y,dTime,"
            + "toFaceFromCamera.x,toFaceFromCamera.y,toFaceFromCamera.z,diff,EyeHeightUp,EyeHeightDown//quib data Right quib data Left");
    }

    private void LogLandmarks(Vector3[] vertices, Vector3 faceForward)
    {
        FaceDataText.LogVector(faceForward, "ARCoreCenterTransform");
        FaceDataText.LogLandmark(vertices, EYE_RIGHT_TOP_LID, nameof(EYE_RIGHT_TOP_LID));
        FaceDataText.LogLandmark(vertices, EYE_RIGHT_BOTTOM_LID, nameof(EYE_RIGHT_BOTTOM_LID));
        FaceDataText.LogLandmark(vertices, EYE_LEFT_TOP_LID, nameof(EYE_LEFT_TOP_LID));
        FaceDataText.LogLandmark(vertices, EYE_LEFT_BOTTOM_LID, nameof(EYE_LEFT_BOTTOM_LID));
        Log.Info($" dataMark {_dataMark}, // DataMark");
    }

    /// <summary>The landmarks of one eye, where its values go (those of the other side, as in a mirror), and what is known of it.</summary>
    private sealed class Eye(string name, int topLidVertex, int bottomLidVertex, int wide, int blink, int squint)
    {
        public string Name => name;
        public int TopLidVertex => topLidVertex;
        public int BottomLidVertex => bottomLidVertex;
        public int Wide => wide;
        public int Blink => blink;
        public int Squint => squint;

        public MovingAverage TopLid { get; set; } = null!;
        public MovingAverage Peaks { get; set; } = null!;
        public MovingAverage Troughs { get; set; } = null!;
        public ILowPassFilter LowPass { get; set; } = null!;
        public float PreviousRatio { get; set; }

        /// <summary>
        /// Leaves the filter and PreviousRatio alone, so smoothing and gliding go on across a
        /// reset.
        /// </summary>
        public void Reset()
        {
            TopLid.ResetAverage();
            Peaks.ResetAverage();
            Troughs.ResetAverage();
        }

        public void SetWindows(int lid, int turningPoints)
        {
            TopLid.MaxWindow = lid;
            Peaks.MaxWindow = turningPoints;
            Troughs.MaxWindow = turningPoints;
        }
    }
}
