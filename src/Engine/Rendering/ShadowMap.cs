using System.Numerics;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>How far the main lamp's light reaches, drawn from where the lamp stands.</summary>
internal sealed unsafe class ShadowMap : GraphicsObject
{
    private const float STEP = 0.5f;

    private readonly uint _depth, _soft, _softFramebuffer, _spare, _spareFramebuffer;

    public ShadowMap(GameWindow window, int size) : base(window)
    {
        Size = size;
        var gl = window.GL;
        _depth = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, _depth);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent32f, (uint)size, (uint)size, 0,
            PixelFormat.DepthComponent, PixelType.Float, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        Framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, _depth, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
        (_soft, _softFramebuffer) = CreateSoft(gl);
        (_spare, _spareFramebuffer) = CreateSoft(gl);
    }

    public int Size { get; }

    /// <summary>Blurred, half as large: mean depth and mean squared depth.</summary>
    public uint Texture => _soft;

    public uint Framebuffer { get; }

    /// <summary>
    /// The lamp's own view of what the camera sees up to a distance, or only of what casts shadows where that is less: then they
    /// are finer. It grows in steps and moves in whole texels, so that edges keep still.
    /// </summary>
    public static Matrix4x4 Cover(in View view, in Bounds casters, Vector3 direction, float distance, int size)
    {
        // The smallest ball around what the camera sees touches the eye and the far corners, or in a wide view the corners alone.
        var (across, along) = (1 / view.Projection.M11, 1 / view.Projection.M22);
        var spread = across * across + along * along;
        var middle = MathF.Min(distance, distance * (1 + spread) / 2);
        var radius = MathF.Sqrt((distance - middle) * (distance - middle) + distance * distance * spread);
        var center = view.Position + view.Forward * middle;
        var castersRadius = casters.IsEmpty ? radius : MathF.Ceiling(casters.Size.Length() / 2 / STEP) * STEP;
        if (castersRadius < radius) (center, radius) = (casters.Center, castersRadius);

        var texel = 2 * radius / size;
        var forward = Vector3.Normalize(direction);
        var right = Vector3.Normalize(Vector3.Cross(MathF.Abs(forward.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY, forward));
        var up = Vector3.Cross(forward, right);
        var (x, y, z) = (Vector3.Dot(center, right), Vector3.Dot(center, up), Vector3.Dot(center, forward));
        x = MathF.Round(x / texel) * texel;
        y = MathF.Round(y / texel) * texel;
        var depth = radius * 2;
        return new Matrix4x4(
            right.X / radius, up.X / radius, forward.X / depth, 0,
            right.Y / radius, up.Y / radius, forward.Y / depth, 0,
            right.Z / radius, up.Z / radius, forward.Z / depth, 0,
            -x / radius, -y / radius, -z / depth, 1);
    }

    /// <summary>Makes the edges soft, once for all surfaces that the shadow falls on.</summary>
    public void Soften(ShadowArea area, ShaderLibrary shaders, uint sampler, uint emptyArray)
    {
        var gl = Window.GL;
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(emptyArray);
        gl.Viewport(0, 0, (uint)Size / 2, (uint)Size / 2);
        gl.Scissor(area.X / 2, area.Y / 2, (uint)area.Width / 2, (uint)area.Height / 2);

        var spread = shaders.Get("spread");
        spread.Use();
        spread.SetTexture("Depth", _depth, sampler);
        Draw(_softFramebuffer);

        var blur = shaders.Get("spread", "BLUR");
        blur.Use();
        blur.SetTexture("Depth", _soft, sampler);
        blur.Set("Step", new Vector4(2f / Size, 0, 0, 0));
        Draw(_spareFramebuffer);
        blur.SetTexture("Depth", _spare, sampler);
        blur.Set("Step", new Vector4(0, 2f / Size, 0, 0));
        Draw(_softFramebuffer);
        gl.Enable(EnableCap.DepthTest);

        void Draw(uint framebuffer)
        {
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
            gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        }
    }

    public override void Free(GL gl)
    {
        foreach (var framebuffer in (ReadOnlySpan<uint>)[Framebuffer, _softFramebuffer, _spareFramebuffer])
            gl.DeleteFramebuffer(framebuffer);
        foreach (var texture in (ReadOnlySpan<uint>)[_depth, _soft, _spare]) gl.DeleteTexture(texture);
    }

    private (uint Texture, uint Framebuffer) CreateSoft(GL gl)
    {
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(
            TextureTarget.Texture2D, 0, InternalFormat.RG32f, (uint)Size / 2, (uint)Size / 2, 0, PixelFormat.RG, PixelType.Float, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        var framebuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);
        return (texture, framebuffer);
    }
}
