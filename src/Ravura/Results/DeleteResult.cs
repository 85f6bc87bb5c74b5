/*
 * Reports the deletion of an entity by its id, while T only names the entity's type.
 */
namespace Ravura.Results;

/// <summary>Whether an entity was deleted.</summary>
public class DeleteResult<T> : Result
{
    public DeleteResult(long id) : base(false) => EntityId = id;

    public DeleteResult(string? errorMessage) : base(errorMessage)
    {
    }

    /// <summary>
    /// Keeps the id, so a cancelled deletion can still be matched to its entity; after an error
    /// EntityId is 0.
    /// </summary>
    private protected DeleteResult(long id, bool isRequestCanceled) : base(isRequestCanceled) => EntityId = id;

    public long EntityId { get; }
    public Type DeletedEntityType => typeof(T);
}

public sealed class CanceledDeleteResult<T>(long id) : DeleteResult<T>(id, isRequestCanceled: true);
