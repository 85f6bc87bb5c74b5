using System.Diagnostics;

namespace LocalServer.Media;

/// <summary>
/// Runs the "ffmpeg" program on plain files, one at a time and never for long. Where it isn't installed, files stay as they came.
/// </summary>
public class Converter(ServerSettings settings, ILogger<Converter> log)
{
    private const string WIDTH_OF_VIDEOS = "1080";
    private const string WIDTH_OF_CLIPS = "360";
    private static readonly TimeSpan LONGEST = TimeSpan.FromMinutes(5);

    private readonly SemaphoreSlim _turn = new(1);
    private readonly string _folder = Directory.CreateDirectory(Path.Combine(settings.DataFolder, "converting")).FullName;

    /// <summary>H.264 and AAC, with the index in front, so that it plays while it is loading.</summary>
    public Task<string?> MakeVideoAsync(string source, CancellationToken token) => RunAsync(source, "mp4",
        ["-vf", $"scale='min({WIDTH_OF_VIDEOS},iw)':-2", .. H264, "-c:a", "aac", "-b:a", "128k", "-movflags", "+faststart"], token);

    /// <summary>The first seconds, small and silent: what lists show of a video.</summary>
    public Task<string?> MakeClipAsync(string source, CancellationToken token) => RunAsync(source, "mp4",
        ["-t", "3", "-an", "-vf", $"scale={WIDTH_OF_CLIPS}:-2", .. H264, "-movflags", "+faststart"], token);

    /// <summary>The same video through one of the program's picture filters.</summary>
    public Task<string?> RestyleAsync(string source, string filter, CancellationToken token) =>
        RunAsync(source, "mp4", ["-vf", filter, .. H264, "-c:a", "copy", "-movflags", "+faststart"], token);

    public Task<string?> MakeSoundAsync(string source, CancellationToken token) =>
        RunAsync(source, "mp3", ["-vn", "-c:a", "libmp3lame", "-q:a", "3"], token);

    public Task<string?> MakePictureAsync(string source, string extension, CancellationToken token) =>
        RunAsync(source, extension, ["-frames:v", "1"], token);

    private static string[] H264 => ["-c:v", "libx264", "-preset", "veryfast", "-crf", "23", "-pix_fmt", "yuv420p"];

    /// <summary>Answers the path of the new file, which the caller takes away; null when nothing came of it.</summary>
    private async Task<string?> RunAsync(string source, string extension, string[] options, CancellationToken token)
    {
        var target = Path.Combine(_folder, $"{Guid.NewGuid():N}.{extension}");
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        await _turn.WaitAsync(token);
        try
        {
            limit.CancelAfter(LONGEST);
            // Only files: a video must not make the program open addresses or devices.
            string[] arguments = ["-nostdin", "-v", "error", "-protocol_whitelist", "file", "-i", source, .. options, "-y", target];
            using var process = Process.Start(new ProcessStartInfo(settings.Ffmpeg, arguments) { RedirectStandardError = true })!;
            using var stop = limit.Token.Register(process.Kill);
            var complaint = await process.StandardError.ReadToEndAsync(CancellationToken.None);
            await process.WaitForExitAsync(CancellationToken.None);
            if (process.ExitCode == 0) return target;

            log.LogWarning("A file can't be converted to {Extension}: {Complaint}", extension, complaint);
            File.Delete(target);
            return null;
        }
        catch (System.ComponentModel.Win32Exception)
        {
            // The program isn't installed.
            return null;
        }
        finally
        {
            _turn.Release();
        }
    }
}
