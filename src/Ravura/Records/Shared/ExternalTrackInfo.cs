#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer;

/// <summary>A licensed track as the app plays and stores it.</summary>
public sealed class ExternalTrackInfo : IPlayableMusic
{
    public long Id { get; set; }
    public string ThumbnailUrl { get; set; }
    public string Title { get; set; }
    public string ArtistName { get; set; }
    public int Duration { get; set; } // milliseconds
    public bool ExplicitContent { get; set; }
    public List<FileInfo> Files { get; set; }
}
