namespace Engine.Tests.Video;

/// <summary>A folder of small films and sounds, made when a test needs them.</summary>
public sealed class MediaFiles : IDisposable
{
    public string Folder { get; } = Directory.CreateTempSubdirectory("media-test-").FullName;

    /// <summary>Makes a file with ffmpeg; the last arguments say what is in it.</summary>
    public string Make(string name, string arguments)
    {
        var path = Path.Combine(Folder, name);
        FFmpegProcess.Run([.. arguments.Split(' '), path]);
        return path;
    }

    /// <summary>A film whose picture grows brighter by a step of 16 every half second, with a tone.</summary>
    public string MakeFilm(
        string name = "film.mp4", double seconds = 2, string size = "64x96", string more = "", double? soundSeconds = null) => Make(name,
        $"-f lavfi -i color=black:s={size}:r=30:d={seconds},geq=lum='32+16*floor(T*2)':cb=128:cr=128 " +
        $"-f lavfi -i sine=f=880:r=48000:d={soundSeconds ?? seconds} " +
        $"-pix_fmt yuv420p -c:v libx264 -preset ultrafast -c:a aac {more}-movflags +faststart");

    public string Cut(string path, double share)
    {
        var cut = Path.Combine(Folder, "cut-" + Path.GetFileName(path));
        File.WriteAllBytes(cut, File.ReadAllBytes(path)[..(int)(new FileInfo(path).Length * share)]);
        return cut;
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
