namespace Common;

/// <summary>A curve that the content sets.</summary>
public class AnimationCurveAsset : DataAsset
{
    [Expected] public AnimationCurve Curve = null!;
}
