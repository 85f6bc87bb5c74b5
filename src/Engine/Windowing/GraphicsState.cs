using Silk.NET.OpenGL;
using SkiaSharp;

namespace Engine.Windowing;

/// <summary>Keeps the two users of the one OpenGL context, the 3D renderer and Skia, out of each other's way.</summary>
public static class GraphicsState
{
    /// <summary>Call before drawing with OpenGL after Skia has drawn: everything a pass may rely on is set anew.</summary>
    public static void Reset(GL gl)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.BindVertexArray(0);
        gl.UseProgram(0);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, 0);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);

        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(TriangleFace.Back);
        gl.FrontFace(FrontFaceDirection.Ccw);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.ColorMask(true, true, true, true);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);

        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        gl.PixelStore(PixelStoreParameter.UnpackSkipPixels, 0);
        gl.PixelStore(PixelStoreParameter.UnpackSkipRows, 0);

        // Sampler objects that Skia leaves bound would override the filters of our textures.
        for (var unit = 0u; unit < 16; unit++) gl.BindSampler(unit, 0);
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    /// <summary>Call before drawing with Skia after OpenGL calls of our own.</summary>
    public static void HandToSkia(GL gl, GRContext context)
    {
        gl.BindVertexArray(0);
        context.ResetContext();
    }
}
