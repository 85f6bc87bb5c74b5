namespace Ravura.Modules.Serialization;

/// <summary>Fixes the number under which a derived record stands in the message of its base.</summary>
[AttributeUsage(AttributeTargets.Class)]
public class ProtobufInheritedFieldNumberAttribute : Attribute
{
    public ProtobufInheritedFieldNumberAttribute(int fieldNumber)
    {
        if (fieldNumber < 1) throw new ArgumentException("Field number should be positive");
        FieldNumber = fieldNumber;
    }

    public int FieldNumber { get; }
}
