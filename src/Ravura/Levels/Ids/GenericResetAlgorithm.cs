using System.Reflection;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>
/// Clears the ids of an entity and of all entities of the given classes below it, and the keys by which they point at each other.
/// </summary>
public class GenericResetAlgorithm<T>(IReadOnlyCollection<Type> childTypesMustBeReset) : ResetAlgorithm where T : IEntity
{
    private readonly HashSet<Type> _typesToReset = [typeof(T), .. childTypesMustBeReset];
    private readonly HashSet<string> _fkPropertiesNames =
        [LevelEntities.GetForeignKeyName(typeof(T)), .. childTypesMustBeReset.Select(LevelEntities.GetForeignKeyName)];

    public override void Reset(IEntity entity)
    {
        if (entity is not T)
        {
            throw new InvalidOperationException($"Current entity type {entity.GetType().Name} is not target type {typeof(T).Name}");
        }

        ModelGraph.Walk(entity, (_, model) =>
        {
            if (model is IEntity found && _typesToReset.Contains(found.GetType())) Clear(found);
        });
    }

    private void Clear(IEntity entity)
    {
        entity.Id = 0;
        foreach (var key in entity.GetType().GetProperties().Where(IsForeignKey))
        {
            key.SetValue(entity, key.PropertyType == typeof(long) ? 0L : null);
        }
    }

    private bool IsForeignKey(PropertyInfo property) =>
        (property.PropertyType == typeof(long) || property.PropertyType == typeof(long?)) && _fkPropertiesNames.Contains(property.Name);
}
