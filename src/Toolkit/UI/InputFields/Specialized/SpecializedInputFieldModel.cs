namespace UIManaging.Common.InputFields;

/// <summary>What a field asks for.</summary>
public enum SpecializationType
{
    Email = 0,
    PhoneNumber = 1,
    Authentication = 2,
    InvitationCode = 3,
    Password = 4,
    UserName = 5,
}

/// <summary>How a page wants its field, and whom the field tells.</summary>
public sealed class SpecializedInputFieldModel
{
    public string InitialText { get; init; } = "";

    public string PlaceHolderText { get; init; } = "";

    public InputType InputType { get; init; }

    public ContentType ContentType { get; init; }

    /// <summary>0 has no limit.</summary>
    public int CharacterLimit { get; init; }

    public Action<string>? OnValueChanged { get; init; }

    /// <summary>Enter was pressed.</summary>
    public Action? OnKeyboardSubmit { get; init; }

    public Action<KeyboardStatus>? OnKeyboardStatusChanged { get; init; }
}
