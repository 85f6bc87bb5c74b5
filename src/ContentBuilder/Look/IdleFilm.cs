using ContentBuilder.Bundles;
using Engine;

namespace ContentBuilder.Look;

/// <summary>What a video wall shows until somebody has chosen something: an evening over hills, with clouds that pass for ever.</summary>
internal static class IdleFilm
{
    private const int WIDTH = 480, HEIGHT = 270, FRAME_RATE = 15, SECONDS = 16;

    /// <param name="content">The content folder.</param>
    public static void Write(string content)
    {
        var folder = Directory.CreateTempSubdirectory("kavomi-idle").FullName;
        foreach (var layer in (string[])["screen", "screen-clouds"])
        {
            File.WriteAllBytes(Path.Combine(folder, layer + ".png"),
                DrawnPicture.Draw(Path.Combine(content, "world/places/pictures", layer + ".svg"), WIDTH));
        }

        var size = $"scale={WIDTH}:{HEIGHT}";
        // The clouds go once round in the film, so that its end meets its start.
        FFmpegProcess.Run([
            "-loop", "1", "-r", $"{FRAME_RATE}", "-i", Path.Combine(folder, "screen.png"),
            "-loop", "1", "-r", $"{FRAME_RATE}", "-i", Path.Combine(folder, "screen-clouds.png"),
            "-filter_complex",
            $"[1]{size},format=gbrap,scroll=h=1/{FRAME_RATE * SECONDS}[clouds];[0]{size}[sky];[sky][clouds]overlay=format=gbrp",
            "-t", $"{SECONDS}", "-c:v", "libx264", "-crf", "27", "-pix_fmt", "yuv420p", "-bitexact", "-movflags", "+faststart",
            Path.Combine(content, "app/streaming/Video/white_noise.mp4")]);
        Directory.Delete(folder, recursive: true);
    }
}
