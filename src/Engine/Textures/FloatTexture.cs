using System.Numerics;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Four exact numbers in each pixel, for shaders that read data instead of a picture. Row 0 is the one at the bottom.</summary>
public sealed class FloatTexture : Texture
{
    private readonly Vector4[] _values;

    public FloatTexture(int width, int height, Vector4[] values) : base(width, height)
    {
        if (values.Length != width * height) throw new ArgumentException("There must be four numbers for each pixel.", nameof(values));
        _values = values;
    }

    public ReadOnlySpan<Vector4> Values => _values;

    private protected override bool UploadsPixels => false;

    private protected override GpuTexture CreateGpu(GameWindow window)
    {
        var texture = new GpuTexture(window, Width, Height, hasMipmaps: false, InternalFormat.Rgba32f);
        texture.Upload(_values);
        return texture;
    }
}
