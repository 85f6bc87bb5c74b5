using Engine;

namespace ContentBuilder.Thumbnails;

/// <summary>How still pictures are kept: in full colour, as JPEG, since skies, skin and walls would stand in steps with fewer colours.</summary>
internal static class StillPicture
{
    public const string EXTENSION = ".jpg";

    /// <summary>Small pictures of saturated things would lose their edges with colours at half the size.</summary>
    private static readonly string[] SMALL = ["-q:v", "3", "-pix_fmt", "yuvj444p"], LARGE = ["-q:v", "5", "-pix_fmt", "yuvj420p"];

    private static readonly string[] SMALL_SIZES = ["_64x64", "_128x128", "_256x256"];

    /// <summary>Writes one picture for each path with its filter, in place of those that lay there in another format.</summary>
    public static void Write(string[] input, params (string Filter, string Path)[] pictures)
    {
        var filters = pictures.Select((picture, i) => $"[0:v]{picture.Filter}[out{i}]");
        var outputs = pictures.SelectMany((picture, i) => (string[])
        [
            "-map", $"[out{i}]", "-frames:v", "1", .. SMALL_SIZES.Any(picture.Path.Contains) ? SMALL : LARGE, "-bitexact", picture.Path,
        ]);
        FFmpegProcess.Run([.. input, "-filter_complex", string.Join(';', filters), .. outputs]);
        foreach (var (_, path) in pictures)
        {
            var folder = Path.GetDirectoryName(path)!;
            foreach (var other in Directory.EnumerateFiles(folder, Path.GetFileNameWithoutExtension(path) + ".*").Where(file => file != path))
                File.Delete(other);
        }
    }
}
