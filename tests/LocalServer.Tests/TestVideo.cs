/*
 * Makes a one-second film of 180 by 320 pixels with ffmpeg, in a temporary file that is deleted
 * once read.
 */
using Engine;

namespace LocalServer.Tests;

/// <summary>A second of moving colours with a tone.</summary>
public static class TestVideo
{
    /// <summary>
    /// ffmpeg runs at the first use only. Later users get the same array, so they must not write to
    /// it.
    /// </summary>
    public static readonly Lazy<Task<byte[]>> BYTES = new(async () =>
    {
        var path = Path.Combine(Path.GetTempPath(), $"test-video-{Guid.NewGuid():N}.mp4");
        FFmpegProcess.Run(
        [
            "-f", "lavfi", "-i", "testsrc=size=180x320:rate=15:duration=1", "-f", "lavfi", "-i", "sine=duration=1",
            "-c:v", "libx264", "-preset", "ultrafast", "-pix_fmt", "yuv420p", "-c:a", "aac", path,
        ]);
        var bytes = await File.ReadAllBytesAsync(path);
        File.Delete(path);
        return bytes;
    });
}
