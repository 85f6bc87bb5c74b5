using System.Buffers;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Pixels on their way from the graphics device; they arrive some frames later.</summary>
internal sealed unsafe class TextureReadback
{
    private readonly TaskCompletionSource<byte[]> _pixels = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly bool _isPooled;
    private readonly GameWindow _window;
    private readonly uint _buffer;
    private readonly int _byteCount;
    private readonly nint _fence;

    private TextureReadback(GameWindow window, uint framebuffer, int width, int height, bool isPooled)
    {
        (_window, _byteCount, _isPooled) = (window, width * height * 4, isPooled);
        var gl = window.GL;
        _buffer = window.ReadbackBuffers.Take(_byteCount);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        _fence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        window.GRContext.ResetContext();
    }

    /// <param name="window">Holds the texture.</param>
    /// <param name="framebuffer">To read from.</param>
    /// <param name="width">Of the picture.</param>
    /// <param name="height">Of the picture.</param>
    /// <param name="isPooled">The array comes from the shared pool and may be longer than the picture.</param>
    public static Task<byte[]> Start(GameWindow window, uint framebuffer, int width, int height, bool isPooled = false)
    {
        var readback = new TextureReadback(window, framebuffer, width, height, isPooled);
        window.Await(readback);
        return readback._pixels.Task;
    }

    public bool TryFinish()
    {
        var gl = _window.GL;
        if (gl.ClientWaitSync(_fence, SyncObjectMask.Bit, 0) == GLEnum.TimeoutExpired) return false;

        gl.DeleteSync(_fence);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        var mapped = gl.MapBufferRange(BufferTargetARB.PixelPackBuffer, 0, (nuint)_byteCount, MapBufferAccessMask.ReadBit);
        var pixels = mapped is null ? null : CopyOf(new ReadOnlySpan<byte>(mapped, _byteCount));
        gl.UnmapBuffer(BufferTargetARB.PixelPackBuffer);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        _window.ReadbackBuffers.GiveBack(_buffer, _byteCount);
        _window.GRContext.ResetContext();

        if (pixels is null) _pixels.SetException(new InvalidOperationException("The graphics device did not hand out the pixels."));
        else _pixels.SetResult(pixels);
        return true;
    }

    public void Cancel() => _pixels.TrySetCanceled();

    private byte[] CopyOf(ReadOnlySpan<byte> mapped)
    {
        if (!_isPooled) return mapped.ToArray();

        var pixels = ArrayPool<byte>.Shared.Rent(mapped.Length);
        mapped.CopyTo(pixels);
        return pixels;
    }
}

/// <summary>
/// Keeps the buffers of finished readbacks for the next ones of the same size. A film reads its picture in every frame, and fresh
/// memory takes several times as long to fill.
/// </summary>
internal sealed unsafe class ReadbackBuffers(GL gl)
{
    private const int MOST_KEPT = 3;

    private readonly Stack<uint> _free = [];
    private int _byteCount;

    public uint Take(int byteCount)
    {
        if (byteCount == _byteCount && _free.TryPop(out var known)) return known;

        var buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, buffer);
        gl.BufferData(BufferTargetARB.PixelPackBuffer, (nuint)byteCount, null, BufferUsageARB.StreamRead);
        return buffer;
    }

    public void GiveBack(uint buffer, int byteCount)
    {
        if (byteCount != _byteCount)
        {
            while (_free.TryPop(out var unfit)) gl.DeleteBuffer(unfit);
            _byteCount = byteCount;
        }

        if (_free.Count < MOST_KEPT) _free.Push(buffer);
        else gl.DeleteBuffer(buffer);
    }
}
