/*
 * Runs a small thumbnail creator on plain and two-coloured pictures and checks the written file
 * and the part that was cut out. TileCreator supplies the folder and the region, and the base
 * class does the cutting and saving. The folder is read through World.Current, so a test world is
 * held from before each test until Dispose.
 */
using System.Numerics;
using Common;
using Engine.Tests;
using Ravura.Models.Common;

namespace Kavomi.Tests.Foundation;

public sealed class ThumbnailTests : IDisposable
{
    private static readonly Color32 RED = new(255, 0, 0);
    private static readonly Color32 BLUE = new(0, 0, 255);

    private readonly TestWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_picture_is_saved_under_its_name_and_resolution()
    {
        var creator = new TileCreator(new Vector2Int(16, 16), region: default);
        creator.CreateThumbnail("clip", Filled(200, 100, RED));

        // Name and resolution are those of the call before, so this picture replaces the red one.
        // It already has the creator's 16x16 size, so its bytes can be compared with a plain
        // encoding.
        var file = creator.CreateThumbnail("clip", Filled(16, 16, BLUE));

        Assert.Equal("clip__128x128.png", Path.GetFileName(file.FilePath));
        Assert.Equal((FileType.Thumbnail, Resolution._128x128), (file.FileType, file.Resolution));
        Assert.Equal(Filled(16, 16, BLUE).EncodePng(), File.ReadAllBytes(file.FilePath));
    }

    [Theory]
    [InlineData(0.75f, 8, 8)]
    [InlineData(1f, 8, 8)]
    [InlineData(0.75f, 60, 400)]
    public void The_part_around_a_point_is_cut_out_of_the_screen(float x, int regionWidth, int regionHeight)
    {
        // Blue on the left, red on the right.
        const int WIDTH = 80, HEIGHT = 40;
        var screen = new Color32[WIDTH * HEIGHT];
        for (var i = 0; i < screen.Length; i++) screen[i] = i % WIDTH < WIDTH / 2 ? BLUE : RED;
        // An 8 wide region around x = 0.75 lies near column 60, well inside the red; around x = 1
        // it would hang over the edge. For 60x400, cutting just the height to 40 would leave 60
        // columns, more than the 40 red ones, so the width has to shrink too.
        var creator = new TileCreator(new Vector2Int(4, 4), new Vector2Int(regionWidth, regionHeight));

        foreach (var y in new[] { 0f, 0.5f, 1f })
        {
            creator.CreateThumbnail("event", new Vector2(x, y), screen, new Vector2Int(WIDTH, HEIGHT));

            Assert.Equal(RED, creator.CapturedThumbnail!.GetPixel(0, 0));
            Assert.Equal(RED, creator.CapturedThumbnail.GetPixel(3, 3));
        }
    }

    private static Texture Filled(int width, int height, Color32 color)
    {
        var texture = new Texture(width, height);
        texture.Fill(color);
        return texture;
    }

    private sealed class TileCreator(Vector2Int size, Vector2Int region) : BaseThumbnailCreator(size, Resolution._128x128)
    {
        protected override string SaveDirectoryPath => Path.Combine(World.Current.Settings.DataFolder, "Tiles");

        protected override Vector2Int GetTextureSize(Vector2Int screenshotResolution) => region;
    }
}
