/*
 * Keeps its picture on the graphics device alone: Draw copies another texture in, DrawOver lends a
 * Skia canvas, and the reading methods fetch the pixels back. Both drawing paths call
 * FilmPictures.Save before they change the texture. Without a window drawing does nothing, and the
 * pixels read as zeros.
 */
using Engine.Windowing;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A texture that cameras draw into, and whose alpha is therefore multiplied in. Without a window it stays transparent.
/// </summary>
public class RenderTexture(int width, int height, bool hasHalfFloats = false) : Texture(width, height)
{
    /// <summary>Finer steps than 8 bits for each channel, and values above 1.</summary>
    public bool HasHalfFloats { get; } = hasHalfFloats;

    /// <summary>
    /// The base class would otherwise upload its own, empty pixels over what was drawn.
    /// </summary>
    private protected override bool UploadsPixels => false;

    public override Task<byte[]> ReadPixelsAsync() =>
        GameWindow.Current is { } window
            ? TextureReadback.Start(GetGpu(window))
            : Task.FromResult(Readable());

    internal override Task<byte[]> RentFilmPictureAsync() =>
        GameWindow.Current is { } window
            ? window.FilmPictures.ReadAsync(GetGpu(window))
            : base.RentFilmPictureAsync();

    /// <summary>Copies a picture over the whole texture, on the graphics device.</summary>
    public void Draw(Texture picture)
    {
        if (GameWindow.Current is { } window) Copy(window, picture.GetFramebuffer(window), picture.Width, picture.Height);
    }

    /// <summary>Draws shapes, pictures and texts over what is there.</summary>
    internal void DrawOver(Action<SKCanvas> draw)
    {
        if (GameWindow.Current is not { } window) return;

        var texture = GetGpu(window);
        window.FilmPictures.Save(texture);
        var surface = texture.Surface;
        // The canvas is used again by later calls, so a transform or clip that draw sets must not
        // outlast it.
        surface.Canvas.Save();
        draw(surface.Canvas);
        surface.Canvas.Restore();
        surface.Flush();
    }

    private protected override GpuTexture CreateGpu(GameWindow window)
    {
        var texture = new GpuTexture(
            window, Width, Height, false, HasHalfFloats ? InternalFormat.Rgba16f : InternalFormat.Rgba8, SKAlphaType.Premul);
        window.GL.BindFramebuffer(FramebufferTarget.Framebuffer, texture.Framebuffer);
        // New storage has undefined content and must be cleared whole, but a scissor rectangle
        // would limit the clearing.
        window.GL.Disable(EnableCap.ScissorTest);
        window.GL.ClearColor(0, 0, 0, 0);
        window.GL.Clear(ClearBufferMask.ColorBufferBit);
        return texture;
    }

    private protected override byte[] Readable()
    {
        var pixels = new byte[Width * Height * 4];
        if (GameWindow.Current is not { } window) return pixels;

        var gl = window.GL;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, GetFramebuffer(window));
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        // Rows arrive bottom first, as in the base class. Half floats are clamped to bytes: 1.5
        // reads as 255.
        gl.ReadPixels<byte>(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        window.GRContext.ResetContext();
        return pixels;
    }

    private void Copy(GameWindow window, uint framebuffer, int width, int height)
    {
        var gl = window.GL;
        var own = GetGpu(window);
        window.FilmPictures.Save(own);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        // CreateGpu has already made this framebuffer. Creating it here would bind both targets
        // and lose the read binding above.
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, own.Framebuffer);
        gl.Disable(EnableCap.ScissorTest);
        // Stretches or shrinks the picture when the sizes differ.
        gl.BlitFramebuffer(0, 0, width, height, 0, 0, Width, Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        window.GRContext.ResetContext();
        // The copy does not go through MarkChanged, so listeners have to be told separately.
        RaiseChanged();
    }
}
