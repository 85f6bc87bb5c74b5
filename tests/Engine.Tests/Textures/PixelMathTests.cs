/*
 * Checks that halving averages each colour byte by itself and writes the smaller picture over the
 * front of the same array.
 */
namespace Engine.Tests.Textures;

public sealed class PixelMathTests
{
    [Theory]
    [InlineData(4, 2, 2, 1, new uint[] { 0x01010101, 0xFF000302 })]
    [InlineData(2, 1, 1, 1, new uint[] { 0x01010102 })]
    [InlineData(3, 3, 1, 1, new uint[] { 0x40010301 })]
    public void Each_pixel_of_the_smaller_picture_is_the_mean_of_four(int width, int height, int halfWidth, int halfHeight, uint[] expected)
    {
        // Halves round up: 0 and 3 give 2. An odd last row or column is dropped, a single row
        // counts twice.
        uint[] pixels =
        [
            0x00000000, 0x02020203, 0xFF000004, 0xFF000800,
            0x00000000, 0x02020201, 0xFF000002, 0xFF000402, 0,
        ];

        Assert.Equal((halfWidth, halfHeight), PixelMath.Halve(pixels, width, height));
        Assert.Equal(expected, pixels[..expected.Length]);
    }
}
