namespace Kavomi.Tests.Levels;

/// <summary>Hears the same each time; without a sound it can't be opened, and with an empty one it takes too long to open.</summary>
internal sealed class FixedMicrophone(string id, float[]? sound) : Microphone(id, id)
{
    private bool _isRunning;

    public float[]? Sound { get; set; } = sound;

    public override bool IsRunning => _isRunning;

    public override bool Start(Action<SampleBuffer> onSamples)
    {
        if (Sound is { Length: > 0 }) onSamples(new SampleBuffer(Sound, 1, 16_000));
        return _isRunning = Sound is not null;
    }

    public override void Stop() => _isRunning = false;
}
