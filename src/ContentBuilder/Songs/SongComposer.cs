/*
 * Turns a style and a seed into a Score whose notes are timed in sixteenths. The constructor
 * settles key, chords and number of bars; Compose then writes a four-bar tune once and walks
 * through the bars, adding drums, bass, chords and tune to their voices. Phrases of four bars
 * follow a cycle of five, with a thinner fourth phrase, and the last bar closes on the home chord.
 * One random generator serves all choices, so adding or moving a draw changes the songs that
 * existing seeds produce.
 */
namespace ContentBuilder.Songs;

/// <summary>
/// Writes a song from a seed. It begins with its tune at once, since most people hear only ten seconds of it, and the
/// tune returns: what is repeated sounds meant.
/// </summary>
internal sealed class SongComposer
{
    private const int STEPS = 16;
    private const int PHRASE = 4;
    private const float SOFT = 0.45f;

    private static readonly int[] MAJOR = [0, 2, 4, 5, 7, 9, 11];
    private static readonly int[] MINOR = [0, 2, 3, 5, 7, 8, 10];

    private readonly SongStyle _style;
    private readonly Random _random;
    private readonly int[] _scale;
    private readonly int _key;
    private readonly int[] _chords;
    private readonly int _bars;
    private readonly double _seconds;

    private SongComposer(SongStyle style, int seed, double seconds)
    {
        (_style, _random, _seconds) = (style, new(seed), seconds);
        _scale = style.Scale == "minor" ? MINOR : MAJOR;
        // The home note lies between 53 and 62, because the upper bound of Next is excluded.
        _key = 57 + _random.Next(-4, 6);
        // Styles count chords from 1 and the scale arrays from 0, so "1 5 6 4" becomes 0, 4, 5, 3.
        _chords = [.. Pick(style.Chords).Split(' ').Select(chord => int.Parse(chord) - 1)];
        // Only whole bars are written. At tempo 120 a bar lasts 2 seconds, so 31 seconds give 15
        // bars and the rest is left for the end to ring.
        _bars = (int)(seconds / (SecondsPerStep * STEPS));
    }

    /// <summary>
    /// A beat has four sixteenths: tempo 120 gives 0.125 seconds. It reads _style, which the
    /// constructor must therefore set before it counts the bars.
    /// </summary>
    private double SecondsPerStep => 60 / _style.Tempo / 4;

    public static Score Compose(SongStyle style, int seed, double seconds) => new SongComposer(style, seed, seconds).Compose();

    private Score Compose()
    {
        var drums = _style.Drums.Select(drum => new Voice(drum.Key, 1, 0, [])).ToList();
        var fill = _style.Fill.Select(drum => new Voice(drum.Key, 0.7f, 0, [])).ToList();
        var bass = Start(_style.Bass, 0);
        var harmony = Start(_style.Harmony, -0.25f);
        var pad = Start(_style.Pad, 0.2f);
        var melody = new Voice(_style.Melodies[_random.Next(_style.Melodies.Length)], 0.36f, 0.08f, []);
        var answer = new Voice(_style.Melodies[_random.Next(_style.Melodies.Length)], 0.13f, 0.45f, []);
        var tune = WriteTune();

        for (var bar = 0; bar < _bars; bar++)
        {
            var isLast = bar == _bars - 1;
            // The fourth phrase of each five is the break: bars 12 to 15, then 32 to 35. It has no
            // bass or fill, and the harmony plays just twice a bar.
            var isBreak = bar / PHRASE % 5 == 3;
            // The answering voice joins in the second, third and fifth phrase of the cycle, so the
            // opening phrase has the melody alone.
            var isFull = bar / PHRASE % 5 is 1 or 2 or 4;
            var endsPhrase = bar % PHRASE == PHRASE - 1;

            // The pad comes before the test for the last bar, so it sounds there too, under the
            // closing chord.
            AddChord(pad, bar, _style.Pad.Rhythm);
            if (isLast)
            {
                AddEnd(drums, bass, harmony, melody, bar);
                break;
            }

            AddDrums(drums, bar, isBreak);
            if (endsPhrase && !isBreak) AddDrums(fill, _style.Fill, bar);
            if (!isBreak) AddBass(bass, bar);
            AddChord(harmony, bar, isBreak ? "x.......x......." : _style.Harmony.Rhythm);
            AddTune(melody, tune, bar, 0);
            // Seven steps of the scale are an octave: the answer plays the tune an octave lower in
            // even phrases and an octave higher in odd ones.
            if (isFull) AddTune(answer, tune, bar, bar / PHRASE % 2 == 0 ? -7 : 7);
        }
        return new(SecondsPerStep, _seconds, [.. drums, .. fill], [bass, harmony, pad, melody, answer]);
    }

