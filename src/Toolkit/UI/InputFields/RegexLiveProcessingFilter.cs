namespace UIManaging.Common.InputFields;

/// <summary>Takes back each edit after which the text no longer matches a pattern.</summary>
public class RegexLiveProcessingFilter : CharacterLimitFilter
{
    [Optional]
    public string Regex { get; set; } = "";

    public override TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame) =>
        base.ProcessTextEditUpdate(IsMatch(textEditFrame.Text) ? textEditFrame : lastTextEditFrame, lastTextEditFrame);

    private bool IsMatch(string text) => System.Text.RegularExpressions.Regex.IsMatch(text, Regex);
}
