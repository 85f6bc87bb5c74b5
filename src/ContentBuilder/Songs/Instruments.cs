/*
 * Synthesizes a single note as mono samples from an instrument's name, a pitch in hertz and the
 * time the key is held. Play picks the recipe: most recipes hand Make a function of time, which
 * Make evaluates sample by sample under a volume curve, and several then send the result through
 * Drums.Filter. The guitar goes to String instead, which simulates a string with a circulating
 * loop of noise. SongMixer asks for tones here and places them in its stereo mix. The class keeps
 * no state between calls.
 */
namespace ContentBuilder.Songs;

/// <summary>The instruments that play tones. All are soft and round, as befits toys.</summary>
internal static class Instruments
{
    private const float TAU = 2 * MathF.PI;

    /// <param name="seconds">How long the key is held; most sounds ring on for a moment.</param>
    public static float[] Play(string instrument, float pitch, double seconds, int frequency)
    {
        var held = (float)seconds;
        // The numbers given to Make are total length, rate, time at full volume and release.
        // Marimba, Bells and Pluck ignore the held time, and Guitar stops at 1.8 seconds. Whistle
        // wobbles by shifting time; its factor 440 / pitch cancels the pitch in the phase, so the
        // wobble is equally deep for high and low notes. DeepBass starts at 1.6 times its pitch
        // and glides down, because the extra phase term first grows at 0.02 * 30 = 0.6 of the
        // pitch. An unknown name throws.
        return instrument switch
        {
            "Piano" => Make(held + 0.5f, frequency, held, 0.25f,
                t => Bell(t, pitch, 1, 1.6f * Fade(t, 4)) * Fade(t, 1.8f) + 0.12f * Sine(t, pitch * 7.02f) * Fade(t, 14)),
            "Marimba" => Make(0.7f, frequency, 0.5f, 0.2f, t =>
                (Sine(t, pitch) + 0.35f * Sine(t, pitch * 3.93f) * Fade(t, 22) + 0.1f * Sine(t, pitch * 9.5f) * Fade(t, 60)) * Fade(t, 7)),
            "Bells" => Make(1.4f, frequency, 1.2f, 0.2f, t => Bell(t, pitch, 3.5f, 1.1f * Fade(t, 5)) * Fade(t, 3.2f) * 0.8f),
            "Whistle" =>
                Make(held + 0.12f, frequency, held, 0.1f,
                    t => Sine(t + 0.0009f * MathF.Sin(TAU * 5.3f * t) * Math.Min(t * 3, 1) * 440 / pitch, pitch) * Rise(t, 24)
                    + 0.12f * Sine(t, pitch * 2)),
            "Guitar" => String(pitch, Math.Min(held + 0.6f, 1.8f), frequency, 0.5f),
            "Pluck" => Drums.Filter(Make(0.5f, frequency, 0.3f, 0.18f, t => (Saw(t, pitch) + Saw(t, pitch * 1.006f)) * Fade(t, 9) * 0.6f),
                frequency, 2600, false),
            "Stab" => Drums.Filter(Make(held + 0.1f, frequency, held, 0.08f,
                t => (Saw(t, pitch) + Saw(t, pitch * 1.008f) + Saw(t, pitch * 0.993f)) * Fade(t, 5) * 0.5f), frequency, 2200, false),
            "Lead" => Drums.Filter(Make(held + 0.1f, frequency, held, 0.08f,
                t => (Square(t, pitch) * 0.5f + Saw(t, pitch * 1.005f) * 0.6f) * Rise(t, 120)), frequency, 3200, false),
            "Brass" => Drums.Filter(Make(held + 0.12f, frequency, held, 0.1f,
                t => (Saw(t, pitch) + Saw(t, pitch * 1.004f)) * Rise(t, 35) * 0.55f), frequency, 1900, false),
            "Strings" =>
                Drums.Filter(Make(held + 0.5f, frequency, held, 0.5f,
                    t => (Saw(t, pitch) + Saw(t, pitch * 1.007f) + Saw(t, pitch * 0.994f)) * Rise(t, 5) * 0.4f), frequency, 1300, false),
            "RoundBass" =>
                Make(held + 0.08f, frequency, held, 0.08f,
                    t => (Sine(t, pitch) + 0.3f * Sine(t, pitch * 2) * Fade(t, 6) + 0.12f * Sine(t, pitch * 3) * Fade(t, 12)) * Rise(t, 200)
                    * Fade(t, 0.9f)),
            "SawBass" => Drums.Filter(
                Make(held + 0.05f, frequency, held, 0.05f, t => Saw(t, pitch) * 0.7f + Sine(t, pitch) * 0.6f), frequency, 620, false),
            "DeepBass" => Make(held + 0.5f, frequency, held + 0.2f, 0.3f,
                t => MathF.Tanh(1.8f * MathF.Sin(TAU * (pitch * t + pitch * 0.02f * (1 - Fade(t, 30)))) * Fade(t, 1.4f)) * Rise(t, 300)),
            "PluckBass" =>
                Drums.Filter(Make(held + 0.06f, frequency, held, 0.05f,
                    t => (Saw(t, pitch) * Fade(t, 7) + Sine(t, pitch) * 0.8f * Fade(t, 2)) * Rise(t, 400)), frequency, 1100, false),
            _ => throw new InvalidDataException($"There is no instrument '{instrument}'."),
        };
    }

