using System.Buffers;

namespace Engine;

/// <summary>One decoded picture: RGBA, the bottom row first.</summary>
internal sealed class VideoFrame(int width, int height) : IDisposable
{
    private byte[]? _pixels = ArrayPool<byte>.Shared.Rent(width * height * 4);

    public int Width => width;
    public int Height => height;
    public Span<byte> Pixels => _pixels.AsSpan(0, width * height * 4);

    /// <summary>When the picture is due; goes on counting when the film begins anew.</summary>
    public double Clock { get; init; }

    /// <summary>Where in the film the picture stands.</summary>
    public double Position { get; init; }

    /// <summary>How often the film had run through before.</summary>
    public int Run { get; init; }

    public void Dispose()
    {
        if (_pixels is not null) ArrayPool<byte>.Shared.Return(_pixels);
        _pixels = null;
    }
}
