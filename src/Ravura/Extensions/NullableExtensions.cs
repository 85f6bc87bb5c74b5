namespace Extensions;

public static class NullableExtensions
{
    /// <summary>Two optional values are equal when both are empty or both hold equal values.</summary>
    public static bool Compare<T>(this T? a, T? b) where T : struct => Nullable.Equals(a, b);
}
