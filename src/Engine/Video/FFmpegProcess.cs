using System.Collections.Concurrent;
using System.ComponentModel;
using System.Diagnostics;
using System.IO.Pipes;
using System.Runtime.InteropServices;
using Engine.Windowing;

namespace Engine;

/// <summary>One run of the installed ffmpeg program, which never outlives its owner or the app.</summary>
public sealed partial class FFmpegProcess : IDisposable
{
    private const int REMEMBERED_LINES = 200;
    private const int SMALL_STACK_BYTES = 256 * 1024;

    /// <summary>On Linux it has the system end a program whose starter is killed and can't do so itself.</summary>
    private const string ENDING_WITH_STARTER = "/usr/bin/setpriv";

    private const int NOT_FOUND = 127;

    private const int SET_PIPE_SIZE = 1031;

    /// <summary>As much as the system grants everybody. A picture that passes in small bits wakes both programs dozens of times.</summary>
    private const int PIPE_BYTES = 1 << 20;

    /// <summary>Goes before "-i" for what users bring: playlists and scripts, which name other files, are no media.</summary>
    public static readonly string[] ONLY_MEDIA =
        ["-format_whitelist", "mov,matroska,avi,mp3,ogg,wav,flac,aac,gif,image2,png_pipe,jpeg_pipe,webp_pipe,bmp_pipe"];

    private static readonly ConcurrentDictionary<FFmpegProcess, byte> RUNNING = [];

    private readonly Process _process;
    private readonly Thread _listener;
    private readonly List<string> _messages = [];
    private bool _isStderrClosed;

    static FFmpegProcess() => AppDomain.CurrentDomain.ProcessExit += (_, _) =>
    {
        // Their owners' threads still run, and would fail with a process that has been disposed.
        foreach (var process in RUNNING.Keys) process.Kill();
    };

    private FFmpegProcess(Process process)
    {
        _process = process;
        Widen(Input);
        Widen(Output);
        RUNNING[this] = 0;
        _listener = new(Listen, SMALL_STACK_BYTES) { IsBackground = true, Name = "ffmpeg messages" };
        _listener.Start();
    }

    /// <summary>Set by tests to see what happens without the program.</summary>
    public static string Program { get; set; } = "ffmpeg";

    public static int RunningCount => RUNNING.Count;

    public Stream Input => _process.StandardInput.BaseStream;
    public Stream Output => _process.StandardOutput.BaseStream;

    /// <summary>What the program said; of a long talk the beginning and the end.</summary>
    public string Messages
    {
        get { lock (_messages) return string.Join('\n', _messages); }
    }

    /// <summary>What it holds in memory, in bytes; 0 after its end.</summary>
    public long Memory
    {
        get
        {
            try
            {
                _process.Refresh();
                return _process.WorkingSet64;
            }
            catch (InvalidOperationException)
            {
                return 0;
            }
        }
    }

    /// <param name="arguments">What it has to do.</param>
    /// <param name="program">Another one than <see cref="Program"/>.</param>
    /// <param name="endsWithThread">For long work that nobody wants any more when this app is killed. The calling thread has to wait for it.</param>
    /// <exception cref="MediaException">The program is not installed.</exception>
    public static FFmpegProcess Start(IEnumerable<string> arguments, string? program = null, bool endsWithThread = false)
    {
        program ??= Program;
        string[] call = [program, "-hide_banner", "-nostats", "-y", .. arguments];
        if (endsWithThread && File.Exists(ENDING_WITH_STARTER)) call = [ENDING_WITH_STARTER, "--pdeathsig", "KILL", .. call];
        var start = new ProcessStartInfo(call[0], call[1..])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            CreateNoWindow = true,
        };
        FrameMemory.KeepFreed(start);
        try
        {
            return new(Process.Start(start)!);
        }
        catch (Win32Exception e)
        {
            throw new MediaException(MediaError.ProgramMissing, $"{program} cannot be started: {e.Message}");
        }
    }

    /// <summary>Runs the program to its end, with the given bytes as its "pipe:0"; throws what it complained of.</summary>
    public static void Run(IEnumerable<string> arguments, ReadOnlySpan<byte> input = default)
    {
        using var process = Start(["-v", "error", .. arguments]);
        using (var pipe = process.Input) pipe.Write(input);
        if (!process.WaitForExit()) throw new InvalidOperationException($"{Program} failed: {process.Messages}");
    }

    /// <summary>Waits for such a message; null when the program ends without it.</summary>
    public string? WaitForMessage(Predicate<string> condition)
    {
        lock (_messages)
        {
            while (true)
            {
                if (_messages.Find(condition) is { } found) return found;
                if (_isStderrClosed) return null;

                Monitor.Wait(_messages);
            }
        }
    }

    /// <summary>Waits until the program has ended by itself and answers whether it was content.</summary>
    /// <exception cref="MediaException">The program is not installed.</exception>
    public bool WaitForExit()
    {
        _process.WaitForExit();
        _listener.Join();
        if (_process.ExitCode == NOT_FOUND) throw new MediaException(MediaError.ProgramMissing, Messages);

        return _process.ExitCode == 0;
    }

    public void Dispose()
    {
        if (!RUNNING.TryRemove(this, out _)) return;

        Kill();
        _process.WaitForExit();
        _listener.Join();
        // It leaves pipes open that somebody has read from.
        _process.StandardOutput.Dispose();
        _process.StandardError.Dispose();
        _process.Dispose();
    }

    /// <summary>Ends the program without waiting for it.</summary>
    public void Kill()
    {
        try
        {
            _process.Kill();
        }
        catch (InvalidOperationException)
        {
            // It has ended meanwhile.
        }
    }

    /// <summary>Where the system refuses, the pipe stays as it is.</summary>
    private static void Widen(Stream pipe)
    {
        if (OperatingSystem.IsLinux() && pipe is PipeStream { SafePipeHandle: var handle })
            _ = Control((int)handle.DangerousGetHandle(), SET_PIPE_SIZE, PIPE_BYTES);
    }

    [LibraryImport("libc", EntryPoint = "fcntl")]
    private static partial int Control(int file, int command, int value);

    private void Listen()
    {
        var reader = _process.StandardError;
        while (reader.ReadLine() is { } line)
        {
            lock (_messages)
            {
                if (_messages.Count == REMEMBERED_LINES) _messages.RemoveAt(REMEMBERED_LINES / 2);
                _messages.Add(line.Trim());
                Monitor.PulseAll(_messages);
            }
        }
        lock (_messages)
        {
            _isStderrClosed = true;
            Monitor.PulseAll(_messages);
        }
    }
}
