/*
 * Keeps one running value per component, which Init seeds with a sample and each Apply overwrites,
 * so the result depends on the order of the samples.
 */
namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Mixes each sample with the last output.</summary>
/// <param name="weight">The share of the new sample.</param>
public sealed class ExponentialSmoothingFilter(uint vectorSize, float weight) : ILowPassFilter
{
    private readonly float[] _lastOutput = new float[vectorSize];
    private bool _isInitialized;

    public bool IsInit() => _isInitialized;

    public bool Init(ReadOnlySpan<float> input)
    {
        if (input.Length != _lastOutput.Length) return false;

        input.CopyTo(_lastOutput);
        return _isInitialized = true;
    }

    public bool Apply(ReadOnlySpan<float> input, Span<float> output)
    {
        if (output.Length != input.Length || input.Length != _lastOutput.Length) return false;

        // With weight 0.25, a last output of 10 and a sample of 20 give 12.5, which is stored for
        // the next call.
        for (var i = 0; i < input.Length; i++) output[i] = _lastOutput[i] = (1 - weight) * _lastOutput[i] + weight * input[i];
        return true;
    }
}
