using System.Buffers;
using System.Runtime.InteropServices;
using Engine.Files;
using Engine.Windowing;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture that the UI and the 3D scene share. Pixels are R, G, B, A bytes, the bottom row first, alpha not multiplied in.
/// </summary>
public class Texture : EngineObject, IFileAsset<Texture>
{
    /// <summary>No picture that people mean to show is larger; a small file can claim to be.</summary>
    public const int MAX_SIDE = 8192;

    /// <summary>The largest photo of usual shape, as phones with 50 megapixels take it.</summary>
    private const int MAX_PIXELS = MAX_SIDE * MAX_SIDE / 4 * 3;

    private byte[]? _pixels;
    private GpuTexture? _gpu;
    private bool _isUploaded;
    private SKImage? _raster;

    public Texture(int width, int height, bool hasMipmaps = false)
    {
        (Width, Height) = (width, height);
        HasMipmaps = hasMipmaps;
        if (width <= 0 || height <= 0 || width > MAX_SIDE || height > MAX_SIDE)
            throw new ArgumentOutOfRangeException(nameof(width), $"A texture cannot measure {width} × {height} pixels.");
    }

    /// <summary>The texture looks different from now on, or is gone.</summary>
    public event Action? Changed;

    ~Texture() => _gpu?.Dispose();

    public static string[] Endings => [".png", ".jpg", ".webp"];

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Smaller copies for drawing at a fraction of the size without flicker.</summary>
    public bool HasMipmaps { get; }

    /// <summary>False when only the graphics device still holds the pixels.</summary>
    public bool IsReadable { get; private set; } = true;

    /// <summary>The picture for Skia, upright. Valid until the texture is resized or released.</summary>
    public SKImage Image => GameWindow.Current is { } window ? GetGpu(window).Image : _raster ??= CreateRaster();

    private int ByteCount => Width * Height * 4;

    public static Texture Read(string fullPath) =>
        Decode(File.ReadAllBytes(fullPath)) ?? throw new InvalidDataException($"'{fullPath}' is no picture that can be shown.");

    /// <summary>Reads a PNG, JPEG or WebP file; null when it is none or too large.</summary>
    public static Texture? Decode(ReadOnlySpan<byte> file, bool hasMipmaps = true)
    {
        var texture = new Texture(1, 1, hasMipmaps);
        return texture.TryLoad(file) ? texture : null;
    }

    /// <summary>Takes size and pixels from a PNG, JPEG or WebP file; on failure the texture stays as it was.</summary>
    public bool TryLoad(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) return false;

        var (width, height) = (codec.Info.Width, codec.Info.Height);
        if (width is <= 0 or > MAX_SIDE || height is <= 0 or > MAX_SIDE || (long)width * height > MAX_PIXELS) return false;

        var pixels = new byte[width * height * 4];
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        // Many phones and cameras name wider colours than a screen has, and unconverted these look pale.
        if (codec.EncodedFormat == SKEncodedImageFormat.Jpeg) info.ColorSpace = SKColorSpace.CreateSrgb();
        if (codec.GetPixels(info, pixels) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return false;

        if (codec.EncodedOrigin != SKEncodedOrigin.TopLeft)
            (pixels, width, height) = TurnUpright(pixels, width, height, codec.EncodedOrigin);
        FlipRows(pixels, width * 4);
        Resize(width, height);
        _pixels = pixels;
        return true;
    }

    /// <summary>Changes the size in place; the pixels are transparent afterwards.</summary>
    public void Resize(int width, int height)
    {
        (Width, Height) = (width, height);
        _pixels = null;
        IsReadable = true;
        ReleaseCopies();
    }

    /// <summary>All pixels, the bottom row first.</summary>
    public ReadOnlySpan<byte> GetPixels() => Readable();

    /// <summary>Fetches a copy of the pixels, bottom row first, without holding up the frame.</summary>
    /// <exception cref="OperationCanceledException">The window was closed before they arrived.</exception>
    public virtual Task<byte[]> ReadPixelsAsync() => Task.FromResult((byte[])Readable().Clone());

    /// <summary>
    /// Fetches the picture as it stands, in the form that <see cref="YuvConverter"/> gives it for films. The array may be longer, and
    /// belongs back into the shared pool.
    /// </summary>
    internal virtual Task<byte[]> RentFilmPictureAsync()
    {
        var film = ArrayPool<byte>.Shared.Rent(YuvConverter.GetByteCount(Width, Height));
        YuvConverter.FromRgba(Readable(), Width, Height, film);
        return Task.FromResult(film);
    }

    public Color32 GetPixel(int x, int y) => MemoryMarshal.Cast<byte, Color32>(Readable())[y * Width + x];

    /// <summary>Copies a block out, its bottom row first; x and y count from the lower left corner.</summary>
    public byte[] GetPixels(int x, int y, int width, int height)
    {
        CheckBlock(x, y, width, height);
        var block = new byte[width * height * 4];
        for (var row = 0; row < height; row++)
        {
            Readable().AsSpan(((y + row) * Width + x) * 4, width * 4).CopyTo(block.AsSpan(row * width * 4));
        }

        return block;
    }

