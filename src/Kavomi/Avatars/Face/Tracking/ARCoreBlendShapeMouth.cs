/*
 * Turns distances between landmarks of a face mesh into scores for jaw, mouth, smile and brows,
 * written into an array that the caller hands in. CalculateMouthBlendShapeCoefficients is the way
 * in and measures jaw, pouting, smiles and brows in that order; the brows come last because they
 * read a smile score. The learned closed jaw, the resting brow and two low-pass filters live on
 * from frame to frame, so a result depends on earlier calls too. Data collection and debug text
 * report the same figures without changing them.
 */
using System.Numerics;
using static Modules.FaceAndVoice.Face.Tracking.ARCoreFaceMeshConstants;
using static Modules.FaceAndVoice.Face.Tracking.NonDepthBlendShapeConstants;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>
/// Measures jaw, lips, smile and brows of a tracked face. It learns the closed jaw and the resting brow while it runs, and wants one
/// new mesh a frame.
/// </summary>
public sealed class ARCoreBlendShapeMouth
{
    /// <summary>
    /// The score of a fully made expression. It is no common ceiling: the jaw may reach 300, mouth
    /// close stops at 38, and smile and pucker are left unclamped.
    /// </summary>
    public const float COEFFICIENT_SCALE = 100;

    // In metres, from below the nose to the chin.
    private const float DATA_JAW_MIN_AVE = 0.07095f;
    /// <summary>
    /// Serves twice: as the limit handed to the search for the closed jaw, and as the closed jaw
    /// itself until one is learned.
    /// </summary>
    private const float DATA_JAW_MAX = 0.0743f;
    /// <summary>
    /// Opening, in metres, that scores 100 when the face's forward vector has a Y of 0.
    /// </summary>
    private const float JAW_RANGE = 0.0254f;
    private const float MOST_JAW_OPEN = 300;

    private const float LEAST_JAW_FOR_MOUTH_CLOSE = 0.1f;
    private const float JAW_OF_FULL_MOUTH_CLOSE = 0.35f;
    private const float MOST_MOUTH_CLOSE = 38;

    // In millimetres, but for the lip gap.
    private const float MILLIMETRES = 1000;
    /// <summary>
    /// Each corner of the mouth must lie nearer to the middle of the face than this before pouting
    /// is measured at all.
    /// </summary>
    private const float POUTING_CORNER = 31.5f;
    private const float POUTING_WIDTH = 49.5f;
    private const float PUCKER_PER_MILLIMETRE = 10;
    private const float FUNNEL_LIP_GAP_CM = 0.6f;
    /// <summary>
    /// A corner this far below the origin scores no smile.
    /// </summary>
    private const float RESTING_CORNER = 44;
    private const float SMILE_PER_MILLIMETRE = 14;
    private const float BROW_UP_RANGE = 8;
    private const float BROW_DOWN_RANGE = 4;
    /// <summary>
    /// Millimetres added to the brow's height at a smile of 100, and in proportion below that.
    /// </summary>
    private const float BROW_RISE_BY_SMILE = 3.27f;
    /// <summary>
    /// Millimetres by which the expected resting height changes per unit of forward Y, so the brow
    /// is expected lower as that Y grows.
    /// </summary>
    private const float BROW_RISE_BY_PITCH = -8.68f;
    private const float BROW_OFFSET = -0.244f;
    private const float DEAD_ZONE_STEP = 0.05f;

    /// <summary>
    /// This and the cutoff are read only while ResetLowpass builds the filters, so a new value does
    /// nothing until that is called.
    /// </summary>
    public uint _Order = 4;
    public float _CutoffFrequency = 3;

    /// <summary>
    /// The filters count calls, not time. At 60 calls a second a cutoff of 3 would act like one of
    /// 6.
    /// </summary>
    private const float SAMPLING_FREQUENCY = 30;

