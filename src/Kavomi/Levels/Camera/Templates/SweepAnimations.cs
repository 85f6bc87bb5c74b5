using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;

namespace Modules.CameraSystem.CameraSystemCore;

// The clips of orbits and spins take one second for each degree, so their speeds are degrees a second.

internal sealed class SteadyAnimation(CameraAnimationTemplateData data, CameraAnimationProperty[] properties)
    : EditableClip(data, properties)
{
    public override float MaxSpeed => 0;

    public override float DefaultSpeed => 0;
}

internal sealed class PanVerticallyAnimation(CameraAnimationTemplateData data, CameraAnimationProperty[] properties)
    : EditableClip(data, properties)
{
    public override float MaxSpeed => 2;

    public override float DefaultSpeed => 0.1f;
}

internal sealed class SlideSpin(CameraAnimationTemplateData data, CameraAnimationProperty[] properties) : EditableClip(data, properties)
{
    public override float MaxSpeed => 180;

    public override float DefaultSpeed => 15;
}

internal class SpinAnimation : EditableClip
{
    public SpinAnimation(CameraAnimationTemplateData data, CameraAnimationProperty[] properties) : base(data, properties) =>
        IsLoopable = IsEndlessPlayable = true;

    public override float MaxSpeed => 100;

    public override float DefaultSpeed => 15;
}

internal class CircularAnimation(CameraAnimationTemplateData data, CameraAnimationProperty[] properties) : SpinAnimation(data, properties)
{
    public override float GetValueAtTime(CameraAnimationProperty property, float time) =>
        base.GetValueAtTime(property, time > Length ? time % Length : time);
}

internal class SpiralAnimation(CameraAnimationTemplateData data, CameraAnimationProperty[] properties) : CircularAnimation(data, properties)
{
    protected override float? GetAnchor(CameraAnimationProperty property) => property is OrbitRadius or HeightRadius ? 2 : null;
}

internal sealed class DownwardSpiralAnimation(CameraAnimationTemplateData data, CameraAnimationProperty[] properties)
    : SpiralAnimation(data, properties)
{
    protected override float? GetAnchor(CameraAnimationProperty property) => property == AxisY ? 0 : base.GetAnchor(property);
}
