using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Engine.Windowing;

/// <summary>
/// Keeps freed memory for the next frame. The software renderer takes and frees some megabytes in each; handing them back to
/// the system every time makes a frame take three times as long. What has piled up goes back when something big is done.
/// </summary>
internal static partial class FrameMemory
{
    private const int TRIM_THRESHOLD = -1;
    private const int TOP_PAD = -2;
    private const int MMAP_THRESHOLD = -3;

    private const int KEPT_BYTES = 256 << 20;
    private const int LARGEST_KEPT = 32 << 20;

    public static void KeepFreed() => TryCall(() =>
    {
        SetOption(TRIM_THRESHOLD, KEPT_BYTES);
        SetOption(TOP_PAD, 16 << 20);
        SetOption(MMAP_THRESHOLD, LARGEST_KEPT);
    });

    /// <summary>The same for a program that is about to be started.</summary>
    public static void KeepFreed(ProcessStartInfo program)
    {
        program.Environment["MALLOC_TRIM_THRESHOLD_"] = $"{KEPT_BYTES}";
        program.Environment["MALLOC_MMAP_THRESHOLD_"] = $"{LARGEST_KEPT}";
    }

    /// <summary>Hands freed memory to the system; on another thread, as it takes longer than a frame.</summary>
    public static void GiveBackFreed() => Task.Run(() =>
    {
        // Textures that were forgotten free their pixels there.
        GC.WaitForPendingFinalizers();
        TryCall(() => Trim(0));
    });

    private static void TryCall(Action change)
    {
        if (!OperatingSystem.IsLinux()) return;

        try
        {
            change();
        }
        catch (Exception exception) when (exception is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other C libraries manage memory in their own way.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint keptBytes);
}