    private readonly MovingAverage _jawMinAve = new() { LastMagnitude = DATA_JAW_MIN_AVE };
    /// <summary>
    /// Feeds only the debug text and the log; no score depends on it.
    /// </summary>
    private readonly MovingAverage _jawAve = new(90);
    /// <summary>
    /// Takes values only until its window is full. From then on its average stands as the resting
    /// brow.
    /// </summary>
    private readonly MovingAverage _browAve = new(120);
    /// <summary>
    /// Kept for the trend slope in the log; no score reads it.
    /// </summary>
    private readonly MovingAverage _playerFacingY = new(7);
    private ILowPassFilter _lowPassFilterBrows = null!;
    private ILowPassFilter _lowPassFilterFaceForwardY = null!;
    private float _jawMinOpened = DATA_JAW_MAX;
    /// <summary>
    /// Filtered forward Y at the last frame in which the resting brow was still being learned.
    /// Later pitch is compared with it.
    /// </summary>
    private float _browCenterVectorY;
    /// <summary>
    /// Millimetres around the resting height in which the brow scores nothing.
    /// </summary>
    private float _browDeadZone;
    private bool _doDataCollection;
    /// <summary>
    /// True for just the first measured frame of a collection, so that each table gets one header.
    /// </summary>
    private bool _printDataHeader;

    public ARCoreBlendShapeMouth() => ResetLowpass();

    public bool EnableDebugText { get; set; }

    public string DebugText { get; private set; } = "";

    /// <summary>Fills in eight expressions and leaves the others alone.</summary>
    /// <param name="vertices">In the head's own frame, in metres.</param>
    public float[] CalculateMouthBlendShapeCoefficients(Vector3[] vertices, float[] blendshapes,
        Vector3 faceForward, Vector3 facePos, Vector3 cameraForward, Vector3 cameraPos)
    {
        // The steps below append to the text, so it would grow with each frame if it were not
        // emptied here.
        if (EnableDebugText) DebugText = "";
        if (_doDataCollection) LogLandmarks(vertices);

        var toFaceFromCamera = facePos - cameraPos;
        MeasureJaw(vertices, blendshapes, faceForward.Y, toFaceFromCamera);
        MeasurePouting(vertices, blendshapes);
        // The sides are crossed on purpose of the output: the left smile is read from the right
        // corner, and the next line does the reverse.
        blendshapes[MOUTH_SMILE_LEFT] = MeasureSmile(vertices[MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT]);
        blendshapes[MOUTH_SMILE_RIGHT] = MeasureSmile(vertices[MOUTH_OUTSIDE_CORNER_2ND_POINT_LEFT]);
        // Must follow the smiles, because the brow is corrected by the left smile of this same
        // frame.
        MeasureBrows(vertices, blendshapes, faceForward.Y, toFaceFromCamera);

        if (EnableDebugText) DebugText += DescribeMouth(blendshapes);
        // Cleared only here, since both the jaw and the brows have to see it to print their
        // headers.
        if (_doDataCollection) _printDataHeader = false;
        return blendshapes;
    }

    /// <summary>Forgets the closed jaw.</summary>
    public void ResetJawToStartValue()
    {
        // The next measurement overwrites this field from _jawMinAve, so resetting that average is
        // what really forgets the jaw.
        _jawMinOpened = DATA_JAW_MAX;
        _jawMinAve.ResetAverage();
    }

    /// <summary>
    /// Only the jaw is learned anew; resting brow, filters and dead zone keep their values.
    /// </summary>
    public void ResetToStartingValues() => ResetJawToStartValue();

    public void ResetLowpass()
    {
        // Both filters get equal settings, so brow and pitch lag alike and can be compared within
        // a frame. Building them anew drops their history.
        _lowPassFilterBrows = new ButterworthFilter(_Order, SAMPLING_FREQUENCY, _CutoffFrequency, 1);
        _lowPassFilterFaceForwardY = new ButterworthFilter(_Order, SAMPLING_FREQUENCY, _CutoffFrequency, 1);
    }

    /// <summary>Logs what is measured, for those who tune this.</summary>
    public void ToggleDataCollection()
    {
        _doDataCollection = !_doDataCollection;
        if (_doDataCollection) _printDataHeader = true;
        Log.Info(_doDataCollection ? "DataCollection begin\n" : "DataCollection end\n");
    }

    public string GetBrowDeadZone() => FormattableString.Invariant($"{_browDeadZone}");

    /// <summary>A dead zone as wide as the range would leave nothing to measure.</summary>
    public void IncreaseDeadZone() => _browDeadZone = MathF.Min(_browDeadZone + DEAD_ZONE_STEP, BROW_DOWN_RANGE - DEAD_ZONE_STEP);

    /// <summary>
    /// Below zero a resting brow would score: at -1 and no difference, (0 + 1) / (4 + 1) gives 20.
    /// </summary>
    public void DecreaseDeadZone() => _browDeadZone = MathF.Max(_browDeadZone - DEAD_ZONE_STEP, 0);

