/*
 * Describes the messages of an ONNX file for protobuf-net, which writes an OnnxModel with all it
 * holds. The numbers in ProtoMember are the format's field numbers: they decide what a reader
 * finds, while the property names can change freely. Nodes, initializers, inputs and outputs of a
 * graph refer to each other only by the names of tensors.
 */
using ProtoBuf;

namespace ContentBuilder.FaceTracking;

// The parts of the ONNX format that small convolutional networks need.

[ProtoContract]
internal sealed class OnnxModel
{
    [ProtoMember(1, IsRequired = true)] public long IrVersion { get; set; } = 8;
    [ProtoMember(7, IsRequired = true)] public OnnxGraph Graph { get; set; } = new();
    [ProtoMember(8)] public List<OnnxOperatorSet> OperatorSets { get; } = [new()];
}

[ProtoContract]
internal sealed class OnnxOperatorSet
{
    /// <summary>
    /// Without a domain this is the version of ONNX's standard operators. The nodes of
    /// NetworkConverter must fit it: in 13, Pad takes its padding as an input.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public long Version { get; set; } = 13;
}

[ProtoContract]
internal sealed class OnnxGraph
{
    /// <summary>
    /// A node must stand behind the nodes whose outputs it reads.
    /// </summary>
    [ProtoMember(1)] public List<OnnxNode> Nodes { get; } = [];
    [ProtoMember(2, IsRequired = true)] public string Name { get; set; } = "network";
    [ProtoMember(5)] public List<OnnxTensor> Initializers { get; } = [];
    [ProtoMember(11)] public List<OnnxValue> Inputs { get; } = [];
    [ProtoMember(12)] public List<OnnxValue> Outputs { get; } = [];
}

[ProtoContract]
internal sealed class OnnxNode
{
    [ProtoMember(1)] public List<string> Inputs { get; set; } = [];
    [ProtoMember(2)] public List<string> Outputs { get; set; } = [];
    [ProtoMember(4)] public string Operator { get; set; } = "";
    [ProtoMember(5)] public List<OnnxAttribute> Attributes { get; set; } = [];
}

[ProtoContract]
internal sealed class OnnxAttribute
{
    /// <summary>
    /// The format's codes for the kind of an attribute. They tell a reader which of the value
    /// fields counts, so each Of sets the code together with its field.
    /// </summary>
    private const int INTEGER = 2;
    private const int TEXT = 3;
    private const int INTEGERS = 7;

    private OnnxAttribute() { }

    [ProtoMember(1)] public string Name { get; set; } = "";
    [ProtoMember(3)] public long Integer { get; set; }
    [ProtoMember(4)] public byte[]? Text { get; set; }
    [ProtoMember(8)] public long[]? Integers { get; set; }
    [ProtoMember(20)] public int Type { get; set; }

    public static OnnxAttribute Of(string name, long value) => new() { Name = name, Integer = value, Type = INTEGER };

    public static OnnxAttribute Of(string name, string value) =>
        new() { Name = name, Text = System.Text.Encoding.ASCII.GetBytes(value), Type = TEXT };

    /// <summary>
    /// A single number picks the overload for one integer instead: "group", 1 is an INTEGER,
    /// "strides", 2, 2 are INTEGERS. A list of one needs an array.
    /// </summary>
    public static OnnxAttribute Of(string name, params long[] values) => new() { Name = name, Integers = values, Type = INTEGERS };
}

/// <summary>
/// The format's own codes, which also go into the "to" of a Cast node.
/// </summary>
internal enum OnnxType
{
    Float = 1,
    Int64 = 7,
    Half = 10,
}

[ProtoContract]
internal sealed class OnnxTensor
{
    [ProtoMember(1)] public long[] Shape { get; set; } = [];
    [ProtoMember(2)] public OnnxType Type { get; set; }
    [ProtoMember(8)] public string Name { get; set; } = "";
    /// <summary>
    /// The bare bytes of the values, last axis fastest. Their length must fit Shape and Type.
    /// </summary>
    [ProtoMember(9)] public byte[] Data { get; set; } = [];
}

[ProtoContract]
internal sealed class OnnxValue
{
    [ProtoMember(1)] public string Name { get; set; } = "";
    [ProtoMember(2, IsRequired = true)] public OnnxValueType Type { get; set; } = new();

    public static OnnxValue Floats(string name, IEnumerable<long> shape)
    {
        var value = new OnnxValue { Name = name };
        // Only the sizes are set here, since a new OnnxTensorType is already one of floats.
        value.Type.Tensor.Shape.Sizes.AddRange(shape.Select(size => new OnnxSize { Size = size }));
        return value;
    }
}

[ProtoContract]
internal sealed class OnnxValueType
{
    [ProtoMember(1, IsRequired = true)] public OnnxTensorType Tensor { get; set; } = new();
}

[ProtoContract]
internal sealed class OnnxTensorType
{
    [ProtoMember(1, IsRequired = true)] public OnnxType Type { get; set; } = OnnxType.Float;
    [ProtoMember(2, IsRequired = true)] public OnnxShape Shape { get; set; } = new();
}

[ProtoContract]
internal sealed class OnnxShape
{
    [ProtoMember(1)] public List<OnnxSize> Sizes { get; } = [];
}

[ProtoContract]
internal sealed class OnnxSize
{
    [ProtoMember(1)] public long Size { get; set; }
}
