/*
 * Tests the colour conversions and the scaling, cropping and copying of textures. Pictures are
 * filled with plain red or blue, so that a single pixel tells whether an area was left empty or
 * turned upside down.
 */
using Extensions;

namespace Kavomi.Tests.Foundation;

public class GraphicsHelpersTests
{
    private static readonly Color32 RED = new(255, 0, 0);
    private static readonly Color32 BLUE = new(0, 0, 255);

    /// <summary>
    /// The leading # is optional, and so is the opacity, which is full when absent. Hexadecimal 80
    /// is 128.
    /// </summary>
    [Theory]
    [InlineData("#FF000080", 255, 0, 0, 128)]
    [InlineData("00FF00", 0, 255, 0, 255)]
    public void Colours_are_read_from_text(string text, byte r, byte g, byte b, byte a) =>
        Assert.Equal(new Color32(r, g, b, a), (Color32)text.HexToColor());

    [Fact]
    public void Colours_are_written_without_their_opacity()
    {
        Assert.Equal("#FF8000", new Color(1, 0.5f, 0, 0.3f).ToHexRgb());
        // Four digits are the wrong length, while "nothex" has the right length but no valid
        // digits; the two fail with different exceptions.
        Assert.Throws<ArgumentOutOfRangeException>(() => "#FF00".HexToColor());
        Assert.Throws<FormatException>(() => "#nothex".HexToColor());
    }

    [Fact]
    public void A_colour_is_packed_into_a_number_and_back()
    {
        // The value is above the largest int, hence the unchecked cast to a negative number.
        Assert.Equal(unchecked((int)0xFF0000FF), RED.ConvertToInt());
        // Four different parts show that none changes places on the way.
        Assert.Equal(new Color32(1, 2, 3, 4), default(Color32).ConvertFromIntColor(new Color32(1, 2, 3, 4).ConvertToInt()));
    }

    /// <summary>
    /// The picture must cover the whole thumbnail, with the excess cut away. For 1920 x 1080 into
    /// 512 x 512 the height decides: the width becomes about 910 and loses its sides. The last case
    /// has to be enlarged.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 512, 512)]
    [InlineData(1080, 1920, 512, 512)]
    [InlineData(1284, 1284, 512, 512)]
    [InlineData(3024, 3024, 128, 128)]
    [InlineData(1000, 1100, 337, 530)]
    [InlineData(16, 9, 128, 128)]
    public void A_picture_of_any_shape_fills_its_thumbnail(int width, int height, int thumbnailWidth, int thumbnailHeight)
    {
        var picture = new Texture(width, height);
        picture.Fill(RED);

        var thumbnail = picture.ScaleAndCrop(new Vector2Int(thumbnailWidth, thumbnailHeight));

        Assert.Equal((thumbnailWidth, thumbnailHeight), (thumbnail.Width, thumbnail.Height));
        Assert.Equal(RED, thumbnail.GetPixel(0, 0));
        Assert.Equal(RED, thumbnail.GetPixel(thumbnailWidth - 1, thumbnailHeight - 1));
        // The source keeps its size, unlike with Scale, which changes the picture itself.
        Assert.Equal(width, picture.Width);
    }

    [Fact]
    public void Scaling_keeps_what_is_above_above()
    {
        var picture = RedAboveBlue();

        picture.Scale(10, 20);

        Assert.Equal((10, 20), (picture.Width, picture.Height));
        Assert.Equal(BLUE, picture.GetPixel(5, 0));
        Assert.Equal(RED, picture.GetPixel(5, 19));
    }

    [Fact]
    public void A_texture_that_left_the_memory_can_be_copied_back()
    {
        var picture = RedAboveBlue();
        picture.MakeUnreadable();

        var copy = picture.GetReadableTexture();

        Assert.Equal(BLUE, copy.GetPixel(0, 0));
        Assert.Equal(RED, copy.GetPixel(0, copy.Height - 1));
    }

    /// <summary>
    /// Row 0 is the lowest, so the red half goes in from row 40 upwards.
    /// </summary>
    private static Texture RedAboveBlue()
    {
        var picture = new Texture(40, 80);
        picture.Fill(BLUE);
        var top = new Texture(40, 40);
        top.Fill(RED);
        picture.SetPixels(0, 40, 40, 40, top.GetPixels());
        return picture;
    }
}
