/*
 * Translates the events and properties of a RichInputField into those of IInputFieldAdapter, and
 * leaves to derived classes how the text is read and written. The constructor subscribes to the
 * field and to the screen keyboard, and Dispose undoes it. Reasons for beginning or ending an edit
 * pass through two maps to become keyboard statuses. Text in events is read through the abstract
 * Text property, so listeners get the derived adapter's form of it.
 */
using Engine.Device;
using Extensions;

namespace UIManaging.Common.InputFields;

/// <summary>What the adapters of rich input fields share.</summary>
public abstract class RichInputFieldAdapterBase : IInputFieldAdapter
{
    /// <summary>Selecting and deselecting by code has no status.</summary>
    private readonly Dictionary<EditEndReason, KeyboardStatus> _keyboardEndReasonStatusMap = new()
    {
        [EditEndReason.KeyboardCancel] = KeyboardStatus.Canceled,
        [EditEndReason.KeyboardDone] = KeyboardStatus.Done,
        [EditEndReason.UserDeselect] = KeyboardStatus.UserDeselect,
    };

    /// <summary>
    /// A reason without an entry is passed over in silence, so other ways to begin an edit report
    /// no status.
    /// </summary>
    private readonly Dictionary<EditBeginReason, KeyboardStatus> _keyboardBeginReasonStatusMap = new()
    {
        [EditBeginReason.UserSelect] = KeyboardStatus.Visible,
    };

    protected RichInputFieldAdapterBase(RichInputField inputField)
    {
        InputField = inputField != null
            ? inputField
            : throw new ArgumentNullException(nameof(inputField), $"[{GetType().Name}] Provided input field could not be null");
        Transform = (RectTransform)inputField.Transform;

        InputField.OnValueChanged += OnFieldValueChanged;
        InputField.OnEndEdit += OnEndEdit;
        InputField.OnBeginEdit += OnBeginEdit;
        ScreenKeyboard.Current.HeightChanged += OnKeyboardHeight;
    }

    public event Action<string>? OnValueChanged;

    public event Action<KeyboardStatus>? OnKeyboardStatusChanged;

    public event Action<int>? OnKeyboardHeightChanged;

    public event Action<string>? OnSubmit;

    /// <summary>The field keeps to its limit by itself and says nothing.</summary>
    public event Action CharacterLimitReached { add { } remove { } }

    /// <summary>
    /// Raised by Select on this adapter only; a tap by the user is reported as the status Visible.
    /// </summary>
    public event Action? OnSelect;

    /// <summary>
    /// Raised by DeactivateInputField only. Deselect and the end of an edit don't raise it.
    /// </summary>
    public event Action<string>? OnDeselect;

    /// <summary>Rich fields check their text with live filters instead.</summary>
    public event Func<string, int, char, char> OnValidateInput { add { } remove { } }

    public RectTransform Transform { get; }

    public abstract string Text { get; set; }

    public abstract int StringPosition { get; set; }

    public int CaretPosition
    {
        get => InputField.CaretPosition;
        set => InputField.CaretPosition = value;
    }

    public float FontSize
    {
        // Reads the first label alone, or 0 if there is none, whereas setting changes them all.
        get => InputField.GetComponentInChildren<Label>(true)?.FontSize ?? 0f;
        set
        {
            foreach (var label in InputField.GetComponentsInChildren<Label>(true)) label.FontSize = value;
            InputField.RefreshCaret();
        }
    }

    public float ResizeMaxHeight
    {
        get => InputField.ResizeMaxHeight;
        set
        {
            // Spares the layout a rebuild from the root when the height is as good as unchanged.
            if (InputField.ResizeMaxHeight.IsApproximately(value)) return;

            InputField.ResizeMaxHeight = value;
            if (Transform.Root is RectTransform root) LayoutQueue.Rebuild(root);
        }
    }

    public string PlaceholderText
    {
        get => InputField.PlaceholderText;
        set => InputField.PlaceholderText = value;
    }

    public int CharacterLimit
    {
        get => InputField.CharacterLimit;
        // Setting 150 gives the field 151, so a value read from here must not be written back as
        // it is: it would grow by one.
        set => InputField.CharacterLimit = value + 1;
    }

    public bool Interactable
    {
        get => InputField.Interactable;
        set => InputField.Interactable = value;
    }

