namespace Engine.Tests.Animation;

public class AnimationCurveTests
{
    [Theory]
    [InlineData("0 0, 1 1", 0.25f, 0.25f)]
    [InlineData("0 0, 1 1", -3, 0)]
    [InlineData("0 0, 1 1", 9, 1)]
    [InlineData("0 0 0 0, 1 1 0 0", 0.25f, 0.15625f)]
    [InlineData("2 4, 0 0, 1 1", 1, 1)]
    [InlineData("0 3 0 Infinity, 1 5", 0.9f, 3)]
    [InlineData("", 1, 0)]
    public void A_curve_runs_through_its_keys_and_stands_still_outside(string keys, float time, float expected) =>
        Assert.Equal(expected, AnimationCurve.Parse(keys).Evaluate(time), 1e-5f);

    [Fact]
    public void Smooth_keys_follow_their_neighbours_and_others_keep_their_slopes()
    {
        var curve = new AnimationCurve(new CurveKey(0, 0, 7, 7));

        curve.Add(1, 1);
        curve.Add(2, 4);

        Assert.Equal([7, 2, 3], curve.Keys.Select(key => key.OutTangent));
        Assert.False(curve.Add(1, 9));
        Assert.Equal(1, curve.Evaluate(1));
    }

    [Fact]
    public void Weights_bend_the_time_between_two_keys()
    {
        var curve = new AnimationCurve(new CurveKey(0, 0, 0, 0, 0, 1), new CurveKey(1, 1, 0, 0, 1, 0));

        Assert.Equal(0.5f, curve.Evaluate(0.5f), 1e-2f);
        Assert.True(curve.Evaluate(0.3f) < AnimationCurve.EaseInOut().Evaluate(0.3f) / 2);
    }
}
