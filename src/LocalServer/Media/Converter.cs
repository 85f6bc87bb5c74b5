using System.Globalization;
using System.Text.RegularExpressions;
using Engine;
using LocalServer.Storage;
using LocalServer.Work;

namespace LocalServer.Media;

/// <summary>
/// Runs the "ffmpeg" program on plain files, never for long. Where it isn't installed, files stay as they came.
/// </summary>
public partial class Converter(ServerSettings settings, ILogger<Converter> log)
{
    private const int WIDTH_OF_VIDEOS = 1080;
    private const string WIDTH_OF_CLIPS = "360";

    /// <summary>Phones film brighter whites and more colours than H.264 players show; without this, such films come out pale.</summary>
    private const string TONE_MAPPING = "zscale=t=linear:npl=203,format=gbrpf32le,zscale=p=bt709," +
        "tonemap=mobius:param=0.7:peak=5:desat=0,zscale=t=bt709:m=bt709:r=tv,format=yuv420p";

    /// <summary>More than videos need that are encoded here.</summary>
    private const int MOST_KILOBITS = 8000;

    /// <summary>Of a processor, for a first frame. By the clock, a busy machine would refuse good files.</summary>
    private const string MOST_SECONDS_OF_WORK = "30";

    private const string DISK_FULL = "No space left on device";

    /// <summary>A phone writes down where a film was taken, some cameras in a track of its own.</summary>
    private static readonly string[] ONLY_PICTURE_AND_SOUND =
        ["-map_metadata", "-1", "-map_metadata:s:v", "-1", "-map_metadata:s:a", "-1", "-map_chapters", "-1", "-sn", "-dn"];

    /// <summary>The two curves of brightness that such films use, as the program names them.</summary>
    private static readonly string[] HIGH_DYNAMIC_RANGES = ["smpte2084", "arib-std-b67"];

    private static readonly TimeSpan LONGEST = TimeSpan.FromMinutes(5);
    private static readonly TimeSpan LONGEST_LOOK = TimeSpan.FromSeconds(30);

    private readonly string _folder = MakeFolder(Path.Combine(settings.DataFolder, "converting"));

    /// <summary>Whether a first frame can be read; without the program, whether there is anything at all.</summary>
    public Task<bool> HasPictureAsync(string source) => OwnThread.RunAsync(() => CanRead(source, "v"));

    public Task<bool> HasSoundAsync(string source) => OwnThread.RunAsync(() => CanRead(source, "a"));

    /// <summary>H.264 and AAC, with the index in front, so that it plays while it is loading.</summary>
    public async Task<string?> MakeVideoAsync(string source, CancellationToken token)
    {
        // The app's own films come as they should be. Another encoding would take as long as the first, and blur them.
        var description = await DescribeAsync(source, token);
        if (IsVideo(description) && await RunAsync(source, "mp4", ["-c", "copy", "-movflags", "+faststart"], token) is { } film) return film;

        return await MakeFilmAsync(source, description, $"'min({WIDTH_OF_VIDEOS},iw)':-2", ["-c:a", "aac", "-b:a", "128k"], token);
    }

    /// <summary>The first seconds, small and silent: what lists show of a video.</summary>
    public async Task<string?> MakeClipAsync(string source, CancellationToken token) =>
        await MakeFilmAsync(source, await DescribeAsync(source, token), $"{WIDTH_OF_CLIPS}:-2", ["-t", "3", "-an"], token);

    /// <summary>The same video through one of the program's picture filters.</summary>
    public Task<string?> RestyleAsync(string source, string filter, CancellationToken token) =>
        RunAsync(source, "mp4", ["-vf", filter, .. H264, "-c:a", "copy", "-movflags", "+faststart"], token);

    public Task<string?> MakeSoundAsync(string source, CancellationToken token) =>
        RunAsync(source, "mp3", ["-vn", "-c:a", "libmp3lame", "-q:a", "3"], token);

    public Task<string?> MakePictureAsync(string source, string extension, CancellationToken token) =>
        RunAsync(source, extension, ["-frames:v", "1"], token);

    private static string[] H264 => ["-c:v", "libx264", "-preset", "veryfast", "-crf", "23", "-pix_fmt", "yuv420p"];

