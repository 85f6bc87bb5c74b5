namespace Engine;

/// <summary>Remembers the last moments of a stereo signal for those who want to look at it.</summary>
internal sealed class SampleTap
{
    private const int FRAMES = 4096;

    private readonly float[] _ring = new float[FRAMES * AudioEngine.CHANNELS];
    private int _next;

    public void Write(ReadOnlySpan<float> stereo)
    {
        while (stereo.Length > 0)
        {
            var part = stereo[..Math.Min(stereo.Length, _ring.Length - _next)];
            part.CopyTo(_ring.AsSpan(_next));
            _next = (_next + part.Length) % _ring.Length;
            stereo = stereo[part.Length..];
        }
    }

    /// <summary>Gives the latest values of one channel, the newest last.</summary>
    public void Read(Span<float> values, int channel)
    {
        var at = _next - values.Length * AudioEngine.CHANNELS + _ring.Length;
        for (var i = 0; i < values.Length; i++, at += AudioEngine.CHANNELS) values[i] = _ring[(at + channel) % _ring.Length];
    }

    public void Clear() => Array.Clear(_ring);
}
