/*
 * Lets FFmpeg loop a film and pipe it out as raw RGBA pictures of a fixed size and rate. Start has
 * to succeed before Read, which takes from the pipe as many pictures as the clock has made due.
 * Stop ends the decoder.
 */
namespace Engine;

/// <summary>Plays a film again and again as if a camera saw it, in the time of a world.</summary>
public sealed class FilmCamera(string file, Clock clock) : CameraDevice(Path.GetFileName(file), Path.GetFileName(file))
{
    private const int WIDTH = 640;
    private const int HEIGHT = 480;
    private const int FRAME_RATE = 30;
    private const double ROUNDING = 1e-6;

    private FFmpegProcess? _decoder;
    private double _start;
    private int _frame;

    public override bool Start()
    {
        if (!File.Exists(file)) return false;

        try
        {
            _decoder = FFmpegProcess.Start(
            [
                "-stream_loop", "-1", .. FFmpegProcess.ONLY_MEDIA, "-protocol_whitelist", "file", "-i", "file:" + Path.GetFullPath(file),
                "-an",
                "-vf", $"fps={FRAME_RATE},scale={WIDTH}:{HEIGHT}:force_original_aspect_ratio=increase,crop={WIDTH}:{HEIGHT}",
                "-f", "rawvideo", "-pix_fmt", "rgba", "pipe:1",
            ]);
        }
        catch (MediaException)
        {
            return false;
        }

        (_start, _frame) = (clock.UnscaledNow, -1);
        return true;
    }

    public override CameraReading Read(CameraPicture picture)
    {
        // The small addition keeps a time just short of a frame from being cut down: 2.9999999
        // counts as frame 3.
        var due = (int)((clock.UnscaledNow - _start) * FRAME_RATE + ROUNDING);
        if (due <= _frame) return CameraReading.Waiting;

        picture.Resize(WIDTH, HEIGHT);
        // The pipe can't skip, so late pictures are read over each other: from frame 2 to 5 takes
        // three reads, and the last one stays.
        for (; _frame < due; _frame++)
        {
            if (_decoder!.Output.ReadAtLeast(picture.Pixels, picture.Pixels.Length, throwOnEndOfStream: false) < picture.Pixels.Length)
                return CameraReading.Lost;
        }

        return CameraReading.Picture;
    }

    public override void Stop()
    {
        _decoder?.Dispose();
        _decoder = null;
    }
}
