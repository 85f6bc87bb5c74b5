/*
 * Compares an event with the one after it and decides for a single player whether it must stop in
 * between, where any type not named in the switch stops.
 */
using Extensions;
using Models;
using Modules.LevelManaging.Editing.Players.AssetPlayers;

namespace Modules.LevelManaging.Editing.Players;

/// <summary>Lets music, a body animation or a video run on into the next event when that goes on exactly where it ended.</summary>
internal sealed class AssetPlayStateOnEventSwitchingManager
{
    public bool ShouldStopBetweenEvents(Event currentEvent, Event nextEvent, IAssetPlayer currentPlayer)
    {
        var (music, nextMusic) = (currentEvent.GetMusicController(), nextEvent.GetMusicController());
        // Music ending at cue 12000 joins music that begins at 12000, but not at 12001. Without
        // next music nothing joins.
        var doCuesJoin = nextMusic is not null && nextMusic.ActivationCue == music?.EndCue;
        var id = currentPlayer.AssetId;
        var runsOn = currentPlayer.TargetType switch
        {
            DbModelType.Song => doCuesJoin && nextMusic!.SongId == id,
            DbModelType.UserSound => doCuesJoin && nextMusic!.UserSoundId == id,
            DbModelType.BodyAnimation => DoesBodyAnimationRunOn(currentEvent, nextEvent, id),
            DbModelType.VideoClip => nextEvent.GetSetLocationController()?.VideoClipId == id && nextEvent.HasSameSetLocation(currentEvent),
            _ => false,
        };
        return !runsOn;
    }

    /// <summary>
    /// Takes the end cue of the first character with this animation, and one character in the next
    /// event that begins there is enough. False when the current event does not use the animation.
    /// </summary>
    private static bool DoesBodyAnimationRunOn(Event currentEvent, Event nextEvent, long id) =>
        currentEvent.GetCharacterBodyAnimationControllersWithAnimationId(id) is [var current, ..]
        && nextEvent.GetCharacterBodyAnimationControllersWithAnimationId(id).Any(next => next.ActivationCue == current.EndCue);
}
