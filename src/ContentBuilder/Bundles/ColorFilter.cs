/*
 * Turns the lines of a filter into functions on colours and bakes them into a lookup picture. The
 * constructor reads all rows and keeps one step for each; DrawLookup then sends 4096 evenly spaced
 * colours through the steps in the order of the lines. Without steps the strip holds the colours
 * unchanged.
 */
using System.Numerics;
using ContentBuilder.Shapes;
using Engine;

namespace ContentBuilder.Bundles;

/// <summary>
/// A look for the whole picture, from lines such as "contrast 1.1", "saturation .8", "lift #200040 .1" for the shadows,
/// "gain #FFE0C0 .3" for the lights.
/// </summary>
public sealed class ColorFilter
{
    private const int SIZE = 16;

    private readonly List<Func<Vector3, Vector3>> _steps = [];

    public ColorFilter(Table table)
    {
        foreach (var row in table.Rows)
        {
            var word = row.Word();
            _steps.Add(word switch
            {
                "contrast" => Contrast(row.Number()),
                "saturation" => Saturation(row.Number()),
                "brightness" => Brightness(row.Number()),
                "lift" => Tint(row, light => 1 - light),
                "gain" => Tint(row, light => light),
                _ => throw row.Wrong($"a filter has no '{word}'")
            });
        }
    }

    /// <summary>A strip of squares: red to the right, green up, blue from square to square.</summary>
    public byte[] DrawLookup()
    {
        var strip = new Texture(SIZE * SIZE, SIZE);
        var pixels = new byte[SIZE * SIZE * SIZE * 4];
        for (var i = 0; i < SIZE * SIZE * SIZE; i++)
        {
            var (x, green) = (i % (SIZE * SIZE), i / (SIZE * SIZE));
            // Pixel 1000 has x 232 and green 3; 232 is square 14, column 8, so the colour is (8,
            // 3, 14) / 15.
            var color = new Vector3(x % SIZE, green, x / SIZE) / (SIZE - 1);
            // Clamped after each step, since steps can leave the range, and the root in Brightness
            // gives NaN below 0.
            foreach (var step in _steps) color = Vector3.Clamp(step(color), Vector3.Zero, Vector3.One);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (ToByte(color.X), ToByte(color.Y), ToByte(color.Z), 255);
        }

        strip.SetPixels(pixels);
        return strip.EncodePng();
    }

    /// <summary>
    /// The 16 levels lie 17 apart; rounding keeps 16.999 at 17, where a bare cast would give 16.
    /// </summary>
    private static byte ToByte(float channel) => (byte)MathF.Round(channel * 255);

    private static float LightOf(Vector3 color) => Vector3.Dot(color, new Vector3(0.3f, 0.59f, 0.11f));

    /// <summary>
    /// 1 changes nothing and 2 gives the full S-curve; below 1 the picture gets flatter. With 1.1,
    /// a channel of 0.25 falls to about 0.241, while 0, 0.5 and 1 stay.
    /// </summary>
    private static Func<Vector3, Vector3> Contrast(float amount) => color =>
        Vector3.Lerp(color, color * color * (new Vector3(3) - 2 * color), amount - 1);

    private static Func<Vector3, Vector3> Saturation(float amount) => color => Vector3.Lerp(new Vector3(LightOf(color)), color, amount);

    private static Func<Vector3, Vector3> Brightness(float amount) => color => Vector3.Lerp(color, Vector3.SquareRoot(color), amount);

    private static Func<Vector3, Vector3> Tint(Row row, Func<float, float> share)
    {
        // Read here and not inside the returned function, which runs for each pixel, while the row
        // can be read only once.
        var tint = Color.Parse(row.Word());
        var (wanted, strength) = (new Vector3(tint.R, tint.G, tint.B), row.Number());
        return color => Vector3.Lerp(color, color * 0.35f + wanted * (0.2f + 0.65f * LightOf(color)), share(LightOf(color)) * strength);
    }
}
