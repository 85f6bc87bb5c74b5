using Ravura.Models.Common;

namespace Extensions;

public static class ResetEntityExtensions
{
    private static readonly ResetAlgorithmProvider PROVIDER = new();

    /// <summary>Makes an entity, with all that belongs to it, new to the server. Keys to assets of the catalogue stay.</summary>
    public static void ResetIds(this IEntity entity) => PROVIDER.GetAlgorithm(entity.GetType()).Reset(entity);

    /// <summary>Does so on a worker thread; nobody else may touch the entity until then.</summary>
    public static Task ResetIdsAsync(this IEntity entity) => Task.Run(entity.ResetIds);
}
