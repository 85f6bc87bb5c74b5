namespace UIManaging.Common.InputFields;

/// <summary>A rich input field for texts with mentions and hashtags; its text has them as stored links.</summary>
public class RichInputFieldRichTextAdapter(RichInputField inputField) : RichInputFieldAdapterBase(inputField)
{
    public override string Text
    {
        get => InputField.RichText;
        set
        {
            SetTextWithoutNotify(value);
            SendOnValueChanged();
        }
    }

    /// <summary>Reads the caret's place in the rich text, and takes one in the plain text.</summary>
    public override int StringPosition
    {
        get => InputField.GetRichTextPosition(InputField.CaretPosition);
        set => InputField.CaretPosition = value;
    }

    /// <summary>What was kept from an earlier run has links that nobody knows yet.</summary>
    public override void SetTextWithoutNotify(string text)
    {
        RichInputFieldUtils.AddBindingsFromText(text);
        InputField.SetRichTextWithoutNotify(text);
    }

    public override string GetParsedText() => RichInputFieldUtils.ToPublishedText(InputField.RichText);
}
