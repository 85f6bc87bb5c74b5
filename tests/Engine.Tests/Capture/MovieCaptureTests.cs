/*
 * Checks films from end to end: a capture is driven frame by frame, ffmpeg writes the file, and
 * the file is decoded again to see what lies on which frame. The world's Step is the clock of a
 * capture, so one step gives one frame however long it takes. Stopping merely begins the end of a
 * film: OnFinishing hands over the MovieFile, and tests then wait for its Completion before they
 * read it. Brightness and loudness per frame, from ReadFinished, show whether picture and sound
 * agree. Some tests put a script in the place of ffmpeg to provoke errors.
 */
using System.Diagnostics;
using System.Runtime.Versioning;
using Engine.Rendering;
using Engine.Tests.Video;
using Engine.Windowing;

namespace Engine.Tests.Capture;

/// <summary>
/// Tests of one collection do not run side by side. This matters because FFmpegProcess.Program is
/// static and some tests replace it for a while.
/// </summary>
[Collection("ffmpeg")]
public sealed class MovieCaptureTests : IDisposable
{
    private const int WIDTH = 64, HEIGHT = 32;
    /// <summary>
    /// The samples of one channel that belong to one frame at 30 frames per second; it turns frame
    /// numbers into places in the sound and back.
    /// </summary>
    private const int FRAME_SAMPLES = AudioEngine.FREQUENCY / 30;

    private readonly TestWorld _test = new();
    private readonly MediaFiles _files = new();
    private readonly Texture _screen = new(WIDTH, HEIGHT);
    private readonly MovieCapture _capture = new SceneObject("Capture").AddComponent<MovieCapture>();
    /// <summary>
    /// Stays null until the capture raises OnFinishing, so tests may use it after StopCapture but
    /// not before.
    /// </summary>
    private MovieFile? _file;

    public MovieCaptureTests()
    {
        _capture.Source = _screen;
        _capture.OnFinishing += file => _file = file;
    }

    public void Dispose()
    {
        _test.Dispose();
        _files.Dispose();
    }

    /// <summary>
    /// The first case works 50 ms on each frame, longer than the 33 ms that a frame lasts. The
    /// second runs without a pause for 1815 frames, a little over a minute of film, where a small
    /// drift between picture and sound would add up.
    /// </summary>
    [Theory]
    [InlineData(90, 50, new[] { 7, 45, 89 })]
    [InlineData(1815, 0, new[] { 1, 900, 1800 })]
    public void Each_click_lies_on_the_frame_that_shows_it_however_long_the_frames_take(int frames, int work, int[] clicks)
    {
        var music = PlayClicks(frames, clicks);
        _capture.StartCapture();
        for (var frame = 0; frame < frames; frame++)
        {
            // The picture takes its time from the music, as faces and cameras do.
            _screen.Fill(clicks.Contains(music.PositionInSamples / FRAME_SAMPLES) ? new Color32(255, 255, 255) : new Color32(0, 0, 0));
            Thread.Sleep(work);
            _test.Step();
        }
        _capture.StopCapture();

        var film = ReadFinished();
        Assert.Equal(frames, film.Length);
        // White and black lie far from the limit of 128, and clicks peak at about 0.8 against 0.3,
        // so losses from encoding do not matter.
        Assert.Equal(clicks, FramesWhere(film, frame => frame.Brightness > 128));
        Assert.Equal(clicks, FramesWhere(film, frame => frame.Loudness > 0.3f));
    }

    [Fact]
    public void What_a_camera_draws_is_filmed_frame_by_frame_up_to_the_last()
    {
        const int FRAMES = 12;
        // Covers the first frame, two in a row, and the last one, where a picture that comes late
        // or gets lost would show.
        int[] flashes = [0, 3, 4, 11];
        using var window = new GameWindow("test", 100, 100, offscreen: true);
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        var picture = new RenderTexture(WIDTH, HEIGHT);
        (_capture.Source, camera.Target, camera.HasPostProcessing) = (picture, picture, false);

        _capture.StartCapture();
        for (var frame = 0; frame < FRAMES; frame++)
        {
            camera.Background = flashes.Contains(frame) ? new Color(1, 1, 1) : Color.BLACK;
            _test.Step();
            window.FinishFrame();
        }
        _capture.StopCapture();
        // The target is destroyed right after the stop, while pictures may still be on their way.
        // The film must have the last frame nevertheless.
        camera.Target = null;
        picture.Destroy();
        _test.StepUntil(() =>
        {
            // Window frames have to go on while waiting, since the drawn pictures are delivered
            // through them.
            window.FinishFrame();
            return _file!.Completion.IsCompleted;
        });

        var film = ReadFinished();
        Assert.Equal(FRAMES, film.Length);
        Assert.Equal(flashes, FramesWhere(film, frame => frame.Brightness > 128));
    }

