/*
 * Puts the engine's InputField behind IInputFieldAdapter: calls and properties go on to the field,
 * and the field's events come back as the adapter's own. A change passes a limit check on the way:
 * text over the limit gives way to the last accepted one, and listeners hear CharacterLimitReached
 * instead of OnValueChanged. A routine watches the screen keyboard and reports its height. The
 * constructor hooks the field and starts the routine, and only Dispose undoes both, so an adapter
 * must be disposed of when its use ends.
 */
using System.Collections;
using System.Globalization;
using Engine.Device;
using Extensions;

namespace UIManaging.Common.InputFields;

/// <summary>The engine's standard input field.</summary>
public class RichTextInputFieldAdapter : IInputFieldAdapter
{
    private const char OBJECT_REPLACEMENT_CHAR = '\uFFFC';

    /// <summary>Losing the focus has no status.</summary>
    private readonly Dictionary<EditEndReason, KeyboardStatus> _keyboardStatusMap = new()
    {
        [EditEndReason.KeyboardDone] = KeyboardStatus.Done,
        [EditEndReason.KeyboardCancel] = KeyboardStatus.Canceled,
    };

    private readonly InputField _inputField;
    private readonly Routine _keyboardHeightWatcher;
    private bool _wasKeyboardVisibleBefore;
    /// <summary>
    /// Only grows while the adapter lives: after a height of 300, a keyboard of 280 is still
    /// reported as 300.
    /// </summary>
    private int _maxKeyboardHeight;
    /// <summary>
    /// The last text that OnFieldValueChanged let through, and what TakeBack returns to.
    /// </summary>
    private string _currentText = "";

    public RichTextInputFieldAdapter(InputField inputField)
    {
        _inputField = inputField;
        Transform = (RectTransform)inputField.Transform;

        _inputField.OnValueChanged += OnFieldValueChanged;
        _inputField.OnSubmit += OnFieldSubmit;
        _inputField.OnBeginEdit += OnBeginEdit;
        _inputField.OnEndEdit += OnEndEdit;

        // Read before Validate is added, because from then on the delegate is no longer null.
        var hasOwnValidation = _inputField.OnValidateInput is not null;
        _inputField.OnValidateInput += Validate;
        if (!hasOwnValidation) _inputField.OnValidateInput += ReplaceObjectCharacter;
        _keyboardHeightWatcher = RoutineSource.Instance.StartRoutine(WatchKeyboardHeight());
    }

    public event Action<string>? OnValueChanged;

    public event Action<KeyboardStatus>? OnKeyboardStatusChanged;

    public event Action<int>? OnKeyboardHeightChanged;

    public event Action<string>? OnSubmit;

    public event Action? CharacterLimitReached;

    public event Action? OnSelect;

    public event Action<string>? OnDeselect;

    public event Func<string, int, char, char>? OnValidateInput;

    public RectTransform Transform { get; }

    public string Text
    {
        get => _inputField.Text;
        set
        {
            _inputField.Text = value;
            if (ReachesLimit(value)) TakeBack();
        }
    }

    public float FontSize
    {
        get => _inputField.TextLabel.FontSize;
        set => _inputField.TextLabel.FontSize = value;
    }

    /// <summary>Kept for the page; this kind of field does not grow.</summary>
    public float ResizeMaxHeight { get; set; }

    public string PlaceholderText
    {
        get => _inputField.PlaceholderText;
        set => _inputField.PlaceholderText = value;
    }

    public int CharacterLimit
    {
        get => _inputField.CharacterLimit;
        // The field gets one more than asked, so that the letter too many arrives and can be
        // noticed: for 10 it holds 11, and ReachesLimit is true from the 11th text element on. A 0
        // would become a limit of 1, so callers who want no limit leave this unset.
        set => _inputField.CharacterLimit = value + 1;
    }

    public int StringPosition
    {
        get => _inputField.CaretPosition;
        set => _inputField.CaretPosition = value;
    }

    public int CaretPosition
    {
        get => _inputField.CaretPosition;
        set => _inputField.CaretPosition = value;
    }

    public bool Interactable
    {
        get => _inputField.Interactable;
        set => _inputField.Interactable = value;
    }

    public bool IsFocused => _inputField.IsFocused;

    public Color CaretColor
    {
        get => _inputField.CaretColor;
        set => _inputField.CaretColor = value;
    }

    public InputType InputType
    {
        get => _inputField.InputType;
        set => _inputField.InputType = value;
    }

    public ContentType ContentType
    {
        get => _inputField.ContentType;
        set => _inputField.ContentType = value;
    }

    public void ActivateInputField() => Select();

    /// <summary>
    /// OnSelect is raised by this call alone; editing that begins in the field itself is told as
    /// KeyboardStatus.Visible.
    /// </summary>
    public void Select()
    {
        _inputField.Select();
        OnSelect?.Invoke();
    }

    public void Deselect() => _inputField.Deselect();

    public void DeactivateInputField() => _inputField.Deselect();

    public void SetTextWithoutNotify(string text) => _inputField.SetTextWithoutNotify(text);