    /// <summary>What an interrupted conversion left behind is of no use; a younger file may belong to another server.</summary>
    private static string MakeFolder(string path)
    {
        var folder = Directory.CreateDirectory(path);
        foreach (var file in folder.GetFiles().Where(file => file.LastWriteTimeUtc < DateTime.UtcNow - LONGEST)) file.Delete();
        return folder.FullName;
    }

    private bool CanRead(string source, string stream)
    {
        using var limit = new CancellationTokenSource(LONGEST);
        string[] options =
        [
            "-timelimit", MOST_SECONDS_OF_WORK, "-map", $"0:{stream}:0", $"-frames:{stream}", "1", "-abort_on", "empty_output", "-f", "null", "-",
        ];
        return new System.IO.FileInfo(source).Length > 0 && Run(source, options, limit.Token) != false;
    }

    private static bool IsVideo(string description) =>
        PictureOfVideo().Match(description) is { Success: true } picture && Parse(picture) <= WIDTH_OF_VIDEOS
        && BitRate().Match(description) is { Success: true } rate && Parse(rate) <= MOST_KILOBITS
        && !description.Contains("rotation of") && (!description.Contains("Audio: ") || description.Contains("Audio: aac"));

    private static int Parse(Match match) => int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture);

    [GeneratedRegex(@"Video: h264 .*\byuv420p\(tv, bt709, progressive\), (\d{1,5})x")]
    private static partial Regex PictureOfVideo();

    [GeneratedRegex(@"^Duration: .*\bbitrate: (\d{1,8}) kb/s", RegexOptions.Multiline)]
    private static partial Regex BitRate();

    private async Task<string?> MakeFilmAsync(
        string source, string description, string size, string[] options, CancellationToken token)
    {
        // Phones film in the full range, which newer versions of the program would keep.
        var filter = $"scale={size}:out_range=tv";
        // Not every ffmpeg has the filters for this.
        if (HIGH_DYNAMIC_RANGES.Any(description.Contains) && await RunAsync($"{filter},{TONE_MAPPING}") is { } film) return film;

        return await RunAsync(filter);

        Task<string?> RunAsync(string picture) =>
            this.RunAsync(source, "mp4", ["-vf", picture, .. H264, .. options, "-movflags", "+faststart"], token);
    }

    /// <summary>Without a target, the program only tells what the film is like.</summary>
    private Task<string> DescribeAsync(string source, CancellationToken token) => OwnThread.RunAsync(() => Describe(source, token));

    private string Describe(string source, CancellationToken token)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        limit.CancelAfter(LONGEST_LOOK);
        try
        {
            using var process = FFmpegProcess.Start(["-nostdin", .. InputOf(source)], settings.Ffmpeg);
            using var stop = limit.Token.Register(process.Kill);
            process.WaitForExit();
            return process.Messages;
        }
        catch (MediaException)
        {
            return "";
        }
    }

    /// <summary>An upload must not make the program open addresses, devices or other files.</summary>
    private static string[] InputOf(string source) => [.. FFmpegProcess.ONLY_MEDIA, "-protocol_whitelist", "file", "-i", source];

    /// <summary>Answers the path of the new file, which the caller takes away; null when nothing came of it.</summary>
    private async Task<string?> RunAsync(string source, string extension, string[] options, CancellationToken token)
    {
        var target = Path.Combine(_folder, $"{Guid.NewGuid():N}.{extension}");
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        limit.CancelAfter(LONGEST);
        try
        {
            string[] call = [.. options, .. ONLY_PICTURE_AND_SOUND, target];
            if (await OwnThread.RunAsync(() => Run(source, call, limit.Token)) == true) return target;

            File.Delete(target);
            token.ThrowIfCancellationRequested();
            return null;
        }
        catch (IOException)
        {
            File.Delete(target);
            throw;
        }
    }

    /// <summary>Null where the program isn't installed.</summary>
    private bool? Run(string source, string[] options, CancellationToken token)
    {
        try
        {
            using var process = FFmpegProcess.Start(
                ["-nostdin", "-v", "error", .. InputOf(source), .. options], settings.Ffmpeg, endsWithThread: true);
            using var stop = token.Register(process.Kill);
            if (process.WaitForExit()) return true;

            // That says nothing of the file: it is tried again when there is room.
            if (process.Messages.Contains(DISK_FULL, StringComparison.Ordinal)) throw DiskFull.Failure();

            log.LogInformation("A file can't be converted: {Complaint}", process.Messages);
            return false;
        }
        catch (MediaException)
        {
            return null;
        }
    }
}
