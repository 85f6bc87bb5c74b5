using Engine.Device;

namespace UIManaging.Common.InputFields;

/// <summary>Lies in a field that is hard to paste into. A tap on the field while it is in use offers the clipboard's text.</summary>
public sealed class PasteBubble : Component
{
    [Expected] private Button _button = null!;

    private RichInputField _field = null!;
    private bool _wasFocused;
    private bool _wasPressed;

    protected override void OnCreated()
    {
        _field = GetComponentInParent<RichInputField>(includeInactive: true)!;
        _field.OnValueChanged += _ => Hide();
        _field.OnEndEdit += _ => Hide();
        _field.FocusKeepingAreas.Add(_button.SceneObject.Rect!);
        _button.OnClick += Paste;
    }

    protected override void OnUpdate()
    {
        if (_field.IsPressed && !_wasPressed && _wasFocused) _button.SceneObject.SetActive(!_button.SceneObject.IsActive);
        (_wasPressed, _wasFocused) = (_field.IsPressed, _field.IsFocused);
    }

    private void Paste()
    {
        var text = Clipboard.Current.Text.Trim();
        if (_field.ContentType != ContentType.IntegerNumber || text.All(char.IsAsciiDigit)) _field.Text = text;
        Hide();
    }

    private void Hide() => _button.SceneObject.SetActive(false);
}