    /// <summary>
    /// A corner at Y = -0.040 gives (44 - 40) * 14 = 56. The result goes below 0 under -44 mm and
    /// beyond 100 above about -36.9 mm, so readers that need a bounded value must clamp it.
    /// </summary>
    private static float MeasureSmile(Vector3 corner) => (RESTING_CORNER + corner.Y * MILLIMETRES) * SMILE_PER_MILLIMETRE;

    /// <summary>
    /// Scores lips that stay together while the jaw drops. With a ratio of 0.2 and lips parted by
    /// half the jaw's opening, 0.2 / 0.35 * 0.5 gives about 28.6; with touching lips it would be
    /// 57, cut to 38.
    /// </summary>
    private static float MeasureMouthClose(float jawOpenRatio, float jawOpenDiff, float lipsOpen)
    {
        // Besides ignoring a nearly closed jaw, this keeps the division below away from zero and
        // the share from turning negative.
        if (jawOpenRatio < LEAST_JAW_FOR_MOUTH_CLOSE || jawOpenDiff <= 0 || lipsOpen > jawOpenDiff) return 0;

        var share = Math.Clamp(jawOpenRatio / JAW_OF_FULL_MOUTH_CLOSE, 0, 1) * (1 - lipsOpen / jawOpenDiff);
        return Math.Clamp(share * COEFFICIENT_SCALE, 0, MOST_MOUTH_CLOSE);
    }

    private static void MeasurePouting(Vector3[] vertices, float[] blendshapes)
    {
        // Zeroed before the early return, or a mouth that is no longer narrow would keep whatever
        // scores the array already held.
        blendshapes[MOUTH_PUCKER] = blendshapes[MOUTH_FUNNEL] = 0;
        var isNarrow = vertices[MOUTH_OUTSIDE_CORNER_2ND_POINT_LEFT].X * MILLIMETRES < POUTING_CORNER
            && vertices[MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT].X * MILLIMETRES > -POUTING_CORNER;
        if (!isNarrow) return;

        // Only X counts, so a corner that is raised or lies deeper does not widen the mouth.
        var width = MathF.Abs(vertices[MOUTH_OUTSIDE_CORNER_1ST_POINT_LEFT].X - vertices[MOUTH_OUTSIDE_CORNER_1ST_POINT_RIGHT].X) * MILLIMETRES;
        // A width of 45 mm gives (49.5 - 45) * 10 = 45. Wider than 49.5 mm gives 0, and there is
        // no upper limit.
        var pucker = MathF.Max(POUTING_WIDTH - width, 0) * PUCKER_PER_MILLIMETRE;
        var lipGap = (vertices[LIP_LOW_CENTER_UPPER].Y - vertices[LIP_HIGH_CENTER_LOWER].Y) * 100;
        blendshapes[MOUTH_PUCKER] = pucker;
        blendshapes[MOUTH_FUNNEL] = lipGap >= FUNNEL_LIP_GAP_CM ? pucker : 0;
    }

    private static string DescribeMouth(float[] shapes) => FormattableString.Invariant(
        $" jawOpen 0: {shapes[JAW_OPEN]:0.0000} mouthSmileLeft 17: {shapes[MOUTH_SMILE_RIGHT]:0.0000}")
        + FormattableString.Invariant($" mouthSmileRight 16: {shapes[MOUTH_SMILE_LEFT]:0.0000} mouthClose 18: {shapes[MOUTH_CLOSE]:0.0000}")
        + FormattableString.Invariant($" mouthFunnel 19: {shapes[MOUTH_FUNNEL]:0.0000} mouthPucker 20: {shapes[MOUTH_PUCKER]:0.0000}\n");

    private static void LogLandmarks(Vector3[] vertices)
    {
        FaceDataText.LogLandmark(vertices, MID_PHILTRUM, nameof(MID_PHILTRUM));
        FaceDataText.LogLandmark(vertices, CHIN_CENTER, nameof(CHIN_CENTER));
        FaceDataText.LogLandmark(vertices, LIP_LOW_CENTER_UPPER, nameof(LIP_LOW_CENTER_UPPER));
        FaceDataText.LogLandmark(vertices, LIP_HIGH_CENTER_LOWER, nameof(LIP_HIGH_CENTER_LOWER));
        FaceDataText.LogLandmark(vertices, BROW_UPPER_LEFT, nameof(BROW_UPPER_LEFT));
        FaceDataText.LogLandmark(vertices, MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT, nameof(MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT));
        FaceDataText.LogLandmark(vertices, MOUTH_OUTSIDE_CORNER_2ND_POINT_LEFT, nameof(MOUTH_OUTSIDE_CORNER_2ND_POINT_LEFT));
    }

