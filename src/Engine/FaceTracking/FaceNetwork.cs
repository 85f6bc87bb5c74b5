using Microsoft.ML.OnnxRuntime;

namespace Engine.FaceTracking;

/// <summary>A network that sees a square picture and answers with two lists of numbers.</summary>
internal sealed class FaceNetwork : IDisposable
{
    private const int CHANNELS = 3;
    private const float LEAST_CERTAINTY = 0.5f;

    private readonly InferenceSession _session;
    private readonly RunOptions _options = new();
    private readonly OrtValue[] _inputs;
    private readonly OrtValue[] _outputs;

    public FaceNetwork(string file)
    {
        OrtEnv.Instance().DisableTelemetryEvents();
        // One thread is fast enough, and leaves the others to the program.
        using var options = new SessionOptions { IntraOpNumThreads = 1, InterOpNumThreads = 1 };
        _session = new(file, options);

        var shape = ShapeOf(_session.InputMetadata.Values.First());
        Side = (int)shape[^1];
        Input = new float[CHANNELS * Side * Side];
        _inputs = [OrtValue.CreateTensorValueFromMemory(Input, shape)];
        var outputs = _session.OutputNames.Select(name => ShapeOf(_session.OutputMetadata[name])).ToArray();
        (First, Second) = (new float[CountOf(outputs[0])], new float[CountOf(outputs[1])]);
        _outputs = [OrtValue.CreateTensorValueFromMemory(First, outputs[0]), OrtValue.CreateTensorValueFromMemory(Second, outputs[1])];
    }

    /// <summary>Of the picture, in pixels.</summary>
    public int Side { get; }

    /// <summary>All red values, then all green and all blue ones, the top row first.</summary>
    public float[] Input { get; }

    public float[] First { get; }

    public float[] Second { get; }

    /// <param name="score">As networks give it: any number, above 0 rather yes than no.</param>
    public static bool IsCertain(float score) => 1 / (1 + MathF.Exp(-score)) > LEAST_CERTAINTY;

    public void Run() => _session.Run(_options, _session.InputNames, _inputs, _session.OutputNames, _outputs);

    public void Dispose()
    {
        foreach (var value in (ReadOnlySpan<OrtValue>)[.. _inputs, .. _outputs]) value.Dispose();
        _options.Dispose();
        _session.Dispose();
    }

    private static long[] ShapeOf(NodeMetadata node) => [.. node.Dimensions.Select(size => (long)size)];

    private static long CountOf(long[] shape) => shape.Aggregate(1L, (product, size) => product * size);
}
