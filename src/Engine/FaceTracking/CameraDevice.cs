namespace Engine;

/// <summary>A device that sees. It is used from one thread at a time, which need not be the main one.</summary>
public abstract class CameraDevice(string name, string uniqueId) : MediaDevice(name, uniqueId)
{
    /// <summary>It was pulled out. Ask on the main thread.</summary>
    public virtual bool IsGone => false;

    /// <summary>False when the device cannot be opened, because another program uses it, for example.</summary>
    public abstract bool Start();

    public abstract CameraReading Read(CameraPicture picture);

    public abstract void Stop();

    public override string ToString() => $"camera:{UniqueId}";
}

public enum CameraReading
{
    /// <summary>The next picture is not there yet.</summary>
    Waiting,
    Picture,

    /// <summary>The device has gone; it may come back.</summary>
    Lost,
}
