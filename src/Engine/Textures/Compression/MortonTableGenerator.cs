namespace Engine.Compression;

/// <summary>The order of compressed blocks: the bits of y and x in turn, y in the lowest.</summary>
public static class MortonTableGenerator
{
    /// <summary>The number of each position, row by row.</summary>
    public static int[] Generate(int size) => [.. Enumerable.Range(0, size * size).Select(i => Spread(i / size) | Spread(i % size) << 1)];

    private static int Spread(int value)
    {
        value = (value | value << 8) & 0x00FF00FF;
        value = (value | value << 4) & 0x0F0F0F0F;
        value = (value | value << 2) & 0x33333333;
        return (value | value << 1) & 0x55555555;
    }
}
