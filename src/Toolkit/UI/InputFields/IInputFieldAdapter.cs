namespace UIManaging.Common.InputFields;

public enum KeyboardStatus
{
    Canceled = 0,
    Done = 1,
    Visible = 2,
    UserDeselect = 3,
}

/// <summary>The one way in which pages talk to a text field, whatever its kind.</summary>
public interface IInputFieldAdapter : IDisposable
{
    event Action<string> OnValueChanged;

    event Action<KeyboardStatus> OnKeyboardStatusChanged;

    /// <summary>Height of the on-screen keyboard in pixels; 0 when it hides.</summary>
    event Action<int> OnKeyboardHeightChanged;

    event Action<string> OnSubmit;

    event Action CharacterLimitReached;

    event Action OnSelect;

    event Action<string> OnDeselect;

    /// <summary>Asked with the text, the place and the added letter; answers the letter to insert.</summary>
    event Func<string, int, char, char> OnValidateInput;

    RectTransform Transform { get; }

    string Text { get; set; }

    float FontSize { get; set; }

    float ResizeMaxHeight { get; set; }

    string PlaceholderText { get; set; }

    /// <summary>Reads one more than was set: fields take one letter beyond the limit, by which it is noticed.</summary>
    int CharacterLimit { get; set; }

    int StringPosition { get; set; }

    int CaretPosition { get; set; }

    bool Interactable { get; set; }

    bool IsFocused { get; }

    Color CaretColor { get; set; }

    InputType InputType { get; set; }

    ContentType ContentType { get; set; }

    void ActivateInputField();

    void DeactivateInputField();

    void Select();

    void Deselect();

    void SetTextWithoutNotify(string text);

    void SendOnValueChanged();

    int GetStringIndexFromCaretPosition(int caretPosition);

    int GetCaretPositionFromStringIndex(int stringIndex);

    void ForceUpdate();

    /// <summary>The text as it is published: mentions as "@" and the user's id, no tags.</summary>
    string GetParsedText();

    /// <summary>The length as the user counts it, and the place in the text at which the limit falls.</summary>
    (int ShownLength, int LimitPosition) GetParsedTextLength(int characterLimit);

    void InsertEmoji(string emoji);
}
