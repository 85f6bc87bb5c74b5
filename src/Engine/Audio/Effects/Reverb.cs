/*
 * Adds a room's echo to interleaved stereo in place. Process feeds the sum of both channels to two
 * rooms, whose delays differ in length so that the sides differ; in each, parallel combs are
 * summed and then pass through the diffusers in turn. Restart only sets a mark, and the next
 * Process fades the old echo out and clears it. Nothing here locks; AudioMixer holds its own lock
 * around both calls.
 */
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

    /// <summary>The power of all echoes of a voice beside its own.</summary>
    private const float ECHO_POWER = 15;

    private readonly Room _left = new(0);
    private readonly Room _right = new(STEREO_SPREAD);
    /// <summary>
    /// Set while the delays may hold sound, so that they are cleared once and not at every block
    /// without echo.
    /// </summary>
    private bool _rings;
    private bool _isEnding;

    /// <summary>What still rings fades away at once, too quickly to be heard but without a click.</summary>
    public void Restart() => _isEnding = _rings;

    public void Process(Span<float> stereo, float amount)
    {
        if (amount == 0)
        {
            // Otherwise the old echo would be heard again when the amount rises from 0.
            if (_rings) Clear();
            return;
        }

        _rings = true;
        // Voice and echo together are as loud as the voice alone.
        var gain = 1 / MathF.Sqrt(1 + amount * amount * ECHO_POWER);
        // The length counts two values per frame, so the share falls from 1 to almost 0 within
        // this block: 512 values make 256 steps of 1/256.
        var (share, step) = (1f, _isEnding ? 2f / stereo.Length : 0);
        for (var i = 0; i < stereo.Length; i += 2, share -= step)
        {
            var input = (stereo[i] + stereo[i + 1]) * INPUT_GAIN;
            stereo[i] = gain * (stereo[i] + amount * share * _left.Echo(input));
            stereo[i + 1] = gain * (stereo[i + 1] + amount * share * _right.Echo(input));
        }

        if (_isEnding) Clear();
    }

    private void Clear()
    {
        _rings = _isEnding = false;
        _left.Clear();
        _right.Clear();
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

        public void Clear()
        {
            foreach (var comb in _combs) comb.Clear();
            foreach (var diffuser in _diffusers) diffuser.Clear();
        }
    }

    private sealed class Delay(int frames)
    {
        private readonly float[] _values = new float[frames];
        private int _next;
        private float _dull;

        /// <summary>
        /// The echo goes out as it is, but comes back duller and weaker: _dull moves three quarters
        /// of the way to each new value, and feedback below 1 lets the sound die away.
        /// </summary>
        public float Repeat(float input)
        {
            var echo = _values[_next];
            _dull += (1 - DAMPING) * (echo - _dull);
            Push(input + _dull * FEEDBACK);
            return echo;
        }

        /// <summary>
        /// A single 1 comes out as -1 at once, then as 1, 0.5, 0.25 at intervals of the delay's
        /// length.
        /// </summary>
        public float Diffuse(float input)
        {
            var echo = _values[_next];
            Push(input + echo * 0.5f);
            return echo - input;
        }

        /// <summary>
        /// _next may stay where it is, since an emptied ring is the same from any place.
        /// </summary>
        public void Clear()
        {
            Array.Clear(_values);
            _dull = 0;
        }

        /// <summary>
        /// After the step _next points at the oldest value, which is why callers read before they
        /// push.
        /// </summary>
        private void Push(float value)
        {
            _values[_next] = value;
            if (++_next == _values.Length) _next = 0;
        }
    }
}
