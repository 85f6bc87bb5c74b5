using K4os.Compression.LZ4;

namespace Engine;

/// <summary>
/// Writes an asset bundle: its mark, the number of parts, for each its name, start, stored and true length, then the parts.
/// Each is an LZ4 block of its own, or as it was where that is no longer.
/// </summary>
public static class AssetBundleWriter
{
    public static byte[] Write(IReadOnlyCollection<KeyValuePair<string, byte[]>> parts)
    {
        var stored = parts.Select(part => (Name: part.Key, part.Value.Length, Bytes: Compress(part.Value))).ToArray();
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write(AssetBundle.MARK);
        writer.Write(stored.Length);

        // The starts are known only when the index has its full length, so it is written twice.
        var indexStart = file.Position;
        WriteIndex(firstStart: 0);
        var firstStart = (int)file.Position;
        file.Position = indexStart;
        WriteIndex(firstStart);
        foreach (var part in stored) writer.Write(part.Bytes);
        return file.ToArray();

        void WriteIndex(int firstStart)
        {
            var start = firstStart;
            foreach (var part in stored)
            {
                writer.Write(part.Name);
                writer.Write(start);
                writer.Write(part.Bytes.Length);
                writer.Write(part.Length);
                start += part.Bytes.Length;
            }
        }
    }

    private static byte[] Compress(byte[] bytes)
    {
        var compressed = new byte[LZ4Codec.MaximumOutputSize(bytes.Length)];
        var length = LZ4Codec.Encode(bytes, compressed, LZ4Level.L09_HC);
        return length > 0 && length < bytes.Length ? compressed[..length] : bytes;
    }
}
