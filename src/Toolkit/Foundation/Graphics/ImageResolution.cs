/*
 * Compares width divided by height with a fixed ratio for upright and one for wide pictures,
 * within a small tolerance.
 */
namespace Common;

public record ImageResolution(float Width, float Height)
{
    private const float TOLERANCE = 0.001f;

    public bool IsAspectRatio_9_16() => HasAspectRatio(0.5625f);

    /// <summary>
    /// 1920 / 1080 is about 1.7778, which is 0.0008 away from this number and so within the
    /// tolerance.
    /// </summary>
    public bool IsAspectRatio_16_9() => HasAspectRatio(1.777f);

    private bool HasAspectRatio(float ratio) => MathF.Abs(Width / Height - ratio) < TOLERANCE;
}
