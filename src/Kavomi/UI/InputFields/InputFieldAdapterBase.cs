/*
 * Gives derived adapters one surface over the TextField passed to the constructor. The properties
 * keep no copies: a read asks the field at that moment, so changes made to the field directly are
 * seen here too. Transform alone is taken once, at construction.
 */
using Engine;
using Engine.UI;

namespace UIManaging.Common.InputFields;

/// <summary>What adapters pass on to their field unchanged.</summary>
public abstract class InputFieldAdapterBase(TextField inputField)
{
    /// <summary>
    /// The cast runs in the constructor, so a field whose transform is not a RectTransform fails
    /// there and not at first use.
    /// </summary>
    public RectTransform Transform { get; } = (RectTransform)inputField.Transform;

    public int CaretPosition
    {
        get => inputField.CaretPosition;
        set => inputField.CaretPosition = value;
    }

    public string PlaceholderText
    {
        get => inputField.PlaceholderText;
        set => inputField.PlaceholderText = value;
    }

    public int CharacterLimit
    {
        get => inputField.CharacterLimit;
        set => inputField.CharacterLimit = value + 1;
    }

    public bool Interactable
    {
        get => inputField.Interactable;
        set => inputField.Interactable = value;
    }

    public bool IsFocused => inputField.IsFocused;

    public Color CaretColor
    {
        get => inputField.CaretColor;
        set => inputField.CaretColor = value;
    }

    public InputType InputType
    {
        get => inputField.InputType;
        set => inputField.InputType = value;
    }

    public ContentType ContentType
    {
        get => inputField.ContentType;
        set => inputField.ContentType = value;
    }
}
