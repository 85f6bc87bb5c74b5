/*
 * Changes a graphic's opacity and keeps its red, green and blue; null throws.
 */
namespace Extensions;

public static class ImageExtensions
{
    public static void SetAlpha(this Graphic image, float value)
    {
        if (image == null) throw new ArgumentNullException(nameof(image));
        image.Color = image.Color with { A = value };
    }
}
