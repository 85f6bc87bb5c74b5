/*
 * Turns the rows of takes.txt into numbered folders below the content's "files" folder, with a
 * MainFile in each, and then lets VideoLevels write its own cameras and faces through WriteText
 * and Faces. PathOf decides where a file lies and makes its folder on the way. A voice is recorded
 * first and then read back, because the mouth of its face follows the loudness of the finished
 * file. WriteThumbnails is a separate step that starts from pictures.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using ContentBuilder.Shapes;
using ContentBuilder.Thumbnails;
using Engine;

namespace ContentBuilder.Levels;

/// <summary>Writes the camera moves, faces and voices that the sample levels name, and their thumbnails.</summary>
internal sealed class LevelFiles(string content)
{
    private const int VOICE_RATE = 22_050;
    private const float WIDEST_MOUTH = 60;

    public FaceTake Faces { get; } = new(content);

    public void WriteAll()
    {
        // Ids in takes.txt must stay below 20,000: VideoLevels runs afterwards and deletes the
        // camera and face folders from that id up.
        foreach (var row in Table.Read(Path.Combine(content, "world/levels/takes.txt")).Rows) Write(row);
        new VideoLevels(content, this).Write();
    }

    /// <summary>Takes them from pictures named by the events' ids.</summary>
    public void WriteThumbnails(string pictures)
    {
        Parallel.ForEach(Directory.EnumerateFiles(pictures, "event-*.png"), picture =>
        {
            var id = long.Parse(Path.GetFileNameWithoutExtension(picture)["event-".Length..]);
            StillPicture.Write(["-i", picture],
                ("crop=iw:iw*530/337,scale=337:530:flags=lanczos", PathOf("Event", id, "Thumbnail_512x512" + StillPicture.EXTENSION)),
                ("crop=iw:iw:0:ih/8,scale=128:128:flags=lanczos", PathOf("Event", id, "Thumbnail_128x128" + StillPicture.EXTENSION)));
        });
    }

    /// <summary>Clears away what levels had before they are made anew.</summary>
    public void DeleteFrom(long firstId)
    {
        // A folder here whose name is not a number stops the run with a FormatException.
        foreach (var folder in new[] { "CameraAnimation", "FaceAnimation" }
            .SelectMany(kind => Directory.EnumerateDirectories(Path.Combine(content, "files", kind)))
            .Where(folder => long.Parse(Path.GetFileName(folder), CultureInfo.InvariantCulture) >= firstId))
            Directory.Delete(folder, recursive: true);
    }

    public void WriteText(string kind, long id, string text) => File.WriteAllText(PathOf(kind, id, "MainFile.txt"), text);

    /// <summary>
    /// Without -bitexact, ffmpeg adds an encoder tag to a WAV file, and its samples no longer begin
    /// at byte 44, where MouthOf reads.
    /// </summary>
    private static void RunFFmpeg(string[] arguments, string target) => FFmpegProcess.Run([.. arguments, "-bitexact", target]);

    /// <summary>How far a mouth is open that makes a sound, at each second of it.</summary>
    private static Func<float, float> MouthOf(string wav)
    {
        const int HEADER = 44, WINDOW = VOICE_RATE / 20;
        // Samples are widened to int because Math.Abs throws on the lowest short.
        var loudness = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(wav).AsSpan(HEADER)).ToArray()
            .Chunk(WINDOW)
            .Select(samples => (float)samples.Average(sample => Math.Abs((int)sample)))
            .ToArray();
        var loudest = loudness.Max();
        // The root lifts quiet sounds: a window a quarter as loud as the loudest opens the mouth
        // by 30 of 60. Past the last window the loudness is 0 and the mouth shuts.
        return seconds => WIDEST_MOUTH * MathF.Sqrt(loudness.ElementAtOrDefault((int)(seconds * VOICE_RATE / WINDOW)) / loudest);
    }

    private void Write(Row row)
    {
        var (kind, id, length) = (row.Word(), (long)row.Number(), (int)row.Number());
        switch (kind)
        {
            case "camera":
                var take = new CameraTake(row.Vector(), row.Vector()) { Lens = row.Option("lens", 40) };
                WriteText("CameraAnimation", id, take.Write(length));
                break;
            case "face":
                WriteText("FaceAnimation", id, Faces.Write(length, [row.Rest()], _ => 0, id));
                break;
            case "voice":
                var wav = PathOf("VoiceTrack", id, "MainFile.wav");
                // Speech waits 400 ms; apad then adds silence without end, which -t cuts at the
                // take's length.
                var speech = $"flite=voice={row.Word()}:text='{row.Rest()}',adelay=400,apad";
                RunFFmpeg(["-f", "lavfi", "-i", speech, "-t", $"{length}ms", "-ar", $"{VOICE_RATE}", "-ac", "1"], wav);
                WriteText("FaceAnimation", id, Faces.Write(length, [FaceTake.SMILE], MouthOf(wav), id));
                break;
            default:
                throw row.Wrong($"'{kind}' is neither camera, face nor voice");
        }
    }

    private string PathOf(string kind, long id, string name) =>
        Path.Combine(Directory.CreateDirectory(Path.Combine(content, "files", kind, $"{id}")).FullName, name);
}
