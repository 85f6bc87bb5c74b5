namespace Engine;

/// <summary>The echo of a large room.</summary>
public sealed class Reverb
{
    private const float FEEDBACK = 0.84f;
    private const float DAMPING = 0.25f;
    private const float INPUT_GAIN = 0.12f;

    // Lengths without a common divisor keep the echoes from adding up to a tone.
    private static readonly int[] COMB_FRAMES = [1214, 1293, 1390, 1476, 1548, 1623];
    private static readonly int[] DIFFUSER_FRAMES = [605, 480, 371];
    private const int STEREO_SPREAD = 25;

    private readonly Room _left = new(0);
    private readonly Room _right = new(STEREO_SPREAD);

    public void Process(Span<float> stereo, float amount)
    {
        if (amount == 0) return;

        for (var i = 0; i < stereo.Length; i += 2)
        {
            var input = (stereo[i] + stereo[i + 1]) * INPUT_GAIN;
            stereo[i] += amount * _left.Echo(input);
            stereo[i + 1] += amount * _right.Echo(input);
        }
    }

    private sealed class Room(int spread)
    {
        private readonly Delay[] _combs = [.. COMB_FRAMES.Select(frames => new Delay(frames + spread))];
        private readonly Delay[] _diffusers = [.. DIFFUSER_FRAMES.Select(frames => new Delay(frames + spread))];

        public float Echo(float input)
        {
            var sum = 0f;
            foreach (var comb in _combs) sum += comb.Repeat(input);
            foreach (var diffuser in _diffusers) sum = diffuser.Diffuse(sum);
            return sum;
        }
    }

    private sealed class Delay(int frames)
    {
        private readonly float[] _values = new float[frames];
        private int _next;
        private float _dull;

        public float Repeat(float input)
        {
            var echo = _values[_next];
            _dull += (1 - DAMPING) * (echo - _dull);
            Push(input + _dull * FEEDBACK);
            return echo;
        }

        public float Diffuse(float input)
        {
            var echo = _values[_next];
            Push(input + echo * 0.5f);
            return echo - input;
        }

        private void Push(float value)
        {
            _values[_next] = value;
            if (++_next == _values.Length) _next = 0;
        }
    }
}
