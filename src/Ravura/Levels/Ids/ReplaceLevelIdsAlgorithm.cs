/*
 * Lets ReplaceIdsAlgorithm renumber the classes in LevelEntities.TYPES, found by reflection below
 * a level.
 */
using Models;

namespace Extensions;

public class ReplaceLevelIdsAlgorithm : ReplaceIdsAlgorithm<Level>
{
    protected override IReadOnlyCollection<Type> ChildTypesMustBeReplaced => LevelEntities.TYPES;
}
