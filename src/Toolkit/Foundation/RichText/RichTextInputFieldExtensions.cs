namespace Extensions;

public static class RichTextInputFieldExtensions
{
    /// <summary>The nearest letter that exists; 0 for an empty field.</summary>
    public static int ClampCaretPos(this TextField inputField, int pos) =>
        Math.Clamp(pos, 0, Math.Max(inputField.TextLabel.Letters.Count - 1, 0));

    /// <summary>Where the letter at the caret stands in the text with its tags.</summary>
    public static int GetStringIndexFromCaretPosition(this TextField inputField, int caretPosition)
    {
        var letters = inputField.TextLabel.Letters;
        return letters.Count == 0 ? 0 : letters[inputField.ClampCaretPos(caretPosition)].SourceIndex;
    }
}
