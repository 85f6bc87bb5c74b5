using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>A place in the graphics device's memory where one pass leaves its picture for the next.</summary>
internal sealed unsafe class RenderTarget : GraphicsObject
{
    private readonly uint _colorBuffer, _depthBuffer;

    public RenderTarget(GameWindow window, int width, int height, int samples, bool hasDepth) : base(window)
    {
        (Width, Height, Samples, HasDepth) = (width, height, samples, hasDepth);
        var gl = window.GL;
        Framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Framebuffer);
        if (samples > 1)
        {
            _colorBuffer = AddStorage(gl, FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8);
            _depthBuffer = AddStorage(gl, FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent32f);
            return;
        }

        Color = AddTexture(gl, FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte);
        if (hasDepth)
            Depth = AddTexture(
                gl, FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent32f, PixelFormat.DepthComponent, PixelType.Float);
    }

    public int Width { get; }

    public int Height { get; }

    public int Samples { get; }

    public bool HasDepth { get; }

    public uint Framebuffer { get; }

    public uint Color { get; }

    public uint Depth { get; }

    public override void Free(GL gl)
    {
        gl.DeleteFramebuffer(Framebuffer);
        gl.DeleteRenderbuffer(_colorBuffer);
        gl.DeleteRenderbuffer(_depthBuffer);
        gl.DeleteTexture(Color);
        gl.DeleteTexture(Depth);
    }

    private uint AddStorage(GL gl, FramebufferAttachment attachment, InternalFormat format)
    {
        var storage = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, storage);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)Samples, format, (uint)Width, (uint)Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, attachment, RenderbufferTarget.Renderbuffer, storage);
        return storage;
    }

    private uint AddTexture(GL gl, FramebufferAttachment attachment, InternalFormat format, PixelFormat order, PixelType type)
    {
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, format, (uint)Width, (uint)Height, 0, order, type, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, texture, 0);
        return texture;
    }
}

/// <summary>Lends buffers to passes and keeps them for the next frame; what no frame asked for lately is freed.</summary>
internal sealed class PictureBuffers(GameWindow window)
{
    private const int KEPT_PICTURES = 30;

    private readonly List<(RenderTarget Buffer, int UsedAt, bool IsLent)> _known = [];
    private int _picture;

    public RenderTarget Lend(int width, int height, int samples = 1, bool hasDepth = false)
    {
        for (var i = 0; i < _known.Count; i++)
        {
            var (known, _, isLent) = _known[i];
            if (isLent || known.Width != width || known.Height != height || known.Samples != samples || known.HasDepth != hasDepth)
                continue;

            _known[i] = (known, _picture, true);
            return known;
        }

        var buffer = new RenderTarget(window, width, height, samples, hasDepth);
        _known.Add((buffer, _picture, true));
        return buffer;
    }

    /// <summary>Takes all buffers back after a picture.</summary>
    public void TakeBack()
    {
        _picture++;
        for (var i = _known.Count - 1; i >= 0; i--)
        {
            var (buffer, usedAt, _) = _known[i];
            _known[i] = (buffer, usedAt, false);
            if (_picture - usedAt <= KEPT_PICTURES) continue;

            buffer.Dispose();
            _known.RemoveAt(i);
        }
    }
}
