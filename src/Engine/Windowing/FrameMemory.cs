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

    private const int HUGE_PAGES = 14;
    private const int HUGE_PAGE = 2 << 20;

    private const int KEPT_BYTES = 256 << 20;
    private const int LARGEST_KEPT = 32 << 20;

    /// <summary>Half of what the first pages take. Pages of which only a part is used would add up beyond.</summary>
    private const int FIRST_BYTES = 32 << 20;

    public static void KeepFreed() => TryCall(() =>
    {
        SetOption(TRIM_THRESHOLD, KEPT_BYTES);
        SetOption(MMAP_THRESHOLD, LARGEST_KEPT);
        SetOption(TOP_PAD, FIRST_BYTES);
        UseHugePages();
        SetOption(TOP_PAD, 16 << 20);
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

    /// <summary>
    /// The system hands out memory when it is first written to, by default in small pages, of which a start needs ten thousand. Where the
    /// machine is a virtual one, that takes longer than drawing the first pages.
    /// </summary>
    private static void UseHugePages()
    {
        var start = Allocate(HUGE_PAGE);
        var (first, end) = ((start + HUGE_PAGE - 1) / HUGE_PAGE * HUGE_PAGE, FindEnd(0));
        if (end > first) Advise(first, end - first, HUGE_PAGES);
        Free(start);
    }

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

    [LibraryImport("libc", EntryPoint = "malloc")]
    private static partial nint Allocate(nint size);

    [LibraryImport("libc", EntryPoint = "free")]
    private static partial void Free(nint memory);

    [LibraryImport("libc", EntryPoint = "sbrk")]
    private static partial nint FindEnd(nint growth);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint start, nint size, int advice);
}
