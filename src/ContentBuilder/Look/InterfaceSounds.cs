/*
 * Keeps each interface sound as a recipe that plays notes and noises into a Recording, and encodes
 * the result as an Ogg file named after its key. The table holds functions, so nothing is played
 * until Write calls them, and each call starts from a fresh Recording. Samples go to ffmpeg
 * through a pipe and need no file in between.
 */
using Engine;

namespace ContentBuilder.Look;

/// <summary>The sounds of the interface: short, soft, and all in E major, so that any of them can sound together.</summary>
internal static class InterfaceSounds
{
    /// <summary>
    /// Pitches in hertz; an octave up doubles them, which is how "GemXp" reaches above G_SHARP6.
    /// </summary>
    private const float B4 = 493.88f, E4 = 329.63f, G_SHARP4 = 415.30f;
    private const float E5 = 659.26f, F_SHARP5 = 739.99f, G_SHARP5 = 830.61f, B5 = 987.77f, C_SHARP6 = 1108.73f;
    private const float E6 = 1318.51f, G_SHARP6 = 1661.22f, B6 = 1975.53f, E7 = 2637.02f;

    private static readonly Dictionary<string, Func<Recording>> SOUNDS = new()
    {
        ["Button1"] = () => new Recording(0.16).Mallet(0, E5, 0.05, 0.5).Breath(0, 0.02, 2600, 2600, 0.12),
        ["Button2"] = () => new Recording(0.16).Mallet(0, B4, 0.05, 0.5).Breath(0, 0.02, 1900, 1900, 0.12),
        ["ClaimButton"] = () => new Recording(0.6).Mallet(0, E5, 0.12, 0.4).Mallet(0.07, B5, 0.16, 0.45),
        ["WhooshCurrency"] = () => new Recording(0.55).Breath(0, 0.5, 500, 3200, 0.5),
        ["GemXp"] = () => new Recording(0.7).Mallet(0, B6, 0.08, 0.25).Mallet(0.05, E7, 0.1, 0.25).Mallet(0.1, G_SHARP6 * 2, 0.14, 0.22),
        ["Coins"] = () => new Recording(0.6).Coin(0, 2100, 0.3).Coin(0.08, 2500, 0.3).Coin(0.15, 2300, 0.22),
        ["XpBarSweep"] = () => Sweep(new Recording(1.3), E4, G_SHARP4, B4, E5, F_SHARP5, G_SHARP5, B5, C_SHARP6, E6, G_SHARP6),
        ["Applause"] = () => Clap(new Recording(2.6)),
        ["AlarmClock"] = () =>
            new Recording(1.4).Mallet(0, B5, 0.09, 0.4).Mallet(0.13, B5, 0.09, 0.4).Mallet(0.6, B5, 0.09, 0.4).Mallet(0.73, B5, 0.12, 0.4),
        ["LevelUpPopup"] = () =>
            Sweep(new Recording(2.2), E4, G_SHARP4, B4, E5).Chord(0.5, 0.7, 0.28, E5, G_SHARP5, B5, E6).Breath(0.35, 0.4, 900, 4200, 0.14),
        ["ClaimPopup"] = () => new Recording(1.5).Chord(0, 0.25, 0.24, B4, E5, G_SHARP5).Chord(0.16, 0.55, 0.26, E5, G_SHARP5, B5),
    };

    public static void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (var (name, record) in SOUNDS) Encode(record().ToPcm(), Path.Combine(folder, name + ".ogg"));
    }

    /// <summary>
    /// Notes start 0.085 apart and their last argument grows by 0.02. The four of "LevelUpPopup"
    /// have all begun by 0.255, ahead of its chord at 0.5; the ten of "XpBarSweep" by 0.765.
    /// </summary>
    private static Recording Sweep(Recording recording, params float[] notes)
    {
        for (var i = 0; i < notes.Length; i++) recording.Mallet(i * 0.085, notes[i], 0.12, 0.2 + 0.02 * i);
        return recording;
    }

    private static Recording Clap(Recording recording)
    {
        // The fixed seed makes the same applause on every run.
        var random = new Random(7);
        for (var i = 0; i < 260; i++)
        {
            var at = random.NextDouble() * 2.3;
            // Rises from 0 to its peak at about 0.76 and has sunk to about 0.08 by 2.3, so the
            // claps swell quickly and die away slowly.
            var crowd = Math.Sin(Math.PI * Math.Pow(at / 2.4, 0.6));
            var pitch = 900 + random.NextDouble() * 1500;
            recording.Breath(at, 0.03 + random.NextDouble() * 0.03, pitch, pitch * 0.8, 0.11 * crowd);
        }

        return recording;
    }

    private static void Encode(byte[] pcm, string path)
    {
        string[] vorbis = ["-c:a", "libvorbis", "-q:a", "4", "-fflags", "+bitexact", "-flags:a", "+bitexact", "-map_metadata", "-1"];
        // Raw samples carry no header, so format, rate and channel count here must agree with what
        // ToPcm returns.
        FFmpegProcess.Run(["-f", "s16le", "-ar", $"{Recording.RATE}", "-ac", "1", "-i", "pipe:0", .. vorbis, path], pcm);
    }
}
