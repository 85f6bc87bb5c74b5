#nullable disable
namespace Ravura.Services._7Digital.Models.TrackModels;

/// <summary>The provider's answer about one track.</summary>
public class TrackDetail
{
    public Track Track { get; set; }
}

/// <summary>The provider's answer about several tracks.</summary>
public class BatchTracksDetails
{
    public BatchItems Items { get; set; }
}

public class BatchItems
{
    public Track[] Tracks { get; set; }
    public TrackError[] Errors { get; set; }
}
