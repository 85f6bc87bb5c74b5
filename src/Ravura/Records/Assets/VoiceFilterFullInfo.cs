/*
 * Plain data for one voice effect: its sound parameters, files, category, tags and offer.
 * AssetInfoExtensions.ToAssetModel also makes instances with just Id and Files filled in, so a
 * reader can meet one whose Name is null and whose category id is 0.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>An effect for a recorded voice; a parameter without a value is not set.</summary>
public class VoiceFilterFullInfo : IThumbnailOwner, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public List<FileInfo> Files { get; set; }
    /// <summary>
    /// Null and 0 differ for the nullable parameters: 0 is a value that was set.
    /// </summary>
    public int? Volume { get; set; }
    public int? Pitch { get; set; }
    public int? SendLevel { get; set; }
    public int? WetMixLevel { get; set; }
    public int? EffectParameters { get; set; }
    public long VoiceFilterCategoryId { get; set; }
    public List<long> Tags { get; set; }
    public int SortOrder { get; set; }
    public string DisplayName { get; set; }
    public AssetOfferInfo AssetOffer { get; set; }
}
