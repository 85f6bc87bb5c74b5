using System.Numerics;
using FftSharp;

namespace Engine;

public enum SpectrumWindow
{
    Rectangular,
    BlackmanHarris,
}

/// <summary>Splits a moment of sound into its frequencies.</summary>
internal static class Spectrum
{
    public const int MAX_BINS = 2048;

    [ThreadStatic] private static Dictionary<(int, SpectrumWindow), float[]>? _windows;
    [ThreadStatic] private static Complex[]? _values;

    /// <summary>
    /// Fills the bins, which span 0 Hz to half the sampling rate, from twice as many samples.
    /// A full-scale tone reads 1 in its bin.
    /// </summary>
    public static void Measure(ReadOnlySpan<float> samples, Span<float> bins, SpectrumWindow window)
    {
        var weights = GetWeights(samples.Length, window);
        var values = (_values ??= new Complex[MAX_BINS * 2]).AsSpan(0, samples.Length);
        for (var i = 0; i < values.Length; i++) values[i] = samples[i] * weights[i];
        FFT.Forward(values);
        for (var i = 0; i < bins.Length; i++) bins[i] = (float)values[i].Magnitude;
    }

    /// <summary>The window's weights, scaled so that they add up to 2.</summary>
    private static float[] GetWeights(int count, SpectrumWindow window)
    {
        _windows ??= [];
        if (_windows.TryGetValue((count, window), out var known)) return known;

        var weights = new float[count];
        for (var i = 0; i < count; i++)
        {
            var turn = 2 * Math.PI * i / (count - 1);
            weights[i] = window == SpectrumWindow.Rectangular
                ? 1
                : (float)(0.35875 - 0.48829 * Math.Cos(turn) + 0.14128 * Math.Cos(2 * turn) - 0.01168 * Math.Cos(3 * turn));
        }
        var scale = 2 / weights.Sum();
        for (var i = 0; i < count; i++) weights[i] *= scale;
        return _windows[(count, window)] = weights;
    }
}