    /// <summary>
    /// Runs the field's own listeners, OnFieldValueChanged among them, so the text passes the limit
    /// check before OnValueChanged is raised here.
    /// </summary>
    public void SendOnValueChanged() => _inputField.OnValueChanged.Invoke(_inputField.Text);

    public int GetStringIndexFromCaretPosition(int caretPosition) => _inputField.GetStringIndexFromCaretPosition(caretPosition);

    /// <summary>
    /// Finds the first letter that stands at or behind the index, which relies on ascending source
    /// indexes. With letters at 3 and 4, index 1 gives 0, index 4 gives 1, and index 5 gives 2, the
    /// place behind the last letter.
    /// </summary>
    public int GetCaretPositionFromStringIndex(int stringIndex)
    {
        var letters = _inputField.TextLabel.Letters;
        for (var i = 0; i < letters.Count; i++)
        {
            if (letters[i].SourceIndex >= stringIndex) return i;
        }

        return letters.Count;
    }

    public void ForceUpdate() => LayoutQueue.RebuildAll();

    public string GetParsedText() => RichInputFieldUtils.ToPublishedText(_inputField.Text);

    public (int ShownLength, int LimitPosition) GetParsedTextLength(int characterLimit)
    {
        var length = GetParsedText().EnumerateRunes().Count();
        return (length, GetCaretPositionFromStringIndex(characterLimit));
    }

    public void InsertEmoji(string emoji)
    {
        // Read before the text is replaced, since that may move the caret. It then goes on by the
        // emoji's UTF-16 length: a surrogate pair at 3 leaves it at 5.
        var position = _inputField.CaretPosition;
        _inputField.Text = _inputField.Text.Insert(position, emoji);
        _inputField.CaretPosition = position + emoji.Length;
        _inputField.Select();
    }

    public void Dispose()
    {
        _keyboardHeightWatcher.Stop();
        // Removing a handler that was never added does nothing, so there is no need to know which
        // way the constructor went.
        _inputField.OnValidateInput -= ReplaceObjectCharacter;
        _inputField.OnValidateInput -= Validate;
        _inputField.OnEndEdit -= OnEndEdit;
        _inputField.OnBeginEdit -= OnBeginEdit;
        _inputField.OnSubmit -= OnFieldSubmit;
        _inputField.OnValueChanged -= OnFieldValueChanged;
    }

    private static char ReplaceObjectCharacter(string text, int index, char letter) => letter == OBJECT_REPLACEMENT_CHAR ? ' ' : letter;

    private char Validate(string text, int index, char letter) => OnValidateInput?.Invoke(text, index, letter) ?? letter;

    /// <summary>
    /// A limit of 0 in the field means none. Text elements are counted, so a letter with its
    /// combining accent is one.
    /// </summary>
    private bool ReachesLimit(string text) =>
        _inputField.CharacterLimit > 0 && new StringInfo(text).LengthInTextElements >= _inputField.CharacterLimit;

    private void OnFieldValueChanged(string text)
    {
        if (ReachesLimit(_inputField.Text))
        {
            TakeBack();
            return;
        }

        _currentText = text;
        OnValueChanged?.Invoke(text);
    }

    private void TakeBack()
    {
        // Set without notice, or the change would come back into OnFieldValueChanged.
        _inputField.SetTextWithoutNotify(_currentText);
        _inputField.CaretPosition = _currentText.Length;
        CharacterLimitReached?.Invoke();
    }

    private void OnFieldSubmit(string text) => OnSubmit?.Invoke(text);

    private void OnBeginEdit(EditBeginReason reason) => OnKeyboardStatusChanged?.Invoke(KeyboardStatus.Visible);

    private void OnEndEdit(EditEnd end)
    {
        OnDeselect?.Invoke(end.Text);
        if (!_keyboardStatusMap.TryGetValue(end.Reason, out var status)) return;

        // A cancel is told only at the end of the frame, after OnDeselect; the listeners are
        // looked up then, so one that has left meanwhile is not called.
        if (status == KeyboardStatus.Canceled) RoutineSource.Instance.ExecuteAtEndOfFrame(() => OnKeyboardStatusChanged?.Invoke(status));
        else OnKeyboardStatusChanged?.Invoke(status);
    }

    /// <summary>Reports the largest height seen so far whenever the keyboard shows, and 0 whenever it hides.</summary>
    private IEnumerator WatchKeyboardHeight()
    {
        while (true)
        {
            var keyboard = ScreenKeyboard.Current;
            var isVisible = _inputField.IsKeyboardVisible;
            if (isVisible != _wasKeyboardVisibleBefore)
            {
                // The keyboard can count as visible while its height is still 0. If it hides
                // during the wait, isVisible stays true for this report, and the next turn of the
                // loop reports 0.
                if (isVisible) yield return Wait.Until(() => keyboard.Height > 0);

                _wasKeyboardVisibleBefore = isVisible;
                _maxKeyboardHeight = Math.Max(keyboard.Height, _maxKeyboardHeight);
                OnKeyboardHeightChanged?.Invoke(isVisible ? _maxKeyboardHeight : 0);
            }

            yield return null;
        }
    }
}
