/*
 * Compresses indices with LZW into length-prefixed blocks on the shared writer. Write extends the
 * longest known sequence, emits its code when the next index breaks it, and lets Remember store
 * the longer one. Codes pass through a bit buffer into _block. Nothing is reset at the end, so
 * each frame needs a new instance.
 */
namespace Engine;

/// <summary>Packs the indices of one GIF frame.</summary>
internal sealed class LzwWriter(BinaryWriter writer)
{
    private const int INDEX_BITS = 8;
    private const int CLEAR = 1 << INDEX_BITS;
    private const int END = CLEAR + 1;
    private const int MAX_CODES = 4096;
    private const int BLOCK_BYTES = 255;

    private readonly Dictionary<int, int> _codes = [];
    private readonly byte[] _block = new byte[BLOCK_BYTES];
    private int _blockLength;
    private int _bits;
    private int _bitCount;
    private int _codeBits = INDEX_BITS + 1;

    public void Write(ReadOnlySpan<byte> indices)
    {
        writer.Write((byte)INDEX_BITS);
        WriteCode(CLEAR);
        int known = indices[0];
        foreach (var index in indices[1..])
        {
            // A code below 4096 and one byte make a unique key for the longer sequence.
            var longer = (known << INDEX_BITS) | index;
            if (_codes.TryGetValue(longer, out var code))
            {
                known = code;
                continue;
            }

            WriteCode(known);
            Remember(longer);
            known = index;
        }
        WriteCode(known);
        WriteCode(END);
        if (_bitCount > 0) WriteByte();
        FlushBlock();
        writer.Write((byte)0);
    }

    private void Remember(int sequence)
    {
        var next = END + 1 + _codes.Count;
        if (next == MAX_CODES)
        {
            // Goes out at the old width, which the reader still uses; only then does the width
            // fall back to 9.
            WriteCode(CLEAR);
            _codes.Clear();
            _codeBits = INDEX_BITS + 1;
            return;
        }

        // Code 512 is the first that needs 10 bits, and it may be written next.
        if (next == 1 << _codeBits) _codeBits++;
        _codes[sequence] = next;
    }

    private void WriteCode(int code)
    {
        // Low bits go first: 256 in 9 bits writes byte 0 and leaves a single 1.
        _bits |= code << _bitCount;
        for (_bitCount += _codeBits; _bitCount >= 8; _bitCount -= 8) WriteByte();
    }

    private void WriteByte()
    {
        _block[_blockLength++] = (byte)_bits;
        _bits >>= 8;
        if (_blockLength == BLOCK_BYTES) FlushBlock();
    }

    private void FlushBlock()
    {
        // A block of length 0 would end the data early.
        if (_blockLength == 0) return;

        writer.Write((byte)_blockLength);
        writer.Write(_block.AsSpan(0, _blockLength));
        _blockLength = 0;
    }
}
