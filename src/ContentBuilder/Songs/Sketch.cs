/*
 * Composes a short pentatonic tune over one knocking sound and returns it as a Score, which
 * SongFiles gives to SongMixer for the users' own sounds. The seed chooses instruments, key and
 * rhythms, so the same seed and length give the same score.
 */
namespace ContentBuilder.Songs;

/// <summary>A sound that somebody made at home: a little tune on one instrument, over whatever stood around to knock on.</summary>
internal static class Sketch
{
    private const double SECONDS_PER_STEP = 0.125;
    private const int BAR = 8;
    private const int LOWEST = 64;

    private static readonly int[] PENTATONIC = [0, 2, 4, 7, 9, 12, 14, 16];
    private static readonly string[] TUNES = ["Whistle", "Marimba", "Bells", "Piano", "Guitar", "Pluck"];
    private static readonly string[] KNOCKS = ["Rim", "Clap", "Kick", "Shaker", "Snare"];
    private static readonly string[] RHYTHMS = ["x..x..x.", "x.x.xx.x", "x...x.x.", "..x...x.", "x.xxx.x."];

    public static Score Compose(int seed, double seconds)
    {
        var random = new Random(seed);
        // The seed must not be negative, as a negative remainder would be no valid index.
        var (tune, knocks) = (new Voice(TUNES[seed % TUNES.Length], 0.5f, 0, []), new Voice(KNOCKS[seed % KNOCKS.Length], 0.6f, 0, []));
        var (tuneRhythm, knockRhythm) = (RHYTHMS[random.Next(RHYTHMS.Length)], RHYTHMS[random.Next(RHYTHMS.Length)]);
        // The last half second stays free of new notes so that the sound can ring out: 5 seconds
        // give 36 steps, not 40.
        var (place, steps) = (random.Next(3, 6), (int)((seconds - 0.5) / SECONDS_PER_STEP));
        for (var step = 0; step < steps; step++)
        {
            if (knockRhythm[step % BAR] == 'x') knocks.Notes.Add(new Note(step, 1, 0, step % BAR == 0 ? 1 : 0.6f));
            if (tuneRhythm[step % BAR] != 'x') continue;

            // A tune comes home at its end.
            place = step > steps - 4 ? 0 : Math.Clamp(place + random.Next(-2, 3), 0, PENTATONIC.Length - 1);
            // The pitch lies between 64 and 86. A length of 1.8 steps lets neighbouring notes
            // overlap a little.
            tune.Notes.Add(new Note(step, 1.8, LOWEST + seed % 7 + PENTATONIC[place], 1));
        }
        return new Score(SECONDS_PER_STEP, seconds, [knocks], [tune]);
    }
}
