/*
 * Wraps a sound in a model whose title and artist are settled in the constructor call, so a row
 * can show it without knowing its kind. The wrapped sound also travels in the event that a tap
 * posts.
 */
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;
using Ravura.Services._7Digital.Models;
using UIManaging.Localization;

namespace UIManaging.Pages.MusicSelection;

/// <summary>Gives every kind of sound the one shape that the rows of the music page show.</summary>
public abstract class PlayableItemModel(IPlayableMusic music, string? title, string? artistName)
{
    public IPlayableMusic Music => music;

    public long Id => music.Id;

    public string? Title => title;

    public string? ArtistName => artistName;

    /// <summary>
    /// No cue is passed, so the event carries 0 and asks for the sound from its start.
    /// </summary>
    public void TogglePlay() => EventBus<SongSelectedEvent>.Post(new SongSelectedEvent(music));
}

public sealed class PlayableSongModel(SongInfo song) : PlayableItemModel(song, song.Name, song.Artist?.Name);

public sealed class PlayableTrackModel(ExternalTrackInfo track) : PlayableItemModel(track, track.Title, track.ArtistName)
{
    /// <summary>
    /// The cast holds because the constructor hands this same track to the base as Music.
    /// </summary>
    public ExternalTrackInfo TrackInfo => (ExternalTrackInfo)Music;
}

/// <summary>
/// Without an owner or a nickname, the artist line falls back to a localized text.
/// </summary>
public sealed class PlayableTrendingUserSoundModel(PlayableTrendingUserSound sound)
    : PlayableItemModel(sound, sound.UserSound.Name, sound.Owner?.Nickname ?? Terms.Current.Get("SOUND_TRENDING"));

public sealed class PlayableUserSoundModel(UserSoundFullInfo sound) : PlayableItemModel(sound, sound.Name, Terms.Current.Get("SOUND_OWN"))
{
    public UserSoundFullInfo UserSoundFullInfo => (UserSoundFullInfo)Music;
}
