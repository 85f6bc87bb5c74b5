/*
 * Checks the numeric helpers beneath face tracking against values that can be worked out by hand:
 * low-pass filters, a moving average that can keep just peaks, a line fit and a calibration grid.
 * Every test makes its own objects and feeds them samples in order, since the results depend on
 * what came before. Nearly lets whole arrays be compared within a tolerance.
 */
using Engine;
using Modules.FaceAndVoice.Face.Tracking;

namespace Kavomi.Tests.Avatars.Face;

public class FaceFilterTests
{
    [Fact]
    public void A_step_passes_the_Butterworth_filter_smoothly_and_settles()
    {
        var filter = new ButterworthFilter(order: 4, fs: 30, fc: 3, vectorSize: 1);
        // The first sample sets the filter's state, so the step starts from a settled 0.
        filter.Smooth(0);

        var outputs = Enumerable.Range(0, 60).Select(_ => filter.Smooth(1)).ToArray();

        Assert.Equal([0.004824f, 0.035553f, 0.126148f], outputs[..3], Nearly(1e-5f));
        // A fourth-order Butterworth filter overshoots a step, here by about 12 percent at the
        // ninth sample, before it settles at 1.
        Assert.Equal(1.1191f, outputs.Max(), 1e-4f);
        Assert.Equal(8, Array.IndexOf(outputs, outputs.Max()));
        Assert.Equal(1, outputs[^1], 1e-3f);
    }

    /// <summary>
    /// The second number is the order that is really used: 0 is raised to 1 and 9 lowered to 4.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 3)]
    [InlineData(9, 4)]
    public void Each_order_halves_the_power_at_its_cutoff_and_keeps_a_constant(uint order, int built)
    {
        var filter = new ButterworthFilter(order, fs: 1000, fc: 10, vectorSize: 1);
        var same = new ButterworthFilter((uint)built, fs: 1000, fc: 10, vectorSize: 1);
        Assert.Equal(5, filter.Smooth(5));
        Assert.Equal(5, filter.Smooth(5), 1e-3f);
        // Puts the second filter in the state the first reached through its samples of 5, so that
        // their outputs can be compared from the start.
        same.Init([5]);

        var loudest = 0f;
        for (var i = 0; i < 2000; i++)
        {
            var input = MathF.Sin(i * 2 * MathF.PI * 10 / 1000);
            var output = filter.Smooth(input);
            Assert.Equal(same.Smooth(input), output, 1e-2f);
            // A period lasts 100 samples. The first 1500 are left out so that the fall from 5 has
            // died away before the peak is taken.
            if (i > 1500) loudest = MathF.Max(loudest, output);
        }

        // Half the power is the square root of one half in amplitude, about 0.707.
        Assert.Equal(MathF.Sqrt(0.5f), loudest, 2e-3f);
    }

    [Fact]
    public void A_sample_of_another_length_is_refused_and_changes_nothing()
    {
        foreach (ILowPassFilter filter in new ILowPassFilter[]
            { new ButterworthFilter(4, 30, 3, 2), new ExponentialSmoothingFilter(2, 0.5f), new DoubleExponentialSmoothingFilter(2, 0.5f, 0.5f) })
        {
            float[] output = [7, 7];

            // A refused Init leaves the filter without a state, and a refused Apply leaves the
            // output at 7, also when it is the output that is too short.
            Assert.False(filter.Init([1]));
            Assert.False(filter.IsInit());
            Assert.True(filter.Init([1, 2]));
            Assert.False(filter.Apply([1], output));
            Assert.False(filter.Apply([1, 2], output.AsSpan(0, 1)));
            Assert.Equal([7, 7], output);
            Assert.True(filter.Apply([1, 2], output));
            // A sample equal to the one given to Init passes unchanged.
            Assert.Equal([1, 2], output, Nearly(1e-5f));
        }
    }

    [Fact]
    public void Exponential_smoothing_follows_level_and_trend()
    {
        var single = new ExponentialSmoothingFilter(1, 0.5f);
        var twofold = new DoubleExponentialSmoothingFilter(1, 0.5f, 0.5f);
        single.Init([0]);
        twofold.Init([0]);

        Assert.Equal([0.5f, 0.75f, 0.875f], Enumerable.Range(0, 3).Select(_ => single.Smooth(1)));
        // From 0, an input of 1 gives level 0.5 and trend 0.25, together 0.75. The next gives
        // level 0.875 and trend 0.3125, together 1.1875.
        Assert.Equal([0.75f, 1.1875f], Enumerable.Range(0, 2).Select(_ => twofold.Smooth(1)));
        for (var i = 0; i < 200; i++) twofold.Smooth(i * 3);
        // On a ramp of 3 per sample the output is level plus trend, so an input of 600 gives the
        // value expected next, 603.
        Assert.Equal(603, twofold.Smooth(600), 1e-2f);
    }

    [Fact]
    public void The_window_holds_the_last_values()
    {
        var average = new MovingAverage(3);
        // An empty window has a slope of 1, not 0.
        Assert.Equal(1, average.GetTrendSlope());

        foreach (var value in new[] { 1f, 2, 3 }) average.AddValue(value);

        // The 1 has left the window of three; 2, 3 and 4 average 3.
        Assert.Equal(3, average.AddValue(4));
        Assert.Equal((2f, 2f, 3, true), (average.Min, average.PeakToPeakMax, average.Count, average.isWindowFull()));
        Assert.Equal(1, average.GetTrendSlope(), 1e-5f);
        // Leaves the window with 7 as its one value.
        average.ResetAverage(7);
        Assert.Equal((7f, 7f, 0f, 1), (average.Average, average.Min, average.PeakToPeakMax, average.Count));
        average.AddValue(8);
        Assert.Throws<ArgumentOutOfRangeException>(() => average.MaxWindow = 1);
        Assert.Equal(9, average.AddValue(9));
    }

