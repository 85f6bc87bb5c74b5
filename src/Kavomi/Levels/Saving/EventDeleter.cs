/*
 * Removes events from a level, either the last one, to be recorded again, or any one by its id.
 * Both ways report the deletion with the sequence number that the event had in the level.
 */
using Extensions;
using Models;
using Modules.Amplitude;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Takes events out of a level. Their files stay until the local storage is cleared.</summary>
public sealed class EventDeleter(AmplitudeManager amplitudeManager)
{
    /// <summary>Returns the removed event without face and voice, as the pattern for the next take.</summary>
    public Event DeleteLastEvent(ICollection<Event> events)
    {
        // An empty collection throws here. Taking the highest number leaves no gap, so the others
        // needn't be renumbered.
        var last = events.OrderBy(ev => ev.LevelSequence).Last();
        events.Remove(last);
        // Logging has to come before LevelSequence is set to 0, or the event would be reported
        // with that.
        LogDeletion(last);
        ResetControllers(last);
        last.LevelSequence = 0;
        return last;
    }

    public void DeleteEvent(long eventId, Level currentLevel)
    {
        var deleted = currentLevel.GetEvent(eventId)
            ?? throw new InvalidOperationException($"Failed deletion of event {eventId}. Reason: Level does not have this event");
        currentLevel.Event.Remove(deleted);
        // Numbers run from 1 in the order of the collection: after the second of three is removed,
        // the third becomes 2. The deleted event is already out and keeps its old number for the
        // log.
        foreach (var (index, ev) in currentLevel.Event.Index()) ev.LevelSequence = index + 1;
        // The link to the source goes once no foreign event is left. This also holds for an
        // emptied level, as All is true for no elements.
        if (currentLevel.Event.All(ev => ev.IsOwn)) currentLevel.RemixedFromLevelId = null;
        LogDeletion(deleted);
    }

    private void LogDeletion(Event deleted) => amplitudeManager.LogEventWithEventProperties(
        "delete_event", new Dictionary<string, object> { ["Event ID"] = deleted.Id, ["Level Sequence"] = deleted.LevelSequence });

    private static void ResetControllers(Event ev)
    {
        var facesAndVoices = ev.GetCharacterFaceVoiceControllers();
        IEntity[] controllers =
        [
            .. ev.SetLocationController, .. ev.CharacterController, .. ev.VfxController, .. ev.CameraController, .. ev.MusicController,
            .. ev.CameraFilterController, .. facesAndVoices,
        ];
        foreach (var controller in controllers) controller.Id = 0;
        foreach (var faceAndVoice in facesAndVoices)
        {
            faceAndVoice.SetFaceAnimation(null);
            faceAndVoice.SetVoiceTrack(null);
        }
    }
}
