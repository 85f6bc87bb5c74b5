namespace Ravura.Modules.Serialization;

/// <summary>Names the derived records that must be known before their base is first written or read.</summary>
[AttributeUsage(AttributeTargets.Class)]
public class ProtobufKnownInheritorsAttribute : Attribute
{
    public ProtobufKnownInheritorsAttribute(params Type[] knownInheritedTypes)
    {
        ArgumentNullException.ThrowIfNull(knownInheritedTypes);
        KnownInheritedTypes = knownInheritedTypes;
    }

    public Type[] KnownInheritedTypes { get; }
}
