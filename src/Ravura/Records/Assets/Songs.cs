#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>A song of the catalogue.</summary>
public class SongInfo : INamed, IMainFileContainable, IThumbnailOwner, IPlayableMusic, INewTrackable
{
    public long Id { get; set; }
    public long GenreId { get; set; }
    public string Name { get; set; }
    public int Duration { get; set; } // milliseconds
    public ArtistInfo Artist { get; set; }
    public AlbumInfo Album { get; set; }
    public bool IsNew { get; set; }
    [ProtoNewField(1)] public int UsageCount { get; set; }
    [ProtoNewField(2)] public bool IsFavorite { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>The artist of a song.</summary>
public class ArtistInfo : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>The album of a song.</summary>
public class AlbumInfo : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>A song of the catalogue as a level carries it.</summary>
public class SongFullInfo : IMainFileContainable, IThumbnailOwner, INamed, IPlayableMusic
{
    public long Id { get; set; }
    public string Name { get; set; }
    public int Duration { get; set; } // milliseconds
    public List<long> Tags { get; set; }
    public long GenreId { get; set; }
    public long LabelId { get; set; }
    public long ArtistId { get; set; }
    public string ArtistName { get; set; }
    public long? AlbumId { get; set; }
    public string AlbumName { get; set; }
    public int SortOrder { get; set; }
    public bool ParentalExplicit { get; set; }
    public long? MoodId { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A licensed track, named by its id in the catalogue of its provider.</summary>
public class ExternalSongInfo
{
    public long ExternalTrackId { get; set; }
    public string SongName { get; set; }
    public string ArtistName { get; set; }
    public int Duration { get; set; } = 30;
}
