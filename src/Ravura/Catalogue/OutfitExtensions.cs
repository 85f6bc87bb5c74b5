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
}
