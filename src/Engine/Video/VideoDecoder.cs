using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What is known of a film once its first picture has come.</summary>
internal sealed record VideoInfo(int Width, int Height, double FrameRate, double Seconds, bool HasSound, ColorMatrix ColorMatrix);

/// <summary>What the decoder shall deliver.</summary>
internal sealed record DecodingOrder(MediaSource Source, PictureSize Size, bool WithSound)
{
    public double From { get; init; }

    /// <summary>How often the film begins anew after its end.</summary>
    public int Repetitions { get; init; }

    /// <summary>The film is opened once more for its sound.</summary>
    public bool ReadsSoundApart { get; init; }
}

/// <summary>Decodes a film from a given moment to its end. Blocks its caller, so it belongs on a thread of its own.</summary>
internal sealed class VideoDecoder : IDisposable
{
    /// <summary>More pictures a second than the app draws would only cost time.</summary>
    private const int MAX_FRAME_RATE = 30;

    /// <summary>One thread keeps up with small pictures and spares the others; large ones need help.</summary>
    private const int SMALL_PIXELS = 480 * 860;

    /// <summary>The sound is made at least as long as the pictures, so that a film can follow its sound to the end.</summary>
    private static readonly string[] SOUND_ARGUMENTS =
    [
        "-af", "aresample=async=1:first_pts=0,apad", "-shortest",
        "-c:a", "pcm_f32le", "-ar", $"{AudioEngine.FREQUENCY}", "-ac", $"{AudioEngine.CHANNELS}",
    ];

    private const string TOO_MANY_PICTURES = "Too many packets buffered";

    /// <summary>More than the largest films need before their first picture.</summary>
    private const long MOST_MEMORY = 1L << 30;

    private static readonly TimeSpan BETWEEN_LOOKS = TimeSpan.FromSeconds(0.2);

    private readonly FFmpegProcess _process;
    private readonly AviReader _reader;
    private readonly bool _mayReadSoundApart;

    private VideoDecoder(FFmpegProcess process, bool mayReadSoundApart)
    {
        (_process, _mayReadSoundApart) = (process, mayReadSoundApart);
        _reader = new(process.Output);
    }

    /// <exception cref="MediaException">The decoding program is missing.</exception>
    public static VideoDecoder Start(DecodingOrder order)
    {
        var process = FFmpegProcess.Start(ToArguments(order));
        process.Input.Close();
        return new(process, !order.ReadsSoundApart);
    }

    /// <summary>
    /// ffmpeg keeps all pictures until the first sound comes. Up to version 6 it gives up when they are too many, later ones fill the memory.
    /// What it reads apart it reads first.
    /// </summary>
    public static bool MissesSound(MediaException failure) => failure.Message.Contains(TOO_MANY_PICTURES);

    /// <summary>Waits for the first picture.</summary>
    /// <exception cref="MediaException">There is nothing to play.</exception>
    public VideoInfo ReadInfo()
    {
        if (!ReadHeader()) throw ToException();

        var namesBt709 = _process.WaitForMessage(IsVideoStream)?.Contains("bt709") ?? false;
        var colorMatrix = namesBt709 ? ColorMatrix.BT709 : ColorMatrix.BT601;
        return new(_reader.Width, _reader.Height, _reader.FrameRate, ReadLength(), _reader.HasSound, colorMatrix);
    }

    /// <summary>Breaks off from another thread; what is being read ends at once.</summary>
    public void Abort() => _process.Kill();

    /// <summary>Goes to the next picture or piece of sound; false at the end of the film.</summary>
    /// <exception cref="MediaException">The film breaks off.</exception>
    public bool ReadNext(out bool isSound, out int bytes)
    {
        if (_reader.ReadNext(out isSound, out bytes)) return true;

        var isContent = _process.WaitForExit();
        if (!isContent || IsCutOff(_process.Messages)) throw ToException();
        return false;
    }

