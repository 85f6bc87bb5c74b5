using System.Runtime.InteropServices;

namespace Engine.Windowing;

/// <summary>
/// Keeps freed memory for the next frame. The software renderer takes and frees some megabytes in each; handing them back to
/// the system every time makes a frame take three times as long.
/// </summary>
internal static partial class FrameMemory
{
    private const int TRIM_THRESHOLD = -1;
    private const int TOP_PAD = -2;
    private const int MMAP_THRESHOLD = -3;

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

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
