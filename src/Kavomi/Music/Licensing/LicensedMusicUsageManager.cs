/*
 * Applies two limits to the licensed music in a level: how many songs it holds and how long each
 * is used. Usage is summed afresh from the cues of the level's events at each question, so an
 * answer holds only until the level changes. One check serves a new recording, another the
 * replacing of music in an existing event; in both, a null reason means yes.
 */
using Common;
using Extensions;
using Models;
using Ravura.Models.ClientServer;
using UIManaging.Localization;
using static Common.Constants.LicensedMusic;

namespace Modules.Sound;

/// <summary>How much licensed music one level may hold. A reason is a text for the user.</summary>
public interface ILicensedMusicUsageManager
{
    int MusicCountPerLevelLimit { get; }

    bool CanUseForNewRecording(Level targetLevel, long externalSongId, out string? reason);

    /// <summary>-1 when the song may not be recorded any further.</summary>
    float GetAllowedDurationForNextRecordingInSec(Level level, long externalSongId);

    bool CanUseForReplacing(
        Level level, long targetEventId, long externalSongId, int activationCue, long? licensedSongToReplaceId, out string? reason);
}

public sealed class LicensedMusicUsageManager : ILicensedMusicUsageManager
{
    private const int SONGS_PER_LEVEL = Constraints.LICENSED_SONGS_IN_LEVEL_COUNT_MAX;
    private const int ALLOWED_SEC = (int)Constraints.LICENSED_SONG_DURATION_USAGE_MAX_SEC;
    /// <summary>
    /// In milliseconds, like the cues and event lengths it is compared with.
    /// </summary>
    private const int ALLOWED_MS = ALLOWED_SEC * 1000;

    public static string TooManySongs => string.Format(Terms.Current.Get("LICENSED_SONGS_LIMIT_FORMAT"), SONGS_PER_LEVEL);

    public int MusicCountPerLevelLimit => SONGS_PER_LEVEL;

    public bool CanUseForNewRecording(Level targetLevel, long externalSongId, out string? reason)
    {
        // The number of songs is tested first, so its message wins when both limits are hit. The
        // time left must exceed the shortest event; just equal is refused.
        reason = null;
        // Union counts a song that is already in the level once, so a full level still takes its
        // own songs.
        if (targetLevel.GetExternalSongIds().Union([externalSongId]).Count() > SONGS_PER_LEVEL)
            reason = Messages.UNIQUE_MUSIC_PER_LEVEL_LIMIT_REACHED;
        else if (ALLOWED_MS - GetUsedMs(targetLevel, externalSongId) <= Constants.LevelDefaults.MIN_EVENT_DURATION_MS)
            reason = Messages.MAX_DURATION_PER_LEVEL_LIMIT_REACHED;
        return reason is null;
    }

    public float GetAllowedDurationForNextRecordingInSec(Level level, long externalSongId) =>
        CanUseForNewRecording(level, externalSongId, out _) ? (ALLOWED_MS - GetUsedMs(level, externalSongId)) / 1000f : -1;

    public bool CanUseForReplacing(
        Level level, long targetEventId, long externalSongId, int activationCue, long? licensedSongToReplaceId, out string? reason)
    {
        // Putting one licensed song in place of another does not raise the count, so a full level
        // matters only when none is replaced.
        var isLevelFull = licensedSongToReplaceId is null && level.GetUsedLicensedSongsIds().Length == SONGS_PER_LEVEL;
        reason = isLevelFull ? TooManySongs : GetLengthRefusal(level, level.GetEvent(targetEventId)!, externalSongId, activationCue);
        return reason is null;
    }

    private static string? GetLengthRefusal(Level level, Event target, long songId, int activationCue)
    {
        // The event already uses this song, so its length is not counted against the limit again.
        if (target.GetExternalTrackId() == songId) return null;
        if (activationCue + target.Length > ExternalTrackInfo.MAX_CLIP_LENGTH)
            return string.Format(Terms.Current.Get("LICENSED_SONG_EVENT_TOO_LONG_FORMAT"), ALLOWED_SEC);

        // The target holds another song at this point, so its length is not yet in the used time
        // and has to be added.
        var fits = target.Length + GetUsedMs(level, songId) <= ALLOWED_MS;
        return fits ? null : string.Format(Terms.Current.Get("LICENSED_SONG_LENGTH_FORMAT"), ALLOWED_SEC);
    }

    /// <summary>
    /// Adds up all uses of the song: cues 2000 to 7000 in one event and 0 to 3000 in another give
    /// 8000. An unused song gives 0.
    /// </summary>
    private static int GetUsedMs(Level level, long songId) =>
        level.Event.SelectMany(ev => ev.MusicController).Where(music => music.ExternalTrackId == songId)
            .Sum(music => music.EndCue - music.ActivationCue);
}
