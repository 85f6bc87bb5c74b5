namespace UIManaging.Common.InputFields.Requirements;

public enum RequirementValidationState
{
    Idle = 0,
    InProgress = 1,
    Valid = 2,
    Invalid = 3,
}

/// <summary>One rule that the text of a field must keep, and whether it does.</summary>
public class InputRequirement(RequirementValidationState initialState)
{
    private RequirementValidationState _validationState = initialState;

    public event Action<RequirementValidationState>? ValidationStateChanged;

    public RequirementValidationState ValidationState
    {
        get => _validationState;
        set
        {
            if (_validationState == value) return;

            _validationState = value;
            ValidationStateChanged?.Invoke(value);
        }
    }
}
