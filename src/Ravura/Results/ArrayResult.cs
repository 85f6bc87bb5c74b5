using Engine;

namespace Ravura.Results;

/// <summary>Answers with a list of models.</summary>
public class ArrayResult<T> : Result
{
    private static readonly ArrayResult<T> _cachedCancelledResult = new CanceledArrayResult<T>();

    public ArrayResult(T[] models) : base(false) => Models = models;

    public ArrayResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    private protected ArrayResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    public T[] Models { get; } = null!;

    /// <summary>The models, or null without an answer. Why the request has failed is written down behind the reason given.</summary>
    public T[]? ModelsOrNull(string reason)
    {
        if (IsError) Log.Error(reason + ErrorMessage);
        return IsSuccess ? Models : null;
    }

    public static ArrayResult<T> Success(T[] models) => new(models);

    public static ArrayResult<T> Error(string? error, int? statusCode = null) => new(error, statusCode);

    public static ArrayResult<T> Cancelled() => _cachedCancelledResult;
}

public sealed class CanceledArrayResult<T>() : ArrayResult<T>(isRequestCanceled: true);

/// <summary>Answers with a list of entities.</summary>
public class EntitiesResult<T> : ArrayResult<T>
{
    public EntitiesResult(T[] models) : base(models)
    {
    }

    public EntitiesResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    private protected EntitiesResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }
}

public sealed class CanceledEntitiesesResult<T>() : EntitiesResult<T>(isRequestCanceled: true);
