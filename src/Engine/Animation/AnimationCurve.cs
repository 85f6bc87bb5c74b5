using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Engine;

/// <summary>A point of a curve.</summary>
/// <param name="Time">Where it stands.</param>
/// <param name="Value">What the curve is there.</param>
/// <param name="InTangent">The slope in which the curve arrives; infinite for a step.</param>
/// <param name="OutTangent">The slope in which it leaves.</param>
/// <param name="InWeight">How far the slope reaches into the stretch before, as a fraction of it.</param>
/// <param name="OutWeight">How far it reaches into the stretch behind.</param>
public readonly record struct CurveKey(
    float Time, float Value, float InTangent, float OutTangent, float InWeight = CurveKey.PLAIN_WEIGHT,
    float OutWeight = CurveKey.PLAIN_WEIGHT)
{
    public const float PLAIN_WEIGHT = 1f / 3f;

    /// <summary>A key whose slopes follow from its neighbours.</summary>
    public CurveKey(float time, float value) : this(time, value, 0, 0) => IsSmooth = true;

    public bool IsSmooth { get; }
}

/// <summary>A value that changes along a time. Before the first key and behind the last one it stands still.</summary>
public sealed class AnimationCurve : IParsable<AnimationCurve>
{
    private const int SEARCH_STEPS = 24;

    private readonly List<CurveKey> _keys = [];

    public AnimationCurve(params IEnumerable<CurveKey> keys)
    {
        foreach (var key in keys) Add(key);
    }

    /// <summary>In the order of their times.</summary>
    public IReadOnlyList<CurveKey> Keys => _keys;

    /// <summary>The time of the last key.</summary>
    public float Duration => _keys.Count > 0 ? _keys[^1].Time : 0;

    public static AnimationCurve Linear(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1) =>
        new(new CurveKey(startTime, startValue), new CurveKey(endTime, endValue));

    public static AnimationCurve EaseInOut(float startTime = 0, float startValue = 0, float endTime = 1, float endValue = 1) =>
        new(new CurveKey(startTime, startValue, 0, 0), new CurveKey(endTime, endValue, 0, 0));

    /// <summary>Reads keys such as "0 0, 0.5 1, 1 0": time and value, and the two slopes where they are not smooth.</summary>
    public static AnimationCurve Parse(string text, IFormatProvider? provider = null)
    {
        var curve = new AnimationCurve();
        foreach (var part in text.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var numbers = part.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
            curve.Add(numbers switch
            {
                [var time, var value] => new CurveKey(time, value),
                [var time, var value, var arriving, var leaving] => new CurveKey(time, value, arriving, leaving),
                _ => throw new FormatException($"'{part}' is no key such as '0.5 1'."),
            });
        }

        return curve;
    }

    public static bool TryParse(
        [NotNullWhen(true)] string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out AnimationCurve curve)
    {
        try
        {
            curve = Parse(text ?? "", provider);
            return true;
        }
        catch (FormatException)
        {
            curve = null;
            return false;
        }
    }

    /// <summary>Adds a key where it belongs. A time that is taken already keeps its key, and the answer is false.</summary>
    public bool Add(CurveKey key)
    {
        var index = FindFirstBehind(key.Time);
        if (index > 0 && _keys[index - 1].Time == key.Time) return false;

        _keys.Insert(index, key);
        for (var i = Math.Max(index - 1, 0); i <= Math.Min(index + 1, _keys.Count - 1); i++) Smooth(i);
        return true;
    }

    public bool Add(float time, float value) => Add(new CurveKey(time, value));

    public void Replace(IReadOnlyList<CurveKey> keys)
    {
        _keys.Clear();
        foreach (var key in keys) Add(key);
    }

    public float Evaluate(float time)
    {
        if (_keys.Count == 0) return 0;

        var next = FindFirstBehind(time);
        if (next == 0) return _keys[0].Value;
        if (next == _keys.Count) return _keys[^1].Value;
        return Between(_keys[next - 1], _keys[next], time);
    }

    private static float Between(CurveKey from, CurveKey to, float time)
    {
        if (float.IsInfinity(from.OutTangent) || float.IsInfinity(to.InTangent)) return from.Value;

        var length = to.Time - from.Time;
        var passed = (time - from.Time) / length;
        if (from.OutWeight != CurveKey.PLAIN_WEIGHT || to.InWeight != CurveKey.PLAIN_WEIGHT)
            passed = FindStep(from.OutWeight, 1 - to.InWeight, passed);

        var (outHandle, inHandle) = (from.OutTangent * from.OutWeight * length, to.InTangent * to.InWeight * length);
        return Bezier(from.Value, from.Value + outHandle, to.Value - inHandle, to.Value, passed);
    }

    /// <summary>Weights bend the time too: searches the step at which the given part of it has passed.</summary>
    private static float FindStep(float first, float second, float passed)
    {
        var (low, high) = (0f, 1f);
        for (var i = 0; i < SEARCH_STEPS; i++)
        {
            var middle = (low + high) / 2;
            if (Bezier(0, first, second, 1, middle) < passed) low = middle;
            else high = middle;
        }

        return (low + high) / 2;
    }

    private static float Bezier(float a, float b, float c, float d, float t)
    {
        var rest = 1 - t;
        return rest * rest * rest * a + 3 * rest * rest * t * b + 3 * rest * t * t * c + t * t * t * d;
    }

    private int FindFirstBehind(float time)
    {
        var (low, high) = (0, _keys.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_keys[middle].Time <= time) low = middle + 1;
            else high = middle;
        }

        return low;
    }

    private void Smooth(int index)
    {
        var key = _keys[index];
        if (!key.IsSmooth) return;

        var before = index > 0 ? Slope(_keys[index - 1], key) : (float?)null;
        var behind = index < _keys.Count - 1 ? Slope(key, _keys[index + 1]) : (float?)null;
        var slope = before is { } arriving && behind is { } leaving ? (arriving + leaving) / 2 : before ?? behind ?? 0;
        _keys[index] = key with { InTangent = slope, OutTangent = slope };
    }

    private static float Slope(CurveKey from, CurveKey to) => (to.Value - from.Value) / (to.Time - from.Time);
}
