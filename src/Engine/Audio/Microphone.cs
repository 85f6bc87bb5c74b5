namespace Engine;

/// <summary>A device that hears.</summary>
public abstract class Microphone(string name, string uniqueId) : MediaDevice(name, uniqueId)
{
    public abstract bool IsRunning { get; }

    /// <summary>Hands over what is heard piece by piece, on any thread; false when the device cannot be opened.</summary>
    public abstract bool Start(Action<SampleBuffer> onSamples);

    public abstract void Stop();

    public override string ToString() => $"microphone:{UniqueId}";
}
