namespace Modules.AccountVerification;

/// <summary>How something that was done to a login method ended.</summary>
public sealed class VerificationResult
{
    private const string ALREADY_USED_ERROR_CODE_SUFFIX = "_USED";

    public bool IsSuccess => !IsError && !IsCanceled;

    public bool IsError { get; private init; }

    /// <summary>By the user, who may also have logged out.</summary>
    public bool IsCanceled { get; private init; }

    public string? ErrorCode { get; private init; }

    /// <summary>What to tell the user.</summary>
    public string? ErrorMessage { get; private init; }

    /// <summary>Somebody else logs in with it.</summary>
    public bool ErrorCodeIsUsed => ErrorCode?.EndsWith(ALREADY_USED_ERROR_CODE_SUFFIX, StringComparison.Ordinal) == true;

    public static VerificationResult Success() => new();

    public static VerificationResult Error(string code, string message) =>
        new() { IsError = true, ErrorCode = code, ErrorMessage = message };

    public static VerificationResult Canceled() => new() { IsCanceled = true };
}

/// <summary>The same for an operation that answers with something.</summary>
public sealed class VerificationResult<T>
{
    /// <summary>Null also when the user has logged out meanwhile.</summary>
    public T? Model { get; private init; }

    public bool IsError { get; private init; }

    public string? ErrorCode { get; private init; }

    public string? ErrorMessage { get; private init; }

    public static VerificationResult<T> Success(T model) => new() { Model = model };

    public static VerificationResult<T> Error(string code, string message) =>
        new() { IsError = true, ErrorCode = code, ErrorMessage = message };

    public static VerificationResult<T> Canceled() => new();
}
