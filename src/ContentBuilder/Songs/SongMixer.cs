/*
 * Renders a Score into interleaved stereo samples. Tones are evened out in loudness, mixed and
 * ducked under the big drum, while drums go into a buffer of their own; both feed a reverb, and
 * the sum is brightened and brought to a common level. The order matters: ducking must come before
 * the drums are added, and Master comes last because the steps before it change the loudness.
 */
using Engine;

namespace ContentBuilder.Songs;

/// <summary>Plays a score and mixes it: the drums in front, the rest stepping back with each beat, all songs equally loud.</summary>
internal static class SongMixer
{
    public const int FREQUENCY = 48_000;

    private const float LOUDNESS = 0.15f;
    private const float DRUM_VOLUME = 0.5f;
    private const double DUCK_SECONDS = 0.2;

    /// <summary>Answers stereo values between -1 and 1.</summary>
    public static float[] Render(Score score, SongStyle style)
    {
        var frames = (int)(score.Seconds * FREQUENCY);
        var tones = new float[frames * 2];
        // GainOf looks at a voice's middle note, so voices without notes must be left out.
        foreach (var voice in score.Tones.Where(voice => voice.Notes.Count > 0))
        {
            Play(voice with { Volume = voice.Volume * GainOf(voice) }, score, tones,
                (note, length) => Instruments.Play(voice.Instrument, ToHertz(note.Pitch), length, FREQUENCY));
        }
        Duck(tones, score, style.Duck);

        var drums = new float[frames * 2];
        foreach (var voice in score.Drums)
        {
            // A drum sounds the same for each note, so it is rendered once; Play just reads the
            // array, which makes sharing it possible.
            var hit = Drums.Play(voice.Instrument, FREQUENCY);
            Play(voice, score, drums, (_, _) => hit);
        }

        // A copy is needed because the reverb works on it in place, while the dry tones are still
        // wanted for the final sum.
        var echo = (float[])tones.Clone();
        for (var i = 0; i < echo.Length; i++) echo[i] += drums[i] * 0.25f;
        new Reverb().Process(echo, style.Reverb * 4);
        for (var i = 0; i < tones.Length; i++) tones[i] = tones[i] * 0.5f + echo[i] * 0.5f + drums[i] * DRUM_VOLUME;
        Brighten(tones);
        Master(tones);
        return tones;
    }

    /// <summary>
    /// Twelve half tones double the frequency: 69 gives 440 Hz and 81 gives 880 Hz.
    /// </summary>
    private static float ToHertz(int pitch) => 440 * MathF.Pow(2, (pitch - 69) / 12f);

    /// <summary>Makes all instruments equally loud, whether they are plucked or blown, so that volumes mean the same for each.</summary>
    private static float GainOf(Voice voice)
    {
        const float LOUDNESS_OF_ALL = 0.35f;
        // Measures just the first seventh of a second, so a long decay does not make a plucked
        // instrument count as quiet.
        const int HEARD_FIRST = FREQUENCY / 7;

        // The middle note of the list stands for the whole voice. If its average level is 0.07,
        // the gain is 5.
        var note = Instruments.Play(voice.Instrument, ToHertz(voice.Notes[voice.Notes.Count / 2].Pitch), 0.3, FREQUENCY);
        return LOUDNESS_OF_ALL / MathF.Sqrt(note.Take(HEARD_FIRST).Average(value => value * value));
    }

    private static void Play(Voice voice, Score score, float[] mix, Func<Note, double, float[]> play)
    {
        foreach (var note in voice.Notes)
        {
            var sound = play(note, note.Length * score.SecondsPerStep);
            var start = (int)(note.Start * score.SecondsPerStep * FREQUENCY);
            var loudness = voice.Volume * note.Loudness;
            // Side turns one channel down and leaves the other alone: -0.25 gives left 1 and right
            // 0.75, while 0.45 gives left 0.55 and right 1.
            var (left, right) = (loudness * (1 - Math.Max(0, voice.Side)), loudness * (1 + Math.Min(0, voice.Side)));
            // Sounds that ring past the end of the song are cut off there.
            for (var i = 0; i < sound.Length && (start + i) * 2 + 1 < mix.Length; i++)
            {
                mix[(start + i) * 2] += sound[i] * left;
                mix[(start + i) * 2 + 1] += sound[i] * right;
            }
        }
    }

    /// <summary>Makes room for each beat of the big drum.</summary>
    private static void Duck(float[] mix, Score score, float depth)
    {
        foreach (var beat in score.Drums.Where(drum => drum.Instrument == "Kick").SelectMany(drum => drum.Notes))
        {
            var start = (int)(beat.Start * score.SecondsPerStep * FREQUENCY);
            var length = (int)(DUCK_SECONDS * FREQUENCY);
            for (var i = 0; i < length && (start + i) * 2 + 1 < mix.Length; i++)
            {
                // With depth 0.5 the volume drops to 0.5 on the beat, is 0.75 after a tenth of a
                // second and back at 1 after 0.2. Beats closer together than that multiply their
                // effect.
                var volume = 1 - depth * (1 - (float)i / length);
                mix[(start + i) * 2] *= volume;
                mix[(start + i) * 2 + 1] *= volume;
            }
        }
    }

    /// <summary>Lifts what small speakers can play.</summary>
    private static void Brighten(float[] mix)
    {
        const float FROM_HERTZ = 800, LIFT = 1.6f;

        var share = 1 - MathF.Exp(-2 * MathF.PI * FROM_HERTZ / FREQUENCY);
        // Each channel needs its own running average; the lowest bit of the index tells left from
        // right.
        Span<float> low = [0, 0];
        for (var i = 0; i < mix.Length; i++)
        {
            // The average follows the low tones, about a tenth of the way per sample. It must be
            // updated before the sample changes, or the lift would feed back into it. What differs
            // from the average is high and is added again 1.6 times.
            low[i & 1] += share * (mix[i] - low[i & 1]);
            mix[i] += LIFT * (mix[i] - low[i & 1]);
        }
    }

    /// <summary>Brings the song to the common loudness, rounds off peaks and fades the end out.</summary>
    private static void Master(float[] mix)
    {
        var power = 0.0;
        foreach (var value in mix) power += value * value;
        // Scales the song so that its root mean square is LOUDNESS; the tanh below then bends
        // peaks so that none passes 0.95.
        var gain = LOUDNESS / (float)Math.Sqrt(power / mix.Length);

        // Counted in array values, two for each moment, so the fade lasts one second.
        const int FADE = FREQUENCY * 2;
        for (var i = 0; i < mix.Length; i++)
            mix[i] = 0.95f * MathF.Tanh(mix[i] * gain * 1.05f) * Math.Min(1, (mix.Length - i) / (float)FADE);
    }
}
