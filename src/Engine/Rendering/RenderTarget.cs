/*
 * Builds a framebuffer of fixed size and attaches its storage in one of two forms. With more than
 * one sample, colour and depth are multisampled renderbuffers, which shaders cannot sample; with
 * one, colour is a texture, and so is depth if it is asked for. The handles of the form that was
 * not built stay 0. RenderTargetPool creates these objects, lends them by size, samples and depth
 * flag, and disposes those that went unused for too long.
 */
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>Memory of the graphics device in which one pass leaves its result for the next.</summary>
internal sealed unsafe class RenderTarget : GraphicsObject
{
    private readonly uint _colorBuffer, _depthBuffer;

    /// <summary>
    /// Size and samples are assigned before anything else, because AddStorage and AddTexture read
    /// them from the properties.
    /// </summary>
    public RenderTarget(GameWindow window, int width, int height, int samples, bool hasDepth) : base(window)
    {
        (Width, Height, Samples, HasDepth) = (width, height, samples, hasDepth);
        var gl = window.GL;
        Framebuffer = gl.GenFramebuffer();
        // Attachments go to the framebuffer that is bound, so this must precede both helpers. The
        // binding is still in place when the constructor returns.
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
        // OpenGL ignores the name 0 when deleting, so the handles of the other form need no check.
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
        // Level 0 is the only one there is. The limit keeps the texture complete even under a
        // sampler whose filter asks for mipmaps.
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Linear);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, attachment, TextureTarget.Texture2D, texture, 0);
        return texture;
    }
}
