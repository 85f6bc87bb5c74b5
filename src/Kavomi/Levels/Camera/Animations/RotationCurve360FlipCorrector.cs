namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Unwraps angles that cross 0 or 360, so that the way between two frames is the short one.</summary>
public static class RotationCurve360FlipCorrector
{
    private const float FRAME_ANGLE_DIFFERENCE_FLIP_INDICATOR = 300;

    public static void FixFlip(List<float> curveValues)
    {
        var offset = 0f;
        for (var i = 1; i < curveValues.Count; i++)
        {
            var jump = curveValues[i - 1] - (curveValues[i] + offset);
            if (MathF.Abs(jump) > FRAME_ANGLE_DIFFERENCE_FLIP_INDICATOR) offset += MathF.CopySign(360, jump);
            curveValues[i] += offset;
        }
    }
}
