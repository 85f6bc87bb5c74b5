using System.Runtime.InteropServices;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>Mean, extremes and trend of the last values of one measurement. It can be told to keep only turning points.</summary>
public sealed class MovingAverage
{
    private const int DEFAULT_WINDOW = 5;

    private readonly List<float> _values = [];
    private readonly float _startingAverage;
    private int _maxWindow;
    private float _minLifetime = float.MaxValue;
    private float _lastSlope;
    private float _maxPeak;

    public MovingAverage(int maxWindow = DEFAULT_WINDOW, float startingAverage = 0)
    {
        MaxWindow = maxWindow;
        Average = LastMagnitude = _startingAverage = startingAverage;
    }

    private enum TurningPoint
    {
        Max,
        Min,
    }

    public float Average { get; private set; }

    /// <summary>The smallest value in the window.</summary>
    public float Min { get; private set; }

    public float PeakToPeakMax => MathF.Abs(_maxPeak - Min);

    public int Count => _values.Count;

    /// <summary>Lower it only on an empty window.</summary>
    public int MaxWindow
    {
        get => _maxWindow;
        set
        {
            _maxWindow = value;
            ArgumentOutOfRangeException.ThrowIfLessThan(value, _values.Count);
            // One value stands beyond the window before the oldest one leaves.
            _values.EnsureCapacity(value + 1);
        }
    }

    /// <summary>The measurement of the frame before.</summary>
    public float LastMagnitude { get; set; }

    /// <summary>Logs each turning point that is kept.</summary>
    public bool EnableDebugText { get; set; }

    public string? DebugContext { get; set; }

    public bool isWindowFull() => _values.Count >= _maxWindow;

    public float AddValue(float val)
    {
        _minLifetime = MathF.Min(_minLifetime, val);
        _values.Add(val);
        while (_values.Count > _maxWindow) _values.RemoveAt(0);
        if (_values.Count == 0) throw new InvalidOperationException("The window is too small to hold a value.");

        var sum = 0.0;
        (Min, _maxPeak) = (_values[0], _values[0]);
        foreach (var value in _values)
        {
            sum += value;
            if (value < Min) Min = value;
            if (value > _maxPeak) _maxPeak = value;
        }

        return Average = (float)sum / _values.Count;
    }

    /// <summary>Keeps the last frame's measurement when it was a maximum. The threshold is for the present one.</summary>
    public float AddIfMaxPeakLastFrame(float magnitude, float threshold)
    {
        var wasMaximum = _lastSlope > 0 && LastMagnitude > magnitude && magnitude > threshold && magnitude > 0;
        if (wasMaximum) AddLast(magnitude, TurningPoint.Max);
        return Remember(magnitude);
    }

    /// <summary>Keeps the last frame's measurement when it was a minimum. The threshold is for the present one.</summary>
    public float AddIfMinPeakLastFrame(float magnitude, float threshold)
    {
        var wasMinimum = _lastSlope < 0 && LastMagnitude < magnitude && magnitude < threshold && magnitude > 0;
        _minLifetime = MathF.Min(_minLifetime, magnitude);
        if (wasMinimum) AddLast(magnitude, TurningPoint.Min);
        return Remember(magnitude);
    }

    /// <summary>With a threshold that lies a share above the smallest value ever seen.</summary>
    public float AddIfMinPeakLastFramePercentMinLifeTime(float magnitude, float percent)
    {
        if (magnitude < _minLifetime)
        {
            _minLifetime = magnitude;
            if (_values.Count == 0) Average = magnitude;
        }

        return AddIfMinPeakLastFrame(magnitude, _minLifetime + _minLifetime * percent);
    }

    /// <summary>How much the values in the window rise from one to the next; 1 while there are fewer than two.</summary>
    public float GetTrendSlope()
    {
        if (_values.Count < 2) return 1;

        Span<float> positions = stackalloc float[_values.Count];
        for (var i = 0; i < positions.Length; i++) positions[i] = i;
        ARCoreCalibrationArray.LinearRegression(
            positions, CollectionsMarshal.AsSpan(_values), 0, positions.Length, out _, out _, out var slope);
        return slope;
    }

    /// <summary>Starts anew. The extremes stay until the next value.</summary>
    public void ResetAverage()
    {
        _values.Clear();
        (_lastSlope, _minLifetime) = (0, float.MaxValue);
        Average = LastMagnitude = _startingAverage;
    }

    public void ResetAverage(float val)
    {
        ResetAverage();
        AddValue(val);
    }

    private void AddLast(float magnitude, TurningPoint kind)
    {
        var formerAverage = Average;
        AddValue(LastMagnitude);
        if (!EnableDebugText) return;

        var name = kind == TurningPoint.Max ? "MaxPeak" : "Min Peak";
        Log.Info(FormattableString.Invariant($"{name} {DebugContext}: average was {formerAverage:00.0000}, input {magnitude:00.0000}, ")
            + FormattableString.Invariant($"new {Average:00.0000}, _lastSlope {_lastSlope:00.0000}, _lastJawOpenMagnitude {LastMagnitude: 00.0000} "));
    }

    private float Remember(float magnitude)
    {
        (_lastSlope, LastMagnitude) = (magnitude - LastMagnitude, magnitude);
        return Average;
    }
}
