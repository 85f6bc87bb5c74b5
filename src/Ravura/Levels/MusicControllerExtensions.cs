/*
 * Writes a music model and its key on a controller together, so that they agree; null clears both.
 * SetMusic empties all three sources through RemoveMusic and then fills one, chosen by the kind of
 * the music. A missing controller is logged and skipped, not thrown.
 */
using Engine;
using Models;
using Ravura.Models.ClientServer;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace Extensions;

/// <summary>Sets the music of an event from one of its three sources.</summary>
public static class MusicControllerExtensions
{
    public static void SetSong(this MusicController? controller, SongInfo? song)
    {
        if (!IsPresent(controller)) return;

        controller!.Song = song;
        controller.SongId = song?.Id;
    }

    public static void SetUserSound(this MusicController? controller, UserSoundFullInfo? userSound)
    {
        if (!IsPresent(controller)) return;

        controller!.UserSound = userSound;
        controller.UserSoundId = userSound?.Id;
    }

    public static void SetExternalTrack(this MusicController? controller, ExternalTrackInfo? externalTrack)
    {
        if (!IsPresent(controller)) return;

        controller!.ExternalTrack = externalTrack;
        controller.ExternalTrackId = externalTrack?.Id;
    }

    /// <summary>
    /// Each setter checks the controller itself, so a missing one is logged three times here, and a
    /// fourth time when SetMusic goes on to its own setter.
    /// </summary>
    public static void RemoveMusic(this MusicController? controller)
    {
        controller.SetSong(null);
        controller.SetUserSound(null);
        controller.SetExternalTrack(null);
    }

    /// <summary>
    /// The old music is removed before the kind is known, so a kind without a case throws and
    /// leaves the controller without music.
    /// </summary>
    public static void SetMusic(this MusicController? controller, IPlayableMusic music)
    {
        controller.RemoveMusic();
        switch (music.GetModelType())
        {
            case DbModelType.Song:
                controller.SetSong(music as SongInfo);
                break;
            case DbModelType.ExternalTrack:
                controller.SetExternalTrack(music as ExternalTrackInfo);
                break;
            case DbModelType.UserSound:
                controller.SetUserSound(music as UserSoundFullInfo);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(music), music, null);
        }
    }

    /// <summary>
    /// The compiler cannot tell from the result that the controller is set, hence the "!" at its
    /// first use in each setter.
    /// </summary>
    private static bool IsPresent(MusicController? controller)
    {
        if (controller is null) Log.Error("controller is null!");
        return controller is not null;
    }
}
