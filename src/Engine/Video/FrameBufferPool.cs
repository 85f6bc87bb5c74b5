namespace Engine;

/// <summary>Hands the memory of pictures from film to film. Made anew for each, it would pile up faster than it is collected.</summary>
internal static class FrameBufferPool
{
    private const long MOST_KEPT_BYTES = 64_000_000;

    private static readonly Lock LOCK = new();
    private static readonly List<byte[]> FREE = [];
    private static long _keptBytes;

    public static byte[] Take(int size)
    {
        lock (LOCK)
        {
            var index = FREE.FindLastIndex(memory => memory.Length == size);
            if (index >= 0) return RemoveAt(index);
        }

        return new byte[size];
    }

    /// <summary>What has waited longest makes room; films of its size are no longer watched.</summary>
    public static void GiveBack(byte[] memory)
    {
        lock (LOCK)
        {
            FREE.Add(memory);
            _keptBytes += memory.Length;
            while (_keptBytes > MOST_KEPT_BYTES) RemoveAt(0);
        }
    }

    private static byte[] RemoveAt(int index)
    {
        var memory = FREE[index];
        FREE.RemoveAt(index);
        _keptBytes -= memory.Length;
        return memory;
    }
}
