using SkiaSharp;

namespace Extensions;

/// <summary>Scales, crops and copies textures.</summary>
public static class Texture2DExtensions
{
    private static readonly SKSamplingOptions SMOOTH = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    public static Sprite ToSprite(this Texture texture2D) => new(texture2D);

    /// <summary>Scales the texture in place.</summary>
    public static void Scale(this Texture inputTexture, int width, int height)
    {
        var pixels = GetScaledPixels(inputTexture, width, height);
        inputTexture.Resize(width, height);
        inputTexture.SetPixels(pixels);
    }

    /// <summary>A new texture of exactly this size, cut from the middle of the source after scaling it to cover the size.</summary>
    public static Texture ScaleAndCrop(this Texture src, Vector2Int resolution)
    {
        var factor = Math.Max((double)resolution.X / src.Width, (double)resolution.Y / src.Height);
        var scaled = new Texture(Math.Max(resolution.X, (int)(src.Width * factor)), Math.Max(resolution.Y, (int)(src.Height * factor)));
        scaled.SetPixels(GetScaledPixels(src, scaled.Width, scaled.Height));

        var (x, y) = ((scaled.Width - resolution.X) / 2, (scaled.Height - resolution.Y) / 2);
        var cropped = new Texture(resolution.X, resolution.Y);
        cropped.SetPixels(scaled.GetPixels(x, y, resolution.X, resolution.Y));
        return cropped;
    }

    /// <summary>Copies a texture whose pixels only the graphics device still holds into one that can be read.</summary>
    /// <param name="inputTexture">The texture to copy.</param>
    /// <param name="targetTexture">Takes the copy; without it a new texture is made.</param>
    public static unsafe Texture GetReadableTexture(this Texture inputTexture, Texture? targetTexture = null)
    {
        var (width, height) = (inputTexture.Width, inputTexture.Height);
        var pixels = new byte[width * height * 4];
        fixed (byte* first = pixels) inputTexture.Image.ReadPixels(GetInfo(width, height), (nint)first, width * 4, 0, 0);

        targetTexture ??= new Texture(width, height);
        for (var row = 0; row < height; row++)
        {
            // Skia hands out the top row first, a texture begins with the bottom one.
            targetTexture.SetPixels(0, height - 1 - row, width, 1, pixels.AsSpan(row * width * 4, width * 4));
        }

        return targetTexture;
    }

    private static unsafe byte[] GetScaledPixels(Texture source, int width, int height)
    {
        var pixels = new byte[width * height * 4];
        fixed (byte* from = source.GetPixels(), to = pixels)
        {
            using var original = new SKPixmap(GetInfo(source.Width, source.Height), (nint)from);
            using var scaled = new SKPixmap(GetInfo(width, height), (nint)to);
            original.ScalePixels(scaled, SMOOTH);
        }

        return pixels;
    }

    private static SKImageInfo GetInfo(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
}
