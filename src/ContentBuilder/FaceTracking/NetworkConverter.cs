/*
 * Turns the steps of a TensorFlow Lite graph, in their order, into nodes of an ONNX graph. ToOnnx
 * is the way in, and the constructor does the whole conversion: it reads the file's tables,
 * declares the inputs, converts step by step and declares the outputs. Tensors are named by their
 * index, and these names alone join the nodes. A Dequantize step writes nothing; it only notes in
 * _widenedFrom where its output comes from, so it has to come before the step that uses these
 * weights.
 */
using System.Runtime.InteropServices;
using ProtoBuf;

namespace ContentBuilder.FaceTracking;

/// <summary>
/// Writes a TensorFlow Lite network as ONNX, for networks of convolutions, additions, pooling, padding and activations. Weights stay in
/// 16 bits. ONNX wants the channels before the rows: tensors of four axes change their order.
/// </summary>
internal sealed class NetworkConverter
{
    private const int TENSOR_BUFFER = 2;
    /// <summary>
    /// Any other padding counts as SAME, also a field that was not written, since that reads as 0.
    /// </summary>
    private const byte VALID = 1;

    private readonly OnnxModel _model = new();
    private readonly FlatTable[] _tensors;
    private readonly FlatTable[] _buffers;
    private readonly int[] _operators;

    // Weights are stored in halves, and a first step widens each of them.
    private readonly Dictionary<int, int> _widenedFrom = [];

    private NetworkConverter(ReadOnlyMemory<byte> file)
    {
        var root = FlatTable.Root(file);
        var graph = root.Tables(2)[0];
        // The code of an operator stands in an old field of one byte and in a newer, wider one.
        // The larger counts: a file that fills only the old one with 3 gives Max(3, 0) = 3.
        _operators = [.. root.Tables(1).Select(code => Math.Max(code.Get<byte>(0), code.Get<int>(3)))];
        _tensors = graph.Tables(0);
        _buffers = root.Tables(4);

        foreach (var input in graph.Values<int>(1)) Graph.Inputs.Add(OnnxValue.Floats(NameOf(input), ToChannelsFirst(ShapeOf(input))));
        // Steps name their operator by its place in _operators and their tensors by index, so
        // those arrays must be filled by now.
        foreach (var step in graph.Tables(3)) Convert(step);
        foreach (var output in graph.Values<int>(2)) Graph.Outputs.Add(OnnxValue.Floats(NameOf(output), ToChannelsFirst(ShapeOf(output))));
    }

    private enum Operator
    {
        Add = 0,
        Concatenation = 2,
        Convolution = 3,
        DepthwiseConvolution = 4,
        Dequantize = 6,
        MaxPool = 17,
        Relu = 19,
        Reshape = 22,
        Pad = 34,
        PRelu = 54,
    }

    private OnnxGraph Graph => _model.Graph;

    public static byte[] ToOnnx(ReadOnlyMemory<byte> file)
    {
        using var stream = new MemoryStream();
        Serializer.Serialize(stream, new NetworkConverter(file)._model);
        return stream.ToArray();
    }

    private static string NameOf(int tensor) => $"t{tensor}";

    /// <summary>
    /// [1, 128, 96, 3] becomes [1, 3, 128, 96]; shapes with another number of axes stay as they
    /// are.
    /// </summary>
    private static long[] ToChannelsFirst(long[] shape) =>
        shape is [var count, var height, var width, var channels] ? [count, channels, height, width] : shape;

    private static OnnxAttribute PaddingOf(FlatTable options) =>
        OnnxAttribute.Of("auto_pad", options.Get<byte>(0) == VALID ? "VALID" : "SAME_UPPER");

    /// <summary>
    /// The file has the width before the height, ONNX wants the height first. The kernel of MaxPool
    /// is swapped for the same reason.
    /// </summary>
    private static OnnxAttribute StridesOf(FlatTable options) => OnnxAttribute.Of("strides", options.Get<int>(2), options.Get<int>(1));

    private long[] ShapeOf(int tensor) => [.. _tensors[tensor].Values<int>(0).ToArray().Select(size => (long)size)];

    private ReadOnlySpan<T> DataOf<T>(int tensor) where T : unmanaged =>
        MemoryMarshal.Cast<byte, T>(_buffers[_tensors[tensor].Get<int>(TENSOR_BUFFER)].Values<byte>(0));

