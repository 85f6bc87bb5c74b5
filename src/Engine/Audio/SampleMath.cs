/*
 * Mixing adds, scales and checks blocks of samples here, in place and without state between calls.
 * Add, Multiply and GetPeak view a span as hardware vectors, then handle the values left over that
 * fill no whole vector one by one. Ramp and AreFinite go value by value.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The few sums over whole blocks of samples that mixing consists of.</summary>
internal static class SampleMath
{
    public static void Add(Span<float> target, ReadOnlySpan<float> samples)
    {
        // Cutting the target to the samples' length makes both casts equally long; a target
        // shorter than the samples throws here.
        var wide = MemoryMarshal.Cast<float, Vector<float>>(target[..samples.Length]);
        var added = MemoryMarshal.Cast<float, Vector<float>>(samples);
        for (var i = 0; i < wide.Length; i++) wide[i] += added[i];
        for (var i = wide.Length * Vector<float>.Count; i < samples.Length; i++) target[i] += samples[i];
    }

    public static void Multiply(Span<float> samples, float factor)
    {
        var wide = MemoryMarshal.Cast<float, Vector<float>>(samples);
        for (var i = 0; i < wide.Length; i++) wide[i] *= factor;
        for (var i = wide.Length * Vector<float>.Count; i < samples.Length; i++) samples[i] *= factor;
    }

    /// <summary>Multiplies stereo frames by a gain that moves evenly from one value to another.</summary>
    public static void Ramp(Span<float> stereo, float from, float to)
    {
        // From 0 to 1 over 4 frames the step is 0.25. It is added before use, so the frames get
        // 0.25, 0.5, 0.75 and 1, and the last one reaches the goal.
        var step = (to - from) / (stereo.Length / 2);
        for (var i = 0; i + 1 < stereo.Length; i += 2)
        {
            from += step;
            stereo[i] *= from;
            stereo[i + 1] *= from;
        }
    }

    public static bool AreFinite(ReadOnlySpan<float> samples)
    {
        foreach (var value in samples)
        {
            if (!float.IsFinite(value)) return false;
        }

        return true;
    }

    public static float GetPeak(ReadOnlySpan<float> samples)
    {
        var wide = MemoryMarshal.Cast<float, Vector<float>>(samples);
        var peaks = Vector<float>.Zero;
        foreach (var values in wide) peaks = Vector.Max(peaks, Vector.Abs(values));

        // Each lane of peaks holds only its own maximum, so the lanes still have to be compared
        // with each other.
        var peak = 0f;
        for (var i = 0; i < Vector<float>.Count; i++) peak = Math.Max(peak, peaks[i]);
        foreach (var value in samples[(wide.Length * Vector<float>.Count)..]) peak = Math.Max(peak, Math.Abs(value));
        return peak;
    }
}
