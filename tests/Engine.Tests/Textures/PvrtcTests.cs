/*
 * Tests texture compression to PVRTC by decoding the result again on the processor. Paint makes
 * the pixels, PVRTCComputeManager compresses them over several frames, and Decode, with ColorOf,
 * rebuilds each pixel from the blocks that ORDER locates. The average error must stay small; size
 * and block order have tests of their own.
 */
using System.Numerics;
using Engine.Compression;
using Engine.Windowing;

namespace Engine.Tests.Textures;

[Collection("Graphics")]
public sealed class PvrtcTests
{
    private const int SIDE = 32;
    private const int BLOCKS_IN_ROW = SIDE / 4;

    /// <summary>
    /// The share of colour B for each two-bit modulation value.
    /// </summary>
    private static readonly float[] WEIGHTS = [0, 3 / 8f, 5 / 8f, 1];
    private static readonly int[] ORDER = MortonTableGenerator.Generate(BLOCKS_IN_ROW);

    /// <summary>
    /// A block covers 4 by 4 pixels: 512 gives 16,384 blocks, then 4,096 and 1,024, together
    /// 21,504. From 8 pixels down each level counts 4.
    /// </summary>
    [Theory]
    [InlineData(512, 10, 21_856)]
    [InlineData(512, 3, 21_504)]
    [InlineData(8, 1, 4)]
    [InlineData(0, 5, 0)]
    public void No_level_has_fewer_than_four_blocks(int width, int levels, int blocks) =>
        Assert.Equal(blocks, PVRTCComputeInstance.CalculateBufferSize(width, levels));

    /// <summary>
    /// The second row of four: the row's bit is the lowest, the column's the next, so column 2 in
    /// row 1 is 8 + 1 = 9.
    /// </summary>
    [Fact]
    public void Blocks_lie_in_Morton_order() => Assert.Equal([1, 3, 9, 11], MortonTableGenerator.Generate(4)[4..8]);

    [Theory]
    [InlineData(255, 12)]
    [InlineData(136, 18)]
    public void A_decoded_texture_looks_like_the_one_that_was_compressed(byte alpha, float allowedError)
    {
        using var window = new GameWindow("test", 16, 16, offscreen: true);
        using var test = new TestWorld();
        var texture = new Texture(SIDE, SIDE, hasMipmaps: true);
        var pixels = Enumerable.Range(0, SIDE * SIDE).Select(i => Paint(i % SIDE, i / SIDE, alpha)).ToArray();
        texture.SetPixels([.. pixels.SelectMany(pixel => new[] { (byte)pixel.X, (byte)pixel.Y, (byte)pixel.Z, alpha })]);
        ulong[]? blocks = null;

        PVRTCComputeManager.Current.Initialise();
        // The result comes through the callback in a later frame, so the world must be stepped
        // until it is there.
        PVRTCComputeManager.Current.Compress<ulong>(texture, 6, result => blocks = result);
        while (blocks is null) World.Current.Step();

        // Six levels: 32 and 16 pixels give 64 and 16 blocks, and the four from 8 down to 1 give 4
        // each.
        Assert.Equal(64 + 16 + 4 * 4, blocks.Length);
        Assert.InRange(pixels.Select((pixel, i) => Vector4.Distance(pixel, Decode(blocks, i % SIDE, i / SIDE))).Average(), 0, allowedError);
        // The last block belongs to the level of a single pixel, which should be near the mean of
        // the whole picture.
        Assert.InRange(Vector4.Distance(ColorOf(blocks[^1], isB: true), pixels.Aggregate(Vector4.Add) / pixels.Length), 0, 24);
    }

    /// <summary>Slow waves that meet at the edges, under a fine pattern that only the modulation can carry.</summary>
    private static Vector4 Paint(int x, int y, byte alpha)
    {
        var grain = (x + 2 * y) % 3 == 0 ? 70 : 0;
        var (across, down) = (MathF.Sin(x * MathF.Tau / SIDE), MathF.Cos(y * MathF.Tau / SIDE));
        return new Vector4(MathF.Round(120 + 25 * across + grain), MathF.Round(60 + 25 * down + grain), 20 + grain, alpha);
    }

    private static Vector4 Decode(ulong[] blocks, int x, int y)
    {
        // Masking wraps around the edges, so column -1 is column 7.
        ulong BlockAt(int column, int row) => blocks[ORDER[(row & (BLOCKS_IN_ROW - 1)) * BLOCKS_IN_ROW + (column & (BLOCKS_IN_ROW - 1))]];

        // A block's colours apply at its pixel (2, 2), and others are blended from four blocks.
        // For x = 0 the shift gives block -1 and the rest is 2, so it lies halfway between blocks
        // -1 and 0.
        var (left, top, across, down) = ((x - 2) >> 2, (y - 2) >> 2, ((x - 2) & 3) / 4f, ((y - 2) & 3) / 4f);
        Vector4 InRow(int row, bool isB) => Vector4.Lerp(ColorOf(BlockAt(left, row), isB), ColorOf(BlockAt(left + 1, row), isB), across);
        Vector4 Between(bool isB) => Vector4.Lerp(InRow(top, isB), InRow(top + 1, isB), down);

        // Each pixel has two bits: pixel (1, 1) of a block is number 5, so its bits begin at 10.
        return Vector4.Lerp(Between(false), Between(true), WEIGHTS[BlockAt(x / 4, y / 4) >> (2 * (y % 4 * 4 + x % 4)) & 3]);
    }

    private static Vector4 ColorOf(ulong block, bool isB)
    {
        var word = (int)(block >> (isB ? 48 : 32)) & 0xFFFF;
        float Channel(int shift, int bits) => (word >> shift & ((1 << bits) - 1)) * 255f / ((1 << bits) - 1);

        // The lowest bit of colour A's word is no part of its blue, which therefore has one bit
        // less.
        var lost = isB ? 0 : 1;
        // A set top bit means an opaque colour. Otherwise three bits hold the alpha in steps of
        // 34, so the tested 136 is exactly 4.
        return word >= 0x8000
            ? new Vector4(Channel(10, 5), Channel(5, 5), Channel(lost, 5 - lost), 255)
            : new Vector4(Channel(8, 4), Channel(4, 4), Channel(lost, 4 - lost), (word >> 12) * 34);
    }
}
