using System.Buffers;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Pixels on their way from the graphics device; they arrive some frames later.</summary>
internal sealed unsafe class TextureReadback
{
    private readonly TaskCompletionSource<byte[]> _pixels = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly GpuTexture _picture;
    private readonly GameWindow _window;
    private readonly Action? _onCopied;
    private uint _buffer;
    private nint _fence;

    /// <param name="picture">It must stay as it is until it is copied.</param>
    /// <param name="onCopied">
    /// The picture may change again. With it the pixels come in an array of the shared pool, which may be longer than the picture.
    /// </param>
    public TextureReadback(GpuTexture picture, Action? onCopied = null) =>
        (_picture, _window, _onCopied) = (picture, picture.Window, onCopied);

    public Task<byte[]> Pixels => _pixels.Task;

    private int ByteCount => _picture.Width * _picture.Height * 4;

    /// <summary>Reads the picture as it stands; it may change at once.</summary>
    public static Task<byte[]> Start(GpuTexture picture)
    {
        var readback = new TextureReadback(picture);
        readback.Copy();
        readback._window.Await(readback);
        return readback.Pixels;
    }

    /// <summary>
    /// Has <see cref="TryFinish"/> read the picture once it is drawn, for a renderer on the processor would hold the program up until then.
    /// </summary>
    public void StartWhenDrawn() => SetFence();

    public bool TryFinish()
    {
        if (_pixels.Task.IsCompleted) return true;

        var gl = _window.GL;
        if (gl.ClientWaitSync(_fence, SyncObjectMask.Bit, 0) == GLEnum.TimeoutExpired) return false;

        if (_buffer == 0)
        {
            Copy();
            return _pixels.Task.IsCompleted;
        }

        gl.DeleteSync(_fence);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        var mapped = gl.MapBufferRange(BufferTargetARB.PixelPackBuffer, 0, (nuint)ByteCount, MapBufferAccessMask.ReadBit);
        var pixels = mapped is null ? null : CopyOf(new ReadOnlySpan<byte>(mapped, ByteCount));
        gl.UnmapBuffer(BufferTargetARB.PixelPackBuffer);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        _window.ReadbackBuffers.GiveBack(_buffer, ByteCount);
        _window.GRContext.ResetContext();

        if (pixels is null) _pixels.SetException(new InvalidOperationException("The graphics device did not hand out the pixels."));
        else _pixels.SetResult(pixels);
        return true;
    }

    public void Cancel() => _pixels.TrySetCanceled();

    /// <summary>Has the device copy the picture, which may change from then on.</summary>
    private void Copy()
    {
        var gl = _window.GL;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _picture.Framebuffer);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        if (_window.HasSoftwareRenderer) ReadDirectly();
        else ReadIntoBuffer();
        _window.GRContext.ResetContext();
        _onCopied?.Invoke();
    }

    /// <summary>The picture lies in main memory already: a buffer between would only be a second copy.</summary>
    private void ReadDirectly()
    {
        var gl = _window.GL;
        var pixels = MakeArray();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        gl.ReadPixels<byte>(0, 0, (uint)_picture.Width, (uint)_picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        gl.DeleteSync(_fence);
        _pixels.SetResult(pixels);
    }

    private void ReadIntoBuffer()
    {
        var gl = _window.GL;
        _buffer = _window.ReadbackBuffers.Take(ByteCount);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        gl.ReadPixels(0, 0, (uint)_picture.Width, (uint)_picture.Height, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        SetFence();
    }

    private void SetFence()
    {
        if (_fence != 0) _window.GL.DeleteSync(_fence);
        _fence = _window.GL.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    }

    private byte[] CopyOf(ReadOnlySpan<byte> mapped)
    {
        var pixels = MakeArray();
        mapped.CopyTo(pixels);
        return pixels;
    }

    private byte[] MakeArray() => _onCopied is not null ? ArrayPool<byte>.Shared.Rent(ByteCount) : new byte[ByteCount];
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
