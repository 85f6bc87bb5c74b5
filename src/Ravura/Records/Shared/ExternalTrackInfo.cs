#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.ClientServer;

/// <summary>A licensed track as the app plays and stores it.</summary>
public sealed class ExternalTrackInfo : IPlayableMusic
{
    /// <summary>In milliseconds. The provider hands out no more of a track, however long it is.</summary>
    public const int MAX_CLIP_LENGTH = 30_000;

    public long Id { get; set; }
    public string ThumbnailUrl { get; set; }
    public string Title { get; set; }
    public string ArtistName { get; set; }
    public int Duration { get; set; } // milliseconds
    public bool ExplicitContent { get; set; }
    public List<FileInfo> Files { get; set; }

    /// <summary>The milliseconds that can be played of a track of so many seconds.</summary>
    public static int GetClipLength(long trackSeconds) => (int)Math.Clamp(trackSeconds * 1000, 0, MAX_CLIP_LENGTH);
}
