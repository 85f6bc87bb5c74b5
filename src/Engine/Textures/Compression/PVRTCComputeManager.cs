/*
 * Compresses a square texture with a chain of compute programs and fetches the result without
 * holding up the frame. Initialise has to come first: it builds the programs and uploads the
 * Morton table, which later calls share. Compress runs the programs in order, sets a fence behind
 * them and starts the ReadBack routine, which polls the fence, copies the output buffer to main
 * memory and calls the callback. PVRTCComputeBehaviour ties Initialise and Dispose to the life of
 * a component.
 */
using System.Collections;
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Compression;

/// <summary>Compresses square textures to PVRTC with 4 bits a pixel, on the graphics device.</summary>
public sealed class PVRTCComputeManager : IDisposable
{
    /// <summary>
    /// Counted in blocks of 4 × 4 pixels, so 512 of them span the 2048 pixels that Compress accepts
    /// at most.
    /// </summary>
    private const int MORTON_SIDE = 512;
    private const int THREADS_IN_GROUP = 64;

    /// <summary>
    /// Compress runs them in this order. Each name replaces KERNEL in the one shared source.
    /// </summary>
    private static readonly string[] KERNELS = ["ColorKernel", "ModulationKernel", "PackingKernel"];

    private GameWindow? _window;
    private uint[] _programs = [];
    private uint _mortonBuffer;

    public static PVRTCComputeManager Current => World.Current.Get<PVRTCComputeManager>();

    public bool IsInitialised => _window is not null;

    /// <exception cref="NotSupportedException">The driver has no compute shaders.</exception>
    public void Initialise()
    {
        if (IsInitialised) return;
        if (GameWindow.Current is not { GL: var gl } window || !HasComputeShaders(gl))
            throw new NotSupportedException("Textures cannot be compressed here: that needs the compute shaders of OpenGL 4.3.");

        using var file = new StreamReader(typeof(PVRTCComputeManager).Assembly.GetManifestResourceStream("pvrtc.comp")!);
        var source = file.ReadToEnd();
        // GLSL wants the version directive first, so the define follows it and the source file
        // itself must not bring one.
        _programs = [.. KERNELS.Select(kernel => Build(gl, $"#version 430\n#define KERNEL {kernel}\n{source}"))];
        _mortonBuffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ShaderStorageBuffer, _mortonBuffer);
        gl.BufferData<int>(BufferTargetARB.ShaderStorageBuffer, MortonTableGenerator.Generate(MORTON_SIDE), BufferUsageARB.StaticDraw);
        // Set last, so that a failure above leaves IsInitialised false.
        _window = window;
    }

    /// <summary>Returns at once. The callback gets the levels from the largest down, each with its blocks in Morton order.</summary>
    public void Compress<T>(Texture texture, int mipmapCount, Action<T[]> callback) where T : unmanaged
    {
        if (_window is not { GL: var gl } window) throw new InvalidOperationException("The compressor has not been initialised.");
        if (texture.Width != texture.Height || texture.Width is < 8 or > MORTON_SIDE * 4 || !BitOperations.IsPow2(texture.Width))
            throw new ArgumentException("The texture must be a square of 8 to 2048 pixels, a power of two.", nameof(texture));
        if (mipmapCount < 1 || (mipmapCount > 1 && !texture.HasMipmaps)) throw new ArgumentOutOfRangeException(nameof(mipmapCount));

        var blockCount = PVRTCComputeInstance.CalculateBufferSize(texture.Width, mipmapCount);
        GraphicsState.Reset(gl);
        // Comes before unit 0 is chosen: it may create or upload the texture, which makes unit 15
        // the active one.
        var handle = texture.GetHandle(window);
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, handle);
        gl.BindBufferBase(BufferTargetARB.ShaderStorageBuffer, 0, _mortonBuffer);
        var instance = new PVRTCComputeInstance(gl, blockCount);
        foreach (var program in _programs)
        {
            gl.UseProgram(program);
            gl.Uniform1(0, texture.Width);
            gl.Uniform1(1, blockCount);
            // Rounds up, so that a last, partly filled group still runs: 65 blocks give (65 + 63)
            // / 64 = 2 groups.
            gl.DispatchCompute((uint)(blockCount + THREADS_IN_GROUP - 1) / THREADS_IN_GROUP, 1, 1);
            // The first bit lets the next program see what this one wrote, the second lets
            // GetBufferSubData see it in ReadBack.
            gl.MemoryBarrier(MemoryBarrierMask.ShaderStorageBarrierBit | MemoryBarrierMask.BufferUpdateBarrierBit);
        }

        var fence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        GraphicsState.HandToSkia(gl, window.GRContext);
        RoutineSource.Instance.StartRoutine(ReadBack(gl, fence, instance, blockCount, callback));
    }

    public void Dispose()
    {
        if (_window is { GL: var gl } && GameWindow.Current == _window)
        {
            gl.DeleteBuffer(_mortonBuffer);
            foreach (var program in _programs) gl.DeleteProgram(program);
        }

        _window = null;
    }

    private static bool HasComputeShaders(GL gl) =>
        new Version(gl.GetInteger(GetPName.MajorVersion), gl.GetInteger(GetPName.MinorVersion)) >= new Version(4, 3);

    private static uint Build(GL gl, string source)
    {
        var (shader, program) = (gl.CreateShader(ShaderType.ComputeShader), gl.CreateProgram());
        gl.ShaderSource(shader, source);
        gl.CompileShader(shader);
        gl.AttachShader(program, shader);
        gl.LinkProgram(program);
        // A shader that failed to compile fails to link as well, so this one check covers both
        // steps.
        if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"The compressor's kernel cannot be built: {gl.GetShaderInfoLog(shader)}");

        // The shader is still attached, so OpenGL only marks it and frees it together with the
        // program.
        gl.DeleteShader(shader);
        return program;
    }

    private static IEnumerator ReadBack<T>(GL gl, nint fence, PVRTCComputeInstance instance, int blockCount, Action<T[]> callback)
        where T : unmanaged
    {
        var state = GLEnum.TimeoutExpired;
        while (state == GLEnum.TimeoutExpired)
        {
            yield return null;
            // A timeout of zero asks without waiting; the flag flushes the commands, as an
            // unflushed fence might never be reached.
            state = gl.ClientWaitSync(fence, SyncObjectMask.Bit, 0);
        }

        gl.DeleteSync(fence);
        using (instance)
        {
            // After a failed wait the callback is not called at all.
            if (state == GLEnum.WaitFailed) Log.Warning("[PVRTCComputeManager] GPU readback error has been detected");
            else callback(Read<T>(gl, instance.CompressedBuffer, blockCount * PVRTCComputeInstance.BLOCK_BYTES));
        }
    }

    private static T[] Read<T>(GL gl, uint buffer, int byteCount) where T : unmanaged
    {
        var bytes = new byte[byteCount];
        gl.BindBuffer(BufferTargetARB.ShaderStorageBuffer, buffer);
        gl.GetBufferSubData<byte>(BufferTargetARB.ShaderStorageBuffer, 0, bytes.AsSpan());
        // The result has byteCount divided by the size of T elements: 32 bytes become four ulong
        // values.
        return [.. MemoryMarshal.Cast<byte, T>(bytes)];
    }
}

/// <summary>Keeps the compressor ready for as long as its scene lives.</summary>
public sealed class PVRTCComputeBehaviour : Component
{
    protected internal override void OnStarted() => PVRTCComputeManager.Current.Initialise();

    protected override void OnDestroyed() => PVRTCComputeManager.Current.Dispose();
}
