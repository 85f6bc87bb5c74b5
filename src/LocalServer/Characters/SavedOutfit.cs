using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Clothes that somebody keeps as one.</summary>
public class SavedOutfit
{
    public long Id { get; set; }
    public long OwnerId { get; set; }
    public string? Name { get; set; }
    public SaveOutfitMethod SaveMethod { get; set; }
    public long GenderId { get; set; }
    public List<long> WardrobeIds { get; set; } = [];
    public List<UmaSharedColorInfo> Colors { get; set; } = [];
    public List<FileInfo> Files { get; set; } = [];
}
