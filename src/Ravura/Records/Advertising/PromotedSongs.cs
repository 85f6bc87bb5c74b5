#nullable disable
using Ravura.Models.Common;

namespace Ravura.Services.Advertising;

/// <summary>A song that is advertised, with its banner: one of the app's own or a licensed one.</summary>
public class PromotedSong : IThumbnailOwner
{
    public long Id { get; set; }
    public long? SongId { get; set; }
    public long? ExternalSongId { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>The banner of an advertised song.</summary>
public sealed record SongAdData(long SongId, string BannerUrl);
