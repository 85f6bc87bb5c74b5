using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Memory for one picture of a camera, used again for the next. Pixels are R, G, B, A bytes, the top row first.</summary>
public sealed class CameraPicture
{
    public byte[] Pixels { get; private set; } = [];

    public int Width { get; private set; }

    public int Height { get; private set; }

    public void Resize(int width, int height)
    {
        if (Width == width && Height == height) return;

        (Width, Height) = (width, height);
        Pixels = new byte[width * height * 4];
    }

    /// <summary>
    /// From 0 to 1. Cameras adjust their exposure, so that a normally lit room reaches about a third of white; that counts as 0.58.
    /// </summary>
    internal float MeasureBrightness()
    {
        const int STEP = 61;
        var pixels = MemoryMarshal.Cast<byte, Color32>(Pixels);
        var (sum, count) = (0L, 0);
        for (var i = 0; i < pixels.Length; i += STEP, count++) sum += pixels[i].R * 3 + pixels[i].G * 6 + pixels[i].B;
        return count == 0 ? 0 : MathF.Sqrt(sum / (count * 10f * byte.MaxValue));
    }
}
