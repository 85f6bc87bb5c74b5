namespace LocalServer.Sound;

/// <summary>A sound that somebody recorded or took from a video.</summary>
public class SavedSound
{
    public long Id { get; set; }

    /// <summary>Absent once the one who made it has left.</summary>
    public long? OwnerId { get; set; }
    public string Name { get; set; } = "";
    public int Duration { get; set; }
    public DateTime CreatedAt { get; set; }

    /// <summary>Absent while a sound of the sample world has only the file that came with it.</summary>
    public List<FileInfo>? Files { get; set; }
}
