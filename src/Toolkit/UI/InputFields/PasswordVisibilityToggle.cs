namespace UIManaging.Common.InputFields;

/// <summary>Lies in a password field, and lets the user see what they have typed.</summary>
[Needs(typeof(Toggle))]
public sealed class PasswordVisibilityToggle : Component
{
    [Expected] private Toggle _toggle = null!;

    private TextField _inputField = null!;

    protected override void OnCreated()
    {
        _inputField = GetComponentInParent<TextField>(true)!;
        _inputField.IsSecret = true;
        _toggle.OnValueChanged += OnToggled;
    }

    /// <summary>A password is hidden whenever its page comes up.</summary>
    protected override void OnEnabled()
    {
        _toggle.SetIsOnWithoutNotify(true);
        SetInputType(InputType.Password);
    }

    private void OnToggled(bool isHidden)
    {
        SetInputType(isHidden ? InputType.Password : InputType.Standard);
        _inputField.Select();
    }

    private void SetInputType(InputType type)
    {
        if (_inputField is InputField plain) plain.InputType = type;
        else ((RichInputField)_inputField).InputType = type;
    }
}
