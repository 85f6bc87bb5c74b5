using System.Globalization;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Thumbnails;

/// <summary>
/// Takes the pictures in "world/pictures.txt" from the films of the sample videos, and the first of each film, and stores them by their
/// keys, or as the files of records.
/// </summary>
internal static class StoredPictures
{
    /// <summary>Leaves out the corner with the watermark.</summary>
    private const string CROP = "crop=iw*0.9:ih*0.9:iw*0.05:0,scale=540:960:flags=lanczos";

    /// <summary>The rings at the back of the stage: the emblem is round, and has a symbol in its middle.</summary>
    private const string EMBLEM = "crop=174:174:713:277,scale=220:220:flags=lanczos";

    /// <summary>Seen for a moment, until the film is there.</summary>
    private static readonly string[] STILL = ["-frames:v", "1", "-vf", "scale=270:480:flags=lanczos", "-c:v", "libwebp", "-quality", "20"];

    public static void Write(string content)
    {
        var stills = Directory.CreateDirectory(Path.Combine(content, "storage/video")).FullName;
        Parallel.ForEach(Directory.GetDirectories(Path.Combine(content, "files/Video")), film =>
            FFmpegProcess.Run(["-i", Path.Combine(film, "MainFile.mp4"), .. STILL, "-bitexact", Path.Combine(stills, Path.GetFileName(film) + ".webp")]));

        Parallel.ForEach(Table.Read(Path.Combine(content, "world/pictures.txt")).Rows, row =>
        {
            var (key, source, second) = (row.Word(), row.Word(), row.Number().ToString(CultureInfo.InvariantCulture));
            // In a picture there is nothing to seek.
            var isPicture = Path.HasExtension(source);
            string[] from = isPicture ? [] : ["-ss", second];
            var film = isPicture ? source : $"Video/{source}/MainFile.mp4";
            var target = Path.Combine(content, Path.HasExtension(key) ? $"files/{key}" : $"storage/{key}{StillPicture.EXTENSION}");
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            StillPicture.Write([.. from, "-i", Path.Combine(content, "files", film)], (FilterFor(key), target));
        });
    }

    private static string FilterFor(string key) => Path.GetFileName(key).Split('_', '.') switch
    {
        ["Thumbnail", var size, _] => $"crop=iw:iw:0:(ih-iw)*0.45,scale={size.Replace('x', ':')}:flags=lanczos",
        ["CrewBallBackground"] => EMBLEM,
        _ => CROP,
    };
}