    public bool IsFocused => InputField.IsFocused;

    public Color CaretColor
    {
        get => InputField.CaretColor;
        set => InputField.CaretColor = value;
    }

    public InputType InputType
    {
        get => InputField.InputType;
        set => InputField.InputType = value;
    }

    public ContentType ContentType
    {
        get => InputField.ContentType;
        set => InputField.ContentType = value;
    }

    protected RichInputField InputField { get; }

    public void ActivateInputField() => Select();

    public void Select()
    {
        InputField.Select();
        OnSelect?.Invoke();
    }

    public void Deselect()
    {
        // Lifted first, for a field that is set to hold on to its focus. It is not set again
        // afterwards.
        InputField.BlocksDeselection = false;
        InputField.Deselect();
    }

    public void DeactivateInputField()
    {
        Deselect();
        OnDeselect?.Invoke(Text);
    }

    public abstract void SetTextWithoutNotify(string text);

    /// <summary>
    /// Goes through the field's own event, so its direct listeners hear it as well as those of this
    /// adapter.
    /// </summary>
    public void SendOnValueChanged() => InputField.OnValueChanged.Invoke(Text);

    /// <summary>
    /// Caret and string positions are the same here, only kept within the text: with 5 letters, 9
    /// becomes 5 and -1 becomes 0.
    /// </summary>
    public int GetStringIndexFromCaretPosition(int caretPosition) => Math.Clamp(caretPosition, 0, InputField.Text.Length);

    public int GetCaretPositionFromStringIndex(int stringIndex) => InputField.GetRichTextPosition(stringIndex);

    public void ForceUpdate() { }

    public abstract string GetParsedText();

    /// <summary>Counts the field's text: a tag by its visible name, an emoji once.</summary>
    public (int ShownLength, int LimitPosition) GetParsedTextLength(int characterLimit)
    {
        var (text, bindings) = (InputField.Text, TextBindings.Current);
        var (shown, fitting) = (0, 0);
        for (var i = 0; i < text.Length;)
        {
            // A tag is a single char in the text, but counts with the length of its name.
            var binding = bindings.Find(text[i]);
            var length = binding is null ? Math.Max(Emoji.LengthAt(text, i), 1) : 1;
            shown += binding?.Name.Length ?? 1;
            // The place stops moving once the count is over the limit. With a limit of 3, the text
            // "ab", a tag named with 4 letters and "c" counts 1, 2, 6, 7, so the result is (7, 2).
            if (shown <= characterLimit) fitting += length;
            i += length;
        }

        return (shown, fitting);
    }

    public void InsertEmoji(string emoji)
    {
        // Remembered before the text is set, as that may move the caret. From 3, an emoji of two
        // chars puts it at 5.
        var position = InputField.CaretPosition;
        InputField.Text = InputField.Text.Insert(position, emoji);
        InputField.CaretPosition = position + emoji.Length;
    }

    public void Dispose()
    {
        // The keyboard is reached through a static property and not owned by the field, so an
        // adapter that isn't disposed would go on being called by it.
        ScreenKeyboard.Current.HeightChanged -= OnKeyboardHeight;
        InputField.OnBeginEdit -= OnBeginEdit;
        InputField.OnEndEdit -= OnEndEdit;
        InputField.OnValueChanged -= OnFieldValueChanged;
    }

    /// <summary>The field tells its plain text; pages hear the text as this adapter reads it.</summary>
    private void OnFieldValueChanged(string text) => OnValueChanged?.Invoke(Text);

    private void OnBeginEdit(EditBeginReason reason)
    {
        if (_keyboardBeginReasonStatusMap.TryGetValue(reason, out var status)) OnKeyboardStatusChanged?.Invoke(status);
    }

    private void OnEndEdit(EditEnd end)
    {
        if (!_keyboardEndReasonStatusMap.TryGetValue(end.Reason, out var status)) return;

        // Submitting comes before the status, so its listeners have run by the time Done is
        // reported.
        if (end.Reason == EditEndReason.KeyboardDone) OnSubmit?.Invoke(Text);
        OnKeyboardStatusChanged?.Invoke(status);
    }

    private void OnKeyboardHeight(int height) => OnKeyboardHeightChanged?.Invoke(height);
}
