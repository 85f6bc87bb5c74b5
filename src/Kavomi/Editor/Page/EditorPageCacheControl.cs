/*
 * Works out which files the open level needs and asks the cache manager to clear old ones except
 * those. The base class gathers the models with files from the events in use, then adds the UMA
 * bundles of their characters, and only then starts the clearing. Subclasses widen the set through
 * GetEventsInUse. If the bundles cannot be determined, the attempt ends with a warning and nothing
 * is deleted.
 */
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.KavomiUMA;
using Modules.LevelManaging.Editing.LevelManagement;
using Modules.MemoryManaging;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor;

/// <summary>Lets the cache manager delete old files, but none that the open level needs.</summary>
public abstract class EditorPageCacheControlBase(
    AvatarHelper avatarHelper, ILevelManager levelManager, ICacheManager cacheManager, IDataFetcher dataFetcher)
{
    protected ILevelManager LevelManager => levelManager;

    /// <summary>
    /// Callers cannot await this or learn how it ended; it may return to them while bundles are
    /// still being looked up.
    /// </summary>
    public async void TryToClearCache()
    {
        // Taken once, so that the models and the characters come from the same events.
        var events = GetEventsInUse().ToArray();
        List<IFilesAttachedEntity> keep = [.. events.SelectMany(ev => ev.ExtractAllModelWithFiles())];
        try
        {
            keep.AddRange(await SelectUmaBundlesUsedByCharacters(events.SelectMany(ev => ev.CharacterController)));
        }
        catch (Exception exception)
        {
            Log.Warning($"The cache stays as it is, since the level's bundles are not known: {exception.Message}");
            return;
        }

        cacheManager.ClearCacheIfNeeded([.. keep]);
    }

    protected virtual IEnumerable<Event> GetEventsInUse() => levelManager.CurrentLevel?.Event ?? [];

    private async Task<IEnumerable<IFilesAttachedEntity>> SelectUmaBundlesUsedByCharacters(IEnumerable<CharacterController> controllers)
    {
        // The global bundles are kept whoever is in the level. A missing start pack counts as
        // having none.
        List<UmaBundleFullInfo> bundles = [.. dataFetcher.MetadataStartPack?.GlobalUmaBundles ?? []];
        // The looks are fixed in an array before the first await, so a level edited meanwhile
        // cannot disturb the loop.
        foreach (var look in controllers.GetCharacterAndOutfitDataUnique().ToArray())
            bundles.AddRange(await avatarHelper.GetUmaBundleForCharacter(look));
        // Two looks may share a bundle, which is then listed once.
        return bundles.DistinctBy(bundle => bundle.Id);
    }
}

/// <summary>Also keeps what the next take uses, which is not part of the level yet.</summary>
public sealed class LevelEditorPageCacheControl(
    AvatarHelper avatarHelper, ILevelManager levelManager, ICacheManager cacheManager, IDataFetcher dataFetcher)
    : EditorPageCacheControlBase(avatarHelper, levelManager, cacheManager, dataFetcher)
{
    /// <summary>
    /// A level of 3 events and a target event give 4 entries; without a target event the 3 remain.
    /// </summary>
    protected override IEnumerable<Event> GetEventsInUse() =>
        LevelManager.TargetEvent is { } recordingEvent ? base.GetEventsInUse().Append(recordingEvent) : base.GetEventsInUse();
}

public sealed class PostRecordEditorPageCacheControl(
    AvatarHelper avatarHelper, ILevelManager levelManager, ICacheManager cacheManager, IDataFetcher dataFetcher)
    : EditorPageCacheControlBase(avatarHelper, levelManager, cacheManager, dataFetcher);
