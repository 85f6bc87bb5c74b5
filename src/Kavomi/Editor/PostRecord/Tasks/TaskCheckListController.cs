/*
 * Compares the user's level with the one the task started from. Setup fetches that level, stores
 * its settings in the comparer and only then switches the demands on; the queries ask the comparer
 * per event or for the whole level. CleanUp switches the demands off and cancels a setup under
 * way.
 */
using Common.ModelsMapping;
using Extensions;
using Models;
using Modules.LevelManaging.Editing.LevelManagement;

namespace UIManaging.Pages.PostRecordEditor;

/// <summary>Knows which kinds of asset a task wants changed, and which of them the user has left as they were.</summary>
public sealed class TaskCheckListController(TaskEventSettingsComparer comparer, ILevelEditor levelEditor, ITasksRavura ravura,
    IMapper mapper)
{
    private readonly LatestAttempt _setup = new();
    private DbModelType[] _assetTypes = [];

    public bool IsEnabled { get; private set; }

    public Level? TaskLevel { get; private set; }

    public Level ComparingLevel => levelEditor.GetRequiredLevel();

    /// <summary>When the task's level cannot be had, nothing is held back.</summary>
    public async Task Setup(bool enabled, long taskId, DbModelType[] types)
    {
        // Old demands are dropped first, so they do not linger if this setup is disabled or fails.
        CleanUp();
        if (!enabled) return;

        var token = _setup.Begin();
        var result = await ravura.GetLevelForTaskAsync(taskId);
        // A cancelled attempt may still get its answer, which must not switch the demands on
        // again.
        if (!result.IsSuccess || token.IsCancellationRequested) return;

        TaskLevel = mapper.Map(result.Model!);
        comparer.StoreTaskSettings(TaskLevel);
        comparer.EnableCaptionCompareOnlyTextContent(true);
        (_assetTypes, IsEnabled) = (types, true);
    }

    public void CleanUp()
    {
        _setup.Cancel();
        (_assetTypes, IsEnabled) = ([], false);
    }

    /// <summary>
    /// True when no types are demanded, since All holds for an empty list.
    /// </summary>
    public bool HasAllAssetsChanged() => _assetTypes.All(AssetMeetsChangeRequirementsInLevel);

    public DbModelType[] GetUnchangedAssetsInLevel() => Array.FindAll(_assetTypes, type => !AssetMeetsChangeRequirementsInLevel(type));

    public DbModelType[] GetUnchangedAssetInEvent(Event targetEvent) =>
        Array.FindAll(_assetTypes, type => !AssetMeetsChangeRequirementsInEvent(targetEvent, type));

    public bool AssetMeetsChangeRequirementsInLevel(DbModelType type) =>
        Meets(type, asked => comparer.HasAssetChangedInAllEvents(ComparingLevel, asked));

    public bool AssetMeetsChangeRequirementsInEvent(Event targetEvent, DbModelType type) =>
        Meets(type, asked => comparer.HasAssetChangedInEvent(targetEvent, asked));

    /// <summary>
    /// A caption needs changing in just one event of the level, even when a single event is asked
    /// about. Set location and spawn position count as one demand: moving the characters meets
    /// both.
    /// </summary>
    private bool Meets(DbModelType type, Func<DbModelType, bool> hasChanged) => type switch
    {
        DbModelType.Caption => !HasCaptionToChange() || comparer.HasAssetChangedInAnyEvents(ComparingLevel, type),
        DbModelType.SetLocation or DbModelType.CharacterSpawnPosition =>
            hasChanged(DbModelType.SetLocation) || hasChanged(DbModelType.CharacterSpawnPosition),
        _ => hasChanged(type),
    };

    /// <summary>
    /// Captions beyond the user's last event do not count. If the only caption is in event 3 and
    /// the user has 2 events, no change is demanded.
    /// </summary>
    private bool HasCaptionToChange() => TaskLevel!.Event.Any(ev => ev.HasCaption() && ev.LevelSequence <= ComparingLevel.Event.Count);
}
