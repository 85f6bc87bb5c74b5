using Engine;

namespace Ravura.Results;

/// <summary>
/// The outcome of a backend operation: a success with its payload, an error with its message, or cancelled. Only a success
/// is sure to have a payload.
/// </summary>
public abstract class Result
{
    protected Result(bool isRequestCanceled) => IsRequestCanceled = isRequestCanceled;

    protected Result(string? errorMessage, int? status = null)
    {
        IsError = true;
        ErrorMessage = errorMessage;
        HttpStatusCode = status;
    }

    public bool IsSuccess => !IsError && !IsRequestCanceled;
    public bool IsError { get; private set; }
    public bool IsRequestCanceled { get; private set; }
    public string? ErrorMessage { get; }

    /// <summary>Only where an answer was read.</summary>
    public int? HttpStatusCode { get; private set; }

    /// <summary>No answer came, or only that of a fault: the server may have done it all the same, and asking again may help.</summary>
    public bool IsLost => IsError && HttpStatusCode is not < 500;

    /// <summary>Ends with the login under which it was asked. Only failed ones know it, since they may be asked again.</summary>
    internal CancellationToken Login { get; set; }

    /// <summary>Who asks again after a logout would ask in the next user's name.</summary>
    public bool HasLoginEnded => Login.IsCancellationRequested;

    /// <summary>Turns the error form of a result that has no cancelled one into that.</summary>
    internal void MarkAsCancelled() => (IsError, IsRequestCanceled) = (false, true);

    /// <summary>Nobody is signed in. The server would say the same, so it need not be asked.</summary>
    internal void MarkAsUnauthorized() => HttpStatusCode = 401;

    /// <summary>True when the request has failed with this error, of which a part of the text is enough.</summary>
    public bool FailedWith(string error) => ErrorMessage?.Contains(error) == true;
}

public sealed class SuccessResult() : Result(false);

public sealed class ErrorResult(string? errorMessage, int? statusCode = null) : Result(errorMessage, statusCode);

public sealed class CanceledResult() : Result(true);

/// <summary>Answers with one model.</summary>
public class Result<T> : Result
{
    private static readonly Result<T> _cachedCancelledRequest = new(isRequestCanceled: true);

    private Result(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    private Result(string? error, int? statusCode) : base(error, statusCode)
    {
    }

    public T Model { get; private init; } = default!;

    /// <summary>The model, or null without an answer. Why the request has failed is written down behind the reason given.</summary>
    public T? ModelOrNull(string reason)
    {
        if (IsError) Log.Error(reason + ErrorMessage);
        return IsSuccess ? Model : default;
    }

    public static Result<T> Success(T model) => new(isRequestCanceled: false) { Model = model };

    public static Result<T> Error(string? error, int? statusCode = null) => new(error, statusCode);

    public static Result<T> Cancelled() => _cachedCancelledRequest;
}
