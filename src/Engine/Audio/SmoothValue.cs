namespace Engine;

/// <summary>A setting that moves evenly towards its goal while sound is mixed.</summary>
internal sealed class SmoothValue(float start)
{
    private float _goal = start;
    private float _step;

    public float Value { get; private set; } = start;

    public void MoveTo(float goal, float seconds)
    {
        _goal = goal;
        if (seconds > 0) _step = Math.Abs(goal - Value) / (seconds * AudioEngine.FREQUENCY);
        else Value = goal;
    }

    /// <summary>Lets this many frames pass and answers the value at their end.</summary>
    public float Advance(int frames)
    {
        var way = _goal - Value;
        Value = Math.Abs(way) <= _step * frames ? _goal : Value + Math.Sign(way) * _step * frames;
        return Value;
    }
}
