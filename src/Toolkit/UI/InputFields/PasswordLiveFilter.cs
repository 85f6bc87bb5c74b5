/*
 * Decides what a password field displays, while the text itself stays as typed. ProcessText
 * remembers the latest text, so that a flip of the toggle can show it anew without an edit. If the
 * field has the focus, the flip waits for the next UpdateFilter; otherwise it is shown at once.
 */
namespace UIManaging.Common.InputFields;

/// <summary>Shows a star for each letter, unless the toggle beside the field lets the password be seen.</summary>
public class PasswordLiveFilter : LiveDecorationFilter
{
    /// <summary>On while the password is hidden.</summary>
    [Expected] private Toggle _passwordVisibilityToggle = null!;

    private RichInputField? _inputField;
    private string? _lastText;
    private bool _visibilityChanged;

    private RichInputField InputField => _inputField ??= GetComponent<RichInputField>()!;

    public override string ProcessText(string text, int caretPosition)
    {
        _lastText = text;
        return GetShownText(text);
    }

    public override bool UpdateFilter(ref string processedText, bool lastUpdate = false)
    {
        if (!_visibilityChanged) return base.UpdateFilter(ref processedText, lastUpdate);

        // Cleared before the text is handed over, so one flip of the toggle causes one update.
        _visibilityChanged = false;
        processedText = GetShownText(_lastText);
        return true;
    }

    protected override void OnEnabled() => _passwordVisibilityToggle.OnValueChanged += OnVisibilityChanged;

    protected override void OnDisabled() => _passwordVisibilityToggle.OnValueChanged -= OnVisibilityChanged;

    private void OnVisibilityChanged(bool isHidden)
    {
        if (InputField.IsFocused) _visibilityChanged = true;
        else InputField.ShowDecorated(GetShownText(_lastText));
    }

    /// <summary>
    /// There are as many stars as the string has chars, so "abc" gives "***" and an emoji of two
    /// chars gives two. Null becomes an empty string.
    /// </summary>
    private string GetShownText(string? text) =>
        string.IsNullOrEmpty(text) || !_passwordVisibilityToggle.IsOn ? text ?? "" : new string('*', text.Length);
}