    public void SetPixels(ReadOnlySpan<byte> pixels) => SetPixels(0, 0, Width, Height, pixels);

    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<byte> block)
    {
        CheckBlock(x, y, width, height);
        if (block.Length != width * height * 4) throw new ArgumentException("The block has another size.", nameof(block));

        var pixels = Readable();
        for (var row = 0; row < height; row++)
        {
            block.Slice(row * width * 4, width * 4).CopyTo(pixels.AsSpan(((y + row) * Width + x) * 4));
        }

        MarkChanged();
    }

    /// <summary>Shows other memory from now on and hands out the former, so that nothing is copied.</summary>
    internal byte[]? ExchangePixels(byte[] pixels)
    {
        if (pixels.Length != ByteCount) throw new ArgumentException("The pixels belong to another size.", nameof(pixels));

        (var former, _pixels) = (_pixels, pixels);
        MarkChanged();
        return former;
    }

    public void Fill(Color32 color)
    {
        MemoryMarshal.Cast<byte, Color32>(Readable().AsSpan()).Fill(color);
        MarkChanged();
    }

    /// <summary>Frees the copy in main memory once the graphics device has its own.</summary>
    public void MakeUnreadable()
    {
        if (GameWindow.Current is { } window) GetGpu(window);
        else _raster ??= CreateRaster();
        _pixels = null;
        IsReadable = false;
    }

    public byte[] EncodePng() => Encode(SKEncodedImageFormat.Png, 100);

    public byte[] EncodeJpeg(int quality = 75) => Encode(SKEncodedImageFormat.Jpeg, quality);

    /// <summary>The memory is also freed when nothing refers to the texture any more.</summary>
    protected override void Release()
    {
        _pixels = null;
        IsReadable = false;
        ReleaseCopies();
    }

    /// <summary>The OpenGL name, with the latest pixels uploaded.</summary>
    internal uint GetHandle(GameWindow window) => GetGpu(window).Handle;

    internal uint GetFramebuffer(GameWindow window) => GetGpu(window).Framebuffer;

    /// <summary>Not where the graphics device draws the picture itself, or is given other data than pixels.</summary>
    private protected virtual bool UploadsPixels => true;

    private protected virtual GpuTexture CreateGpu(GameWindow window) => new(window, Width, Height, HasMipmaps);

    private protected GpuTexture GetGpu(GameWindow window)
    {
        if (_gpu is null || _gpu.Window != window)
        {
            _gpu = CreateGpu(window);
            _isUploaded = false;
        }

        if (_isUploaded || !UploadsPixels) return _gpu;

        _gpu.Upload(_pixels ?? new byte[ByteCount]);
        _isUploaded = true;
        return _gpu;
    }

    /// <summary>For those who draw into the texture by other ways than its own methods.</summary>
    internal void RaiseChanged() => Changed?.Invoke();

    private protected virtual void ReleaseCopies()
    {
        _gpu?.Dispose();
        _gpu = null;
        _raster?.Dispose();
        _raster = null;
        RaiseChanged();
    }

    internal static void FlipRows(Span<byte> pixels, int rowLength)
    {
        Span<byte> kept = new byte[rowLength];
        for (int top = 0, bottom = pixels.Length - rowLength; top < bottom; top += rowLength, bottom -= rowLength)
        {
            var upper = pixels.Slice(top, rowLength);
            var lower = pixels.Slice(bottom, rowLength);
            upper.CopyTo(kept);
            lower.CopyTo(upper);
            kept.CopyTo(lower);
        }
    }

    /// <summary>Cameras store what their sensor sees, and note at which edges of the picture the first row and column belong.</summary>
    private static (byte[] Pixels, int Width, int Height) TurnUpright(byte[] pixels, int width, int height, SKEncodedOrigin origin)
    {
        var (isSideways, beginsRight, beginsBelow) = origin switch
        {
            SKEncodedOrigin.TopRight => (false, true, false),
            SKEncodedOrigin.BottomRight => (false, true, true),
            SKEncodedOrigin.BottomLeft => (false, false, true),
            SKEncodedOrigin.LeftTop => (true, false, false),
            SKEncodedOrigin.RightTop => (true, true, false),
            SKEncodedOrigin.RightBottom => (true, true, true),
            SKEncodedOrigin.LeftBottom => (true, false, true),
            _ => (false, false, false),
        };
        var (newWidth, newHeight) = isSideways ? (height, width) : (width, height);
        var turned = new byte[pixels.Length];
        var source = MemoryMarshal.Cast<byte, int>(pixels.AsSpan());
        var target = MemoryMarshal.Cast<byte, int>(turned.AsSpan());
        for (var i = 0; i < source.Length; i++)
        {
            var (row, column) = Math.DivRem(i, width);
            var (x, y) = isSideways ? (row, column) : (column, row);
            if (beginsRight) x = newWidth - 1 - x;
            if (beginsBelow) y = newHeight - 1 - y;
            target[y * newWidth + x] = source[i];
        }

        return (turned, newWidth, newHeight);
    }

    private protected virtual byte[] Readable()
    {
        if (!IsReadable) throw new InvalidOperationException($"The pixels of texture '{Name}' are no longer in memory.");
        return _pixels ??= new byte[ByteCount];
    }

    private void MarkChanged()
    {
        _isUploaded = false;
        _raster?.Dispose();
        _raster = null;
        RaiseChanged();
    }

    private void CheckBlock(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), "The block reaches beyond the texture.");
    }

    private SKImage CreateRaster()
    {
        var flipped = (byte[])Readable().Clone();
        FlipRows(flipped, Width * 4);
        return SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), flipped);
    }

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var image = CreateRaster();
        using var data = image.Encode(format, quality);
        return data.ToArray();
    }
}
