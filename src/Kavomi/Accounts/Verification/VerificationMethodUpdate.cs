using Ravura.AccountVerification.Models;

namespace Modules.AccountVerification.Events;

public enum VerificationMethodOperationType
{
    Add = 0,
    Change = 1,
    Remove = 2,
}

/// <summary>How the change of a login method ended.</summary>
/// <param name="Type">Which method it was.</param>
/// <param name="OperationType">What was done to it.</param>
/// <param name="IsSuccess">The account is as the user wanted it.</param>
/// <param name="Message">What to tell the user; null for the usual words.</param>
public sealed record VerificationMethodUpdateResult(
    CredentialType Type, VerificationMethodOperationType OperationType, bool IsSuccess, string? Message = null)
{
    /// <summary>By the user.</summary>
    public bool IsCanceled { get; private init; }

    public static VerificationMethodUpdateResult Of(
        VerificationResult result, CredentialType type, VerificationMethodOperationType operationType) => result.IsCanceled
            ? Canceled()
            : new(type, operationType, result.IsSuccess, result.ErrorCodeIsUsed ? result.ErrorMessage : null);

    public static VerificationMethodUpdateResult Canceled() => new(default, default, IsSuccess: false) { IsCanceled = true };
}

/// <summary>Tells all who show login methods that one has changed.</summary>
public sealed record VerificationMethodUpdatedEvent(VerificationMethodUpdateResult Result);
