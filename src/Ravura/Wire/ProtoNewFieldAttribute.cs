namespace Ravura.Modules.Serialization;

/// <summary>
/// Numbers a property after all unmarked ones. Every property added to a record that is already in use carries it,
/// with the next order, so that the numbers of the others stay.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public class ProtoNewFieldAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
