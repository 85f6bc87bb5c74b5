/*
 * Supplies names, hobby lines and drawn portraits for made-up people, chosen by number alone, so
 * the same number gives the same person each time. Each list is read with the remainder of the
 * number by its length, so numbers may run past the end, but a negative one would fall outside the
 * array. DrawPortrait paints on a bitmap in memory and hands it on as a texture by way of PNG
 * bytes.
 */
using SkiaSharp;

namespace Kavomi.Gallery;

/// <summary>Names and portraits by number, the awkward ones included.</summary>
internal static class GalleryPeople
{
    private const int PORTRAIT_SIZE = 144;

    /// <summary>
    /// Between them these try right-to-left scripts, joined emoji, accents, markup, and very short
    /// and very long text. There are 16, so number 16 is the first name again.
    /// </summary>
    private static readonly string[] NAMES =
    [
        "Maya Lindqvist", "José Álvarez", "נועה לוי", "Li Wei 李伟", "Bo", "عمر الفاروق",
        "Ximena-Guadalupe de la Santísima Trinidad Fernández",
        "Zoë ✨", "Tariq Aziz", "👩🏽‍🚀 Captain Ada", "Søren Kjær", "<b>Bold</b> Bob", "Ngọc Ánh", "Priya Raman", "Ole Andersen 🎸🎸",
        "Мария Иванова",
    ];

    private static readonly string[] HOBBIES =
    [
        "Dances in the kitchen", "Films only cats", "3 friends follow", "Makes tiny horror films 🎃", "New here",
        "Won the weekly challenge twice",
    ];

    private static readonly string[] GROUNDS = ["#622ACD", "#F95CAC", "#FFC94A", "#3ED6B5", "#5AB8FF", "#3A2E59", "#FF8A5C", "#A98BFF"];
    private static readonly string[] SKINS = ["#FBE0CC", "#F3C9A5", "#DFA67B", "#BE8257", "#96603C", "#6E4429", "#4A2A1D"];
    private static readonly string[] HAIRS = ["#2A1B16", "#6B3F22", "#D9A441", "#B5472F", "#1E1533", "#F2EDE6"];

    public static string NameOf(int number) => NAMES[number % NAMES.Length];

    public static string HobbyOf(int number) => HOBBIES[number % HOBBIES.Length];

    /// <summary>Draws a friendly face; each number has its own.</summary>
    public static Texture DrawPortrait(int number)
    {
        using var bitmap = new SKBitmap(PORTRAIT_SIZE, PORTRAIT_SIZE);
        using var canvas = new SKCanvas(bitmap);
        // From here on the face is laid out on a field of 100 by 100 units, whatever PORTRAIT_SIZE
        // is; at 144 pixels a unit is 1.44 pixels.
        canvas.Scale(PORTRAIT_SIZE / 100f);
        canvas.Clear(Of(GROUNDS, number));

        // The different steps keep the colours from moving in line: number 0 takes skin 1 and hair
        // 2, number 1 takes skin 4 and hair 1. The shirt is three grounds further on in a list of
        // eight, so it differs from the background.
        using var skin = PaintOf(Of(SKINS, number * 3 + 1));
        using var hair = PaintOf(Of(HAIRS, number * 5 + 2));
        using var shirt = PaintOf(Of(GROUNDS, number + 3));
        using var dark = PaintOf(SKColor.Parse("#1E1533"));
        // Later shapes cover earlier ones. Long hair has to come first to hang behind shirt, neck
        // and head.
        if (number % 3 == 0) canvas.DrawRoundRect(24, 26, 52, 56, 26, 26, hair);
        canvas.DrawRoundRect(18, 78, 64, 40, 26, 26, shirt);
        canvas.DrawRoundRect(42, 64, 16, 20, 8, 8, skin);
        canvas.DrawOval(50, 50, 23, 25, skin);
        // The upper half of an oval, filled down to y = 43, lies over the forehead and ends above
        // the eyes.
        canvas.DrawArc(new SKRect(25, 20, 75, 66), 180, 180, true, hair);
        // The remainder is taken before the multiplication, so the bun sits between x = 34 and 66:
        // number 2 puts it at 50, number 4 at 66.
        if (number % 2 == 0) canvas.DrawCircle(34 + number % 5 * 8, 25, 11, hair);
        foreach (var x in new[] { 41, 59 })
        {
            canvas.DrawOval(x, 52, 3.2f, 4f, dark);
            canvas.DrawCircle(x + 1.2f, 50.4f, 1.1f, PaintOf(SKColors.White));
        }

        using var smile = new SKPaint
        {
            IsAntialias = true, Color = dark.Color, Style = SKPaintStyle.Stroke, StrokeWidth = 2.4f, StrokeCap = SKStrokeCap.Round,
        };
        // Skia measures angles clockwise from the right, so 25 to 155 degrees is the lower side of
        // the oval: a smile.
        canvas.DrawArc(new SKRect(42, 52, 58, 66), 25, 130, false, smile);

        using var file = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return Texture.Decode(file.AsSpan())!;
    }

    private static SKColor Of(string[] colors, int number) => SKColor.Parse(colors[number % colors.Length]);

    private static SKPaint PaintOf(SKColor color) => new() { IsAntialias = true, Color = color };
}