    /// <summary>
    /// The source is 64 wide, so the second case also checks a film that is scaled to twice the
    /// size.
    /// </summary>
    [Theory]
    [InlineData(WIDTH)]
    [InlineData(WIDTH * 2)]
    public void A_film_has_the_colours_that_were_filmed(int width)
    {
        var color = new Color32(230, 40, 120);
        _screen.Fill(color);
        _capture.Size = new(width, width / 2);
        _capture.StartCapture();
        _test.Step(5);
        _capture.StopCapture();
        MediaPlayerTests.StepUntil(_test, () => _file!.Completion.IsCompleted);

        var player = new SceneObject("Player").AddComponent<MediaPlayer>();
        player.Open(_file!.Path, MediaLocation.File, autoPlay: false);
        MediaPlayerTests.StepUntil(_test, () => player.Texture is not null);

        // The whole picture has one colour, so any pixel will do; the three channels together may
        // be off by 6.
        var shown = player.Texture!.GetPixel(10, 10);
        Assert.Equal(width, player.Texture.Width);
        Assert.Contains("yuv420p(tv, bt709, progressive)", Describe(_file.Path)); // else the server encodes it anew
        Assert.InRange(Math.Abs(shown.R - color.R) + Math.Abs(shown.G - color.G) + Math.Abs(shown.B - color.B), 0, 6);
    }

    [Fact]
    public void A_picture_that_comes_after_the_next_ones_does_not_hold_the_program_up()
    {
        var size = new PictureSize(3840, 2160);
        var encoder = new MovieEncoder(Path.Combine(_files.Folder, "late.mp4"), new(size, size, 30, 0, 0));
        var late = new TaskCompletionSource<byte[]>();
        // This picture is promised but not there, so the encoder cannot write the ones behind it
        // yet.
        encoder.Add(late.Task, []);

        // Adding happens on a thread of its own, so that an Add that blocks makes Join give false
        // after 20 seconds instead of hanging the test.
        var program = new Thread(() =>
        {
            for (var i = 0; i < 5; i++) encoder.Add(Task.FromResult(Array.Empty<byte>()), []);
        });
        program.Start();
        var goesOn = program.Join(TimeSpan.FromSeconds(20));
        // Abort comes before the late picture is cancelled, and the assertion last, so that the
        // encoder is ended in either case.
        encoder.Abort();
        late.SetCanceled();

        Assert.True(goesOn);
    }

    [Fact]
    public void A_pause_leaves_no_trace_and_the_sound_comes_as_late_as_asked()
    {
        PlayClicks(60, [4, 30]);
        _capture.AudioDelayFrames = 3;

        _capture.StartCapture();
        _test.Step(10);
        _capture.PauseCapture();
        _test.Step(10);
        _capture.ResumeCapture();
        _test.Step(20);
        _capture.StopCapture();
        
        var film = ReadFinished();
        Assert.Equal(30, film.Length);
        // The first click moves from frame 4 to 7 by the delay of 3. The second sounds in step 30,
        // after 10 steps that were paused and not filmed, so it lies on 30 - 10 + 3 = 23. Of 40
        // steps 30 are filmed.
        Assert.Equal([4 + 3, 30 - 10 + 3], FramesWhere(film, frame => frame.Loudness > 0.3f));
    }

