/*
 * Owns one OpenGL texture and, made on first use, the Skia image, the Skia surface and the
 * framebuffer that refer to it. The constructor reserves storage, Upload fills it, and Free
 * deletes everything. Skia works in the same OpenGL context and remembers its state, so the
 * constructor and both uploads end with ResetContext, which makes it forget what it assumed.
 * Changes are made on texture unit 15, which stays active afterwards.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Windowing;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>The graphics device's copy of a texture. It belongs to one window and is gone with it.</summary>
internal sealed unsafe class GpuTexture : GraphicsObject
{
    private const uint TEXTURE_2D = 0x0DE1;

    private readonly bool _hasMipmaps;
    private readonly InternalFormat _format;
    private readonly SKAlphaType _alphaType;

    private SKImage? _image;
    private SKSurface? _surface;
    private uint _framebuffer;

    public GpuTexture(
        GameWindow window, int width, int height, bool hasMipmaps, InternalFormat format = InternalFormat.Rgba8,
        SKAlphaType alphaType = SKAlphaType.Unpremul) : base(window)
    {
        (Width, Height, _hasMipmaps, _format, _alphaType) = (width, height, hasMipmaps, format, alphaType);
        var gl = window.GL;
        Handle = gl.GenTexture();
        BindForChange(gl);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter,
            (int)(hasMipmaps ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Linear);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        if (!hasMipmaps) gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);

        // After the parameters: the device would else make room for smaller copies in any case.
        var isFloat = format is InternalFormat.Rgba16f or InternalFormat.Rgba32f;
        // Runs until both sides have shrunk to 1: 8 × 2 pixels give the levels 8 × 2, 4 × 1, 2 × 1
        // and 1 × 1. Without mipmaps only level 0 is made.
        for (var level = 0; level == 0 || hasMipmaps && Math.Max(width, height) >> level > 0; level++)
        {
            // Null only reserves the memory; its content is undefined until something is uploaded
            // or drawn.
            gl.TexImage2D(TextureTarget.Texture2D, level, format, (uint)Math.Max(width >> level, 1), (uint)Math.Max(height >> level, 1), 0,
                PixelFormat.Rgba, isFloat ? PixelType.Float : PixelType.UnsignedByte, null);
        }

        window.GRContext.ResetContext();
    }

    public int Width { get; }

    public int Height { get; }

    public uint Handle { get; }

    private SKColorType ColorType => _format == InternalFormat.Rgba16f ? SKColorType.RgbaF16 : SKColorType.Rgba8888;

    /// <summary>
    /// Wraps the texture instead of copying it, so the same image shows later uploads too.
    /// </summary>
    public SKImage Image => _image ??= WrapForSkia();

    /// <summary>Lets Skia draw into the texture.</summary>
    public SKSurface Surface => _surface ??= WrapForDrawing();

    /// <summary>What to bind in order to draw into the texture or read from it.</summary>
    public uint Framebuffer => _framebuffer == 0 ? _framebuffer = CreateFramebuffer() : _framebuffer;

    /// <summary>
    /// The span must hold Width * Height * 4 bytes, since OpenGL reads that many whatever its
    /// length.
    /// </summary>
    public void Upload(ReadOnlySpan<byte> pixels)
    {
        // Skia may have recorded drawings of the former picture that it has not carried out yet.
        if (_image is not null) Window.GRContext.Flush();

        var gl = Window.GL;
        BindForChange(gl);
        // With a buffer bound here, OpenGL would take the address of the pixels for an offset into
        // that buffer.
        gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
        // Earlier users of the context may have left other values. Rows of four-byte pixels need
        // no padding at alignment 4, and a row length of 0 means the width of the level.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        UploadLevel(0, pixels);
        if (_hasMipmaps && Window.HasSoftwareRenderer) UploadSmallerLevels(MemoryMarshal.Cast<byte, uint>(pixels));
        else if (_hasMipmaps) gl.GenerateMipmap(TextureTarget.Texture2D);
        Window.GRContext.ResetContext();
    }

    public void Upload(ReadOnlySpan<Vector4> values)
    {
        var gl = Window.GL;
        BindForChange(gl);
        gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
        gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.Float, values);
        Window.GRContext.ResetContext();
    }

    public override void Free(GL gl)
    {
        Window.FilmPictures.Save(this);
        // The Skia objects refer to the texture, so they go first. They only borrow it, which is
        // why it is deleted here explicitly.
        _surface?.Dispose();
        _image?.Dispose();
        if (_framebuffer != 0) gl.DeleteFramebuffer(_framebuffer);
        gl.DeleteTexture(Handle);
    }

    private void UploadLevel(int level, ReadOnlySpan<byte> pixels)
    {
        // Halves with rounding down but never below 1, as PixelMath.Halve does: 10 × 3 becomes 5 ×
        // 1, then 2 × 1.
        var (width, height) = ((uint)Math.Max(Width >> level, 1), (uint)Math.Max(Height >> level, 1));
        Window.GL.TexSubImage2D(TextureTarget.Texture2D, level, 0, 0, width, height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    /// <summary>Without a graphics card the device would draw each level with shaders that it has to compile first.</summary>
    private void UploadSmallerLevels(ReadOnlySpan<uint> pixels)
    {
        // A copy, because Halve overwrites its input, and that belongs to the caller.
        var level = pixels.ToArray();
        var (width, height) = (Width, Height);
        for (var number = 1; Math.Max(width, height) > 1; number++)
        {
            (width, height) = PixelMath.Halve(level, width, height);
            // Only the front of the array holds the new level: after halving 4 × 4 pixels, the
            // first 4 of 16 entries count.
            UploadLevel(number, MemoryMarshal.AsBytes(level.AsSpan(0, width * height)));
        }
    }

    /// <summary>Takes a unit that no shader reads: a texture may first be needed while others are bound already.</summary>
    private void BindForChange(GL gl)
    {
        gl.ActiveTexture(TextureUnit.Texture15);
        gl.BindTexture(TextureTarget.Texture2D, Handle);
    }

    private uint CreateFramebuffer()
    {
        var gl = Window.GL;
        var framebuffer = gl.GenFramebuffer();
        // Binds both the read and the draw target and leaves them so; callers must set their own
        // bindings afterwards.
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, Handle, 0);
        return framebuffer;
    }

    private SKImage WrapForSkia()
    {
        // Disposes only Skia's description, not the texture. The origin is at the bottom because
        // row 0 is the bottom row.
        using var texture = Describe();
        return SKImage.FromTexture(Window.GRContext, texture, GRSurfaceOrigin.BottomLeft, ColorType, _alphaType) ??
               throw new InvalidOperationException("Skia cannot use the texture.");
    }

    private SKSurface WrapForDrawing()
    {
        using var texture = Describe();
        return SKSurface.Create(Window.GRContext, texture, GRSurfaceOrigin.BottomLeft, 0, ColorType) ??
               throw new InvalidOperationException("Skia cannot draw into the texture.");
    }

    private GRBackendTexture Describe() => new(Width, Height, _hasMipmaps, new GRGlTextureInfo(TEXTURE_2D, Handle, (uint)_format));
}
