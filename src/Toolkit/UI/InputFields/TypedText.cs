using System.Text.RegularExpressions;

namespace UIManaging.Common.InputFields;

/// <summary>Prepares what the user has typed for being read by others.</summary>
internal static partial class TypedText
{
    /// <summary>What is sent has no room around it and no empty lines.</summary>
    public static string CleanUp(string text)
    {
        text = ManySpaces().Replace(text.Replace('\v', '\n'), " ");
        return EmptyLines().Replace(LeadingSpaces().Replace(text, ""), "").TrimEnd();
    }

    [GeneratedRegex(" {2,}")]
    private static partial Regex ManySpaces();

    [GeneratedRegex("^ +", RegexOptions.Multiline)]
    private static partial Regex LeadingSpaces();

    [GeneratedRegex(@"^\s*$\n|\r", RegexOptions.Multiline)]
    private static partial Regex EmptyLines();
}
