#nullable disable
namespace Ravura.Models.Common;

/// <summary>One file in the cache of this device, as its index knows it.</summary>
public class FileData
{
    /// <summary>Relative to the cache.</summary>
    public string Path { get; set; }
    public string Version { get; set; }
    public DateTime DownloadedDateUTC { get; set; }
    public DateTime LastUsedDateUTC { get; set; }
    public int UsingCount { get; set; }
    public string AssetTypeName { get; set; }
    public long AssetId { get; set; }
    public long SizeKb { get; set; }
}