    private void Convert(FlatTable step)
    {
        var (inputs, output, options) = (step.Values<int>(1).ToArray(), step.Values<int>(2)[0], step.Table(4));
        switch ((Operator)_operators[step.Get<int>(0)])
        {
            case Operator.Dequantize:
                _widenedFrom[output] = inputs[0];
                break;
            case Operator.Convolution:
                // From output, height, width, input to output, input, height, width.
                AddConvolution(inputs, output, options, axes: [0, 3, 1, 2], groups: 1);
                break;
            case Operator.DepthwiseConvolution:
                // Each channel has a filter of its own, so there are as many groups as channels:
                // weights of [1, 3, 3, 32] become [32, 1, 3, 3] in 32 groups.
                AddConvolution(inputs, output, options, axes: [3, 0, 1, 2], groups: ShapeOf(inputs[1])[3]);
                break;
            case Operator.MaxPool:
                Add("MaxPool", [NameOf(inputs[0])], output, PaddingOf(options), StridesOf(options),
                    OnnxAttribute.Of("kernel_shape", options.Get<int>(4), options.Get<int>(3)));
                break;
            case Operator.Relu:
                Add("Relu", [NameOf(inputs[0])], output);
                break;
            case Operator.PRelu:
                // The slopes have no axis for the count: [1, 1, 32] becomes [32, 1, 1], which ONNX
                // spreads over rows and columns.
                Add("PRelu", [NameOf(inputs[0]), AddWeights(inputs[1], [2, 0, 1])], output);
                break;
            case Operator.Add:
                Add("Add", [NameOf(inputs[0]), NameOf(inputs[1])], output);
                break;
            case Operator.Pad:
                Add("Pad", [NameOf(inputs[0]), AddPadding(inputs[1], output)], output);
                break;
            case Operator.Reshape:
                // Reshape keeps the values in the order they lie in. The channels must go last
                // again before it, or the values would land in other places than in the source
                // network. This needs an input of four axes.
                Graph.Nodes.Add(new()
                {
                    Operator = "Transpose", Inputs = [NameOf(inputs[0])], Outputs = [$"rows{output}"],
                    Attributes = [OnnxAttribute.Of("perm", 0, 2, 3, 1)],
                });
                Add("Reshape", [$"rows{output}", AddIntegers($"shape{output}", ShapeOf(output))], output);
                break;
            case Operator.Concatenation:
                Add("Concat", [.. inputs.Select(NameOf)], output, OnnxAttribute.Of("axis", options.Get<int>(0)));
                break;
            case var unknown:
                // A skipped step would leave later nodes with an input that nobody makes, so the
                // conversion stops here.
                throw new NotSupportedException($"The network has an operator that is not known here: {unknown}.");
        }
    }

    private void Add(string name, List<string> inputs, int output, params List<OnnxAttribute> attributes) =>
        Graph.Nodes.Add(new() { Operator = name, Inputs = inputs, Outputs = [NameOf(output)], Attributes = attributes });

    private void AddConvolution(int[] inputs, int output, FlatTable options, int[] axes, long groups) => Add("Conv",
        [NameOf(inputs[0]), AddWeights(inputs[1], axes), AddWeights(inputs[2], [0])], output,
        PaddingOf(options), StridesOf(options), OnnxAttribute.Of("group", groups));

    /// <param name="axes">The tensor's axes in their new order.</param>
    private string AddWeights(int widened, int[] axes)
    {
        // Throws for weights that did not come out of a Dequantize step.
        var tensor = _widenedFrom[widened];
        var shape = ShapeOf(tensor);
        Graph.Initializers.Add(new()
        {
            Name = $"half{tensor}", Type = OnnxType.Half, Shape = [.. axes.Select(axis => shape[axis])],
            Data = MemoryMarshal.AsBytes<Half>(Permute(DataOf<Half>(tensor), shape, axes)).ToArray(),
        });
        // ONNX wants a node behind those that make its inputs. This holds because AddWeights runs
        // while the arguments of Add are evaluated, before Add appends the node that uses the
        // weights.
        Graph.Nodes.Add(new()
        {
            Operator = "Cast", Inputs = [$"half{tensor}"], Outputs = [NameOf(widened)],
            Attributes = [OnnxAttribute.Of("to", (long)OnnxType.Float)],
        });
        return NameOf(widened);
    }

    private static Half[] Permute(ReadOnlySpan<Half> values, long[] shape, int[] axes)
    {
        var steps = new long[shape.Length];
        // How far apart neighbours on each axis lie in the source: [12, 4, 1] for a shape of [2,
        // 3, 4].
        for (var (axis, step) = (shape.Length - 1, 1L); axis >= 0; step *= shape[axis--]) steps[axis] = step;

        var permuted = new Half[values.Length];
        for (var i = 0; i < permuted.Length; i++)
        {
            // Takes the target's index apart, last new axis first, and adds up the place in the
            // source. With shape [2, 3] and axes [1, 0], index 1 gives 1 % 2 * 3 = 3, then 0: the
            // first value of the second row.
            var (rest, from) = ((long)i, 0L);
            foreach (var axis in axes.Reverse())
            {
                from += rest % shape[axis] * steps[axis];
                rest /= shape[axis];
            }

            permuted[i] = values[(int)from];
        }

        return permuted;
    }

    private string AddPadding(int tensor, int output)
    {
        var pairs = DataOf<int>(tensor);
        // The file has begin and end for each axis, with the channels last; ONNX wants all begins,
        // then all ends, with the channels second. 16 more channels at the end, pairs[7],
        // therefore move to the sixth place.
        return AddIntegers($"pads{output}", [pairs[0], pairs[6], pairs[2], pairs[4], pairs[1], pairs[7], pairs[3], pairs[5]]);
    }

    private string AddIntegers(string name, long[] values)
    {
        // Reshape and Pad take these numbers as an input, not as an attribute, so they are stored
        // like weights.
        Graph.Initializers.Add(
            new() { Name = name, Type = OnnxType.Int64, Shape = [values.Length], Data = MemoryMarshal.AsBytes<long>(values).ToArray() });
        return name;
    }
}
