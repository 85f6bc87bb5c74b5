namespace Kavomi;

/// <summary>Finds the program's classes by what they are, so that no shared list has to name them.</summary>
internal static class AppClasses
{
    private static readonly Type[] ALL =
    [
        .. typeof(AppClasses).Assembly.GetTypes().Concat(typeof(IServiceBinder).Assembly.GetTypes())
            .Where(type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false })
            .OrderBy(type => type.Name, StringComparer.Ordinal),
    ];

    /// <summary>All that can be made and are a <typeparamref name="T"/>, by name.</summary>
    public static Type[] Of<T>() => Array.FindAll(ALL, type => type.IsAssignableTo(typeof(T)));
}
