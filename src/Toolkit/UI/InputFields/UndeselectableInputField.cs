namespace UIManaging.Common.InputFields;

/// <summary>Does not give up the focus when the user taps elsewhere.</summary>
public class UndeselectableInputField : InputField
{
    public UndeselectableInputField() => BlocksDeselection = true;
}
