/*
 * Gathers named values of one entity in a dictionary, which is itself the body of the request. No
 * second version is compared, so origin and target are the same object, and the flag for files has
 * no effect.
 */
using Ravura.Models.Common;

namespace Ravura.AssetManagerServer;

/// <summary>Sends the plain values that the caller names, and nothing else of the entity.</summary>
public class PrimitiveFieldsUpdateReq<T>(T target) : OptimizedUpdateReqBase<T>
    where T : IEntity
{
    /// <summary>
    /// Needed beside Type.IsPrimitive, which is false for strings and dates. Enums and decimals
    /// pass neither test and are refused.
    /// </summary>
    private static readonly Type[] PRIMITIVE_TYPES = [typeof(string), typeof(double), typeof(DateTime)];

    private readonly Dictionary<string, object?> _updating = [];

    public override bool HasDataToUpdate => _updating.Keys.Any(name => name != nameof(IEntity.Id));

    internal override T OriginModel => target;

    internal override T TargetModel => target;

    /// <summary>The value that the property has now will be sent.</summary>
    public void UpdateProperty(string propertyName)
    {
        var property = target.GetType().GetProperty(propertyName) ?? throw new ArgumentException("Can't find property: " + propertyName);
        if (!IsPrimitive(Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType))
            throw new ArgumentException($"You can update only primitive property. Property {propertyName} is not primitive");

        // The value is read now, so later changes to the entity are not sent. Naming a property
        // twice throws.
        _updating.Add(propertyName, property.GetValue(target));
    }

    protected override object BuildQueryObjectInternal(bool includeFilesData)
    {
        // TryAdd lets the query be built more than once.
        _updating.TryAdd(nameof(IEntity.Id), target.Id);
        return _updating;
    }

    private static bool IsPrimitive(Type type) => type.IsPrimitive || PRIMITIVE_TYPES.Contains(type);
}
