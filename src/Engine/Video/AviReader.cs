using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// Reads a running AVI stream. It carries plain pictures and plain sound side by side through one pipe,
/// together with their size and rate.
/// </summary>
internal sealed class AviReader(Stream stream)
{
    private const int MAX_HEADER_BYTES = 1 << 16;

    private readonly byte[] _chunk = new byte[8];
    private readonly byte[] _listType = new byte[4];
    private int _paddingBytes;
    private bool _isSoundDescribed;

    public int Width { get; private set; }
    public int Height { get; private set; }
    public double FrameRate { get; private set; }
    public bool HasSound { get; private set; }

    /// <summary>Reads up to the first picture; false when the stream ended before.</summary>
    public bool ReadHeader()
    {
        while (ReadChunk(out var name, out var size))
        {
            if (IsList(name))
            {
                if (!ReadData(_listType)) return false;
                if (_listType.AsSpan().SequenceEqual("movi"u8)) return true;
            }
            else if (size is < 0 or > MAX_HEADER_BYTES) return false;
            else ReadHeaderChunk(name, size);
        }
        return false;
    }

    /// <summary>Goes to the next picture or piece of sound; false at the end.</summary>
    public bool ReadNext(out bool isSound, out int bytes)
    {
        while (ReadChunk(out var name, out bytes))
        {
            isSound = name[2..].SequenceEqual("wb"u8);
            if (isSound || name[2..].SequenceEqual("dc"u8) || name[2..].SequenceEqual("db"u8)) return true;

            // Long films begin a new list now and then.
            if (IsList(name)) ReadData(_listType);
            else Skip(bytes);
        }
        isSound = false;
        return false;
    }

    public bool ReadData(Span<byte> data) => stream.ReadAtLeast(data, data.Length, throwOnEndOfStream: false) == data.Length;

    private static bool IsList(ReadOnlySpan<byte> name) => name.SequenceEqual("RIFF"u8) || name.SequenceEqual("LIST"u8);

    private bool ReadChunk(out ReadOnlySpan<byte> name, out int size)
    {
        Skip(_paddingBytes);
        var isWhole = ReadData(_chunk);
        name = _chunk.AsSpan(0, 4);
        size = BinaryPrimitives.ReadInt32LittleEndian(_chunk.AsSpan(4));
        _paddingBytes = IsList(name) ? 0 : size & 1;
        return isWhole;
    }

    private void ReadHeaderChunk(ReadOnlySpan<byte> name, int size)
    {
        var isStream = name.SequenceEqual("strh"u8);
        var isFormat = name.SequenceEqual("strf"u8);
        var data = new byte[size];
        if (!ReadData(data)) return;

        if (isStream)
        {
            _isSoundDescribed = data.AsSpan().StartsWith("auds"u8);
            HasSound |= _isSoundDescribed;
        }
        if (_isSoundDescribed) return;

        if (isStream) FrameRate = (double)NumberAt(24) / NumberAt(20);
        if (isFormat) (Width, Height) = (NumberAt(4), NumberAt(8));

        int NumberAt(int offset) => BinaryPrimitives.ReadInt32LittleEndian(data.AsSpan(offset));
    }

    private void Skip(int bytes)
    {
        Span<byte> unused = stackalloc byte[512];
        for (; bytes > 0; bytes -= unused.Length)
            if (!ReadData(unused[..Math.Min(bytes, unused.Length)])) return;
    }
}
