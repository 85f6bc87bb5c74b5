using Extensions;
using Modules.CameraSystem.CameraSystemCore;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Adds recorded takes to the level and takes the last one back; the next take stands ready each time.</summary>
internal sealed class TakeKeeper(
    TargetEventScene scene, EditedLevel level, NextTakeSetup nextTake, EventSaver eventSaver, EventDeleter eventDeleter,
    ActivationCueManager activationCueManager, LevelPlayer player, TargetEventCamera camera)
{
    public event Action? Saved;
    public event Action? DeletionStarted;
    public event Action? Deleted;

    public bool IsDeleting { get; private set; }

    /// <summary>Throws when the take's files cannot be kept; it is then not in the level.</summary>
    public void Save()
    {
        activationCueManager.SetupEndCues(scene.Event);
        eventSaver.SaveEvent(level.Current, scene.Event);
        scene.UnloadFaceAndVoice();
        level.OnTakesChanged();
        nextTake.ContinueTargetEvent();
        Saved?.Invoke();
        level.KeepForRecovery();
    }

    public void KeepEdits()
    {
        level.KeepForRecovery();
        Saved?.Invoke();
    }

    public void Delete(long eventId)
    {
        DeletionStarted?.Invoke();
        eventDeleter.DeleteEvent(eventId, level.Current);
        Deleted?.Invoke();
    }

    public async Task DeleteLast()
    {
        if (IsDeleting) return;

        if (level.IsEmpty) throw new InvalidOperationException("The level has no event to delete");

        IsDeleting = true;
        try
        {
            DeletionStarted?.Invoke();

            // Whoever leaves the editor while the camera's move loads saves the level without the event.
            var deleted = eventDeleter.DeleteLastEvent(level.Current.Event);
            if (level.IsEmpty) level.StartOver();
            level.KeepForRecovery();
            var cameraMove = await camera.LoadClip(deleted);
            if (!IsDeleting) return;

            player.PlayEvent(player.Mode, deleted, () => FinishDeletion(cameraMove));
        }
        catch
        {
            // Nobody can record while a deletion runs.
            if (IsDeleting) FinishDeletion(null);
            throw;
        }
    }

    /// <summary>The deleted event could not be shown once more; the next take must be possible all the same.</summary>
    public void FinishFailedDeletion()
    {
        if (IsDeleting && scene.Event.LevelSequence == 0) FinishDeletion(null);
    }

    public void DropDeletion() => IsDeleting = false;

    /// <summary>The next take begins where the deleted one began.</summary>
    private void FinishDeletion(CameraAnimationClip? cameraMove)
    {
        IsDeleting = false;
        if (cameraMove is not null) camera.BeginAt(cameraMove);
        if (scene.Event.HasMusic()) scene.Event.SetMusicEndCue(0);
        nextTake.ContinueTargetEvent();
        Deleted?.Invoke();
    }
}
