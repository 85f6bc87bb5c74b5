using System.Globalization;
using System.Text.RegularExpressions;

namespace Engine.Device;

[Flags]
public enum MediaKinds
{
    None = 0,
    Image = 1,
    Video = 2,
    Audio = 4,
}

/// <param name="Width">Of the stored picture, before it is turned.</param>
/// <param name="Duration">In milliseconds.</param>
/// <param name="Rotation">Clockwise degrees by which players turn the picture.</param>
public readonly record struct VideoProperties(int Width, int Height, long Duration, float Rotation);

/// <summary>Tells what a picture or film of the user is, and opens it.</summary>
public static partial class MediaFile
{
    private static readonly Dictionary<string, MediaKinds> KINDS = new(StringComparer.OrdinalIgnoreCase)
    {
        [".png"] = MediaKinds.Image, [".jpg"] = MediaKinds.Image, [".jpeg"] = MediaKinds.Image, [".webp"] = MediaKinds.Image,
        [".mp4"] = MediaKinds.Video, [".mov"] = MediaKinds.Video, [".webm"] = MediaKinds.Video, [".mkv"] = MediaKinds.Video,
        [".m4v"] = MediaKinds.Video,
        [".mp3"] = MediaKinds.Audio, [".ogg"] = MediaKinds.Audio, [".wav"] = MediaKinds.Audio, [".m4a"] = MediaKinds.Audio,
    };

    public static MediaKinds KindOf(string path) => KINDS.GetValueOrDefault(Path.GetExtension(path));

    /// <summary>The endings that files of these kinds have.</summary>
    public static string[] EndingsOf(MediaKinds kinds) => [.. KINDS.Where(pair => (pair.Value & kinds) != 0).Select(pair => pair.Key)];

    /// <summary>The whole picture, with readable pixels; null when it cannot be shown.</summary>
    public static async Task<Texture?> LoadImageAsync(string path)
    {
        try
        {
            var file = await File.ReadAllBytesAsync(path);
            return await Task.Run(() => Texture.Decode(file, hasMipmaps: false));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"'{path}' cannot be opened: {exception.Message}");
            return null;
        }
    }

    /// <summary>All zero when the file is no film.</summary>
    public static VideoProperties GetVideoProperties(string path)
    {
        var source = MediaSource.Check(path, MediaLocation.File, []);
        using var process = FFmpegProcess.Start(source.ToArguments());
        process.Input.Close();
        process.WaitForExit();
        return Read(process.Messages);
    }

    /// <summary>A small copy of a picture, or of a moment in a film; null when the file has none.</summary>
    public static async Task<Texture?> GetThumbnailAsync(string path, int maxSize = 512, double second = 0)
    {
        try
        {
            var file = await Task.Run(() => CutOut(path, maxSize, second));
            return file.Length > 0 ? await Task.Run(() => Texture.Decode(file)) : null;
        }
        catch (MediaException exception)
        {
            Log.Warning($"'{path}' has no picture: {exception.Message}");
            return null;
        }
    }

    internal static VideoProperties Read(string messages)
    {
        var size = Size().Match(messages);
        if (!size.Success) return default;

        TimeSpan.TryParse(Length().Match(messages).Groups[1].ValueSpan, CultureInfo.InvariantCulture, out var duration);
        float.TryParse(Turn().Match(messages).Groups[1].ValueSpan, CultureInfo.InvariantCulture, out var turn);
        return new VideoProperties(int.Parse(size.Groups[1].ValueSpan, CultureInfo.InvariantCulture),
            int.Parse(size.Groups[2].ValueSpan, CultureInfo.InvariantCulture),
            (long)Math.Round(duration.TotalMilliseconds), (360f - turn) % 360f);
    }

    private static byte[] CutOut(string path, int maxSize, double second)
    {
        var source = MediaSource.Check(path, MediaLocation.File, []);
        // Seeking in a photo finds nothing, not even at 0.
        string[] start = second > 0 ? ["-ss", second.ToString("0.###", CultureInfo.InvariantCulture)] : [];
        using var process = FFmpegProcess.Start(
        [
            .. start, .. source.ToArguments(), "-frames:v", "1",
            "-vf", $"scale='min(iw,{maxSize})':'min(ih,{maxSize})':force_original_aspect_ratio=decrease", "-f", "image2pipe", "-c:v", "png",
            "pipe:1",
        ]);
        process.Input.Close();
        using var picture = new MemoryStream();
        process.Output.CopyTo(picture);
        return picture.ToArray();
    }

    [GeneratedRegex(@"Stream #.*Video:.*?\b(\d{2,5})x(\d{2,5})\b")]
    private static partial Regex Size();

    [GeneratedRegex(@"Duration: ([\d:.]+)")]
    private static partial Regex Length();

    [GeneratedRegex(@"rotation of (-?[\d.]+) degrees")]
    private static partial Regex Turn();
}