    /// <summary>A jaw counts as closed where it turns back from its narrowest.</summary>
    private void MeasureJaw(Vector3[] vertices, float[] blendshapes, float pitch, Vector3 toFaceFromCamera)
    {
        // A distance between two points of the same mesh, so moving the head as a whole does not
        // change it.
        var jawOpenMagnitude = Vector3.Distance(vertices[MID_PHILTRUM], vertices[CHIN_CENTER]);
        var jawAverage = _jawAve.AddValue(jawOpenMagnitude);

        if (EnableDebugText) _jawMinAve.DebugContext = nameof(_jawMinOpened);
        var closedJaw = _jawMinAve.AddIfMinPeakLastFrame(jawOpenMagnitude, DATA_JAW_MAX);
        // Zero is taken as no closed jaw yet. Used as it is, it would count the whole distance as
        // opening: 0.0743 / 0.0254 would score about 292.
        _jawMinOpened = closedJaw == 0 ? DATA_JAW_MAX : closedJaw;

        // Pitch is the forward vector's Y and scales the range: 0.2 asks for 30.5 mm to score 100,
        // -0.2 for only 20.3 mm.
        var jawMaxOpened = _jawMinOpened + (pitch + 1) * JAW_RANGE;
        var jawOpenDiff = jawOpenMagnitude - _jawMinOpened;
        // With a closed jaw of 0.0720, a reading of 0.0847 and pitch 0, this is 0.0127 / 0.0254 =
        // 0.5, a score of 50. A reading below the closed jaw turns negative and is clamped to 0.
        var jawOpenRatio = jawOpenDiff / (jawMaxOpened - _jawMinOpened);
        var lipsOpenMagnitude = Vector3.Distance(vertices[LIP_LOW_CENTER_UPPER], vertices[LIP_HIGH_CENTER_LOWER]);
        var mouthClose = MeasureMouthClose(jawOpenRatio, jawOpenDiff, lipsOpenMagnitude);
        blendshapes[JAW_OPEN] = Math.Clamp(jawOpenRatio * COEFFICIENT_SCALE, 0, MOST_JAW_OPEN);
        blendshapes[MOUTH_CLOSE] = mouthClose;

        if (EnableDebugText)
        {
            DebugText += FormattableString.Invariant(
                $"jawOpenMagnitude: {jawOpenMagnitude:0.0000}, _jawMinOpened: {_jawMinOpened:0.00000} ")
                + FormattableString.Invariant($"jawMaxOpened: {jawMaxOpened:0.00000} jawOpenDiff: {jawOpenDiff:0.00000} ")
                + FormattableString.Invariant(
                    $"jawOpenRatio: {jawOpenRatio:0.0000} jawAverage: {jawAverage:0.0000} threshold: {DATA_JAW_MAX:0.0000}\n")
                + FormattableString.Invariant($"lipsOpenMagnitude: {lipsOpenMagnitude:000.0000} jawOpenDiff: {jawOpenDiff:000.0000} ")
                + FormattableString.Invariant($"mouthClose: {mouthClose:0.00000} dTime: {(float)Time.UnscaledNow}\n");
        }

        if (!_doDataCollection) return;
        if (_printDataHeader)
        {
            Log.Info("jawOpenMagnitude,_jawMinOpened,jawMaxOpened,jawOpenDiff,jawOpenRatio,lipsOpenMagnitude,jawOpenDiff,mouthClose,"
                + "dTime,threshold,jawAverage,toFaceFromCamera.x,toFaceFromCamera.y,toFaceFromCamera.z //quib data mouth ");
        }

        // Columns must stay in the header's order. Invariant formatting keeps decimal commas from
        // splitting a number into two columns.
        Log.Info(FormattableString.Invariant($" {jawOpenMagnitude},{_jawMinOpened},{jawMaxOpened},{jawOpenDiff},{jawOpenRatio},{lipsOpenMagnitude},")
            + FormattableString.Invariant($"{jawOpenDiff},{mouthClose},{(float)Time.UnscaledNow}, {DATA_JAW_MAX}, {jawAverage}, ")
            + FormattableString.Invariant($"{toFaceFromCamera.X}, {toFaceFromCamera.Y}, {toFaceFromCamera.Z}, //quib data mouth "));
    }

