using System.Globalization;
using Engine.Rendering;

namespace Engine;

/// <summary>
/// Turns what a texture shows into an MP4. While it runs, each frame of the app moves its time by exactly one frame of
/// the movie and takes exactly that much sound, however long the drawing takes.
/// </summary>
public sealed class MovieCapture : Component
{
    private readonly Queue<float[]> _delayedSound = [];
    private MovieEncoder? _encoder;
    private IClockSource? _outsideTime;
    private int _outsideSamples;
    private long _frames;
    private bool _hasToldFailure;

    /// <summary>A folder of the user's data.</summary>
    [Optional] public string Folder { get; set; } = "Movies";

    [Optional] public int FrameRate { get; set; } = 30;

    /// <summary>What is filmed. Its size must not change during a capture; the height is even, the width a multiple of four.</summary>
    public Texture? Source { get; set; }

    /// <summary>Of the movie; that of the source when not set.</summary>
    public PictureSize Size { get; set; }

    /// <summary>Bits a second; 0 leaves the choice to the encoder.</summary>
    public int AverageBitRate { get; set; }

    public int MaxBitRate { get; set; }

    /// <summary>Samples for each pixel that cameras take at least while they are filmed.</summary>
    public int AntiAliasing { get; set; } = 1;

    /// <summary>By how many frames the sound comes later than it was played.</summary>
    public int AudioDelayFrames { get; set; }

    /// <summary>The file of the latest capture.</summary>
    public string FilePath { get; private set; } = "";

    public bool IsCapturing => _encoder is not null;

    public bool IsPaused { get; private set; }

    /// <summary>A stopped capture begins to write its last frames.</summary>
    [Optional] public UIEvent<MovieFile> OnFinishing { get; set; } = new();

    /// <summary>Nothing more will be written. The capture still waits for its end.</summary>
    [Optional] public UIEvent<MediaError> OnFailed { get; set; } = new();

    public void StartCapture()
    {
        if (IsCapturing || Source is not { } source) return;

        var size = new PictureSize(source.Width, source.Height);
        FilePath = FindNewPath();
        _frames = 0;
        _hasToldFailure = IsPaused = false;
        _delayedSound.Clear();
        try
        {
            _encoder = new(FilePath, new(size, Size == default ? size : Size, FrameRate, AverageBitRate, MaxBitRate));
        }
        catch (Exception e) when (e is MediaException or IOException or UnauthorizedAccessException)
        {
            var error = (e as MediaException)?.Error ?? MediaError.EncodingFailed;
            Log.Error($"No movie can be made: {error}, {e.Message}");
            OnFailed.Invoke(error);
            return;
        }

        _outsideSamples = Camera.Quality.Samples;
        Camera.Quality.Samples = Math.Max(_outsideSamples, AntiAliasing);
        AudioEngine.Current.BeginOffline();
        World.Current.Frame.Add(FramePhase.EndOfFrame, CaptureFrame);
        TakeTime();
    }

    /// <summary>Until the capture goes on, neither picture nor sound is added.</summary>
    public void PauseCapture()
    {
        if (!IsCapturing || IsPaused) return;

        IsPaused = true;
        GiveTimeBack();
    }

    public void ResumeCapture()
    {
        if (!IsPaused) return;

        IsPaused = false;
        TakeTime();
    }

    /// <summary>Returns at once; <see cref="OnFinishing"/> hands out the file, which is ready later.</summary>
    public void StopCapture()
    {
        if (_encoder is not { } encoder) return;

        End();
        encoder.Complete();
        OnFinishing.Invoke(encoder.File);
    }

    /// <summary>Leaves no file.</summary>
    public void CancelCapture()
    {
        if (_encoder is not { } encoder) return;

        End();
        encoder.Abort();
    }

    protected override void OnDestroyed() => CancelCapture();

    private void End()
    {
        _encoder = null;
        World.Current.Frame.Remove(FramePhase.EndOfFrame, CaptureFrame);
        if (!IsPaused) GiveTimeBack();
        IsPaused = false;
        AudioEngine.Current.EndOffline();
        Camera.Quality.Samples = _outsideSamples;
    }

    private void TakeTime()
    {
        var clock = World.Current.Clock;
        _outsideTime = clock.Source;
        clock.Source = new MovieTimeSource(FrameRate);
    }

    private void GiveTimeBack()
    {
        // What has passed outside since then must not come as one huge step.
        _outsideTime!.NextStep();
        World.Current.Clock.Source = _outsideTime;
    }

    private void CaptureFrame()
    {
        if (IsPaused)
        {
            AudioEngine.Current.Skip(Time.UnscaledDeltaTime);
            return;
        }

        _encoder!.Add(Source!.RentFilmPictureAsync(), TakeSound());
        if (_encoder.File.Error is not MediaError.None and var error && !_hasToldFailure)
        {
            _hasToldFailure = true;
            OnFailed.Invoke(error);
        }
    }

    private float[] TakeSound()
    {
        var length = CountSamples(_frames + 1) - CountSamples(_frames);
        if (_frames++ == 0)
        {
            for (var i = 0; i < AudioDelayFrames; i++) _delayedSound.Enqueue(new float[length * AudioEngine.CHANNELS]);
        }

        var sound = new float[length * AudioEngine.CHANNELS];
        AudioEngine.Current.Render(sound);
        _delayedSound.Enqueue(sound);
        return _delayedSound.Dequeue();
    }

    private long CountSamples(long frames) => frames * AudioEngine.FREQUENCY / FrameRate;

    private string FindNewPath()
    {
        var name = DateTime.Now.ToString("yyyy-MM-dd-HH-mm-ss", CultureInfo.InvariantCulture);
        var path = Path.Combine(World.Current.Settings.DataFolder, Folder, name);
        var number = 1;
        while (File.Exists(path + Ending(number)) || path + Ending(number) == FilePath) number++;
        return path + Ending(number);

        static string Ending(int number) => number == 1 ? ".mp4" : $"-{number}.mp4";
    }
}
