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

    /// <summary>Numbers those that have the name of one that was found before, as two of the same make do.</summary>
    private protected static string MakeId(string name, IEnumerable<MediaDevice> foundBefore)
    {
        var twins = foundBefore.Count(known => known.Name == name);
        return twins == 0 ? name : $"{name} {twins + 1}";
    }
}
