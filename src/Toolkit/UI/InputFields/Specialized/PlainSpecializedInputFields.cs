/*
 * Sets the email, password and user name fields apart by type and keyboard behaviour, leaving the
 * rest to SpecializedInputFieldBase.
 */
namespace UIManaging.Common.InputFields;

[Needs(typeof(ForceLowerCaseFilter))]
public sealed class EmailSpecializedInputField : SpecializedInputFieldBase
{
    public override SpecializationType Type => SpecializationType.Email;

    public override bool OpenKeyboardOnDisplay => true;
}

/// <summary>
/// Keeps the base's OpenKeyboardOnDisplay of false, so Display shows it without selecting it.
/// </summary>
public sealed class PasswordSpecializedInputField : SpecializedInputFieldBase
{
    public override SpecializationType Type => SpecializationType.Password;
}

public sealed class UserNameSpecializedInputField : SpecializedInputFieldBase
{
    public override SpecializationType Type => SpecializationType.UserName;

    public override bool OpenKeyboardOnDisplay => true;
}
