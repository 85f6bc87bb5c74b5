#nullable disable
using Ravura.Models.ClientServer;

namespace Ravura.Services._7Digital.Models.PlaylistModels;

/// <summary>A playlist that the backend has chosen from the provider's.</summary>
public class ExternalPlaylistInfo
{
    public long Id { get; set; }
    public string ExternalPlaylistId { get; set; }
    public string SortOrder { get; set; }
}

public class PlaylistResponse
{
    public Playlist playlist { get; set; }
}

public class Playlist
{
    public string id { get; set; }
    public string name { get; set; }
    public List<PlaylistTrack> tracks { get; set; }
}

public class PlaylistTrack
{
    public string playlistItemId { get; set; }
    public string trackId { get; set; }
    public string trackTitle { get; set; }
    public string trackVersion { get; set; }
    public string artistAppearsAs { get; set; }
    public string releaseId { get; set; }
    public string releaseTitle { get; set; }
    public string releaseArtistAppearsAs { get; set; }
    public string releaseVersion { get; set; }
    public string source { get; set; }
    public string audioUrl { get; set; }
    public string user { get; set; }
}

/// <summary>A playlist with its tracks, as the app shows it.</summary>
public class PlaylistInfo
{
    public string Title { get; set; }
    public ExternalTrackInfo[] Tracks { get; set; } // null when they could not be read
}
