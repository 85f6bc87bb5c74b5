using Ravura.Models.ClientServer.Assets;

namespace LocalServer.Characters;

/// <summary>Clothes that somebody keeps as one.</summary>
public class SavedOutfit
{
    public long Id { get; set; }
    public long OwnerId { get; set; }
    public string? Name { get; set; }
    public SaveOutfitMethod SaveMethod { get; set; }

    /// <summary>Those who can wear all of it.</summary>
    public List<long> GenderIds { get; set; } = [];
    public List<long> WardrobeIds { get; set; } = [];
    public List<UmaSharedColorInfo> Colors { get; set; } = [];
    public List<FileInfo> Files { get; set; } = [];
}
