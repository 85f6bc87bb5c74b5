/*
 * Reads title, artist, kind and id of music by matching on its class, because each source keeps
 * them in other properties. Songs, user sounds, external tracks and favourites have an arm; in
 * these matches anything else, null included, ends in the exception from Unsupported. A favourite
 * stands for a sound of another class and tells which by its Type. GetName joins the results of
 * GetArtistName and GetSoundName, and GetSoundAsset uses it to name a user sound.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Names, kinds and lengths of music, whatever its source.</summary>
public static class MusicExtensions
{
    /// <summary>
    /// Goes by the class and not by a favourite's Type: FavouriteMusicInfo is registered as
    /// UserSound, so it answers false.
    /// </summary>
    public static bool IsLicensed(this IPlayableMusic music) => music.GetModelType() == DbModelType.ExternalTrack;

    public static string? GetSoundName(this IPlayableMusic music) => music switch
    {
        SongInfo song => song.Name,
        UserSoundFullInfo userSound => userSound.Name,
        ExternalTrackInfo track => track.Title,
        FavouriteMusicInfo favourite => favourite.SongName,
        _ => throw Unsupported("Song panel does not support audio type:", music),
    };

    /// <summary>
    /// The arm for favourite user sounds must stand before the general favourite arm, which would
    /// match them too; their artist is the owner's nickname. A missing artist or owner gives null.
    /// </summary>
    public static string? GetArtistName(this IPlayableMusic music) => music switch
    {
        SongInfo song => song.Artist?.Name,
        UserSoundFullInfo userSound => userSound.Owner?.Nickname,
        ExternalTrackInfo track => track.ArtistName,
        FavouriteMusicInfo { Type: SoundType.UserSound } favourite => favourite.Owner?.Nickname,
        FavouriteMusicInfo favourite => favourite.ArtistName,
        _ => throw Unsupported("Song panel does not support audio type:", music),
    };

    /// <summary>Artist and title, or the title alone.</summary>
    public static string? GetName(this IPlayableMusic music)
    {
        var artist = music.GetArtistName();
        // Artist "A" and title "B" give "A - B"; a null or empty artist gives "B", without a stray
        // dash.
        return string.IsNullOrEmpty(artist) ? music.GetSoundName() : $"{artist} - {music.GetSoundName()}";
    }

    /// <summary>
    /// What DbModelType calls ExternalTrack is ExternalSong here.
    /// </summary>
    public static SoundType GetFavoriteSoundType(this IPlayableMusic music) => music switch
    {
        SongInfo => SoundType.Song,
        UserSoundFullInfo => SoundType.UserSound,
        ExternalTrackInfo => SoundType.ExternalSong,
        FavouriteMusicInfo favourite => favourite.Type,
        _ => throw Unsupported("Failed to determine SoundType for", music),
    };

    /// <summary>
    /// The match only rejects other classes. A favourite's Id is that of the sound itself, since
    /// GetSoundAsset hands it on to the song or user sound it makes.
    /// </summary>
    public static long GetSoundId(this IPlayableMusic music) =>
        music is SongInfo or UserSoundFullInfo or ExternalTrackInfo or FavouriteMusicInfo
            ? music.Id
            : throw Unsupported("Failed to determine id for", music);

    public static bool IsFavoriteSound(this IPlayableMusic? music) => music is FavouriteMusicInfo;

    /// <summary>Minutes and seconds; whole hours are not shown.</summary>
    public static string GetDurationFormatted(this IPlayableMusic music) =>
        TimeSpan.FromMilliseconds(music.Duration).ToString(@"mm\:ss");

    /// <summary>The playable sound behind a favourite.</summary>
    public static IPlayableMusic GetSoundAsset(this FavouriteMusicInfo favorite) => favorite.Type switch
    {
        SoundType.Song => new SongInfo { Id = favorite.Id, Files = favorite.Files, Duration = favorite.Duration },
        SoundType.UserSound => new UserSoundFullInfo
        {
            Id = favorite.Id,
            Files = favorite.Files,
            Duration = favorite.Duration,
            Name = favorite.GetName(),
            IsFavorite = true,
            Owner = favorite.Owner,
            UsageCount = favorite.UsageCount,
        },
        SoundType.ExternalSong => throw new ArgumentException("External song conversion is not supported"),
        _ => throw new ArgumentOutOfRangeException(nameof(favorite), favorite.Type, null),
    };

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it in a throw
    /// expression within a switch arm. For null music the class name is left blank.
    /// </summary>
    private static InvalidOperationException Unsupported(string problem, IPlayableMusic? music) =>
        new($"{problem} {music?.GetType().Name}");
}
