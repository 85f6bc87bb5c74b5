using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Writes an animated GIF frame by frame. Any one thread may use it.</summary>
public sealed class GifEncoder
{
    private const byte TRANSPARENT = 255;

    // The marks of the file format, in the order of a file.
    private const byte EXTENSION = 0x21;
    private const byte APPLICATION = 0xFF;
    private const byte FRAME_CONTROL = 0xF9;
    private const byte HAS_TRANSPARENCY = 1;
    private const byte KEEP_WHAT_IS_SHOWN = 1 << 2;
    private const byte IMAGE = 0x2C;
    private const byte OWN_PALETTE_OF_256 = 0x87;
    private const byte END = 0x3B;

    private const int HUNDREDTHS = 100;

    /// <summary>Differences up to this are not seen, and leaving them out makes the file small.</summary>
    private const int UNSEEN = 10;

    private readonly BinaryWriter _writer;
    private readonly int _width, _height;
    private readonly double _secondsPerFrame;
    private readonly Color32[] _shown;
    private readonly byte[] _indices;
    private int _frames;

    /// <param name="output">Stays open.</param>
    /// <param name="width">Width of every frame.</param>
    /// <param name="height">Height of every frame.</param>
    /// <param name="secondsPerFrame">Is kept on average; single frames last whole hundredths.</param>
    /// <param name="repetitions">0 repeats for ever.</param>
    public GifEncoder(Stream output, int width, int height, double secondsPerFrame, int repetitions = 0)
    {
        (_writer, _width, _height, _secondsPerFrame) = (new(output), width, height, secondsPerFrame);
        _shown = new Color32[width * height];
        _indices = new byte[width * height];

        _writer.Write("GIF89a"u8);
        _writer.Write((ushort)width);
        _writer.Write((ushort)height);
        _writer.Write([0, 0, 0]);
        _writer.Write([EXTENSION, APPLICATION, 11]);
        _writer.Write("NETSCAPE2.0"u8);
        _writer.Write([3, 1]);
        _writer.Write((ushort)repetitions);
        _writer.Write((byte)0);
    }

    /// <param name="pixels">R, G, B, A bytes, the bottom row first; transparency is not kept.</param>
    public void AddFrame(ReadOnlySpan<byte> pixels)
    {
        var colors = MemoryMarshal.Cast<byte, Color32>(pixels);
        var palette = GifPalette.Choose(colors, TRANSPARENT);
        for (var y = 0; y < _height; y++)
        {
            IndexRow(colors.Slice((_height - 1 - y) * _width, _width), y * _width, palette);
        }

        var delay = (int)Math.Round((_frames + 1) * _secondsPerFrame * HUNDREDTHS)
            - (int)Math.Round(_frames * _secondsPerFrame * HUNDREDTHS);
        _frames++;

        _writer.Write([EXTENSION, FRAME_CONTROL, 4, KEEP_WHAT_IS_SHOWN | HAS_TRANSPARENCY]);
        _writer.Write((ushort)delay);
        _writer.Write([TRANSPARENT, 0]);
        _writer.Write(IMAGE);
        _writer.Write(0);
        _writer.Write((ushort)_width);
        _writer.Write((ushort)_height);
        _writer.Write(OWN_PALETTE_OF_256);
        foreach (var color in palette.Colors) _writer.Write([color.R, color.G, color.B]);
        new LzwWriter(_writer).Write(_indices);
    }

    public void Finish()
    {
        _writer.Write(END);
        _writer.Flush();
    }

    private void IndexRow(ReadOnlySpan<Color32> row, int start, GifPalette palette)
    {
        for (var x = 0; x < row.Length; x++)
        {
            ref var shown = ref _shown[start + x];
            if (_frames > 0 && Differ(row[x], shown) <= UNSEEN)
            {
                _indices[start + x] = TRANSPARENT;
                continue;
            }

            var index = palette.Find(row[x]);
            _indices[start + x] = index;
            shown = palette.Colors[index];
        }
    }

    private static int Differ(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B);
}
