/*
 * Keeps one level and one trend per component; Init seeds them, and each Apply updates both from
 * the sample, so samples must arrive in order.
 */
namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Follows level and trend, and answers with its forecast for the next sample.</summary>
public sealed class DoubleExponentialSmoothingFilter(uint vectorSize, float smoothingFactor, float trendSmoothingFactor) : ILowPassFilter
{
    private readonly float[] _level = new float[vectorSize];
    private readonly float[] _trend = new float[vectorSize];
    private bool _isInitialized;

    public bool IsInit() => _isInitialized;

    public bool Init(ReadOnlySpan<float> input)
    {
        if (input.Length != _level.Length) return false;

        input.CopyTo(_level);
        Array.Clear(_trend);
        return _isInitialized = true;
    }

    public bool Apply(ReadOnlySpan<float> input, Span<float> output)
    {
        if (output.Length != input.Length || input.Length != _level.Length) return false;

        for (var i = 0; i < input.Length; i++)
        {
            // With both factors at 0.5, after Init with 10, a sample of 20 gives level 15, trend
            // 2.5 and output 17.5.
            var level = (1 - smoothingFactor) * (_level[i] + _trend[i]) + smoothingFactor * input[i];
            // Needs the former level, so it must run before the new one is stored.
            _trend[i] = (1 - trendSmoothingFactor) * _trend[i] + trendSmoothingFactor * (level - _level[i]);
            _level[i] = level;
            output[i] = level + _trend[i];
        }

        return true;
    }
}
