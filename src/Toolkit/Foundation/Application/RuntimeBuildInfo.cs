using System.Reflection;

namespace Common;

/// <summary>Tells one build from another of the same version.</summary>
public static class RuntimeBuildInfo
{
    private const int SHOWN_LETTERS = 8;

    /// <summary>The beginning of the commit that was built; "0" when it was built without one.</summary>
    public static string BuildNumber { get; } = ReadCommit() is { Length: >= SHOWN_LETTERS } commit ? commit[..SHOWN_LETTERS] : "0";

    /// <summary>The compiler writes it behind the version, after a plus.</summary>
    private static string? ReadCommit() =>
        typeof(RuntimeBuildInfo).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion.Split('+')
            .ElementAtOrDefault(1);
}
