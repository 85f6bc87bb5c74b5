using System.Runtime.InteropServices;
using Extensions;

namespace Kavomi.Walk;

/// <summary>A video file as another program decodes it: small frames and one channel of sound.</summary>
internal sealed class Movie(string path)
{
    public const int FRAME_RATE = 30;
    public const int WIDTH = 180;
    public const int HEIGHT = 320;

    private const int FREQUENCY = 48_000;

    private readonly float[] _sound = DecodeSound(path, FREQUENCY);

    public Color32[][] Frames { get; } =
        [.. MemoryMarshal.Cast<byte, Color32>(Decode(path, "-an", "-s", $"{WIDTH}x{HEIGHT}", "-pix_fmt", "rgba", "-f", "rawvideo"))
            .ToArray().Chunk(WIDTH * HEIGHT)];

    /// <summary>The frame, with its fraction, at which something is first heard from a given frame on.</summary>
    public double FindSound(int fromFrame) =>
        (double)Array.FindIndex(_sound, fromFrame * FREQUENCY / FRAME_RATE, sample => Math.Abs(sample) > 0.02f) * FRAME_RATE / FREQUENCY;

    /// <summary>By how much a frame differs from the one before: the mean of its colour values, from 0 to 255.</summary>
    public double ChangeAt(int frame) => Frames[frame].Zip(Frames[frame - 1])
        .Average(pair => (Math.Abs(pair.First.R - pair.Second.R) + Math.Abs(pair.First.G - pair.Second.G)) / 2.0);

    /// <summary>The second of a song at which it is most like the first second of a video.</summary>
    public static double FindSoundOf(string video, string song)
    {
        const int frequency = 2000;
        var (part, whole) = (DecodeSound(video, frequency)[..frequency], DecodeSound(song, frequency));
        return Enumerable.Range(0, whole.Length - part.Length).MaxBy(Likeness) / (double)frequency;

        double Likeness(int start)
        {
            var (product, power) = (0.0, 1e-9);
            for (var i = 0; i < part.Length; i++)
                (product, power) = (product + part[i] * whole[start + i], power + whole[start + i] * whole[start + i]);
            return product / Math.Sqrt(power);
        }
    }

    private static float[] DecodeSound(string path, int frequency) =>
        MemoryMarshal.Cast<byte, float>(Decode(path, "-vn", "-ac", "1", "-ar", $"{frequency}", "-f", "f32le")).ToArray();

    private static byte[] Decode(string path, params string[] format)
    {
        using var ffmpeg = FFmpegProcess.Start(["-v", "error", "-i", path, .. format, "-"]);
        ffmpeg.Input.Close();
        using var output = new MemoryStream();
        ffmpeg.Output.CopyTo(output);
        return output.ToArray();
    }
}