    private static Voice Start(Part part, float side) => new(part.Instrument, part.Volume, side, []);

    private T Pick<T>(T[] values) => values[_random.Next(values.Length)];

    /// <summary>
    /// Swing delays the odd sixteenths by twice its value: with 0.1, step 3 of bar 2 starts at 35.2
    /// instead of 35.
    /// </summary>
    private double StartOf(int bar, int step) => bar * STEPS + step + (step % 2 == 1 ? _style.Swing * 2 : 0);

    /// <summary>
    /// Turns a step of the scale, which may be negative or beyond an octave, into a half-tone
    /// pitch. Floor and the doubled remainder are needed because C# rounds towards zero: step -1 in
    /// major is _key - 12 + 11, just below the home note, and step 8 is _key + 14.
    /// </summary>
    private int PitchOf(int step) => _key + 12 * (int)Math.Floor(step / 7.0) + _scale[((step % 7) + 7) % 7];

    private void AddDrums(List<Voice> drums, int bar, bool isBreak)
    {
        foreach (var drum in drums)
        {
            // In a break, big drum and snare are silent for two bars and return for the last two,
            // which leads into the next phrase.
            if (isBreak && drum.Instrument is "Kick" or "Snare" && bar % PHRASE < 2) continue;
            AddRhythm(drum, _style.Drums[drum.Instrument], bar);
        }
    }

    private void AddDrums(List<Voice> drums, Dictionary<string, string> rhythms, int bar)
    {
        foreach (var drum in drums) AddRhythm(drum, rhythms[drum.Instrument], bar);
    }

    private void AddRhythm(Voice voice, string rhythm, int bar)
    {
        // A rhythm needs at least 16 signs, or the index fails. Each hit draws a random number and
        // varies by up to a tenth: loud ones lie between 0.9 and 1, soft ones between 0.405 and
        // 0.45.
        for (var step = 0; step < STEPS; step++)
        {
            if (rhythm[step] != '.')
                voice.Notes.Add(new(StartOf(bar, step), 1, 0, (rhythm[step] == 'x' ? 1 : SOFT) * (0.9f + 0.1f * _random.NextSingle())));
        }
    }

    private void AddBass(Voice bass, int bar)
    {
        var root = PitchOf(_chords[bar % _chords.Length]) - 24;
        // Keeps the bass from going too low: key 53 on its first chord gives 29, which is raised
        // to 41.
        if (root < 33) root += 12;
        var rhythm = _style.Bass.Rhythm;
        // Steps 6 and 14 jump an octave. In odd bars the notes from step 12 on take the fifth,
        // which wins over the octave at step 14.
        for (var step = 0; step < STEPS; step++)
        {
            if (rhythm[step] == '.') continue;

            // The last notes of a bar lead on by an octave or a fifth.
            var pitch = step >= 12 && bar % 2 == 1 ? root + 7 : step % 8 == 6 ? root + 12 : root;
            bass.Notes.Add(new(StartOf(bar, step), LengthAt(rhythm, step) * 0.9, pitch, 1));
        }
    }

