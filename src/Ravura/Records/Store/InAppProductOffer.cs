#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer.AssetStore;

/// <summary>A product of the store, with its pictures.</summary>
public class InAppProductOffer : IThumbnailOwner
{
    public long Id { get; set; }
    public List<FileInfo> Files { get; set; }
}
