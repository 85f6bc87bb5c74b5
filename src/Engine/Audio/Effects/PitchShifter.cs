namespace Engine;

/// <summary>Makes a voice higher or deeper without changing its speed.</summary>
internal sealed class PitchShifter
{
    private const int WINDOW = 2048;
    private const int RING = 4096;

    /// <summary>Close to the own pitch the dry signal fades in, since two copies of one voice would beat.</summary>
    private const float FULLY_WET_FROM = 0.05f;

    private readonly float[] _ring = new float[RING * 2];
    private int _frame;
    private float _phase;

    /// <summary>Two readers run after the writer at another speed; each is silent while it jumps back.</summary>
    public void Process(Span<float> stereo, float pitch)
    {
        var wet = Math.Min(1, Math.Abs(pitch - 1) / FULLY_WET_FROM);
        for (var i = 0; i < stereo.Length; i += 2, _frame = (_frame + 1) % RING)
        {
            _ring[_frame * 2] = stereo[i];
            _ring[_frame * 2 + 1] = stereo[i + 1];
            if (wet == 0) continue;

            _phase = (_phase + (1 - pitch) / WINDOW + 1) % 1;
            var (left, right) = Read(_phase);
            var (otherLeft, otherRight) = Read((_phase + 0.5f) % 1);
            var share = 1 - Math.Abs(2 * _phase - 1);
            stereo[i] += wet * (left * share + otherLeft * (1 - share) - stereo[i]);
            stereo[i + 1] += wet * (right * share + otherRight * (1 - share) - stereo[i + 1]);
        }
    }

    private (float Left, float Right) Read(float phase)
    {
        var position = _frame - 1 - phase * WINDOW + RING;
        var whole = (int)position;
        var t = position - whole;
        var a = whole % RING * 2;
        var b = (whole + 1) % RING * 2;
        return (_ring[a] + t * (_ring[b] - _ring[a]), _ring[a + 1] + t * (_ring[b + 1] - _ring[a + 1]));
    }
}
