#nullable disable
using Ravura.Modules.Serialization;

namespace Ravura.Results;

/// <summary>Whether a licensed track can still be used, and how much it is.</summary>
public class ExternalSongShortInfo
{
    public long Id { get; set; }
    public bool IsAvailable { get; set; }
    [ProtoNewField(1)] public int UsageCount { get; set; }
    [ProtoNewField(2)] public bool IsFavorite { get; set; }
}
