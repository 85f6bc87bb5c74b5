/*
 * Paints emoji onto square bitmaps and writes them as picture files below the content folder.
 * Write goes through the emotions, the background recipes and two fixed pictures; for each it has
 * Draw make a bitmap, which Save encodes, stores and disposes of.
 */
using Engine.Files;
using Newtonsoft.Json.Linq;
using SkiaSharp;

namespace ContentBuilder.Places;

/// <summary>Pictures that are nothing but an emoji: those of emotions, and of what a background can be painted from.</summary>
internal static class EmojiPictures
{
    /// <summary>
    /// Matters for the JPEG files; PNG loses nothing at any quality.
    /// </summary>
    private const int QUALITY = 88;

    public static void Write(string content)
    {
        using var font = SKTypeface.FromFile(Path.Combine(content, "look/fonts/NotoColorEmoji.ttf"));
        foreach (var emotion in WorldRecords.Read<JToken>(content, "sound/emotions"))
        {
            // Without a ground the surroundings stay transparent, which is why these are saved as
            // PNG.
            var picture = Draw(font, (string)emotion["EmojiCode"]!, 128, isOnGround: false);
            Save(picture, content, $"files/Emotion/{emotion["Id"]}/Thumbnail_128x128.png");
        }

        foreach (var recipe in WorldRecords.Read<JToken>(content, "places/background-recipes"))
        {
            // Takes the first option of the second set, so the order inside the recipe's settings
            // matters.
            var symbol = (string)recipe.SelectToken("Settings.Sets[1].Options[0].DisplayValue")!;
            var folder = $"files/SetLocationBackgroundSettings/{recipe["Id"]}";
            Save(Draw(font, symbol, 512, isOnGround: true), content, $"{folder}/MainFile.jpg");
            Save(Draw(font, symbol, 128, isOnGround: true), content, $"{folder}/Thumbnail_128x128.jpg");
        }

        Save(Draw(font, "🐇", 512, isOnGround: true), content, "look/pictures/fluffy-animal.png");
        Save(Draw(font, "♌", 512, isOnGround: true), content, "look/pictures/zodiac-sign.png");
    }

    /// <summary>
    /// The bitmap is handed over undisposed; Save, which receives it, ends its life.
    /// </summary>
    private static SKBitmap Draw(SKTypeface typeface, string emoji, int size, bool isOnGround)
    {
        var bitmap = new SKBitmap(size, size);
        using var canvas = new SKCanvas(bitmap);
        using var paint = new SKPaint { IsAntialias = true };
        if (isOnGround)
        {
            using var ground = SKShader.CreateLinearGradient(
                new SKPoint(0, 0), new SKPoint(size, size), [new SKColor(0xFFF95CAC), new SKColor(0xFF622ACD)], SKShaderTileMode.Clamp);
            paint.Shader = ground;
            canvas.DrawPaint(paint);
            // The shader is disposed of at the end of this block, and the emoji must not be drawn
            // with the gradient.
            paint.Shader = null;
        }

        using var font = new SKFont(typeface, size * (isOnGround ? 0.56f : 0.78f));
        var width = font.MeasureText(emoji, out var bounds, paint);
        // Text is placed by its baseline, so the middle of the measured bounds is subtracted. At
        // size 512, bounds from -200 to 40 have their middle at -80, which puts the baseline at
        // 336.
        canvas.DrawText(emoji, (size - width) / 2, size / 2f - bounds.MidY, SKTextAlign.Left, font, paint);
        return bitmap;
    }

    private static void Save(SKBitmap bitmap, string content, string path)
    {
        using (bitmap)
        {
            var file = Path.Combine(content, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            // The ending alone picks the format, and its case counts: all but ".png" becomes JPEG.
            var format = path.EndsWith(".png", StringComparison.Ordinal) ? SKEncodedImageFormat.Png : SKEncodedImageFormat.Jpeg;
            SafeFile.WriteAllBytes(file, bitmap.Encode(format, QUALITY).ToArray());
        }
    }
}
