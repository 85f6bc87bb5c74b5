/*
 * Offers the fixed walk of EntityIteratorExtensions as an IReplaceAlgorithm. An entity that is not
 * a Level throws before any id changes.
 */
using Models;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Replaces ids where a level is known to have them.</summary>
public class ReplaceIdsIterationAlgorithm : IReplaceAlgorithm<Level>
{
    public void ReplaceId(IEntity entity, Func<long, bool> condition, Func<string, long> generator)
    {
        if (entity is not Level level)
        {
            throw new InvalidOperationException($"Current entity type {entity.GetType().Name} is not target type {nameof(Level)}");
        }

        level.ReplaceIds(condition, generator);
    }
}
