namespace UIManaging.Common.InputFields;

/// <summary>Turns everything that is typed into small letters, as e-mail addresses need it.</summary>
public class ForceLowerCaseFilter : LiveProcessingFilter
{
    public override TextEditFrame ProcessTextEditUpdate(TextEditFrame textEditFrame, TextEditFrame lastTextEditFrame) =>
        textEditFrame.Text == lastTextEditFrame.Text ? textEditFrame : textEditFrame with { Text = textEditFrame.Text.ToLowerInvariant() };
}