    public bool ReadData(Span<byte> data) => _reader.ReadData(data);

    public bool ReadData(Span<float> samples) => _reader.ReadData(MemoryMarshal.AsBytes(samples));

    public void Dispose() => _process.Dispose();

    private static IEnumerable<string> ToArguments(DecodingOrder order)
    {
        var (width, height) = order.Size;
        string[] film =
        [
            "-threads", width * height <= SMALL_PIXELS ? "1" : "2",
            "-ss", order.From.ToString("0.######", CultureInfo.InvariantCulture),
            "-stream_loop", $"{order.Repetitions}",
            .. order.Source.ToArguments(),
        ];
        string[] sound = order.WithSound ? ["-map", order.ReadsSoundApart ? "1:a:0?" : "0:a:0?", .. SOUND_ARGUMENTS] : [];
        return
        [
            .. film,
            .. order.ReadsSoundApart ? film : [],
            "-map", "0:V:0",
            "-vf", $"fps=fps='min(source_fps,{MAX_FRAME_RATE})':start_time=0,"
                + $"scale='min(iw,{width})':'min(ih,{height})':force_original_aspect_ratio=increase:force_divisible_by=2:"
                + "flags=bilinear:out_range=tv,format=yuv420p",
            "-c:v", "rawvideo",
            .. sound,
            "-f", "avi", "pipe:1",
        ];
    }

    private static bool IsVideoStream(string message) =>
        message.StartsWith("Stream #", StringComparison.Ordinal) && message.Contains(": Video:");

    private static bool IsCutOff(string messages) =>
        messages.Contains("partial file") || messages.Contains("ended prematurely") || messages.Contains("ends prematurely");

    private bool ReadHeader()
    {
        if (!_mayReadSoundApart) return _reader.ReadHeader();

        var isTooLarge = false;
        var watch = new Timer(_ => Look(), null, BETWEEN_LOOKS, BETWEEN_LOOKS);
        var hasBegun = _reader.ReadHeader();
        watch.DisposeAsync().AsTask().Wait();
        return isTooLarge ? throw new MediaException(MediaError.NotAVideo, TOO_MANY_PICTURES) : hasBegun;

        void Look()
        {
            if (_process.Memory <= MOST_MEMORY) return;

            isTooLarge = true;
            _process.Kill();
        }
    }

    private double ReadLength()
    {
        var line = _process.WaitForMessage(message => message.StartsWith("Duration:", StringComparison.Ordinal));
        var text = line?["Duration:".Length..].Split(',')[0];
        return TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var length) ? length.TotalSeconds : 0;
    }

    private MediaException ToException()
    {
        _process.WaitForExit();
        var messages = _process.Messages;
        return new(Classify(messages), messages);
    }

    /// <summary>The program tells its reasons only in words.</summary>
    private static MediaError Classify(string messages)
    {
        (string Words, MediaError Error)[] reasons =
        [
            ("misdetection possible", MediaError.NotAVideo),
            ("not on whitelist", MediaError.AddressNotAllowed),
            ("No such file or directory", MediaError.FileNotFound),
            ("HTTP error", MediaError.ServerRefused),
            ("Server returned", MediaError.ServerRefused),
            ("Failed to resolve", MediaError.AddressNotFound),
            ("Connection refused", MediaError.AddressNotFound),
            ("No route to host", MediaError.AddressNotFound),
            ("Network is unreachable", MediaError.AddressNotFound),
            ("timed out", MediaError.TimedOut),
            ("ends prematurely", MediaError.ConnectionLost),
            ("Connection reset", MediaError.ConnectionLost),
            ("partial file", MediaError.FileCutOff),
            ("ended prematurely", MediaError.FileCutOff),
            ("moov atom not found", MediaError.FileCutOff),
        ];
        foreach (var (words, error) in reasons)
            if (messages.Contains(words)) return error;

        return MediaError.NotAVideo;
    }
}
