namespace Extensions;

public static class FloatExtensions
{
    private const float RELATIVE_TOLERANCE = 1e-6f;
    private const float SMALLEST_TOLERANCE = 8f * 1.17549435e-38f;

    /// <summary>True when only rounding errors can lie between the two.</summary>
    public static bool IsApproximately(this float a, float b) =>
        Math.Abs(b - a) < Math.Max(RELATIVE_TOLERANCE * Math.Max(Math.Abs(a), Math.Abs(b)), SMALLEST_TOLERANCE);
}
