using Extensions;
using Models;
using Modules.Sound;
using Ravura.Models.ClientServer;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Puts music on an event, and lets it play on through the events that follow.</summary>
public sealed class MusicApplier(ILicensedMusicUsageManager licensedMusicRules)
{
    private const int FULL_VOLUME = 100;
    private const int VOLUME_UNDER_VOICE = 20;

    /// <summary>In percent, for music that is new in an event.</summary>
    public static int GetUsualVolume(Event ev) => ev.HasVoiceTrack() ? VOLUME_UNDER_VOICE : FULL_VOLUME;

    public void ApplyMusicToEvent(Event targetEvent, IPlayableMusic? music, int activationCue)
    {
        if (music is null) targetEvent.RemoveMusic();
        else SetMusic(targetEvent, music, activationCue, GetUsualVolume(targetEvent));
    }

    /// <summary>
    /// Goes on through events without music, or with the music that the first one had, and begins anew when it has run out.
    /// Removing stays with the first.
    /// </summary>
    /// <param name="level">What is changed.</param>
    /// <param name="music">Null removes it.</param>
    /// <param name="startFromEventId">The first event that gets it.</param>
    /// <param name="activationCue">Where in the sound that event begins.</param>
    /// <param name="volume">In percent, for all of these events; null for the usual one.</param>
    public void ApplyMusicToLevel(Level level, IPlayableMusic? music, long startFromEventId, int activationCue, int? volume = null)
    {
        var start = level.Event.First(ev => ev.Id == startFromEventId);
        var replaced = start.GetMusic();
        ApplyMusicToEvent(start, music, activationCue);
        if (music is null) return;

        var controller = start.GetMusicController()!;
        controller.LevelSoundVolume = volume ?? controller.LevelSoundVolume;
        controller.EndCue = activationCue + start.Length;
        var previous = start;
        foreach (var ev in level.GetEventsAfter(start).OrderBy(ev => ev.LevelSequence))
        {
            var cue = music.Duration > 0 && AudioCueManager.HasRunOut(previous) ? activationCue : controller.EndCue;
            if (!ShouldReplaceMusic(level, ev, replaced, music, cue)) return;

            controller = SetMusic(ev, music, cue, controller.LevelSoundVolume);
            controller.EndCue = cue + ev.Length;
            previous = ev;
        }
    }

    /// <summary>Counts the change of this one event only, so the real change can only leave fewer.</summary>
    public int GetExternalTracksCountAfterReplacing(Level level, ExternalTrackInfo? externalTrack, long startFromEventId)
    {
        var changed = level.Event.First(ev => ev.Id == startFromEventId);
        return level.Event.Select(ev => ev == changed ? externalTrack?.Id : ev.GetExternalTrackId()).OfType<long>().Distinct().Count();
    }

    private bool ShouldReplaceMusic(Level level, Event nextEvent, IPlayableMusic? replaced, IPlayableMusic music, int activationCue)
    {
        var hasMusicOfItsOwn = nextEvent.HasMusic() && (replaced is null || !nextEvent.HasMusic(replaced));
        if (hasMusicOfItsOwn) return false;

        var replacedTrackId = (replaced as ExternalTrackInfo)?.Id;
        return !music.IsLicensed()
            || licensedMusicRules.CanUseForReplacing(level, nextEvent.Id, music.Id, activationCue, replacedTrackId, out _);
    }

    private static MusicController SetMusic(Event ev, IPlayableMusic music, int activationCue, int volume)
    {
        if (!ev.HasMusicController()) ev.SetMusicController(new MusicController());

        var controller = ev.GetMusicController()!;
        controller.EventId = ev.Id;
        controller.ActivationCue = activationCue;
        controller.LevelSoundVolume = volume;
        controller.SetMusic(music);
        return controller;
    }
}
