/*
 * Passes text and positions straight through to the field, without any conversion for tags.
 */
namespace UIManaging.Common.InputFields;

/// <summary>A rich input field used for plain text.</summary>
public class RichInputFieldAdapter(RichInputField inputField) : RichInputFieldAdapterBase(inputField)
{
    public override string Text
    {
        get => InputField.Text;
        set => InputField.Text = value;
    }

    /// <summary>
    /// The same number as CaretPosition, since both read and write the caret of the field.
    /// </summary>
    public override int StringPosition
    {
        get => InputField.CaretPosition;
        set => InputField.CaretPosition = value;
    }

    public override void SetTextWithoutNotify(string text) => InputField.SetTextWithoutNotify(text);

    public override string GetParsedText() => InputField.Text;
}
