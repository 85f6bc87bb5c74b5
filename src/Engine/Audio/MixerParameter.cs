namespace Engine;

/// <summary>A value that moves evenly towards its goal while sound is mixed.</summary>
internal sealed class MixerParameter(float neutral)
{
    private readonly Lock _lock = new();
    private float _value = neutral;
    private float _goal = neutral;
    private float _step;

    public float Neutral { get; } = neutral;

    public float Value
    {
        get { lock (_lock) return _value; }
    }

    public void MoveTo(float goal, float seconds)
    {
        lock (_lock)
        {
            _goal = goal;
            if (seconds > 0) _step = Math.Abs(goal - _value) / (seconds * AudioEngine.FREQUENCY);
            else _value = goal;
        }
    }

    /// <summary>Lets this many frames pass and answers the value at their end.</summary>
    public float Advance(int frames)
    {
        lock (_lock)
        {
            var way = _goal - _value;
            _value = Math.Abs(way) <= _step * frames ? _goal : _value + Math.Sign(way) * _step * frames;
            return _value;
        }
    }
}
