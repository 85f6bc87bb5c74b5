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

    /// <summary>Whether this run of the app has seen that the file is the one that was noted.</summary>
    internal bool IsSeen { get; set; }
}
