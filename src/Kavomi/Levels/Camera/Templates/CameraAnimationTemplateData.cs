namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>The authored curves of a ready-made move. They are applied in order, so the radius stands before the height.</summary>
public sealed class CameraAnimationTemplateData : DataAsset
{
    [Expected] private CameraPropertyCurve[] _curves = [];

    /// <summary>Degrees a second for turns, metres a second for zooms.</summary>
    [Optional] public float DefaultSpeed { get; private set; } = 15;

    public CameraAnimationProperty[] Properties => Array.ConvertAll(_curves, each => each.Property);

    /// <summary>Copies, since templates change their curves and some share one asset.</summary>
    public Dictionary<CameraAnimationProperty, AnimationCurve> CreateCurves() =>
        _curves.ToDictionary(each => each.Property, each => new AnimationCurve(each.Curve.Keys));
}

public sealed class CameraPropertyCurve
{
    [Expected] public CameraAnimationProperty Property { get; set; }

    [Expected] public AnimationCurve Curve { get; set; } = null!;
}
