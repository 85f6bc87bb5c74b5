/*
 * Sends a picture from RGBA to YUV and back and allows each byte to differ by at most 5.
 */
namespace Engine.Tests.Video;

public class YuvConverterTests
{
    [Theory]
    [InlineData(64)]
    [InlineData(22)]
    public void A_filmed_picture_comes_back_with_its_colours_in_their_places(int width)
    {
        const int HEIGHT = 4;
        Color32[] colors = [new(230, 30, 40), new(20, 200, 60), new(10, 30, 240), new(255, 255, 255), new(0, 0, 0), new(250, 200, 40)];
        var pixels = new byte[width * HEIGHT * 4];
        for (var i = 0; i < width * HEIGHT; i++)
        {
            // Colours fill blocks of 2 x 2 pixels, so colour values shared by a block lose
            // nothing. With width 22, i = 49 is x 5, y 2, hence (2 + 1) % 6 = 3, which is white.
            var color = colors[(i % width / 2 + i / width / 2) % colors.Length];
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (color.R, color.G, color.B, 255);
        }

        var yuv = new byte[YuvConverter.GetByteCount(width, HEIGHT)];
        var back = new byte[pixels.Length];
        YuvConverter.FromRgba(pixels, width, HEIGHT, yuv);
        var colorValues = yuv[(width * HEIGHT)..];
        // FromRgba leaves the two kinds of colour values alternating, while ToRgba is given them
        // as two planes, first the even ones, then the odd ones.
        byte[] played =
        [
            .. yuv[..(width * HEIGHT)],
            .. colorValues.Where((_, i) => i % 2 == 0),
            .. colorValues.Where((_, i) => i % 2 == 1),
        ];
        YuvConverter.ToRgba(played, width, HEIGHT, ColorMatrix.BT709, back);

        for (var i = 0; i < pixels.Length; i++) Assert.InRange(back[i] - pixels[i], -5, 5);
    }
}
