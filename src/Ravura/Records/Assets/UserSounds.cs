#nullable disable
using Ravura.Models.ClientServer;
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer.Assets;

/// <summary>What a sound is; two sounds of different kinds can have the same id.</summary>
public enum SoundType
{
    Song = 0,
    ExternalSong = 1,
    UserSound = 2,
}

/// <summary>A sound that a user has uploaded.</summary>
public class UserSoundFullInfo : IMainFileContainable, IPlayableMusic
{
    public long Id { get; set; }
    public int Duration { get; set; } // milliseconds
    public DateTime CreatedTime { get; set; }
    public string Name { get; set; }
    [ProtoNewField(1)] public int UsageCount { get; set; }
    [ProtoNewField(2)] public bool IsFavorite { get; set; }
    [ProtoNewField(3)] public GroupShortInfo Owner { get; set; }
    public List<FileInfo> Files { get; set; }
}

/// <summary>A sound to be uploaded.</summary>
public class CreateUserSoundModel
{
    public int Duration { get; set; } // milliseconds
    public long? Size { get; set; }
    public List<FileInfo> Files { get; set; }
    public string CopyrightCheckResults { get; set; }
}

/// <summary>A sound that many use.</summary>
public class TrendingUserSound
{
    public int UsageCount { get; set; }
    public GroupShortInfo Owner { get; set; }
    public UserSoundFullInfo UserSound { get; set; }
}

/// <summary>A favourite sound of the user; its id belongs to its kind.</summary>
public class FavouriteMusicInfo : IPlayableMusic
{
    public long Id { get; set; }
    public SoundType Type { get; set; }
    public string SongName { get; set; }
    public string ArtistName { get; set; }
    public int Duration { get; set; } // milliseconds
    [ProtoNewField(1)] public GroupShortInfo Owner { get; set; }
    [ProtoNewField(2)] public int UsageCount { get; set; }
    public List<FileInfo> Files { get; set; }
}
