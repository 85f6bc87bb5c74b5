using System.Buffers;

namespace Engine;

/// <summary>Writes pictures and sound into an MP4 on a thread of its own. The file gets its name only when it is whole.</summary>
internal sealed class MovieEncoder
{
    private const int WAITING_BYTES = 18_000_000;
    private const int MIN_WAITING = 2;
    private const string UNFINISHED = ".part";

    /// <summary>Names what the pictures have already. Given as options of the encoder, newer versions would convert them.</summary>
    private const string COLORS = "setparams=colorspace=bt709:color_primaries=bt709:color_trc=bt709:range=tv";

    /// <summary>
    /// They share each picture. With one picture for each thread the encoder would work half as long again, and without a graphics card
    /// the renderer needs the cores.
    /// </summary>
    private static readonly int THREADS = Math.Max(2, Environment.ProcessorCount / 2);

    private readonly object _lock = new();
    private readonly Queue<(Task<byte[]> Picture, float[] Sound)> _frames = [];
    private readonly MovieSettings _settings;
    private readonly FFmpegProcess _process;
    private readonly int _maxWaiting;
    private Task _current = Task.CompletedTask;
    private bool _isComplete;
    private bool _isAborted;

    /// <exception cref="MediaException">The encoding program is missing.</exception>
    public MovieEncoder(string path, MovieSettings settings)
    {
        File = new(path);
        _settings = settings;
        _maxWaiting = Math.Max(MIN_WAITING, WAITING_BYTES / YuvConverter.GetByteCount(settings.Source.Width, settings.Source.Height));
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        _process = FFmpegProcess.Start(ToArguments());
        new Thread(Work) { IsBackground = true, Name = "Movie encoder" }.Start();
    }

    public MovieFile File { get; }

    private string UnfinishedPath => File.Path + UNFINISHED;

    /// <summary>Holds the caller up while too many pictures wait to be encoded. The picture goes back into the shared pool.</summary>
    public void Add(Task<byte[]> picture, float[] sound)
    {
        lock (_lock)
        {
            // Pictures still on their way from the graphics device need the caller to go on: they do not count, and while the encoder
            // itself waits for one, nobody waits for the encoder.
            while (_current.IsCompleted && _frames.Count(frame => frame.Picture.IsCompleted) >= _maxWaiting && !File.Completion.IsCompleted)
                Monitor.Wait(_lock);
            if (File.Completion.IsCompleted) return;

            _frames.Enqueue((picture, sound));
            Monitor.PulseAll(_lock);
        }
    }

    /// <summary>No more frames will come; those that wait are still written.</summary>
    public void Complete()
    {
        lock (_lock)
        {
            _isComplete = true;
            Monitor.PulseAll(_lock);
        }
    }

    /// <summary>Leaves no file.</summary>
    public void Abort()
    {
        lock (_lock)
        {
            _isAborted = true;
            _frames.Clear();
            Monitor.PulseAll(_lock);
        }
        _process.Kill();
    }

    private static MediaError Classify(string messages) =>
        messages.Contains("No space left on device") ? MediaError.DiskFull : MediaError.EncodingFailed;

    private IEnumerable<string> ToArguments()
    {
        var (width, height) = _settings.Size;
        return
        [
            // Else a full disk at the very end leaves half a film, and the program is content.
            "-xerror", "-f", "avi", "-i", "pipe:0",
            "-vf", _settings.Source == _settings.Size ? COLORS : $"{COLORS},scale={width}:{height}",
            "-c:v", "libx264", "-preset", "veryfast", "-threads", $"{THREADS}", "-thread_type", "slice", "-pix_fmt", "nv12",
            .. _settings.AverageBitRate > 0
                ? ["-b:v", $"{_settings.AverageBitRate}"]
                : Array.Empty<string>(),
            .. _settings.MaxBitRate > 0
                ? ["-maxrate", $"{_settings.MaxBitRate}", "-bufsize", $"{_settings.MaxBitRate}"]
                : Array.Empty<string>(),
            "-c:a", "aac", "-b:a", "160k",
            "-movflags", "+faststart", "-f", "mp4", UnfinishedPath,
        ];
    }

    private void Work()
    {
        var isComplete = TryWriteFrames();
        var error = _isAborted ? MediaError.None : WaitForEnd(isComplete);
        if (error != MediaError.None) Log.Error($"A movie could not be written: {_process.Messages}");
        _process.Dispose();
        Settle(error);
    }

    private bool TryWriteFrames()
    {
        try
        {
            WriteFrames();
            return true;
        }
        catch (Exception e) when (e is IOException or OperationCanceledException or InvalidOperationException)
        {
            // The program ended early, or the window was closed before the last pictures had come.
            return false;
        }
    }

    private MediaError WaitForEnd(bool isComplete)
    {
        try
        {
            return _process.WaitForExit() && isComplete ? MediaError.None : Classify(_process.Messages);
        }
        catch (MediaException e)
        {
            return e.Error;
        }
    }

    private void WriteFrames()
    {
        using var input = _process.Input;
        var writer = new AviWriter(input);
        var (width, height) = _settings.Source;
        var byteCount = YuvConverter.GetByteCount(width, height);
        writer.WriteHeader(width, height, _settings.FrameRate);
        while (TakeFrame(out var picture, out var sound))
        {
            var yuv = picture.GetAwaiter().GetResult();
            writer.WritePicture(yuv.AsSpan(0, byteCount));
            ArrayPool<byte>.Shared.Return(yuv);
            writer.WriteSound(sound);
        }
    }

    private bool TakeFrame(out Task<byte[]> picture, out float[] sound)
    {
        lock (_lock)
        {
            while (_frames.Count == 0 && !_isComplete && !_isAborted) Monitor.Wait(_lock);

            var isThere = _frames.TryDequeue(out var frame);
            (picture, sound) = frame;
            if (isThere) _current = picture;
            Monitor.PulseAll(_lock);
            return isThere;
        }
    }

    private void Settle(MediaError error)
    {
        try
        {
            if (error == MediaError.None && !_isAborted) System.IO.File.Move(UnfinishedPath, File.Path, overwrite: true);
            else System.IO.File.Delete(UnfinishedPath);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e);
            error = MediaError.EncodingFailed;
        }

        lock (_lock)
        {
            File.End(error);
            Monitor.PulseAll(_lock);
        }
    }
}
