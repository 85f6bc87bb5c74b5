using System.Text.RegularExpressions;

namespace UIManaging.Common.InputFields;

/// <summary>Takes back each edit after which the text no longer matches a pattern.</summary>
public class RegexLiveProcessingFilter : CharacterLimitFilter
{
    /// <summary>A pattern that takes longer than this would hold up the typing.</summary>
    private static readonly TimeSpan LONGEST_MATCH = TimeSpan.FromMilliseconds(50);

    [Optional]
    public string Regex { get; set; } = "";

    public override TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame) =>
        base.ProcessTextEditUpdate(IsMatch(textEditFrame.Text) ? textEditFrame : lastTextEditFrame, lastTextEditFrame);

    private bool IsMatch(string text)
    {
        try
        {
            return System.Text.RegularExpressions.Regex.IsMatch(text, Regex, RegexOptions.None, LONGEST_MATCH);
        }
        catch (RegexMatchTimeoutException)
        {
            return false;
        }
    }
}
