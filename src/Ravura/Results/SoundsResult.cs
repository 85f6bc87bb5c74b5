/*
 * Holds three lists of sounds without any success or error state; each is null until it is set.
 */
#nullable disable
using Ravura.Models.ClientServer.Assets;

namespace Ravura.Results;

/// <summary>Sounds of all kinds, found together.</summary>
public class SoundsResult
{
    public List<SongInfo> Songs { get; set; }
    public List<UserSoundFullInfo> UserSounds { get; set; }
    public List<ExternalSongShortInfo> ExternalSongs { get; set; }
}
