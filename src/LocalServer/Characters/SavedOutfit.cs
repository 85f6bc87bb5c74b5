using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Clothes that somebody keeps as one.</summary>
public class SavedOutfit
{
    public long Id { get; set; }
    public long OwnerId { get; set; }
    public string? Name { get; set; }
    public SaveOutfitMethod SaveMethod { get; set; }

    /// <summary>That of the character for whom it was saved, and those for whom all of it is made.</summary>
    public List<long> GenderIds { get; set; } = [];
    public List<long> WardrobeIds { get; set; } = [];
    public List<UmaSharedColorInfo> Colors { get; set; } = [];

    /// <summary>Absent while an outfit of the sample world has only the files that came with it.</summary>
    public List<FileInfo>? Files { get; set; }
}
