namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>
/// Smooths samples that come once a frame. Each sample has a fixed number of components; one of another length is refused.
/// </summary>
public interface ILowPassFilter
{
    /// <summary>Starts from a sample as if it had always been the same.</summary>
    bool Init(ReadOnlySpan<float> input);

    bool Apply(ReadOnlySpan<float> input, Span<float> output);

    bool IsInit();
}

public static class LowPassFilterExtensions
{
    /// <summary>The first value passes unchanged.</summary>
    public static float Smooth(this ILowPassFilter filter, float value)
    {
        var sample = new ReadOnlySpan<float>(in value);
        if (!filter.IsInit())
        {
            filter.Init(sample);
            return value;
        }

        var smoothed = 0f;
        filter.Apply(sample, new Span<float>(ref smoothed));
        return smoothed;
    }
}
