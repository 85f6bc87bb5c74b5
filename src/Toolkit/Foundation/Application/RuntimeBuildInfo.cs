using System.Text.RegularExpressions;

namespace Common;

/// <summary>Tells one build from another of the same version.</summary>
public static partial class RuntimeBuildInfo
{
    /// <summary>The beginning of the commit that was built; "0" when it was built without one.</summary>
    public static string BuildNumber { get; } = ReadCommit();

    /// <summary>The build leaves it beside the program.</summary>
    private static string ReadCommit()
    {
        var file = Path.Combine(AppContext.BaseDirectory, "commit.txt");
        return File.Exists(file) && CommitStart.Match(File.ReadAllText(file)) is { Success: true } commit ? commit.Value : "0";
    }

    [GeneratedRegex("^[0-9a-f]{8}")]
    private static partial Regex CommitStart { get; }
}
