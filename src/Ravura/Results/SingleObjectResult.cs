/*
 * Wraps a single object or entity in a result, with public constructors for success and error. The
 * cancelled forms are sealed subclasses, as the constructor with the flag is private protected and
 * can be reached only from derived classes in this assembly.
 */
namespace Ravura.Results;

/// <summary>Answers with one object.</summary>
public class SingleObjectResult<T> : Result
{
    public SingleObjectResult(T resultObject) : base(false) => ResultObject = resultObject;

    public SingleObjectResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    private protected SingleObjectResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }

    /// <summary>
    /// After an error or a cancelled request this is the default of T, such as 0 for a long, so
    /// check IsSuccess first.
    /// </summary>
    public T ResultObject { get; } = default!;
}

public sealed class CanceledSingleObjectResult<T>() : SingleObjectResult<T>(isRequestCanceled: true);

/// <summary>Answers with one entity.</summary>
public class SingleEntityResult<T> : SingleObjectResult<T>
{
    public SingleEntityResult(T resultObject) : base(resultObject)
    {
    }

    public SingleEntityResult(string? errorMessage, int? statusCode = null) : base(errorMessage, statusCode)
    {
    }

    private protected SingleEntityResult(bool isRequestCanceled) : base(isRequestCanceled)
    {
    }
}

public sealed class CanceledSingleEntityResult<T>() : SingleEntityResult<T>(isRequestCanceled: true);

/// <summary>Answers with one object; cannot be cancelled.</summary>
public class GenericResult<T> : Result
{
    public GenericResult(T resultObj) : base(false) => ResultObject = resultObj;

    /// <summary>
    /// There is no constructor for a cancelled one, yet the base class reports this error as
    /// cancelled once its login has ended.
    /// </summary>
    public GenericResult(string? error) : base(error)
    {
    }

    public T ResultObject { get; } = default!;
}
