using Ravura.Models.Common;

namespace Extensions;

/// <summary>Replaces ids wherever it finds one of its classes below an entity, whatever the shape of the model.</summary>
public class ReplaceIdsAlgorithm<T> : IReplaceAlgorithm<T> where T : IEntity
{
    /// <summary>The classes that get new ids besides T itself.</summary>
    protected virtual IReadOnlyCollection<Type> ChildTypesMustBeReplaced => [];

    public void ReplaceId(IEntity entity, Func<long, bool> condition, Func<string, long> generator)
    {
        if (entity is not T)
        {
            throw new InvalidOperationException($"Current entity type {entity.GetType().Name} is not target type {typeof(T).Name}");
        }

        ModelGraph.Walk(entity, (parent, model) =>
        {
            if (model is not IEntity found || !MustBeReplaced(found.GetType())) return;

            found.ReplaceIds<IEntity>(condition, generator);
            if (parent is not null) SetForeignKey(parent, found);
        });
    }

    private static void SetForeignKey(object parent, IEntity child)
    {
        var key = parent.GetType().GetProperty(LevelEntities.GetForeignKeyName(child.GetType()));
        if (key?.PropertyType == typeof(long) || key?.PropertyType == typeof(long?)) key.SetValue(parent, child.Id);
    }

    private bool MustBeReplaced(Type type) => type == typeof(T) || ChildTypesMustBeReplaced.Contains(type);
}