    /// <summary>The resting height is learned once, and corrected by the head's pitch since then.</summary>
    private void MeasureBrows(Vector3[] vertices, float[] blendshapes, float pitch, Vector3 toFaceFromCamera)
    {
        // One landmark, on the left brow, stands for both brows.
        var browRaw = vertices[BROW_UPPER_LEFT].Y * MILLIMETRES;
        // The smile is clamped first because MeasureSmile has no bounds. A score of 50 adds 1.635
        // mm.
        var smileCompensation = Math.Clamp(blendshapes[MOUTH_SMILE_LEFT], 0, COEFFICIENT_SCALE) / COEFFICIENT_SCALE * BROW_RISE_BY_SMILE;
        var browY = _lowPassFilterBrows.Smooth(browRaw + smileCompensation);
        var faceForwardYFiltered = _lowPassFilterFaceForwardY.Smooth(pitch);
        _playerFacingY.AddValue(faceForwardYFiltered);

        // While learning, the centre follows the current pitch, so the angle difference is 0 and
        // only the fixed offset applies. Once the window is full, both centre and average stand
        // still.
        if (!_browAve.isWindowFull())
        {
            _browCenterVectorY = faceForwardYFiltered;
            _browAve.AddValue(browY);
        }

        var faceAngleDiff = faceForwardYFiltered - _browCenterVectorY;
        // A forward Y that has grown by 0.1 gives 0.1 * -8.68 - 0.244, so the brow is expected
        // 1.112 mm lower.
        var averageFaceCompensation = faceAngleDiff * BROW_RISE_BY_PITCH + BROW_OFFSET;
        var browAverage = _browAve.Average + averageFaceCompensation;
        // Negative when the brow stands above its expected height.
        var browDiff = browAverage - browY;
        var isUp = browDiff < 0;
        var range = isUp ? BROW_UP_RANGE : BROW_DOWN_RANGE;
        // With a dead zone of 1, a brow 4.5 mm up gives (4.5 - 1) / (8 - 1), a score of 50. Inside
        // the dead zone the result is negative and the clamp makes it 0. The divisor stays
        // positive because IncreaseDeadZone stops short of the smaller range.
        var browPercent = (MathF.Abs(browDiff) - _browDeadZone) / (range - _browDeadZone) * COEFFICIENT_SCALE;
        var brow = Math.Clamp(browPercent, 0, COEFFICIENT_SCALE);
        (blendshapes[BROW_UP], blendshapes[BROW_DOWN]) = isUp ? (brow, 0f) : (0f, brow);

        if (!_doDataCollection) return;
        if (_printDataHeader)
        {
            Log.Info("jawOpen,faceForward.y,faceForwardYFiltered,browRaw,browY,browaverage,browDiff,browUp,browDown,dTime,"
                + "toFaceFromCamera.x,toFaceFromCamera.y,toFaceFromCamera.z,browPercent,isWindowFull,faceAngleDiff,browaverageRAW,"
                + "averageFaceCompensation,faceForward.y Trend Slope,smileCompensation,smile //quib data brow ");
        }

        // The difference is logged without its sign; the up and down columns tell the side.
        // browPercent is logged before clamping.
        Log.Info(FormattableString.Invariant($" {blendshapes[JAW_OPEN]},{pitch},{faceForwardYFiltered},{browRaw},{browY},{browAverage},")
            + FormattableString.Invariant(
                $"{MathF.Abs(browDiff)},{blendshapes[BROW_UP]},{blendshapes[BROW_DOWN]}, {(float)Time.UnscaledNow}, ")
            + FormattableString.Invariant(
                $"{toFaceFromCamera.X},{toFaceFromCamera.Y},{toFaceFromCamera.Z},{browPercent},{_browAve.isWindowFull()},")
            + FormattableString.Invariant($"{faceAngleDiff},{_browAve.Average},{averageFaceCompensation},{_playerFacingY.GetTrendSlope()},")
            + FormattableString.Invariant($"{smileCompensation},{blendshapes[MOUTH_SMILE_RIGHT]} //quib data brow "));
    }
}
