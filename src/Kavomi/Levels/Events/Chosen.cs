using System.Diagnostics.CodeAnalysis;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing;

/// <summary>
/// What the user has chosen. Its record may still be with the server: then fetching it is a part of the change, which counts as under way
/// from the tap on and never reaches another event.
/// </summary>
public sealed class Chosen<T>(long id, Func<CancellationToken, Task<T?>> fetch) where T : class, IEntity
{
    public long Id => id;

    [return: NotNullIfNotNull(nameof(record))]
    public static implicit operator Chosen<T>?(T? record) => record is null ? null : new(record.Id, _ => Task.FromResult<T?>(record));

    /// <exception cref="InvalidOperationException">It could not be fetched.</exception>
    public async Task<T> Fetch(CancellationToken token)
    {
        var record = await fetch(token);
        token.ThrowIfCancellationRequested();
        return record ?? throw new InvalidOperationException($"{typeof(T).Name} {id} could not be fetched.");
    }
}
