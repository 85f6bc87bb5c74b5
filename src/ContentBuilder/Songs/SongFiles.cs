using System.Diagnostics;
using System.Runtime.InteropServices;
using Newtonsoft.Json;

namespace ContentBuilder.Songs;

/// <summary>Makes the sample world's songs and keeps them beside the other files of the world.</summary>
internal static class SongFiles
{
    /// <summary>Small enough to be kept in the repository, good enough for a telephone.</summary>
    private const string QUALITY = "1.5";

    /// <param name="content">The content folder.</param>
    /// <param name="id">Only this song; 0 makes all.</param>
    public static void Build(string content, long id = 0)
    {
        var styles = Read<SongStyle[]>(content, "styles.json").ToDictionary(style => style.GenreId);
        Parallel.ForEach(Read<SongEntry[]>(content, "songs.json").Where(song => id == 0 || song.Id == id), new ParallelOptions { MaxDegreeOfParallelism = 3 }, song =>
        {
            var style = styles[song.GenreId];
            var samples = SongMixer.Render(SongComposer.Compose(style, (int)song.Id, song.Duration / 1000.0), style);
            var folder = Directory.CreateDirectory(Path.Combine(content, "files", "Song", $"{song.Id}"));
            Encode(samples, Path.Combine(folder.FullName, "MainFile.ogg"));
            Console.WriteLine($"song {song.Id}: {song.Name}");
        });
    }

    private static T Read<T>(string content, string name) =>
        JsonConvert.DeserializeObject<T>(File.ReadAllText(Path.Combine(content, "world", "sound", name)))!;

    private static void Encode(float[] samples, string path)
    {
        var start = new ProcessStartInfo("ffmpeg",
            ["-v", "error", "-y", "-f", "f32le", "-ar", $"{SongMixer.FREQUENCY}", "-ac", "2", "-i", "pipe:0", "-bitexact", "-c:a", "libvorbis", "-q:a", QUALITY, path])
        {
            RedirectStandardInput = true,
        };
        using var encoder = Process.Start(start)!;
        using (var input = encoder.StandardInput.BaseStream) input.Write(MemoryMarshal.AsBytes<float>(samples));
        encoder.WaitForExit();
        if (encoder.ExitCode != 0) throw new InvalidOperationException($"{path} could not be encoded.");
    }

    private sealed record SongEntry(long Id, string Name, long GenreId, int Duration);
}
