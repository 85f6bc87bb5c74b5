using SkiaSharp;

namespace Engine;

/// <summary>The frames of a GIF file, decoded one after the other.</summary>
internal sealed class AnimatedPicture : IDisposable
{
    /// <summary>What browsers make of frames that claim to last no time.</summary>
    private const int DEFAULT_MILLISECONDS = 100;
    private const int SHORTEST_MILLISECONDS = 20;

    private readonly SKCodec _codec;
    private readonly SKImageInfo _info;
    private readonly SKCodecFrameInfo[] _frames;
    private readonly byte[] _upright;

    private AnimatedPicture(SKCodec codec)
    {
        _codec = codec;
        _info = new(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        _frames = codec.FrameInfo;
        _upright = new byte[_info.BytesSize];
        Pixels = new byte[_info.BytesSize];
    }

    public int Width => _info.Width;
    public int Height => _info.Height;

    /// <summary>A still picture counts as one frame.</summary>
    public int FrameCount => Math.Max(1, _frames.Length);

    /// <summary>The frame decoded last, the bottom row first.</summary>
    public byte[] Pixels { get; }

    /// <summary>Null when the bytes are no picture or a huge one. Any thread may call it.</summary>
    public static AnimatedPicture? Open(byte[] file)
    {
        var codec = SKCodec.Create(new MemoryStream(file));
        if (codec is null) return null;

        if (codec.Info.Width <= Texture.MAX_SIDE && codec.Info.Height <= Texture.MAX_SIDE) return new(codec);

        codec.Dispose();
        return null;
    }

    public double GetSeconds(int frame)
    {
        var milliseconds = frame < _frames.Length ? _frames[frame].Duration : 0;
        return (milliseconds < SHORTEST_MILLISECONDS ? DEFAULT_MILLISECONDS : milliseconds) / 1000.0;
    }

    /// <summary>Frames build on the one before; others than the next and the first take longer. A damaged one changes nothing.</summary>
    public void Decode(int frame)
    {
        var buildsOnShown = frame > 0 && _frames[frame - 1].DisposalMethod != SKCodecAnimationDisposalMethod.RestorePrevious;
        var options = _frames.Length == 0 ? SKCodecOptions.Default : new SKCodecOptions(frame, buildsOnShown ? frame - 1 : -1);
        unsafe
        {
            fixed (byte* target = _upright) _codec.GetPixels(_info, (nint)target, _info.RowBytes, options);
        }

        _upright.CopyTo(Pixels, 0);
        Texture.FlipRows(Pixels, _info.RowBytes);
    }

    public void Dispose() => _codec.Dispose();
}
