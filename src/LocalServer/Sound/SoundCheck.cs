/*
 * Refuses a level when music in any of its events can't be used. RequireAvailable gathers the
 * events that fail IsAvailable and throws one refusal naming them all, so the client can mark
 * every clip at once.
 */
using LocalServer.Levels;
using LocalServer.Web;
using LocalServer.World;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Sound;

/// <summary>Whether the caller may use the music of a level.</summary>
public class SoundCheck(WorldTables tables, LicensedTracks licensed, UserSounds sounds, LevelAccess access)
{
    /// <summary>The client tells which clips need other music.</summary>
    public void RequireAvailable(IEnumerable<EventFullInfo> events)
    {
        // Events without music pass. If only the events with LevelSequence 4 and 2 fail, the
        // client gets Clips [2, 4].
        int[] silent = [.. events.Where(e => e.MusicController is { } music && !IsAvailable(music)).Select(e => e.LevelSequence).Order()];
        if (silent is []) return;

        const string code = "SongNotAvailable";
        const string message = "This song isn't available any more. Choose another one.";
        throw new Refusal(StatusCodes.Status400BadRequest, code, message)
        {
            Answer = new { Status = StatusCodes.Status400BadRequest, ErrorCode = code, Message = message, Clips = silent },
        };
    }

    /// <summary>
    /// A source that isn't set passes, and each one that is set must be there. A user's sound must
    /// also be usable by the caller, since Exists looks only at whether it is stored.
    /// </summary>
    private bool IsAvailable(MusicControllerFullInfo music) =>
        (music.SongId is not { } song || tables.Find<SongInfo>(WorldTable.SONGS, song) is not null)
        && (music.ExternalTrackId is not { } track || licensed.FindAvailable(track) is not null)
        && (music.UserSound is not { } sound || sounds.Exists(sound.Id) && access.IsSoundUsable(sound.Id));
}
