
namespace LocalServer.Characters;

/// <summary>A character as it is kept: what it wears is named by ids.</summary>
public class SavedCharacter
{
    public long Id { get; set; }
    public long OwnerId { get; set; }
    public string Name { get; set; } = "";
    public long GenderId { get; set; }
    public long StyleId { get; set; }
    public long UniverseId { get; set; } = 1;
    public byte[] Recipe { get; set; } = [];
    public List<long> WardrobeIds { get; set; } = [];

    /// <summary>Absent while a character of the sample world has only the files that came with it.</summary>
    public List<FileInfo>? Files { get; set; }
    public Guid Version { get; set; }
}
