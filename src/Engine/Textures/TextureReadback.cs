using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Pixels on their way from the graphics device; they arrive some frames later.</summary>
internal sealed unsafe class TextureReadback
{
    private readonly TaskCompletionSource<byte[]> _pixels = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly GameWindow _window;
    private readonly uint _buffer;
    private readonly int _byteCount;
    private readonly nint _fence;

    private TextureReadback(GameWindow window, uint framebuffer, int width, int height)
    {
        (_window, _byteCount) = (window, width * height * 4);
        var gl = window.GL;
        _buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        gl.BufferData(BufferTargetARB.PixelPackBuffer, (nuint)_byteCount, null, BufferUsageARB.StreamRead);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        _fence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        window.GRContext.ResetContext();
    }

    public static Task<byte[]> Start(GameWindow window, uint framebuffer, int width, int height)
    {
        var readback = new TextureReadback(window, framebuffer, width, height);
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
        var pixels = mapped is null ? null : new ReadOnlySpan<byte>(mapped, _byteCount).ToArray();
        gl.UnmapBuffer(BufferTargetARB.PixelPackBuffer);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.DeleteBuffer(_buffer);
        _window.GRContext.ResetContext();

        if (pixels is null) _pixels.SetException(new InvalidOperationException("The graphics device did not hand out the pixels."));
        else _pixels.SetResult(pixels);
        return true;
    }

    public void Cancel() => _pixels.TrySetCanceled();
}
