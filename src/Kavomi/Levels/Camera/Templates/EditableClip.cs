namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>A template whose curves are shifted to the start state, but for the key values that it names as anchors.</summary>
internal abstract class EditableClip(CameraAnimationTemplateData data)
    : TemplateCameraAnimationClip(data.CreateCurves(), data.Properties, data.DefaultSpeed)
{
    private const float ANCHOR_PRECISION = 0.0001f;

    /// <summary>Each start shifts these: a key that an earlier one happened to put on an anchor must not stick there.</summary>
    private readonly Dictionary<CameraAnimationProperty, AnimationCurve> _authoredCurves = data.CreateCurves();

    public override void StartFrom(CameraAnimationFrame startFromFrame)
    {
        foreach (var (property, start) in startFromFrame.Where(pair => !pair.Key.IsTransformProperty()))
        {
            AnimationCurves[property] = _authoredCurves.TryGetValue(property, out var authored)
                ? Shift(authored, start, GetAnchor(property))
                : new AnimationCurve(new CurveKey(0, start));
        }
    }

    /// <summary>The value at which a key of this property stays, wherever the move begins.</summary>
    protected virtual float? GetAnchor(CameraAnimationProperty property) => null;

    private static AnimationCurve Shift(AnimationCurve curve, float start, float? anchor)
    {
        var delta = start - curve.Evaluate(0);
        return new AnimationCurve(
            curve.Keys.Select((key, i) => new CurveKey(key.Time, i > 0 && IsAnchored(key) ? key.Value : key.Value + delta)));

        bool IsAnchored(CurveKey key) => anchor is { } value && MathF.Abs(value - key.Value) < ANCHOR_PRECISION;
    }
}
