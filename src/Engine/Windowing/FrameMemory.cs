using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Windowing;

/// <summary>
/// Keeps freed memory for the next frame. The software renderer takes and frees some megabytes in each; handing them back to
/// the system every time makes a frame take three times as long.
/// What has piled up goes back when the user leaves a scene.
/// </summary>
internal static partial class FrameMemory
{
    private const int TRIM_THRESHOLD = -1;
    private const int TOP_PAD = -2;
    private const int MMAP_THRESHOLD = -3;

    private static readonly TimeSpan BETWEEN_TRIMS = TimeSpan.FromSeconds(10);

    /// <summary>The collector works beside the program and must have ended by then.</summary>
    private static readonly TimeSpan COLLECTION = TimeSpan.FromSeconds(1);

    private static long _trimmedAt;

    public static void KeepFreed()
    {
        if (!OperatingSystem.IsLinux()) return;

        try
        {
            SetOption(TRIM_THRESHOLD, 256 << 20);
            SetOption(TOP_PAD, 16 << 20);
            SetOption(MMAP_THRESHOLD, 32 << 20);
        }
        catch (Exception exception) when (exception is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other C libraries manage memory in their own way.
        }
    }

    /// <summary>Frees what nothing refers to, and hands the room to the system; on another thread, as it takes longer than a frame.</summary>
    public static void GiveBackUnused()
    {
        if (_trimmedAt != 0 && Stopwatch.GetElapsedTime(_trimmedAt) < BETWEEN_TRIMS) return;

        _trimmedAt = Stopwatch.GetTimestamp();
        Task.Run(async () =>
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
            await Task.Delay(COLLECTION);
            if (!OperatingSystem.IsLinux()) return;

            try
            {
                Trim(0);
            }
            catch (Exception exception) when (exception is DllNotFoundException or EntryPointNotFoundException)
            {
                // Other C libraries manage memory in their own way.
            }
        });
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint keptBytes);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
