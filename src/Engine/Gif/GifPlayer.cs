using Engine.UI;

namespace Engine;

/// <summary>Plays an animated GIF into a picture of the user interface.</summary>
public sealed class GifPlayer : Component
{
    /// <summary>After a hitch the animation goes on where it was.</summary>
    private const double LONGEST_STEP = 0.3;

    private AnimatedPicture? _picture;
    private int _frame;
    private double _secondsLeft;
    private int _loads;

    [Optional] public RawImage? Target { get; set; }

    [Optional] public bool Loop { get; set; } = true;

    /// <summary>Begins by itself once the first frame is there.</summary>
    [Optional] public bool PlaysOnReady { get; set; } = true;

    /// <summary>The first frame is there.</summary>
    [Optional] public UIEvent OnReady { get; set; } = new();

    public bool IsPlaying { get; private set; }

    public Texture? Texture { get; private set; }

    /// <summary>
    /// Takes the bytes of a GIF file, and ends when the first frame is there; what cannot be read is logged and leaves nothing to play.
    /// </summary>
    public async Task Load(byte[] file)
    {
        Unload();
        var load = _loads;
        var picture = await Task.Run(() =>
        {
            var opened = AnimatedPicture.Open(file);
            opened?.Decode(0);
            return opened;
        });

        if (load != _loads) picture?.Dispose();
        else if (picture is null) Log.Warning("An animated picture cannot be read.");
        else Begin(picture);
    }

    public void Play()
    {
        if (_picture is null) return;

        if (IsAtEnd) Rewind();
        IsPlaying = true;
    }

    /// <summary>Keeps the frame that is shown.</summary>
    public void Pause() => IsPlaying = false;

    /// <summary>Goes back to the first frame.</summary>
    public void Stop()
    {
        IsPlaying = false;
        if (_frame != 0) Rewind();
    }

    protected internal override void OnUpdate()
    {
        if (!IsPlaying) return;

        _secondsLeft -= Math.Min(Time.UnscaledDeltaTime, LONGEST_STEP);
        while (_secondsLeft <= 0 && IsPlaying)
        {
            if (_frame + 1 < _picture!.FrameCount) Show(_frame + 1);
            else if (Loop) Show(0);
            else IsPlaying = false;
        }
    }

    protected override void OnDestroyed() => Unload();

    private bool IsAtEnd => !Loop && _secondsLeft <= 0;

    private void Begin(AnimatedPicture picture)
    {
        _picture = picture;
        Texture = new(picture.Width, picture.Height);
        Texture.SetPixels(picture.Pixels);
        _secondsLeft = picture.GetSeconds(0);
        if (Target != null) Target!.Texture = Texture;
        IsPlaying = PlaysOnReady;
        OnReady.Invoke();
    }

    private void Rewind()
    {
        _secondsLeft = 0;
        Show(0);
    }

    private void Show(int frame)
    {
        _frame = frame;
        _secondsLeft += _picture!.GetSeconds(frame);
        _picture.Decode(frame);
        Texture!.SetPixels(_picture.Pixels);
    }

    public void Unload()
    {
        _loads++;
        IsPlaying = false;
        _frame = 0;
        _picture?.Dispose();
        _picture = null;
        Texture?.Destroy();
        Texture = null;
    }
}
