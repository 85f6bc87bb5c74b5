/*
 * Reports a registration and sorts its errors by the text of their message.
 */
namespace Ravura.Results;

public enum RegistrationErrorType
{
    UserAlreadyExists = 0,
    Other = 1,
}

/// <summary>Whether an account was registered.</summary>
public sealed class RegistrationResult : Result
{
    public RegistrationResult() : base(false)
    {
    }

    /// <summary>
    /// The match is case-sensitive: "Already exists" gives Other, and so does a null message. After
    /// a success ErrorType stays null.
    /// </summary>
    public RegistrationResult(string? errorMessage) : base(errorMessage) =>
        ErrorType = errorMessage?.Contains("already exists", StringComparison.Ordinal) == true
            ? RegistrationErrorType.UserAlreadyExists
            : RegistrationErrorType.Other;

    public RegistrationErrorType? ErrorType { get; }
}
