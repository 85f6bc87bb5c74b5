/*
 * Synthesizes drum hits as arrays of samples. Play picks a recipe by name, Make evaluates it
 * moment by moment, and for most drums Filter then reworks the finished array. Make restarts the
 * noise, so a drum comes out the same each time, and Noise depends on a Make having run on the
 * same thread.
 */
namespace ContentBuilder.Songs;

/// <summary>The drum set: each hit is made of a short tone and a burst of noise.</summary>
internal static class Drums
{
    /// <summary>
    /// Kick's tone starts at 46 + 150 = 196 hertz and sinks towards 46. Clap plays an 11
    /// millisecond burst three times and, from 0.033 seconds on, one longer tail.
    /// </summary>
    public static float[] Play(string drum, int frequency) => drum switch
    {
        "Kick" => Make(frequency, 0.42, t => MathF.Sin(Phase(t, 46, 150, 26)) * Fade(t, 9) + Noise() * Fade(t, 400) * 0.25f),
        "Snare" => Filter(Make(frequency, 0.24,
            t => Noise() * Fade(t, 20) * 0.55f + MathF.Sin(Phase(t, 180, 120, 30)) * Fade(t, 26) * 0.6f), frequency, 300, true),
        "Clap" => Filter(
            Make(frequency, 0.28, t => Noise() * 0.75f * Math.Max(Fade(t % 0.011f, 180) * (t < 0.033f ? 1 : 0),
                Fade(Math.Max(0, t - 0.033f), 18) * (t >= 0.033f ? 0.9f : 0))), frequency, 900, true),
        "Rim" => Make(frequency, 0.07, t => (MathF.Sin(t * 2 * MathF.PI * 1650) + MathF.Sin(t * 2 * MathF.PI * 820)) * Fade(t, 90) * 0.35f),
        "Hat" => Filter(Make(frequency, 0.07, t => Noise() * Fade(t, 85) * 0.3f), frequency, 7500, true),
        "OpenHat" => Filter(Make(frequency, 0.3, t => Noise() * Fade(t, 13) * 0.22f), frequency, 7000, true),
        "Shaker" => Filter(Make(frequency, 0.08, t => Noise() * MathF.Min(t * 60, 1) * Fade(t, 55) * 0.2f), frequency, 5500, true),
        _ => throw new InvalidDataException($"There is no drum '{drum}'."),
    };

    /// <summary>A gentle high or low pass of two poles.</summary>
    public static float[] Filter(float[] samples, int frequency, float cutoff, bool keepsHigh)
    {
        var share = 1 - MathF.Exp(-2 * MathF.PI * cutoff / frequency);
        var (first, second) = (0f, 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            first += share * (samples[i] - first);
            second += share * (first - second);
            // Overwrites the array it was given. The high pass is the sample less its smoothed
            // copy.
            samples[i] = keepsHigh ? samples[i] - second : second;
        }
        return samples;
    }

    [ThreadStatic]
    private static uint t_noise;

    private static float Noise()
    {
        t_noise ^= t_noise << 13;
        t_noise ^= t_noise >> 17;
        t_noise ^= t_noise << 5;
        return t_noise / (float)uint.MaxValue * 2 - 1;
    }

    private static float Fade(float t, float speed) => MathF.Exp(-t * speed);

    /// <summary>A tone that falls quickly from a higher one.</summary>
    private static float Phase(float t, float low, float fall, float speed) =>
        2 * MathF.PI * (low * t + fall * (1 - MathF.Exp(-speed * t)) / speed);

    private static float[] Make(int frequency, double seconds, Func<float, float> valueAt)
    {
        // Zero would stay zero under the shifts in Noise, so each thread needs a seed first.
        t_noise = 0x9E3779B9;
        var samples = new float[(int)(seconds * frequency)];
        // The last 200 samples sink evenly to 1/200, so the hit does not break off with a click.
        for (var i = 0; i < samples.Length; i++) samples[i] = valueAt((float)i / frequency) * Math.Min(1, (samples.Length - i) / 200f);
        return samples;
    }
}
