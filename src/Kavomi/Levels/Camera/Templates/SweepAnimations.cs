/*
 * Sets the top speeds of holding, panning, spinning and circling moves, and for the circling ones
 * how time runs on and which keys stay put. The inherited StartFrom shifts the template's curves
 * and asks GetAnchor, property by property, which value must not move. DownwardSpiralAnimation
 * adds an anchor to those of SpiralAnimation.
 */
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

// The clips of orbits and spins take one second for each degree, so their speeds are degrees a second.

internal sealed class SteadyAnimation(CameraAnimationTemplateData data) : EditableClip(data)
{
    public override float MaxSpeed => 0;
}

internal sealed class PanVerticallyAnimation(CameraAnimationTemplateData data) : EditableClip(data)
{
    public override float MaxSpeed => 2;
}

internal sealed class SlideSpin(CameraAnimationTemplateData data) : EditableClip(data)
{
    public override float MaxSpeed => 180;
}

internal class SpinAnimation : EditableClip
{
    public SpinAnimation(CameraAnimationTemplateData data) : base(data) =>
        IsLoopable = IsEndlessPlayable = true;

    public override float MaxSpeed => 100;
}

internal class CircularAnimation(CameraAnimationTemplateData data) : SpinAnimation(data)
{
    /// <summary>
    /// Times past the end wrap: with a Length of 360, 365 reads the value at 5. 360 itself does not
    /// wrap, so the last key is still reached.
    /// </summary>
    public override float GetValueAtTime(CameraAnimationProperty property, float time) =>
        base.GetValueAtTime(property, time > Length ? time % Length : time);
}

internal class SpiralAnimation(CameraAnimationTemplateData data) : CircularAnimation(data)
{
    /// <summary>
    /// With a start of 5, radius keys of 4 and 2 become 5 and 2, not 5 and 3.
    /// </summary>
    protected override float? GetAnchor(CameraAnimationProperty property) => property is OrbitRadius or HeightRadius ? 2 : null;
}

internal sealed class DownwardSpiralAnimation(CameraAnimationTemplateData data) : SpiralAnimation(data)
{
    protected override float? GetAnchor(CameraAnimationProperty property) => property == AxisY ? 0 : base.GetAnchor(property);
}
