/*
 * Fits the length of a move to the distance that it covers from the current start. StartFrom lets
 * EditableClip shift the curves, then RefreshAnimationDuration measures the animated ones and
 * stretches the whole set to one duration. The outward zooms then put MaxOrbitRadius into the last
 * radius keys and measure again, so that limit must be set before StartFrom is called. The derived
 * classes vary the speed limit or the anchors.
 */
using Extensions;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>A move whose clip lasts as many seconds as its longest way has metres or degrees: its speed is a distance a second.</summary>
internal class ZoomAnimation(CameraAnimationTemplateData data) : EditableClip(data)
{
    protected const float MAX_SPIN_SPEED_ALLOWED = 360;

    private const float MAX_ANIMATION_SPEED_ALLOWED = 22.5f;
    private const float TIME_BUFFER = 0.001f;

    /// <summary>
    /// Below the cap, top speed ends the move in one second: a way of 6 allows speed 6. A way of 45
    /// is held to 22.5 and takes at least two seconds.
    /// </summary>
    public override float MaxSpeed => MathF.Min(MaxAnimatedDistance, MAX_ANIMATION_SPEED_ALLOWED);

    /// <summary>Also the speed that ends the move in one second.</summary>
    protected float MaxAnimatedDistance => PropertiesToAnimate
        .Select(property => AnimationCurves[property].Keys)
        .Max(keys => keys.Max(key => MathF.Abs(key.Value - keys[0].Value)));

    public override void StartFrom(CameraAnimationFrame startFromFrame)
    {
        base.StartFrom(startFromFrame);
        RefreshAnimationDuration();
    }

    protected override float? GetAnchor(CameraAnimationProperty property) => property switch
    {
        OrbitRadius => 1,
        HeightRadius => 2,
        _ => null,
    };

    protected void RefreshAnimationDuration()
    {
        // A move whose values do not change has distance 0; the buffer keeps its duration above
        // zero.
        var duration = MathF.Max(MaxAnimatedDistance, TIME_BUFFER);
        foreach (var curve in AnimationCurves.Values) curve.UpdateDuration(duration);
        Length = AnimationCurves[PropertiesToAnimate[0]].Duration;
    }
}

/// <summary>Ends as far back as the space allows.</summary>
internal class ZoomOutAnimation(CameraAnimationTemplateData data) : ZoomAnimation(data)
{
    public override void StartFrom(CameraAnimationFrame startFromFrame)
    {
        base.StartFrom(startFromFrame);
        EndAtMaxRadius(AnimationCurves[OrbitRadius]);
        EndAtMaxRadius(AnimationCurves[HeightRadius]);
        RefreshAnimationDuration();
    }

    /// <summary>
    /// Keys of 4 at 0 s and 10 at 6 s become 4 and 12 when MaxOrbitRadius is 12. The distance grows
    /// from 6 to 8, hence the second refresh in StartFrom.
    /// </summary>
    private void EndAtMaxRadius(AnimationCurve curve) => curve.Replace([.. curve.Keys.SkipLast(1), new(curve.Duration, MaxOrbitRadius)]);
}

internal sealed class ZoomOutSpinSpiralAnimation(CameraAnimationTemplateData data) : ZoomOutAnimation(data)
{
    public override float MaxSpeed => MathF.Min(MaxAnimatedDistance, MAX_SPIN_SPEED_ALLOWED);
}

internal sealed class ZoomInSpinAnimation(CameraAnimationTemplateData data) : ZoomAnimation(data)
{
    public override float MaxSpeed => MathF.Min(MaxAnimatedDistance, MAX_SPIN_SPEED_ALLOWED);
}

internal sealed class PanDownSpinSpiralAnimation(CameraAnimationTemplateData data) : ZoomAnimation(data)
{
    public override float MaxSpeed => MaxAnimatedDistance;

    protected override float? GetAnchor(CameraAnimationProperty property) => property switch
    {
        Dutch => -180,
        AxisY => 0,
        _ => base.GetAnchor(property),
    };
}
