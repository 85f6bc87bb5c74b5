using Engine;

namespace Ravura.Results;

/// <summary>
/// The outcome of a backend operation: a success with its payload, an error with its message, or cancelled. Only a success
/// is sure to have a payload. An error counts as cancelled as soon as its user has logged out: nobody tells the next one of it, or tries
/// it again in his name. A success stays one; whoever acts on it later looks at <see cref="HasLoginEnded"/>.
/// </summary>
public abstract class Result
{
    private readonly bool _hasFailed;
    private readonly string? _errorMessage;
    private int? _httpStatusCode;
    private bool _isCancelled;

    protected Result(bool isRequestCanceled) => _isCancelled = isRequestCanceled;

    protected Result(string? errorMessage, int? status = null) => (_hasFailed, _errorMessage, _httpStatusCode) = (true, errorMessage, status);

    public bool IsSuccess => !_hasFailed && !_isCancelled;
    public bool IsError => _hasFailed && !IsRequestCanceled;
    public bool IsRequestCanceled => _isCancelled || _hasFailed && HasLoginEnded;

    /// <summary>Only an error has one.</summary>
    public string? ErrorMessage => IsError ? _errorMessage : null;

    /// <summary>Only of an error to which an answer was read.</summary>
    public int? HttpStatusCode => IsError ? _httpStatusCode : null;

    /// <summary>No answer came, or only that of a fault: the server may have done it all the same, and asking again may help.</summary>
    public bool IsLost => IsError && _httpStatusCode is not < 500;

    /// <summary>The server has answered that it isn't there any more, or closed to the user: asking again can't help.</summary>
    public bool IsGone => HttpStatusCode == 404;

    /// <summary>Ends with the login under which it was asked, on the thread of whoever reads this: nothing changes in the middle of a step.</summary>
    internal CancellationToken Login { get; set; }

    /// <summary>Whoever goes on from here would do so in the next user's name.</summary>
    public bool HasLoginEnded => Login.IsCancellationRequested;

    /// <summary>Turns the error form of a result that has no cancelled one into that.</summary>
    internal void MarkAsCancelled() => _isCancelled = true;

    /// <summary>Nobody is signed in. The server would say the same, so it need not be asked.</summary>
    internal void MarkAsUnauthorized() => _httpStatusCode = 401;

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
