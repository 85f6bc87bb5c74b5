using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine.Compression;

/// <summary>The buffers of one compression, each with an element for every block of every level.</summary>
public sealed class PVRTCComputeInstance : IDisposable
{
    internal const int BLOCK_BYTES = 8;

    /// <summary>Compressed colours, expanded colours, modulation, packed blocks: the order of their binding points, from 1.</summary>
    private static readonly int[] ELEMENT_BYTES = [32, 32, 4, BLOCK_BYTES];

    private readonly GL _gl;
    private uint[] _buffers;

    internal unsafe PVRTCComputeInstance(GL gl, int blockCount)
    {
        _gl = gl;
        _buffers = [.. ELEMENT_BYTES.Select(_ => gl.GenBuffer())];
        for (var i = 0; i < _buffers.Length; i++)
        {
            gl.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, (uint)i + 1, _buffers[i]);
            gl.BufferData(BufferTargetARB.ShaderStorageBuffer, (nuint)(blockCount * ELEMENT_BYTES[i]), null, BufferUsageARB.DynamicRead);
        }
    }

    internal uint CompressedBuffer => _buffers[^1];

    public static int MaxPVRTCMipmapSupported(int textureWidth) => BitOperations.Log2((uint)textureWidth) + 1;

    public static int PVRTCMipmapCount(int textureWidth, int mipmaps) =>
        textureWidth == 0 ? 0 : Math.Min(MaxPVRTCMipmapSupported(textureWidth), mipmaps);

    /// <summary>The blocks of all levels; no level has fewer than two by two.</summary>
    public static int CalculateBufferSize(int textureWidth, int mipmaps)
    {
        var (count, blocksInRow) = (0, textureWidth / 4);
        for (var level = 0; level < PVRTCMipmapCount(textureWidth, mipmaps); level++)
        {
            count += blocksInRow * blocksInRow;
            blocksInRow = Math.Max(blocksInRow / 2, 2);
        }

        return count;
    }

    public void Dispose()
    {
        foreach (var buffer in _buffers) _gl.DeleteBuffer(buffer);
        _buffers = [];
    }
}
