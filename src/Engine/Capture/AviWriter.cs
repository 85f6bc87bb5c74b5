/*
 * Builds an AVI header in memory and sends it on, then wraps each picture or block of sound in a
 * chunk of its own. WriteHeader has to run first, since it declares the two streams that the later
 * chunks refer to by number. The output is only ever written forwards; seeking back to fill in
 * lengths happens in the memory buffer. All data chunks share one small buffer for their name and
 * length, so calls must not overlap.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Writes plain pictures and plain sound side by side into one endless AVI stream, as the encoder reads them.</summary>
internal sealed class AviWriter(Stream stream)
{
    private const int SAMPLE_BYTES = AudioEngine.CHANNELS * sizeof(float);
    private const int FLOAT_SAMPLES = 3;

    private readonly byte[] _chunk = new byte[8];

    public void WriteHeader(int width, int height, int frameRate)
    {
        using var memory = new MemoryStream();
        using var writer = new BinaryWriter(memory);
        var pictureBytes = YuvConverter.GetByteCount(width, height);

        // Lengths of 0 stand for a stream whose end nobody knows yet.
        writer.Write("RIFF"u8);
        writer.Write(0);
        writer.Write("AVI "u8);
        WriteList(writer, "hdrl"u8, () =>
        {
            // Whole microseconds per picture, so 30 a second gives 33333; the exact rate is the
            // frameRate over 1 in the stream header below. A frameRate of 0 throws here.
            WriteChunk(writer, "avih"u8, [1_000_000 / frameRate, 0, 0, 0, 0, 0, 2, pictureBytes, width, height, 0, 0, 0, 0]);
            WriteList(writer, "strl"u8, () =>
            {
                WriteChunk(writer, "strh"u8, [Name("vids"u8), Name("NV12"u8), 0, 0, 0, 1, frameRate, 0, 0, pictureBytes, -1, 0, 0, 0]);
                WriteChunk(writer, "strf"u8, [40, width, height, 1 | (12 << 16), Name("NV12"u8), pictureBytes, 0, 0, 0, 0]);
            });
            WriteList(writer, "strl"u8, () =>
            {
                var bytesPerSecond = AudioEngine.FREQUENCY * SAMPLE_BYTES;
                // Rate divided by scale gives samples a second: bytesPerSecond / SAMPLE_BYTES is
                // AudioEngine.FREQUENCY.
                WriteChunk(writer, "strh"u8, [Name("auds"u8), 0, 0, 0, 0, SAMPLE_BYTES, bytesPerSecond, 0, 0, 0, -1, SAMPLE_BYTES, 0, 0]);
                WriteChunk(writer, "strf"u8, [FLOAT_SAMPLES | (AudioEngine.CHANNELS << 16), AudioEngine.FREQUENCY, bytesPerSecond,
                    SAMPLE_BYTES | (8 * sizeof(float) << 16)]);
            });
        });
        writer.Write("LIST"u8);
        writer.Write(0);
        writer.Write("movi"u8);
        stream.Write(memory.GetBuffer(), 0, (int)memory.Length);
    }

    /// <summary>
    /// The digits are the stream's place among the "strl" lists: pictures 00, sound 01. Swapping
    /// those lists means swapping these names.
    /// </summary>
    public void WritePicture(ReadOnlySpan<byte> yuv) => WriteData("00dc"u8, yuv);

    public void WriteSound(ReadOnlySpan<float> stereo) => WriteData("01wb"u8, MemoryMarshal.AsBytes(stereo));

    private static int Name(ReadOnlySpan<byte> name) => BinaryPrimitives.ReadInt32LittleEndian(name);

    private static void WriteChunk(BinaryWriter writer, ReadOnlySpan<byte> name, ReadOnlySpan<int> values)
    {
        writer.Write(name);
        writer.Write(values.Length * sizeof(int));
        writer.Write(MemoryMarshal.AsBytes(values));
    }

    private static void WriteList(BinaryWriter writer, ReadOnlySpan<byte> name, Action writeContent)
    {
        writer.Write("LIST"u8);
        writer.Write(0);
        // The length counts from here, name included: a list holding one chunk of four numbers
        // gets 4 + 8 + 16 = 28.
        var start = writer.BaseStream.Position;
        writer.Write(name);
        writeContent();
        var end = writer.BaseStream.Position;
        writer.BaseStream.Position = start - sizeof(int);
        writer.Write((int)(end - start));
        writer.BaseStream.Position = end;
    }

    private void WriteData(ReadOnlySpan<byte> name, ReadOnlySpan<byte> data)
    {
        name.CopyTo(_chunk);
        BinaryPrimitives.WriteInt32LittleEndian(_chunk.AsSpan(4), data.Length);
        stream.Write(_chunk);
        stream.Write(data);
    }
}
