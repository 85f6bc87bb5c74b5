/*
 * Renders songs, clips of licensed tracks and the users' own sounds, and writes each as an audio
 * file with its covers into the content folder. ListRecordings pairs each record with a function
 * that composes and mixes it; Build calls these functions in parallel, encodes the samples with
 * FFmpeg and draws covers and banners from the same samples. Record ids serve as seeds, so a
 * recording keeps its music as long as its id, style and length stay the same.
 */
using System.Runtime.InteropServices;
using Engine;

namespace ContentBuilder.Songs;

/// <summary>Makes the sample world's songs and keeps them beside the other files of the world.</summary>
internal static class SongFiles
{
    /// <summary>Small enough to be kept in the repository, good enough for a telephone.</summary>
    private const string QUALITY = "1.5";

    private const double CLIP_SECONDS = 30;

    /// <param name="content">The content folder.</param>
    /// <param name="id">Only this song or licensed track; 0 makes all, with the clips of licensed tracks and the users' own sounds.</param>
    public static void Build(string content, long id = 0)
    {
        var promotions = WorldRecords.Read<Promotion>(content, "sound/promotions");
        // Songs and licensed tracks are looked up by the same number, so an id that both use makes
        // both.
        var recordings = ListRecordings(content).Where(recording => id == 0 || (recording.Id == id && recording.Kind != "UserSound"));
        // The list is lazy and holds functions, so the costly composing and mixing happens inside
        // this loop, for at most three recordings at a time.
        Parallel.ForEach(recordings, new ParallelOptions { MaxDegreeOfParallelism = 3 }, recording =>
        {
            var samples = recording.Play();
            var folder = Directory.CreateDirectory(Path.Combine(content, "files", recording.Kind, $"{recording.Id}")).FullName;
            Encode(samples, Path.Combine(folder, recording.Kind == "Song" ? "MainFile.ogg" : "MainFile.mp3"));
            int[] covers = recording.Kind switch { "Song" => [128, 256, 512], "ExternalTrack" => [128], _ => [] };
            new Cover(samples, (int)recording.Id).Write(folder, covers);
            // Several promotions may point to one recording; each gets its own folder, with a
            // banner drawn from the recording's samples and id.
            foreach (var promotion in promotions.Where(promotion => promotion.IsOf(recording)))
            {
                var banners = Directory.CreateDirectory(Path.Combine(content, "files", "PromotedSong", $"{promotion.Id}"));
                new Cover(samples, (int)recording.Id).Write(banners.FullName, 512);
            }

            Console.WriteLine($"{recording.Kind} {recording.Id}");
        });
    }

    /// <summary>Beats a minute.</summary>
    public static double TempoOf(string content, long id)
    {
        // Single throws if the song is missing or listed twice. Licensed tracks are not searched.
        var genre = WorldRecords.Read<Entry>(content, "sound/songs").Single(song => song.Id == id).GenreId;
        return WorldRecords.Read<SongStyle>(content, "sound/styles").Single(style => style.GenreId == genre).Tempo;
    }

    private static IEnumerable<Recording> ListRecordings(string content)
    {
        // Two styles for one genre make this throw.
        var styles = WorldRecords.Read<SongStyle>(content, "sound/styles").ToDictionary(style => style.GenreId);
        foreach (var song in WorldRecords.Read<Entry>(content, "sound/songs"))
        {
            var style = styles[song.GenreId];
            yield return new("Song", song.Id, () =>
                SongMixer.Render(SongComposer.Compose(style, (int)song.Id, song.Duration / 1000.0), style));
        }

        foreach (var track in WorldRecords.Read<Entry>(content, "sound/licensed-tracks"))
        {
            // Spreads the tracks over the styles by id. This needs genres numbered from 1 without
            // gaps: with 12 styles, track 25 takes style 2.
            var style = styles[1 + track.Id % styles.Count];
            yield return new("ExternalTrack", track.Id, () =>
                SongMixer.Render(SongComposer.Compose(style, (int)track.Id, CLIP_SECONDS), style));
        }

        foreach (var sound in WorldRecords.Read<Entry>(content, "sound/user-sounds"))
        {
            // A sketch brings its own notes and instruments; the style lends just its reverb and
            // ducking to the mixer. Duration is in milliseconds.
            yield return new("UserSound", sound.Id, () =>
                SongMixer.Render(Sketch.Compose((int)sound.Id, sound.Duration / 1000.0), styles[1]));
        }
    }

    private static void Encode(float[] samples, string path)
    {
        // Describes the raw bytes to FFmpeg, which cannot detect them: 32-bit floats, left and
        // right in turn, as SongMixer.Render returns them. A change there must be matched here, or
        // the file plays at the wrong speed or as noise.
        string[] input = ["-f", "f32le", "-ar", $"{SongMixer.FREQUENCY}", "-ac", "2", "-i", "pipe:0"];
        string[] codec = path.EndsWith(".mp3", StringComparison.Ordinal)
            ? ["-c:a", "libmp3lame", "-b:a", "96k"]
            : ["-c:a", "libvorbis", "-q:a", QUALITY];
        FFmpegProcess.Run([.. input, "-bitexact", .. codec, path], MemoryMarshal.AsBytes<float>(samples));
    }

    /// <summary>
    /// Shared by three kinds of records: songs use each field, licensed tracks just the id, and
    /// users' sounds the id and the duration.
    /// </summary>
    private sealed record Entry(long Id, long GenreId, int Duration);

    private sealed record Promotion(long Id, long? SongId, long? ExternalSongId)
    {
        /// <summary>
        /// The switch is evaluated before the comparison. A null never equals an id, so a promotion
        /// without a song matches no song, and users' sounds match nothing.
        /// </summary>
        public bool IsOf(Recording recording) =>
            recording.Id == recording.Kind switch { "Song" => SongId, "ExternalTrack" => ExternalSongId, _ => null };
    }

    private sealed record Recording(string Kind, long Id, Func<float[]> Play);
}
