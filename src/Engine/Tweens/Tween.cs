using System.Numerics;

namespace Engine.Tweens;

/// <summary>Changes one value from what it is at the start to an end value.</summary>
public sealed class Tween<T> : Motion
{
    private readonly Func<T> _read;
    private readonly Action<T> _write;
    private readonly TweenMath<T> _math;
    private readonly T _goal;
    private double _duration;
    private double _speed;
    private bool _isRelative;
    private bool _hasBegun;
    private T _start = default!;
    private T _end = default!;

    internal Tween(Func<T> read, Action<T> write, T goal, double duration, TweenMath<T> math)
    {
        (_read, _write, _goal, _duration, _math) = (read, write, goal, duration, math);
    }

    public override double Duration => _duration;

    /// <summary>The goal is a way to go from the value at the start.</summary>
    public Tween<T> Relative()
    {
        _isRelative = true;
        return this;
    }

    /// <summary>The duration follows from the way: so many units a second.</summary>
    public Tween<T> AtSpeed(double unitsPerSecond)
    {
        _speed = unitsPerSecond;
        var start = _read();
        _duration = _math.Distance(start, _isRelative ? _math.Add(start, _goal) : _goal) / unitsPerSecond;
        return this;
    }

    /// <summary>Starts from this value instead of the one found.</summary>
    public Tween<T> From(T start)
    {
        _start = start;
        _end = _isRelative ? _math.Add(start, _goal) : _goal;
        _hasBegun = true;
        if (_speed > 0) _duration = _math.Distance(_start, _end) / _speed;
        return this;
    }

    /// <summary>A tween that cannot go on, such as one of something that is gone, ends alone: the other motions need their step.</summary>
    protected override void Show(double from, double to, bool silently)
    {
        try
        {
            Write(from, to);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            Kill();
        }
    }

    private void Write(double from, double to)
    {
        if (!_hasBegun)
        {
            if (to <= 0 && from <= 0 && Duration > 0) return;
            From(_read());
        }

        var passed = _duration <= 0 ? 1f : (float)(to / _duration);
        _write(_math.Mix(_start, _end, Easing.At(passed)));
    }
}

/// <summary>What a tween must be able to do with its values.</summary>
internal sealed record TweenMath<T>(Func<T, T, float, T> Mix, Func<T, T, T> Add, Func<T, T, double> Distance);

/// <summary>Makes tweens. None of them moves before it is played.</summary>
public static class Tween
{
    private static readonly TweenMath<float> FLOATS = new(float.Lerp, static (a, b) => a + b, static (a, b) => Math.Abs(a - b));
    private static readonly TweenMath<int> INTS = new(static (a, b, t) => (int)MathF.Round(float.Lerp(a, b, t)), static (a, b) => a + b,
        static (a, b) => Math.Abs(a - b));
    private static readonly TweenMath<Vector2> VECTORS2 = new(static (a, b, t) => a + (b - a) * t, static (a, b) => a + b,
        static (a, b) => Vector2.Distance(a, b));
    private static readonly TweenMath<Vector3> VECTORS3 = new(static (a, b, t) => a + (b - a) * t, static (a, b) => a + b,
        static (a, b) => Vector3.Distance(a, b));
    private static readonly TweenMath<Quaternion> TURNS = new(Quaternion.Slerp, static (a, b) => a * b,
        static (a, b) => 2 * Math.Acos(Math.Min(1, Math.Abs(Quaternion.Dot(a, b)))) * 180 / Math.PI);
    private static readonly TweenMath<Color> COLORS = new(Color.Lerp, static (a, b) => new Color(a.R + b.R, a.G + b.G, a.B + b.B, a.A + b.A),
        static (a, b) => Vector4.Distance(a.ToVector(), b.ToVector()));

    public static Tween<float> To(Func<float> read, Action<float> write, float goal, double duration) =>
        new(read, write, goal, duration, FLOATS);

    public static Tween<int> To(Func<int> read, Action<int> write, int goal, double duration) => new(read, write, goal, duration, INTS);

    public static Tween<Vector2> To(Func<Vector2> read, Action<Vector2> write, Vector2 goal, double duration) =>
        new(read, write, goal, duration, VECTORS2);

    public static Tween<Vector3> To(Func<Vector3> read, Action<Vector3> write, Vector3 goal, double duration) =>
        new(read, write, goal, duration, VECTORS3);

    public static Tween<Quaternion> To(Func<Quaternion> read, Action<Quaternion> write, Quaternion goal, double duration) =>
        new(read, write, goal, duration, TURNS);

    public static Tween<Color> To(Func<Color> read, Action<Color> write, Color goal, double duration) =>
        new(read, write, goal, duration, COLORS);
}
