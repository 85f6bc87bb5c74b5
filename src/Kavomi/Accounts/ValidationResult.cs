namespace Modules.SignUp;

public enum RequirementType
{
    PersonalInfo = 0,
    CharacterLimit = 1,
    SpecialCharacters = 2,
    UsernameTaken = 3,
}

/// <summary>Whether a name, an address or a password will do. The reason counts only when it won't.</summary>
public readonly record struct ValidationResult(bool IsValid, string ReasonPhrase = "", string ErrorCode = "")
{
    private readonly IReadOnlyDictionary<RequirementType, bool>? _requirementFailed;

    /// <summary>True for each rule that a new user name breaks; empty for everything else.</summary>
    public IReadOnlyDictionary<RequirementType, bool> RequirementFailed
    {
        get => _requirementFailed ?? new Dictionary<RequirementType, bool>();
        init => _requirementFailed = value;
    }
}
