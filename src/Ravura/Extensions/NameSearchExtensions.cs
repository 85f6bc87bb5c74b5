namespace Extensions;

public static class NameSearchExtensions
{
    /// <summary>The very name first, then those that begin with what was typed; otherwise the order stays.</summary>
    public static IEnumerable<T> OrderByCloseness<T>(this IEnumerable<T> found, string typed, Func<T, string?> nameOf) =>
        found.OrderBy(item => nameOf(item) switch
        {
            { } name when name.Equals(typed, StringComparison.OrdinalIgnoreCase) => 0,
            { } name when name.StartsWith(typed, StringComparison.OrdinalIgnoreCase) => 1,
            _ => 2,
        });
}
