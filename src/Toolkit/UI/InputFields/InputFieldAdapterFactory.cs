/*
 * Picks the adapter by the type of the field, so that callers depend on IInputFieldAdapter alone.
 */
namespace UIManaging.Common.InputFields;

/// <summary>Wraps the text field of a page, whatever its kind.</summary>
public class InputFieldAdapterFactory
{
    /// <summary>
    /// The arm with the condition must stay above the other one for RichInputField, which would
    /// take each such field. For a plain InputField the flag makes no difference.
    /// </summary>
    public IInputFieldAdapter CreateInstance(object inputField, bool richTextSupport) => inputField switch
    {
        RichInputField field when richTextSupport => new RichInputFieldRichTextAdapter(field),
        RichInputField field => new RichInputFieldAdapter(field),
        InputField field => new RichTextInputFieldAdapter(field),
        null => throw new ArgumentNullException(nameof(inputField)),
        _ => throw new NotImplementedException($"Adapter for the {inputField.GetType().Name} has not found"),
    };
}
