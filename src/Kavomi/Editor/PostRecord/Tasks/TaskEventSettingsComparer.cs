using Extensions;
using Models;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Compares the user's events with those of a task's level that have the same place in the sequence.</summary>
public sealed class TaskEventSettingsComparer(IAssetStateComparer[] assetStateComparers)
{
    private Level _level = new();

    public void StoreTaskSettings(Level taskLevel) => _level = taskLevel;

    public void EnableCaptionCompareOnlyTextContent(bool enable) =>
        ((CaptionStateComparer)GetAssetComparer(DbModelType.Caption)).EnableOnlyCompareText(enable);

    /// <summary>An event that the user has added counts as changed.</summary>
    public bool HasAssetChangedInEvent(Event comparingEvent, DbModelType type) =>
        FindPartner(_level, comparingEvent) is not { } taskEvent || Differs(taskEvent, comparingEvent, type);

    public bool HasAssetChangedInAllEvents(Level comparingLevel, DbModelType type) => Compare(comparingLevel, type).All(changed => changed);

    public bool HasAssetChangedInAnyEvents(Level comparingLevel, DbModelType type) => Compare(comparingLevel, type).Contains(true);

    public IAssetStateComparer GetAssetComparer(DbModelType type) => assetStateComparers.For(type);

    private static Event? FindPartner(Level level, Event ev) =>
        level.Event.FirstOrDefault(other => other.LevelSequence == ev.LevelSequence);

    /// <summary>Events that the user has deleted are left out.</summary>
    private IEnumerable<bool> Compare(Level comparingLevel, DbModelType type)
    {
        foreach (var taskEvent in _level.Event)
        {
            if (FindPartner(comparingLevel, taskEvent) is { } partner) yield return Differs(taskEvent, partner, type);
        }
    }

    private bool Differs(Event taskEvent, Event comparingEvent, DbModelType type)
    {
        var comparer = GetAssetComparer(type);
        comparer.SaveState(taskEvent);
        comparer.Check(comparingEvent);
        return comparer.AssetStateChanged;
    }
}
