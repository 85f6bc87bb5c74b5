namespace UIManaging.Common.InputFields;

/// <summary>Lies in a password field, and lets the user see what they have typed.</summary>
[Needs(typeof(Toggle))]
public sealed class PasswordVisibilityToggle : Component
{
    [Expected] private Toggle _toggle = null!;

    private InputField _inputField = null!;

    protected override void OnCreated()
    {
        _inputField = GetComponentInParent<InputField>(true)!;
        _toggle.OnValueChanged += OnToggled;
    }

    /// <summary>A password is hidden whenever its page comes up.</summary>
    protected override void OnEnabled()
    {
        _toggle.SetIsOnWithoutNotify(true);
        _inputField.InputType = InputType.Password;
    }

    private void OnToggled(bool isHidden)
    {
        _inputField.InputType = isHidden ? InputType.Password : InputType.Standard;
        _inputField.Select();
    }
}
