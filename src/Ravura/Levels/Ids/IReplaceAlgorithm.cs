using Ravura.Models.Common;

namespace Extensions;

/// <summary>Gives new ids to the entities of a model whose id meets a condition.</summary>
public interface IReplaceAlgorithm<T>
{
    /// <param name="generator">Takes the name of the entity's class and returns its new id.</param>
    void ReplaceId(IEntity entity, Func<long, bool> condition, Func<string, long> generator);
}