    /// <summary>
    /// A peak is recognised one value late, when the next is lower. In the second row that next
    /// value, 0.4, is under the threshold; in the third two equal values share the top. Neither
    /// keeps anything, so the average stays 0.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1f, 3, 2, 1 }, 0.5f, 3f)]
    [InlineData(new[] { 1f, 3, 0.4f }, 0.5f, 0f)]
    [InlineData(new[] { 1f, 3, 3, 2 }, 0.5f, 0f)]
    public void Only_a_clear_maximum_is_kept(float[] values, float threshold, float expected)
    {
        var average = new MovingAverage();

        foreach (var value in values) average.AddIfMaxPeakLastFrame(value, threshold);

        Assert.Equal(expected, average.Average);
    }

    /// <summary>
    /// The first row keeps 2. In the second the value after the minimum is above the limit of 4,
    /// and in the third the minimum is negative.
    /// </summary>
    [Theory]
    [InlineData(new[] { 5f, 2, 3 }, 2f)]
    [InlineData(new[] { 5f, 2, 4.5f }, 0f)]
    [InlineData(new[] { 5f, -2, -1 }, 0f)]
    public void Only_a_clear_minimum_is_kept(float[] values, float expected)
    {
        var average = new MovingAverage();

        foreach (var value in values) average.AddIfMinPeakLastFrame(value, 4);

        Assert.Equal(expected, average.Average);
    }

    [Fact]
    public void The_threshold_can_follow_the_smallest_value()
    {
        var average = new MovingAverage();

        Assert.Equal(0.08f, average.AddIfMinPeakLastFramePercentMinLifeTime(0.08f, 0.1f));
        Assert.Equal(0, average.Count);
        // 0.06 is lower than both its neighbours, and 0.065 lies within a tenth of it, so it is
        // the one value kept.
        foreach (var value in new[] { 0.07f, 0.06f, 0.065f }) average.AddIfMinPeakLastFramePercentMinLifeTime(value, 0.1f);
        Assert.Equal((0.06f, 1), (average.Average, average.Count));
    }

    /// <summary>
    /// For 1, 2, 4, 3 at positions 0 to 3 the slope is 4 / 5 = 0.8, the intercept 2.5 - 0.8 * 1.5 =
    /// 1.3. Equal values have no spread, so R squared is NaN; a single point gives NaN throughout.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1f, 3, 5 }, 2f, 1f, 1f)]
    [InlineData(new[] { 1f, 2, 4, 3 }, 0.8f, 1.3f, 0.64f)]
    [InlineData(new[] { 2f, 2, 2, 2 }, 0f, 2f, float.NaN)]
    [InlineData(new[] { 2f }, float.NaN, float.NaN, float.NaN)]
    public void A_line_fits_its_points(float[] values, float slope, float intercept, float rSquared)
    {
        float[] positions = [-9, 0, 1, 2, 3];

        // The range starts at index 1 and ends before the last argument, so the stray -9 and 100
        // in front must not count.
        ARCoreCalibrationArray.LinearRegression(positions, [100, .. values], 1, values.Length + 1, out var r, out var y, out var rise);

        Assert.Equal([slope, intercept, rSquared], [rise, y, r], Nearly(1e-5f));
    }

    [Fact]
    public void The_calibration_grid_finds_keeps_and_interpolates()
    {
        var grid = new ARCoreCalibrationArray(0, 1);

        // The range from 0 to 1 is split into steps of 0.025, so 0.5 has index 20. GetIndex holds
        // 1.01 at 40, but SetValue does not store a value for it.
        Assert.Equal([0, 20, 40, 40], new[] { 0, 0.5f, 1, 1.01f }.Select(grid.GetIndex));
        grid.SetValue(1.01f, 0.5f, 9, true);
        grid.SetValue(0.5f, 0.25f, 2, true);
        grid.SetValue(0.5f, 0.275f, 4, true);
        Assert.Equal((0f, 2f, false), (grid.GetValue(1, 0.5f), grid.GetValue(0.5f, 0.25f), grid.IsMeasured(0.1f, 0.1f)));
        // 0.2625 lies halfway between 0.25 and 0.275, whose values 2 and 4 average 3.
        Assert.Equal(3, grid.GetValueInterpolation(0.5f, 0.2625f, 0, writeToCalibration: false, isMax: true), 1e-3f);
        Assert.Equal(5, grid.GetValueInterpolation(0.5f, 0.25f, 5, writeToCalibration: true, isMax: true));
        // With isMax a written value can raise what is stored but not lower it, so 5 stays.
        Assert.Equal(5, grid.GetValueInterpolation(0.5f, 0.25f, 1, writeToCalibration: true, isMax: true));
        Assert.Equal("holes: (20 12),(20 13),(20 14),", grid.GetDebugArrayHoles());
        // Row 20 now holds 5 at 0.25 and 4 at 0.275, a fall of 1 over 0.025.
        Assert.Equal(-40, grid.CalculateTrendData(printLog: false, "")[20], 0.1f);
        Assert.Equal(4, grid.GetLinearRegressionValue(0.5f, 0.275f), 1e-3f);
        Assert.Equal(0, grid.GetValue(2, 2));
    }

    /// <summary>
    /// Two NaN count as equal, which the line fit needs for its undefined results. The hash is
    /// constant because values within the tolerance would otherwise hash differently.
    /// </summary>
    private static IEqualityComparer<float> Nearly(float tolerance) => EqualityComparer<float>.Create(
        (a, b) => MathF.Abs(a - b) <= tolerance || float.IsNaN(a) && float.IsNaN(b), _ => 0);
}
