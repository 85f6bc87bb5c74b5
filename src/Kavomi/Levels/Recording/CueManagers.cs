/*
 * Works out, in milliseconds, where each kind of asset stands in its own timeline when a take
 * starts and ends. A starting cue comes from the take's template if CueSources yields one, else
 * from the end cue of the level's last event, else from a fallback such as the playback time of
 * the active asset. An end cue is the starting cue plus the take's length, so SetupEndCues relies
 * on SetupActivationCues having run and on Length being set. A take that starts at 2000 and lasts
 * 3000 ends at 5000, where a following take can go on.
 */
using Common;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.LevelManagement;

public sealed class SetLocationCueManager(CueSources sources, IAssetManager assetManager) : IAssetCueManager
{
    /// <summary>
    /// The playback time is read only when neither event supplies a cue, and First() then throws if
    /// no set location is active.
    /// </summary>
    public void SetupActivationCues(Event recordingEvent) => recordingEvent.GetSetLocationController()!.ActivationCue =
        sources.GetTemplate(recordingEvent, recordingEvent.HasSameSetLocation)?.GetSetLocationController()!.ActivationCue
        ?? sources.GetPrevious(recordingEvent.HasSameSetLocation)?.GetSetLocationController()!.EndCue
        ?? (int)assetManager.GetActiveAssets<ISetLocationAsset>().First().PlaybackTimeMs;

    public void SetupEndCues(Event recordedEvent)
    {
        var controller = recordedEvent.GetSetLocationController()!;
        controller.EndCue = controller.ActivationCue + recordedEvent.Length;
    }
}

public sealed class VideoCueManager(CueSources sources, IAssetManager assetManager) : IAssetCueManager
{
    /// <summary>
    /// Without video the cue becomes null, which also clears a value left on the controller.
    /// </summary>
    public void SetupActivationCues(Event recordingEvent) =>
        recordingEvent.GetSetLocationController()!.VideoActivationCue = recordingEvent.HasVideo() ? GetActivationCue(recordingEvent) : null;

    public void SetupEndCues(Event recordedEvent)
    {
        var controller = recordedEvent.GetSetLocationController()!;
        // The starting cue is null where the location allows no video. It then counts as 0, so a
        // take of 3000 ms ends at 3000.
        controller.VideoEndCue = recordedEvent.HasVideo() ? (controller.VideoActivationCue ?? 0) + recordedEvent.Length : null;
    }

    private int? GetActivationCue(Event take)
    {
        // The template is asked before AllowVideo is looked at, and a missing cue in it means 0
        // instead of leading on to the next source.
        if (sources.GetTemplate(take, take.HasSameSetLocationVideo) is { } template)
            return template.GetSetLocationController()!.VideoActivationCue ?? 0;
        if (!take.GetSetLocation().AllowVideo) return null;
        if (sources.GetPrevious(take.HasSameSetLocationVideo) is { } previous) return previous.GetSetLocationController()!.VideoEndCue ?? 0;

        return assetManager.GetActiveAssetOfType<ISetLocationAsset>(take.GetSetLocationId())!.VideoPlaybackTime.ToMilli();
    }
}

public sealed class VfxCueManager(CueSources sources, IAssetManager assetManager) : IAssetCueManager
{
    /// <summary>
    /// For a take without a VFX controller the right side isn't evaluated at all. With one, the
    /// last resort is 0 when no effect is active.
    /// </summary>
    public void SetupActivationCues(Event recordingEvent) => recordingEvent.GetVfxController()?.ActivationCue =
        sources.GetTemplate(recordingEvent, recordingEvent.HasTheSameVfx)?.GetVfxController()!.ActivationCue
        ?? sources.GetPrevious(recordingEvent.HasTheSameVfx)?.GetVfxController()!.EndCue
        ?? (int)(assetManager.GetActiveAssets<IVfxAsset>().FirstOrDefault()?.PlaybackTime ?? 0);

    public void SetupEndCues(Event recordedEvent)
    {
        if (recordedEvent.GetVfxController() is { } controller) controller.EndCue = controller.ActivationCue + recordedEvent.Length;
    }
}

public sealed class AudioCueManager(CueSources sources) : IAssetCueManager
{
    /// <summary>Too little of the event's music is left to go on with it in another take.</summary>
    public static bool HasRunOut(Event ev) =>
        ev.GetMusic() is { } music && ev.GetMusicController()!.EndCue + Constants.LevelDefaults.MIN_EVENT_DURATION_MS >= music.Duration;

    /// <summary>
    /// The conditional assignment skips the call for a take without a music controller, for which
    /// GetMusicActivationCue would throw.
    /// </summary>
    public void SetupActivationCues(Event recordingEvent) =>
        recordingEvent.GetMusicController()?.ActivationCue = GetMusicActivationCue(recordingEvent);

    public void SetupEndCues(Event recordedEvent)
    {
        if (recordedEvent.GetMusicController() is { } controller) controller.EndCue = controller.ActivationCue + recordedEvent.Length;
    }

    /// <summary>
    /// A last event whose music has run out is passed over. Unless a template decides, the take
    /// then keeps the cue that its controller already holds.
    /// </summary>
    public int GetMusicActivationCue(Event take)
    {
        var controller = take.GetMusicController() ?? throw new InvalidOperationException("The event has no music");
        return sources.GetTemplate(take, take.HasTheSameMusic)?.GetMusicController()!.ActivationCue
            ?? sources.GetPrevious(previous => take.HasTheSameMusic(previous) && !HasRunOut(previous))?.GetMusicController()!.EndCue
            ?? controller.ActivationCue;
    }
}

public sealed class BodyAnimationCueManager(CueSources sources, IAssetManager assetManager, IEventEditor eventEditor) : IAssetCueManager
{
    public void SetupActivationCues(Event recordingEvent)
    {
        foreach (var actor in recordingEvent.CharacterController)
            actor.GetBodyAnimationController()!.ActivationCue = GetActivationCue(recordingEvent, actor);
        if (!eventEditor.UseSameBodyAnimation) return;

        var animations = recordingEvent.GetCharacterBodyAnimationControllers();
        // This overrides the cues found for each actor above. Index 0 is read only inside the
        // loop, so an empty list doesn't throw.
        foreach (var animation in animations) animation.ActivationCue = animations[0].ActivationCue;
    }

    public void SetupEndCues(Event recordedEvent)
    {
        foreach (var animation in recordedEvent.GetCharacterBodyAnimationControllers())
            animation.EndCue = animation.ActivationCue + recordedEvent.Length;
    }

    private int GetActivationCue(Event take, CharacterController actor)
    {
        // Actors of two events are matched by ControllerSequenceNumber, not by character. Where
        // the other event has no such actor, the null leads on to the next source.
        return Counterpart(sources.GetTemplate(take, MovesAlike))?.GetBodyAnimationController()!.ActivationCue
            ?? Counterpart(sources.GetPrevious(MovesAlike))?.GetBodyAnimationController()!.EndCue
            ?? assetManager.GetActiveAssetOfType<ICharacterAsset>(actor.CharacterId)!.PlaybackTime.ToMilli();

        CharacterController? Counterpart(Event? other) => other?.GetCharacterController(actor.ControllerSequenceNumber);

        bool MovesAlike(Event other) => actor.HasSameBodyAnimation(Counterpart(other));
    }
}
