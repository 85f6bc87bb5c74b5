namespace Engine;

public enum DeviceLocation
{
    Unknown,
    Internal,
    External,
}

/// <summary>A microphone or camera of the computer.</summary>
/// <param name="uniqueId">Made of the device's name, so that a stored choice outlives a restart.</param>
public abstract class MediaDevice(string name, string uniqueId)
{
    public string Name { get; } = name;

    public string UniqueId { get; } = uniqueId;

    public DeviceLocation Location { get; init; }

    /// <summary>The system would take this one if nobody chose.</summary>
    public bool IsDefaultForAudio { get; init; }
}
