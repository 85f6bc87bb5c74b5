namespace Ravura.Modules.Serialization;

/// <summary>Numbers a property after all older ones, so that a later addition moves no field number.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ProtoNewFieldAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}