    private static float Sine(float t, float pitch) => MathF.Sin(TAU * pitch * t);

    /// <summary>One tone shaking another gives metal and wood.</summary>
    private static float Bell(float t, float pitch, float ratio, float depth) =>
        MathF.Sin(TAU * pitch * t + depth * MathF.Sin(TAU * pitch * ratio * t));

    /// <summary>A saw without the overtones that would fold back as whistling.</summary>
    private static float Saw(float t, float pitch)
    {
        // Higher notes get fewer overtones so that the highest stays near or below 9000 Hz: 440 Hz
        // would allow 20 and is held to 16, 880 Hz gets 10. The lower bound keeps the fundamental
        // for any pitch.
        var overtones = Math.Clamp((int)(9000 / pitch), 1, 16);
        var sum = 0f;
        for (var i = 1; i <= overtones; i++) sum += MathF.Sin(TAU * pitch * i * t) / i;
        return sum * 0.6f;
    }

    private static float Square(float t, float pitch)
    {
        var sum = 0f;
        // Odd overtones alone, each weaker by its number, add up to a square wave. At 1500 Hz the
        // sum stops after 1, 3 and 5, since 7 would reach 10500 Hz. Unlike Saw, this gives silence
        // from 9000 Hz upwards.
        for (var i = 1; i <= 9 && pitch * i < 9000; i += 2) sum += MathF.Sin(TAU * pitch * i * t) / i;
        return sum;
    }

    /// <summary>
    /// Falls from 1 at the start to about 0.37 after 1 / speed seconds, so speed 7 takes a seventh
    /// of a second.
    /// </summary>
    private static float Fade(float t, float speed) => MathF.Exp(-t * speed);

    /// <summary>
    /// The mirror of Fade: it starts at 0 and reaches about 0.63 after 1 / speed seconds. High
    /// speeds such as 300 merely soften the attack, while 5 swells slowly.
    /// </summary>
    private static float Rise(float t, float speed) => 1 - MathF.Exp(-t * speed);

    /// <summary>A plucked string: a burst of noise that runs round and grows dull.</summary>
    private static float[] String(float pitch, float seconds, int frequency, float volume)
    {
        const float SMOOTHING_DELAY = 0.5f;

        // The loop's length sets the pitch: 48000 / 440 gives 109 samples. The pitch must not
        // exceed the frequency, or the loop is empty and the remainder below divides by zero.
        var loop = new float[(int)(frequency / pitch)];
        // Seeding with the pitch makes the same note sound the same each time it is played.
        var random = new Random((int)pitch);
        for (var i = 0; i < loop.Length; i++) loop[i] = (random.NextSingle() * 2 - 1) * volume;
        Drums.Filter(loop, frequency, 5000, false);

        // The loop is a whole number of samples long; reading it a little faster or slower brings it into tune.
        var speed = pitch * (loop.Length + SMOOTHING_DELAY) / frequency;
        var samples = new float[(int)(seconds * frequency)];
        var (steps, last, next) = (0, 0f, 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            // Runs the string forward until it has just passed the reading position, so steps - 1
            // is the whole part of i * speed and the rest is the fraction for the blend below. At
            // 440 Hz the speed is 440 * 109.5 / 48000, about 1.004, so now and then two steps fall
            // on one sample.
            for (; steps <= i * speed; steps++)
            {
                var at = steps % loop.Length;
                (last, next) = (next, loop[at]);
                // Averaging with the neighbour dulls the sound and delays it by half a sample,
                // which SMOOTHING_DELAY accounts for. The two halves add up to 0.997 instead of 1,
                // so the string also dies away. The old value must be taken into next before it is
                // overwritten here.
                loop[at] = 0.4985f * (loop[at] + loop[(at + 1) % loop.Length]);
            }
            // The last 4000 samples fall to almost nothing in a straight line, so a string that is
            // cut short does not end with a click.
            samples[i] = float.Lerp(last, next, i * speed - (steps - 1)) * 1.6f * Math.Min(1, (samples.Length - i) / 4000f);
        }
        return samples;
    }

    /// <summary>
    /// The recipes keep seconds at least as long as held plus release, so the volume has reached
    /// zero when the array ends. A shorter array would cut the note off.
    /// </summary>
    private static float[] Make(float seconds, int frequency, float held, float release, Func<float, float> valueAt)
    {
        var samples = new float[(int)(seconds * frequency)];
        for (var i = 0; i < samples.Length; i++)
        {
            var t = (float)i / frequency;
            // Full volume while held, then a straight line down to zero: with 0.3 held and a
            // release of 0.1, the time 0.35 gives 0.5. The maximum keeps later samples at zero
            // instead of turning them negative.
            var end = t < held ? 1 : Math.Max(0, 1 - (t - held) / release);
            // The first 60 samples rise from zero, since a recipe may begin at full strength and
            // would click.
            samples[i] = valueAt(t) * end * Math.Min(1, i / 60f);
        }
        return samples;
    }
}
