namespace Extensions;

public static class AnimationCurveExtension
{
    /// <summary>Stretches or shrinks the curve so that its last key falls at the new duration.</summary>
    public static void UpdateDuration(this AnimationCurve curve, float newDuration)
    {
        if (curve.Duration == 0) return;

        var factor = newDuration / curve.Duration;
        curve.Replace([.. curve.Keys.Select(key => new CurveKey(key.Time * factor, key.Value))]);
    }
}
