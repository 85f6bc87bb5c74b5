using Ravura.Models.ClientServer.Assets;

namespace Extensions;

public static class OutfitExtensions
{
    /// <summary>The short form of an outfit; it shares the list of files.</summary>
    public static OutfitShortInfo ToShortInfo(this OutfitFullInfo outfitFullInfo) => new()
    {
        Id = outfitFullInfo.Id,
        Name = outfitFullInfo.Name,
        SaveMethod = outfitFullInfo.SaveMethod,
        Files = outfitFullInfo.Files,
    };

    /// <summary>What the server makes a new outfit of. With an id it is that one, changed.</summary>
    public static OutfitSaveModel ToSaveModel(this OutfitFullInfo outfit, SaveOutfitMethod saveMethod) => new()
    {
        SaveMethod = saveMethod,
        Files = outfit.Files,
        WardrobeIds = [.. outfit.Wardrobes.Select(item => item.Id)],
        UmaSharedColors = [.. outfit.UmaSharedColors ?? []],
    };
}
