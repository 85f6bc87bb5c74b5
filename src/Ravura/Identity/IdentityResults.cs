/*
 * Gives the account operations their own result types on top of Result, which holds the error
 * state. Passing false to the base constructor makes a success, passing a message makes an error.
 * Data that belongs to one outcome stays null or false in the other, so callers settle success or
 * failure first. LoginResult goes further and sorts its errors by the text of the message.
 */
using Ravura.Authorization.Models;
using Ravura.Results;

namespace Ravura.Authorization;

public enum LoginErrorType
{
    WrongEmail = 0,
    WrongPassword = 1,
    Other = 2,
}

public sealed class LoginResult : Result
{
    /// <summary>
    /// Matched in this order, and the first hit wins: a message with both keywords counts as
    /// WrongEmail.
    /// </summary>
    private static readonly (string Keyword, LoginErrorType Type)[] _errorResponseKeywords =
    [
        ("AuthenticateLogin", LoginErrorType.WrongEmail),
        ("AuthenticatePassword", LoginErrorType.WrongPassword),
    ];

    /// <summary>
    /// Null after a success; the constructor that takes a message sets it even when that message is
    /// null.
    /// </summary>
    public readonly LoginErrorType? ErrorType;

    public LoginResult() : base(false) { }

    /// <summary>
    /// The default has to be named: without it FirstOrDefault would give the enum's zero,
    /// WrongEmail, for a null or unknown message. "AuthenticatePassword failed" gives
    /// WrongPassword, "Timeout" gives Other.
    /// </summary>
    public LoginResult(string? errorMessage, int? status = null) : base(errorMessage, status) => ErrorType = _errorResponseKeywords
        .Where(entry => errorMessage?.Contains(entry.Keyword, StringComparison.Ordinal) == true)
        .Select(entry => entry.Type)
        .FirstOrDefault(LoginErrorType.Other);

    /// <summary>The server takes this login no more. After any other error, such as haste or a fault, it may be as good as before.</summary>
    public bool IsRefused => IsError && !IsLost && HttpStatusCode is not (408 or 429);
}

public sealed class LogOutResult : Result
{
    public LogOutResult() : base(false) { }

    public LogOutResult(string? errorMessage) : base(errorMessage) { }
}

public sealed class CredentialValidationResult : Result
{
    /// <summary>
    /// Null after an error. After a success it can still report invalid input through its own
    /// IsValid.
    /// </summary>
    public readonly ValidationResponse? Data;

    public CredentialValidationResult(ValidationResponse data) : base(false) => Data = data;

    public CredentialValidationResult(string? errorMessage) : base(errorMessage) { }
}

/// <summary>An invalid code is a success too: the server has answered.</summary>
public sealed class ValidationInvitationCodeResult : Result
{
    private ValidationInvitationCodeResult(bool isValid, string? reasonPhrase) : base(false) =>
        (IsValid, ReasonPhrase) = (isValid, reasonPhrase);

    private ValidationInvitationCodeResult(string? errorMessage) : base(errorMessage) { }

    /// <summary>
    /// False after an error as well, so alone it doesn't prove that the server rejected the code.
    /// </summary>
    public bool IsValid { get; private set; }

    public string? ReasonPhrase { get; private set; }

    public static ValidationInvitationCodeResult Valid() => new(true, null);

    public static ValidationInvitationCodeResult NonValid(string? reasonPhrase) => new(false, reasonPhrase);

    public static ValidationInvitationCodeResult Error(string? errorMessage) => new(errorMessage);
}

public sealed class AssignParentEmailResult : Result
{
    private AssignParentEmailResult() : base(false) { }

    private AssignParentEmailResult(string? errorMessage) : base(errorMessage) { }

    /// <summary>
    /// Set only by Success, which accepts null too; a result without a code is therefore not
    /// necessarily an error.
    /// </summary>
    public string? NewEmailCode { get; private set; }

    public static AssignParentEmailResult Success(string? newEmailCode) => new() { NewEmailCode = newEmailCode };

    public static AssignParentEmailResult Error(string? error) => new(error);
}
