/*
 * Checks how landmark positions become blend shape values from 0 to 100, and how earlier frames
 * change the result. The constructor sets up a neutral face, the Set methods move its landmarks,
 * and Measure hands the whole face to the calculator as one frame. The calculator learns from what
 * it sees, such as the closed jaw and the brows' resting height, so the number and order of
 * Measure calls are part of each test. Settle runs frames whose results are of no interest.
 */
using System.Numerics;
using Modules.FaceAndVoice.Face.Tracking;
using static Modules.FaceAndVoice.Face.Tracking.ARCoreFaceMeshConstants;
using static Modules.FaceAndVoice.Face.Tracking.NonDepthBlendShapeConstants;

namespace Kavomi.Tests.Avatars.Face;

/// <summary>Measures expressions of a face whose landmarks a test moves, in millimetres.</summary>
public sealed class FaceExpressionTests : IDisposable
{
    private const float LID = 34;
    private const float CLOSED_JAW = 74.3f;

    private readonly AppWorld _world = new();
    private readonly ARCoreBlendShapeCoefficients _calculator = new();
    /// <summary>
    /// Landmarks that no test sets stay at the origin.
    /// </summary>
    private readonly Vector3[] _face = new Vector3[468];
    private readonly List<string> _requests = [];

    public FaceExpressionTests()
    {
        _calculator.RequestPlayerCenterFaceStarted += () => _requests.Add("center");
        _calculator.RequestPlayerCenterFaceFinished += () => _requests.Add("centered");
        SetLids(LID, LID);
        SetJaw(CLOSED_JAW);
        SetMouth(cornerHeight: -44, halfWidth: 32);
        Set(BROW_UPPER_LEFT, 30, 50);
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The jaw opens over 25.4 mm from the closed 74.3: 87 is 12.7 mm further, hence 50, and 99.7
    /// is the full way. Beyond that the value stays at 100.
    /// </summary>
    [Theory]
    [InlineData(74.3f, 0)]
    [InlineData(87, 50)]
    [InlineData(99.7f, 100)]
    [InlineData(200, 100)]
    public void The_jaw_opens_with_the_way_from_nose_to_chin(float millimetres, float expected)
    {
        SetJaw(millimetres);

        Assert.Equal(expected, Measure()[JAW_OPEN], 0.1f);
    }

    [Fact]
    public void A_closed_jaw_is_learned_where_it_turns_back()
    {
        // The distance falls to 70 and then rises, so 70 becomes the new closed position and 72
        // counts as 2 mm open.
        foreach (var millimetres in new[] { 73, 70, 72f })
        {
            SetJaw(millimetres);
            Measure();
        }

        Assert.Equal(2 / 25.4f * 100, Measure()[JAW_OPEN], 0.1f);
        // Back at the starting 74.3, a distance of 72 is shorter than closed and gives 0, not a
        // negative value.
        _calculator.ResetToStartingValues();
        Assert.Equal(0, Measure()[JAW_OPEN]);
    }

    [Fact]
    public void A_mouth_that_stays_closed_over_an_open_jaw_is_told_apart()
    {
        SetJaw(87);
        Assert.Equal(38, Measure()[MOUTH_CLOSE]);

        // Parts the two lip points by 15 mm; before this they lie at the same height although the
        // jaw is half open.
        Set(LIP_HIGH_CENTER_LOWER, 0, -60);
        Assert.Equal(0, Measure()[MOUTH_CLOSE]);
    }

    [Fact]
    public void Raised_corners_smile_on_the_mirrored_side()
    {
        // Lifts one corner point on the right by 2 mm. The smile appears in the left shape, as in
        // a mirror.
        Set(MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT, -32, -42);

        var shapes = Measure();

        Assert.Equal((28f, 0f), (shapes[MOUTH_SMILE_LEFT], shapes[MOUTH_SMILE_RIGHT]));
    }

    /// <summary>
    /// Narrowing alone puckers, narrowing with parted lips also funnels, and parted lips at the
    /// neutral half width of 32 do neither.
    /// </summary>
    [Theory]
    [InlineData(22.25f, 0, 50, 0)]
    [InlineData(22.25f, 6.1f, 50, 50)]
    [InlineData(32, 6.1f, 0, 0)]
    public void A_narrow_mouth_pouts(float halfWidth, float lipGap, float pucker, float funnel)
    {
        SetMouth(-44, halfWidth);
        // Has to follow SetMouth, which puts this point back to -45.
        Set(LIP_HIGH_CENTER_LOWER, 0, -45 - lipGap);

        var shapes = Measure();

        Assert.Equal((pucker, funnel), (shapes[MOUTH_PUCKER], shapes[MOUTH_FUNNEL]));
    }

    [Fact]
    public void Brows_are_measured_from_their_resting_height()
    {
        // Many frames at one height let the calculator learn it as the resting one.
        for (var frame = 0; frame < 130; frame++) Measure();
        Assert.Equal(3.05f, Measure()[BROW_UP], 0.02f);

        Set(BROW_UPPER_LEFT, 30, 60);
        for (var frame = 0; frame < 60; frame++) Measure();
        Assert.Equal((100f, 0f), (Measure()[BROW_UP], Measure()[BROW_DOWN]));

        Set(BROW_UPPER_LEFT, 30, 48);
        for (var frame = 0; frame < 60; frame++) Measure();
        Assert.Equal(0, Measure()[BROW_UP]);
        // The rest learned lies 0.244 mm under the 50 mm held at first, so a brow at 48 is 1.756
        // mm down, about 44 percent of a 4 mm range.
        Assert.Equal((2 - 0.244f) / 4 * 100, Measure()[BROW_DOWN], 0.5f);
    }

    [Fact]
    public void Both_eyes_show_what_the_more_open_one_does()
    {
        Settle();
        Assert.Equal((80f, 20f, 17.14f), (Measure()[EYE_WIDE_LEFT], Measure()[EYE_BLINK_LEFT], Measure()[EYE_SQUINT_RIGHT]));

        // Just the right lid sinks. Both eyes must go on showing the wide value of the left one,
        // which stayed open.
        SetLids(LID - 1, LID);
        Settle(20);
        Assert.Equal(80, Measure()[EYE_WIDE_RIGHT], 1);
        Assert.Equal(Measure()[EYE_WIDE_LEFT], Measure()[EYE_WIDE_RIGHT]);

        // With both lids 1 mm lower there is no more open eye left to follow, and the blink is
        // complete.
        SetLids(LID - 1, LID - 1);
        Settle(10);
        Assert.Equal((0f, 100f, 0f), (Measure()[EYE_WIDE_LEFT], Measure()[EYE_BLINK_LEFT], Measure()[EYE_SQUINT_LEFT]));
    }

    [Fact]
    public void Lids_are_not_trusted_for_a_while_after_a_sudden_smile()
    {
        Settle();
        // The mouth corners jump up by 4 mm within one frame.
        SetMouth(cornerHeight: -40, halfWidth: 32);
        Measure();
        SetLids(LID - 1, LID - 1);

        // The same 1 mm drop that gives a full blink in the test above must stay under 30 for
        // these 45 frames.
        for (var frame = 0; frame < 45; frame++) Assert.True(Measure()[EYE_BLINK_LEFT] < 30);

        Settle(120);
        // After the long wait the lids drop another millimetre from the height they were held at,
        // and now the blink counts again.
        SetLids(LID - 2, LID - 2);
        Settle(10);
        Assert.Equal(100, Measure()[EYE_BLINK_LEFT]);
    }

    [Fact]
    public void A_face_that_looks_away_closes_its_eyes_and_is_asked_to_come_back_once()
    {
        // A forward direction whose Z equals the limit still counts as looking away; the next
        // larger float, used below, is the first that faces the camera.
        var limit = new Vector3(0.3f, 0, ARCoreBlendShapeCoefficients.MIN_PLAYER_TO_CAMERA_COSINE);
        Measure(limit);
        Assert.Empty(_requests);
        Measure(limit with { Z = MathF.BitIncrement(limit.Z) });
        Measure();
        Assert.Equal(["centered"], _requests);

        // Three frames away give one request, not three.
        for (var frame = 0; frame < 3; frame++) Measure(limit);

        Assert.Equal(["centered", "center"], _requests);
        Assert.Equal(
            [EYE_BLINK_LEFT, EYE_BLINK_RIGHT], Measure(limit).Index().Where(shape => shape.Item == 100).Select(shape => shape.Index));
        // The two blinks make up the whole 200, so the other shapes add up to nothing.
        Assert.Equal(200, Measure(limit).Sum());
        // Disabling the owner closes the request that is still open.
        _calculator.OnOwnerDisabled();
        Assert.Equal(["centered", "center", "centered"], _requests);
    }

    [Fact]
    public void Developers_can_force_expressions()
    {
        _calculator.SetOverrideValue("5", "40");
        // A value that is no number is taken without an exception and sets nothing, whereas an
        // index that is no number throws, as the last line shows.
        _calculator.SetOverrideValue("39", "no number");
        _calculator.ToggleZeroAllExceptOverrides();
        // Overrides and zeroing are set but have no effect until the debug text is switched on.
        Assert.Equal(80, Measure()[EYE_WIDE_LEFT]);

        _calculator.EnableDebugTextEyes = true;
        Assert.Equal(40, Measure().Sum());
        Assert.EndsWith("OVERRIDES:(ZERO)  5: 040.000 ,\n", _calculator.DebugText);

        // A value of -1 removes the override. With none left the zeroing stops as well, and the
        // measured 80 is back.
        _calculator.SetOverrideValue("5", "-1");
        Assert.Equal(80, Measure()[EYE_WIDE_LEFT]);
        Assert.Throws<FormatException>(() => _calculator.SetOverrideValue("x", "1"));
    }

    [Fact]
    public void Collected_data_is_logged_with_one_header()
    {
        // The first toggle starts the collection and the second ends it; two frames in between
        // must give two rows under one header.
        _calculator.ToggleDataCollection();
        Measure();
        Measure();
        _calculator.ToggleDataCollection();

        var lines = _world.Logged.Select(entry => entry.Text).ToArray();
        Assert.Equal(3, lines.Count(line => line == "DataCollection begin\n"));
        Assert.Single(lines, line => line.StartsWith("_dataMark,"));
        var rows = lines.Where(line => line.EndsWith("//quib data Left ")).ToArray();
        Assert.Equal([31, 31], rows.Select(row => row.Split("//")[0].Split(',').Length));
        Assert.Equal(2, lines.Count(line => line.Contains("ARCoreFaceMeshConstants.CHIN_CENTER")));
    }

    [Fact]
    public void A_frame_allocates_nothing()
    {
        // Runs the calculator in first, so that what it allocates in its early frames is not
        // counted.
        Settle(200);
        var before = GC.GetAllocatedBytesForCurrentThread();

        for (var frame = 0; frame < 200; frame++)
        {
            // The jaw moves between 74 and 113 mm, so the counted frames are not all alike.
            // Nothing in this loop may allocate, as it would be counted too.
            SetJaw(74 + frame % 40);
            Measure();
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private float[] Measure() => Measure(Vector3.UnitZ);

    /// <summary>
    /// As a frame allocates nothing, the returned array is one the calculator uses again: read the
    /// values before the next call, or copy them.
    /// </summary>
    private float[] Measure(Vector3 forward) => _calculator.CalculateBlendShapeCoefficients(_face, forward, default, default, default);

    private void Settle(int frames = 130)
    {
        for (var frame = 0; frame < frames; frame++) Measure();
    }

    /// <summary>
    /// Takes millimetres and stores metres, as the calculator expects; depth stays 0.
    /// </summary>
    private void Set(int vertex, float x, float y) => _face[vertex] = new Vector3(x, y, 0) / 1000;

    private void SetLids(float right, float left)
    {
        Set(EYE_RIGHT_TOP_LID, -30, right);
        Set(EYE_LEFT_TOP_LID, 30, left);
    }

    /// <summary>
    /// The nose point stays at -25 and the chin goes the given distance below it, so the argument
    /// is the distance measured.
    /// </summary>
    private void SetJaw(float millimetres)
    {
        Set(MID_PHILTRUM, 0, -25);
        Set(CHIN_CENTER, 0, -25 - millimetres);
    }

    /// <summary>
    /// Closes the lips at -45 and gives both corner points of a side the same place. Left is
    /// positive X. Tests that part the lips must do so after this call.
    /// </summary>
    private void SetMouth(float cornerHeight, float halfWidth)
    {
        Set(LIP_LOW_CENTER_UPPER, 0, -45);
        Set(LIP_HIGH_CENTER_LOWER, 0, -45);
        foreach (var left in new[] { MOUTH_OUTSIDE_CORNER_1ST_POINT_LEFT, MOUTH_OUTSIDE_CORNER_2ND_POINT_LEFT })
            Set(left, halfWidth, cornerHeight);
        foreach (var right in new[] { MOUTH_OUTSIDE_CORNER_1ST_POINT_RIGHT, MOUTH_OUTSIDE_CORNER_2ND_POINT_RIGHT })
            Set(right, -halfWidth, cornerHeight);
    }
}