    private void AddChord(Voice voice, int bar, string rhythm)
    {
        var step = _chords[bar % _chords.Length];
        // Stacks every other step of the scale into a triad, then lowers high notes by an octave
        // so that chords stay close together. In major, chord 4 gives 7, 11 and 14 above the key,
        // which become 7, -1 and 2.
        int[] pitches = [.. new[] { step, step + 2, step + 4 }.Select(PitchOf).Select(pitch => pitch > _key + 10 ? pitch - 12 : pitch)];
        for (var at = 0; at < STEPS; at++)
        {
            if (rhythm[at] == '.') continue;
            for (var i = 0; i < pitches.Length; i++)
            {
                // Each note of the chord starts 0.06 steps after the one before, like a light
                // strum.
                voice.Notes.Add(new(StartOf(bar, at) + i * 0.06, LengthAt(rhythm, at) * 0.95, pitches[i], at == 0 ? 1 : 0.8f));
            }
        }
    }

    private void AddEnd(List<Voice> drums, Voice bass, Voice harmony, Voice melody, int bar)
    {
        // The closing bar is one long home chord whatever chord was due; steps 0, 2, 4 and 7 are
        // the triad with its octave. Step 0 is never swung, so the start needs no StartOf.
        foreach (var drum in drums.Where(drum => drum.Instrument is "Kick" or "Clap")) drum.Notes.Add(new(bar * STEPS, 1, 0, 1));
        bass.Notes.Add(new(bar * STEPS, STEPS, _key - 12, 1));
        foreach (var step in new[] { 0, 2, 4, 7 }) harmony.Notes.Add(new(bar * STEPS, STEPS, PitchOf(step), 1));
        melody.Notes.Add(new(bar * STEPS, STEPS, PitchOf(7), 0.9f));
    }

    /// <summary>Four bars: a motif, the same again, a turn, and home. Steps of the scale, counted from the bar's chord.</summary>
    private (int Step, int Length, int Tone)[][] WriteTune()
    {
        // Both motifs are drawn separately, so they differ in tones even when they get the same
        // rhythm. Home copies the motif and changes its last tone to 0, the root of that bar's
        // chord.
        var motif = WriteMotif(Pick(_style.Rhythms));
        var turn = WriteMotif(Pick(_style.Rhythms));
        var home = motif.Select((note, i) => i == motif.Length - 1 ? note with { Tone = 0 } : note).ToArray();
        return [motif, motif, turn, home];
    }

    private (int Step, int Length, int Tone)[] WriteMotif(string rhythm)
    {
        int[] chordTones = [0, 2, 4, 7];
        var tone = Pick(chordTones);
        var notes = new List<(int, int, int)>();
        for (var step = 0; step < STEPS; step++)
        {
            if (rhythm[step] == '.') continue;

            // On a beat the tune goes to a chord tone, usually a near one: each distance gets up
            // to 2.5 added at random. From tone 3, both 2 and 4 are likely, 0 is rare and 7 is out
            // of reach. Between beats it moves by one or two steps, single steps being twice as
            // likely.
            tone = step % 4 == 0
                ? chordTones.MinBy(chordTone => Math.Abs(chordTone - tone) + _random.NextDouble() * 2.5)
                : Math.Clamp(tone + Pick([-2, -1, -1, 1, 1, 2]), -2, 8);
            notes.Add((step, LengthAt(rhythm, step), tone));
        }
        return [.. notes];
    }

    private void AddTune(Voice voice, (int Step, int Length, int Tone)[][] tune, int bar, int shift)
    {
        var chord = _chords[bar % _chords.Length];
        // Chords high in the scale take the tune from below, so that it stays in one place.
        var ground = chord > 3 ? chord - 7 : chord;
        foreach (var (step, length, tone) in tune[bar % PHRASE])
        {
            // The tune lies an octave above the chords' key. With chord 4 the ground is -3, so
            // tone 2 is step -1 and sounds at _key + 11. Long notes are cut to 6 steps, which
            // leaves pauses to breathe.
            voice.Notes.Add(
                new(StartOf(bar, step), Math.Min(length, 6) * 0.92, PitchOf(ground + tone + shift) + 12, step % 4 == 0 ? 1 : 0.8f));
        }
    }

    private static int LengthAt(string rhythm, int step)
    {
        // A note lasts until the next sign or the end of the bar: in "x.......x......." both last
        // 8 steps.
        var next = rhythm.IndexOfAny(['x', 'o'], step + 1);
        return (next < 0 ? STEPS : next) - step;
    }
}
