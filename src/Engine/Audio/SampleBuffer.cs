namespace Engine;

/// <summary>Decoded sound: values between -1 and 1, interleaved by channel.</summary>
public sealed record SampleBuffer(float[] Values, int Channels, int Frequency)
{
    /// <summary>It only stands for what a microphone has missed.</summary>
    public bool IsGap { get; init; }

    /// <summary>Number of values in each channel.</summary>
    public int Frames => Values.Length / Channels;

    public double Seconds => (double)Frames / Frequency;
}
