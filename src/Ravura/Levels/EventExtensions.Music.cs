/*
 * Reads and changes the music of an event, which is a song, a user sound or an external track held
 * by one music controller. The controller stores an id and a record for each of the three. Checks
 * such as HasMusic without a parameter and HasTheSameMusic go by the ids, while GetMusic and what
 * builds on it go by the records. HasAnyAudio also takes in the voice tracks of the characters.
 */
using Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Extensions;

public static partial class EventExtensions
{
    public static bool HasMusicController(this Event ev) => ev.GetMusicController() is not null;

    /// <summary>
    /// A controller alone is not enough; one of the three ids must be set.
    /// </summary>
    public static bool HasMusic(this Event ev) =>
        ev.GetMusicController() is { } music && (music.SongId ?? music.UserSoundId ?? music.ExternalTrackId) is not null;

    /// <summary>Whether the event plays this music.</summary>
    public static bool HasMusic(this Event ev, IPlayableMusic music)
    {
        ev.ThrowExceptionIfEventIsNull();
        ArgumentNullException.ThrowIfNull(music);
        // The type is compared as well, because an id identifies music only within its kind: a
        // song 5 and a user sound 5 are different music.
        return ev.GetMusic() is { } played && played.GetModelType() == music.GetModelType() && played.Id == music.Id;
    }

    public static MusicController? GetMusicController(this Event ev)
    {
        ev.ThrowExceptionIfEventIsNull();
        return ev.MusicController?.FirstOrDefault();
    }

    public static void SetMusicController(this Event ev, MusicController? controller)
    {
        ev.ThrowExceptionIfEventIsNull();
        ev.MusicController = ev.MusicController.ReplaceWith(controller);
    }

    /// <summary>
    /// Does nothing when the event has no music controller.
    /// </summary>
    public static void SetMusicActivationCue(this Event ev, int cue)
    {
        if (ev.GetMusicController() is { } controller) controller.ActivationCue = cue;
    }

    public static void SetMusicEndCue(this Event ev, int cue)
    {
        if (ev.GetMusicController() is { } controller) controller.EndCue = cue;
    }

    public static SongInfo? GetSong(this Event ev) => ev.GetMusicController()?.Song;

    public static UserSoundFullInfo? GetUserSound(this Event ev) => ev.GetMusicController()?.UserSound;

    public static ExternalTrackInfo? GetExternalTrack(this Event ev) => ev.GetMusicController()?.ExternalTrack;

    /// <summary>
    /// No music controller is created here; SetSong is handed whatever GetMusicController finds,
    /// which can be null.
    /// </summary>
    public static void SetSong(this Event ev, SongInfo? song) => ev.GetMusicController().SetSong(song);

    public static void SetUserSound(this Event ev, UserSoundFullInfo? userSound) => ev.GetMusicController().SetUserSound(userSound);

    public static void SetExternalTrack(this Event ev, ExternalTrackInfo? externalTrack) =>
        ev.GetMusicController().SetExternalTrack(externalTrack);

    /// <summary>
    /// When several records are set, the song wins over the user sound, and that over the external
    /// track. The result can be null although HasMusic is true, if only an id is set.
    /// </summary>
    public static IPlayableMusic? GetMusic(this Event ev) =>
        ev.GetSong() ?? ev.GetUserSound() ?? (IPlayableMusic?)ev.GetExternalTrack();

    public static bool HasTheSameMusic(this Event target, Event? compare)
    {
        ThrowExceptionIfEventIsNull(target);
        if (target.GetMusicController() is not { } music || compare?.GetMusicController() is not { } other) return false;

        // Ids are compared within one kind. The null checks matter because two unset ids would
        // compare as equal: two events with different songs and no user sound would otherwise
        // match on the missing sound.
        return (music.SongId is not null && music.SongId == other.SongId)
               || (music.UserSoundId is not null && music.UserSoundId == other.UserSoundId)
               || (music.ExternalTrackId is not null && music.ExternalTrackId == other.ExternalTrackId);
    }

    /// <summary>
    /// Removes the controller as a whole, and the cues stored on it as well.
    /// </summary>
    public static void RemoveMusic(this Event ev) => ev.SetMusicController(null);

    public static long? GetExternalTrackId(this Event ev) => ev.GetMusicController()?.ExternalTrackId;

    public static bool HasExternalTrack(this Event ev) => ev.GetExternalTrackId() is not null;

    /// <summary>
    /// Only voice track records count, read from the first face and voice controller of each
    /// character.
    /// </summary>
    public static bool HasVoiceTrack(this Event ev) => ev.GetVoiceTracks().Length > 0;

    public static bool HasAnyAudio(this Event ev) => ev.HasMusic() || ev.HasVoiceTrack();
}
