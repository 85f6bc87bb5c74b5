#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.StartPack.Metadata;

/// <summary>A collection of wardrobe items under one theme.</summary>
public class ThemeCollectionInfo : IThumbnailOwner
{
    public long Id { get; set; }
    public string Name { get; set; }
    public bool HasLargeMarketingThumbnail { get; set; } // shown in a large cell of the home page
    [ProtoNewField(1)] public long? SeasonId { get; set; }
    public List<FileInfo> Files { get; set; }
    [ProtoNewField(2)] public long UniverseId { get; set; }
}