    [Fact]
    public void A_cancelled_capture_leaves_neither_file_nor_process_and_gives_time_and_sound_back()
    {
        var time = _test.World.Clock.Source;
        _capture.StartCapture();
        _test.Step(20);
        // During a capture the world runs on another time source; the test needs this to be true,
        // or getting the old one back would prove nothing.
        Assert.NotSame(time, _test.World.Clock.Source);

        _capture.CancelCapture();
        MediaPlayerTests.WaitForDecoders(0);

        // The folder itself remains, and GetFiles would throw without it.
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(_capture.FilePath)!));
        Assert.Same(time, _test.World.Clock.Source);
        Assert.False(AudioEngine.Current.IsOffline);
    }

    [Fact]
    public void The_frame_after_a_capture_is_not_as_long_as_the_capture()
    {
        _test.World.Clock.Source = new RealTimeSource();
        _capture.StartCapture();
        _test.Step(3);

        // Started before the cancel and read after the step, so it is an upper bound for the new
        // frame's length. A clock that still counted from before the capture would add the three
        // captured frames and exceed it.
        var sinceThen = Stopwatch.StartNew();
        _capture.CancelCapture();
        _test.Step();

        Assert.InRange(Time.UnscaledDeltaTime, 0, sinceThen.Elapsed.TotalSeconds);
    }

    [Fact]
    [UnsupportedOSPlatform("windows")]
    public void A_film_that_was_cut_off_at_its_very_end_counts_as_none()
    {
        var program = Path.Combine(_files.Folder, "small-files");
        // Limits files to a single block, so ffmpeg starts well but cannot finish the film. With
        // the signal ignored, which exec passes on, a write beyond the limit fails with an error
        // instead of killing the process.
        File.WriteAllText(program, "#!/bin/sh\ntrap '' XFSZ\nulimit -f 1\nexec ffmpeg \"$@\"");
        File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);

        FFmpegProcess.Program = program;
        try
        {
            _capture.StartCapture();
            _test.Step(10);
            _capture.StopCapture();
        }
        finally
        {
            // The program's name is static, so it must be put back even when the test fails, or
            // later tests would run the script.
            FFmpegProcess.Program = "ffmpeg";
        }

        MediaPlayerTests.StepUntil(_test, () => _file!.Completion.IsCompleted);
        Assert.Equal(MediaError.EncodingFailed, _file!.Error);
        Assert.False(File.Exists(_file.Path));
    }

    [Theory]
    [UnsupportedOSPlatform("windows")]
    [InlineData("no-such-program", "", MediaError.ProgramMissing)]
    [InlineData("full-disk", "echo 'Error writing trailer: No space left on device' >&2; exit 1", MediaError.DiskFull)]
    [InlineData("broken", "exit 1", MediaError.EncodingFailed)]
    [InlineData("wrapper-without-program", "exit 127", MediaError.ProgramMissing)]
    public void What_cannot_be_written_ends_in_one_named_error_and_leaves_no_file(string program, string script, MediaError expected)
    {
        var errors = new List<MediaError>();
        _capture.OnFailed += errors.Add;
        if (script.Length > 0)
        {
            program = Path.Combine(_files.Folder, program);
            // Reading 60,000 bytes first lets the script fail in the middle of a capture rather
            // than at its start.
            File.WriteAllText(program, "#!/bin/sh\nhead -c 60000 >/dev/null\n" + script);
            File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }

        FFmpegProcess.Program = program;
        try
        {
            _capture.StartCapture();
            MediaPlayerTests.StepUntil(_test, () => errors.Count > 0);
            // Steps and a stop after the failure must not report it again; the list below has to
            // hold a single error.
            _test.Step(5);
            _capture.StopCapture();
        }
        finally
        {
            FFmpegProcess.Program = "ffmpeg";
        }

        Assert.Equal([expected], errors);
        // A capture that failed early may have handed over no file; if there is one, it must name
        // the same error.
        Assert.Equal(expected, _file?.Error ?? expected);
        Assert.False(Directory.Exists(Path.GetDirectoryName(_capture.FilePath)) && Directory.EnumerateFiles(Path.GetDirectoryName(_capture.FilePath)!).Any());
    }

    private static int[] FramesWhere((int Brightness, float Loudness)[] film, Predicate<(int Brightness, float Loudness)> condition) =>
        [.. Enumerable.Range(0, film.Length).Where(frame => condition(film[frame]))];

    private static string Describe(string film)
    {
        // Without an output file ffmpeg prints the streams of its input and ends with an error, so
        // the exit code is not looked at.
        using var ffmpeg = FFmpegProcess.Start(["-i", film]);
        ffmpeg.WaitForExit();
        return ffmpeg.Messages;
    }

    /// <summary>
    /// The clip goes on for 30 frames after the last one filmed, so the music does not run out
    /// during the capture.
    /// </summary>
    private static AudioSource PlayClicks(int frames, int[] clicks)
    {
        var clip = new AudioClip("Clicks", (frames + 30) * FRAME_SAMPLES, 1, AudioEngine.FREQUENCY);
        var click = new float[FRAME_SAMPLES / 2];
        for (var i = 0; i < click.Length; i++) click[i] = 0.8f * MathF.Sin(i * 0.2f);
        // A click lasts half a frame and starts a quarter into it. That leaves a quarter free on
        // either side, so small shifts from encoding do not carry it into a neighbouring frame.
        foreach (var frame in clicks) clip.SetData(click, frame * FRAME_SAMPLES + FRAME_SAMPLES / 4);

        var source = new SceneObject("Music").AddComponent<AudioSource>();
        source.Clip = clip;
        source.Play();
        return source;
    }

    /// <summary>Brightness and loudness of each frame of a finished film.</summary>
    private (int Brightness, float Loudness)[] ReadFinished()
    {
        MediaPlayerTests.StepUntil(_test, () => _file!.Completion.IsCompleted);
        Assert.True(_file!.IsReady);
        var path = _file.Path;
        // In this format a pixel is one byte and a frame 64 x 32 = 2048 bytes, without any header.
        // The cutting below therefore holds for films of that size alone.
        var pictures = File.ReadAllBytes(_files.Make("film.gray", $"-i {path} -f rawvideo -pix_fmt gray"));
        var sound = AudioClip.Decode(File.ReadAllBytes(_files.Make("film.wav", $"-i {path}")));
        var samples = new float[sound.Samples * sound.Channels];
        sound.GetData(samples);

        return
        [
            .. pictures.Chunk(WIDTH * HEIGHT).Select((picture, frame) =>
                ((int)picture[WIDTH], samples.Skip(frame * FRAME_SAMPLES * sound.Channels).Take(FRAME_SAMPLES * sound.Channels).DefaultIfEmpty().Max())),
        ];
    }
}
