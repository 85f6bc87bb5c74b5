using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Engine.Windowing;

/// <summary>The system's own dialog for choosing a file.</summary>
internal static unsafe class FileDialog
{
    /// <summary>Null when nothing was chosen.</summary>
    /// <param name="window">Lies below the dialog.</param>
    /// <param name="endings">Those that can be chosen, such as ".png".</param>
    /// <exception cref="PlatformNotSupportedException">The system has no such dialog.</exception>
    public static Task<string?> ChooseAsync(SDL_Window* window, IEnumerable<string> endings)
    {
        var question = new Question(string.Join(';', endings.Select(ending => ending.TrimStart('.'))));
        SDL3.SDL_ShowOpenFileDialog(
            &OnAnswered, GCHandle.ToIntPtr(GCHandle.Alloc(question)), window, question.Filter, 1, (byte*)null, false);
        return question.Answer.Task;
    }

    /// <summary>Can come on any thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnAnswered(nint userData, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(userData);
        var question = (Question)handle.Target!;
        handle.Free();
        question.Free();
        if (files == null) question.Answer.TrySetException(new PlatformNotSupportedException(SDL3.SDL_GetError()));
        // A dialog that was cancelled can name an empty file.
        else question.Answer.TrySetResult(Marshal.PtrToStringUTF8((nint)files[0]) is { Length: > 0 } path ? path : null);
    }

    /// <summary>Keeps the texts in place until the answer comes.</summary>
    private sealed class Question
    {
        private readonly nint _name = Marshal.StringToCoTaskMemUTF8("Files");
        private readonly nint _pattern;

        public Question(string pattern)
        {
            _pattern = Marshal.StringToCoTaskMemUTF8(pattern);
            Filter = (SDL_DialogFileFilter*)NativeMemory.AllocZeroed((nuint)sizeof(SDL_DialogFileFilter));
            Filter->name = (byte*)_name;
            Filter->pattern = (byte*)_pattern;
        }

        public SDL_DialogFileFilter* Filter { get; }

        public TaskCompletionSource<string?> Answer { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public void Free()
        {
            NativeMemory.Free(Filter);
            Marshal.FreeCoTaskMem(_name);
            Marshal.FreeCoTaskMem(_pattern);
        }
    }
}
