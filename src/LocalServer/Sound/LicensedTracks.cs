/*
 * Serves tracks and playlists of a music provider from the world tables, and their clips and
 * covers from the world files. Lookups by id start at Find, which also returns withdrawn tracks;
 * FindAvailable is the one that leaves them out. The other methods turn these records into the
 * shapes that the app or the provider's own models use. Playlists hold only track ids, which are
 * resolved when a playlist is read.
 */
using Extensions;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Services._7Digital.Models;
using Ravura.Services._7Digital.Models.PlaylistModels;
using Artist = Ravura.Services._7Digital.Models.Artist;
using Track = Ravura.Services._7Digital.Models.Track;

namespace LocalServer.Sound;

/// <summary>The music of a provider: its tracks may be played as short clips, and some can't be had any more.</summary>
public class LicensedTracks(WorldTables tables, WorldFiles files, Addresses addresses)
{
    public const string TRACKS = "sound/licensed-tracks";
    private const string PLAYLISTS = "sound/playlists";

    /// <summary>
    /// Used to look up a track's files and also as a part of the cover's address, so both must
    /// agree on this name.
    /// </summary>
    private static readonly AssetKind KIND = AssetKind.Named("ExternalTrack");

    /// <summary>
    /// A match in the artist's name is enough to be found, but the order depends on the title
    /// alone.
    /// </summary>
    public IEnumerable<LicensedTrack> Search(string text) =>
        tables.All<LicensedTrack>(TRACKS)
            .Where(track => track.Title.HasPart(text) || track.Artist.HasPart(text))
            .OrderByCloseness(text, track => track.Title);

    /// <summary>
    /// Answers null for an unknown id, but not for a withdrawn track. Code that is about to use the
    /// music needs FindAvailable.
    /// </summary>
    public LicensedTrack? Find(long id) => tables.Find<LicensedTrack>(TRACKS, id);

    /// <summary>
    /// The pattern fails for null too, so unknown and withdrawn tracks look the same to the caller.
    /// </summary>
    public LicensedTrack? FindAvailable(long id) => Find(id) is { IsWithdrawn: false } track ? track : null;

    public ExternalSongInfo? Describe(long id) =>
        Find(id) is { } track ? new ExternalSongInfo { ExternalTrackId = id, SongName = track.Title, ArtistName = track.Artist,
            Duration = track.Duration } : null;

    /// <summary>
    /// The provider's model has int ids, so a track's id must fit into an int to survive the cast.
    /// The release is made from the track itself, with the same id, title and artist. The track
    /// needs a thumbnail, or CoverOf throws.
    /// </summary>
    public Track DescribeFully(LicensedTrack track)
    {
        var artist = new Artist { id = track.ArtistId, name = track.Artist, appearsAs = track.Artist };
        return new Track
        {
            id = (int)track.Id,
            title = track.Title,
            version = "",
            type = "track",
            artist = artist,
            duration = track.Duration,
            explicitContent = track.IsExplicit,
            isrc = track.Isrc,
            release = new Release { id = (int)track.Id, title = track.Title, artist = artist, image = CoverOf(track.Id) },
        };
    }

    /// <summary>
    /// Null when the track has no main file.
    /// </summary>
    public FileInfo? ClipOf(long id) => files.Of(KIND, id).Find(file => file.FileType == FileType.MainFile);

    /// <summary>
    /// The target is a playlist's key, while paging works on ids, so the key is translated first;
    /// an unknown key gives the page no target. SortOrder pads the id to four digits, 7 to "0007",
    /// so that sorting as text agrees with the numbers up to 9999.
    /// </summary>
    public List<ExternalPlaylistInfo> GetPlaylists(string? target, int next, int previous)
    {
        var all = tables.All<TrackList>(PLAYLISTS);
        var page = new Page(all.FirstOrDefault(list => list.Key == target)?.Id, next, previous);
        return
        [
            .. page.Of([.. all.Select(list => new ListedId(list.Id, IsShown: true))])
                .Select(id => tables.Get<TrackList>(PLAYLISTS, id))
                .Select(list => new ExternalPlaylistInfo { Id = list.Id, ExternalPlaylistId = list.Key,
                    SortOrder = list.Id.ToString("D4") }),
        ];
    }

    /// <summary>
    /// Each id in TrackIds must exist in the tracks table, since the result of Find is used without
    /// a check for null. Withdrawn tracks stay in the playlist.
    /// </summary>
    public PlaylistResponse GetPlaylist(string key)
    {
        var list = tables.All<TrackList>(PLAYLISTS).FirstOrDefault(list => list.Key == key) ?? throw Refusal.NotFound("This playlist");
        return new PlaylistResponse
        {
            playlist = new Playlist
            {
                id = list.Key,
                name = list.Name,
                tracks = [.. list.TrackIds.Select(id =>
                    new PlaylistTrack { trackId = id.ToString(), trackTitle = Find(id)!.Title, artistAppearsAs = Find(id)!.Artist })],
            },
        };
    }

    /// <summary>
    /// Names of enum members can't begin with a digit, so the underscore in front is cut off: a
    /// member _128x128 would appear as 128x128. The version at the end gives a changed cover a new
    /// address. First throws when the track has no thumbnail.
    /// </summary>
    private string CoverOf(long id)
    {
        var cover = files.Of(KIND, id).First(file => file.FileType == FileType.Thumbnail);
        return $"{addresses.Files}/api/Cdn/{KIND.Name}/{id}/Thumbnail/{cover.Resolution.ToString()!.TrimStart('_')}/{cover.Version}";
    }

    /// <summary>
    /// Key is how callers name a playlist; Id serves paging and sort order. The order of TrackIds
    /// is the order in which the tracks are listed.
    /// </summary>
    private sealed class TrackList : IEntity
    {
        public long Id { get; set; }
        public string Key { get; set; } = "";
        public string Name { get; set; } = "";
        public List<long> TrackIds { get; set; } = [];
    }
}

/// <summary>One track of the music provider.</summary>
public class LicensedTrack : IEntity
{
    public long Id { get; set; }
    public string Title { get; set; } = "";
    public int ArtistId { get; set; }
    public string Artist { get; set; } = "";

    /// <summary>In seconds.</summary>
    public int Duration { get; set; }
    public string Isrc { get; set; } = "";
    public bool IsExplicit { get; set; }

    /// <summary>Searches still find it, but nobody may use it.</summary>
    public bool IsWithdrawn { get; set; }
}
