/*
 * Gives access to the level being edited and to the saving and deleting of its takes. The level
 * itself belongs to level and context, takes deals with single events, and levelSaver writes whole
 * levels and answers through callbacks. IsLevelModified compares two levels on a pool thread, so
 * neither should be edited until its task ends.
 */
using System.Diagnostics.CodeAnalysis;
using Common;
using Common.RavuraAdapter;
using Extensions;
using Models;
using Ravura.AssetManagerServer;

namespace Modules.LevelManaging.Editing.LevelManagement;

// The current level and its takes.
internal sealed partial class LevelManager
{
    public event Action? CurrentLevelChanged;
    public event Action? EventSaved;
    public event Action? EventDeletionStarted;
    public event Action? EventDeleted;

    /// <summary>
    /// Reads come from context and give null while there is no level; writes go through level, and
    /// the attribute has the compiler warn when null is assigned.
    /// </summary>
    [DisallowNull]
    public Level? CurrentLevel { get => context.CurrentLevel; set => level.Current = value; }

    public float LevelDurationSeconds => CurrentLevel?.GetEventsDurationSec() ?? 0;

    public float LevelDurationSec => LevelDurationSeconds;

    public float MaxLevelDurationSec => level.MaxDurationSeconds;

    public float MinEventDurationMs => Constants.LevelDefaults.MIN_EVENT_DURATION_MS;

    public bool IsLevelEmpty => level.IsEmpty;

    public bool IsDeletingEvent => takes.IsDeleting;

    public Level CreateLevelInstance() => level.CreateInstance();

    public Event? GetLastEvent() => level.LastEvent;

    /// <summary>
    /// Builds a new collection in the same order. With ids 1, 2, 3 and a new event 2, the result is
    /// 1, the new 2, 3; an id that isn't there changes nothing and adds nothing.
    /// </summary>
    public void ReplaceEvent(Event @event) => level.Current.Event = [.. level.Current.Event.Select(ev => ev.Id == @event.Id ? @event : ev)];

    public void SaveRecordedEvent() => takes.Save();

    public void SaveEditingEvent() => takes.KeepEdits();

    public void DeleteEvent(long eventId) => takes.Delete(eventId);

    public Task DeleteLastEvent() => takes.DeleteLast();

    public void SaveLevel(Level level, Action<Level>? onSaved, Action<LevelResult>? onFailure) =>
        levelSaver.SaveLevel(level, onSaved, onFailure);

    /// <summary>
    /// The pictures of a draft's events don't count: they only follow from the rest, and the program takes them anew by itself. What can't
    /// be compared counts as changed, for whoever wants to leave waits for the answer.
    /// </summary>
    public Task<bool> IsLevelModified(Level original, Level current) => Task.Run(() =>
    {
        try
        {
            // The id of original decides for both sides, so that either both lose their pictures
            // or neither does. With id 0 the pictures are compared too.
            var isDraft = original.Id > 0;
            var difference = new DifferenceDeepUpdateReq<Level>(
                isDraft ? WithoutPictures(original) : original, isDraft ? WithoutPictures(current) : current,
                nameof(Level.DraftKey), nameof(Level.ModifiedTime), nameof(Event.IsOwn)); // saving may change these
            difference.CompareObjects(compareFilesData: true);
            return difference.HasDataToUpdate;
        }
        catch (Exception exception)
        {
            // The exception stops here, so an awaiting caller gets true and not a faulted task.
            Log.Exception(exception);
            return true;
        }
    });

    private static Level WithoutPictures(Level level)
    {
        var copy = level.Clone();
        // Both sides get the same empty list and false, so neither member can show up as a
        // difference. The loop writes to events, hence the clone above.
        foreach (var ev in copy.Event) (ev.Files, ev.HasActualThumbnail) = ([], false);
        return copy;
    }
}
