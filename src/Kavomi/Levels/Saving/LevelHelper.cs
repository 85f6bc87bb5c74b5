/*
 * Changes a loaded level in place so that it can be saved as a new one. Each preparation first
 * rewrites file entries so that they refer to their source, and then replaces the ids. The three
 * kinds differ in whether they record the source level and what becomes of the event thumbnails.
 */
using Extensions;
using Models;
using Modules.LocalStorage;
using Ravura.Models.Common;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>Turns somebody else's level into a new, unsaved one whose files the server will copy from the source.</summary>
public interface ILevelHelper
{
    Task PrepareLevelForRemix(Level level);
    Task PrepareLevelForTask(Level level);
    Task PrepareLevelForVideoMessage(Level level);
    void InvalidateEventThumbnails(Level level);
}

public sealed class LevelHelper : ILevelHelper
{
    public Task PrepareLevelForRemix(Level level)
    {
        level.Description = null;
        PrepareAssetFilesForCopying(level);
        PrepareEventThumbnailsForCopying(level);
        // The source's id must be taken before GiveLocalIds replaces it.
        level.RemixedFromLevelId = level.Id;
        // EventDeleter keeps the link to the source for as long as one of these events remains.
        foreach (var ev in level.Event) ev.IsOwn = false;
        return GiveLocalIds(level);
    }

    public async Task PrepareLevelForTask(Level level)
    {
        PrepareAssetFilesForCopying(level);
        PrepareEventThumbnailsForCopying(level);
        await GiveLocalIds(level);
        InvalidateEventThumbnails(level);
    }

    public async Task PrepareLevelForVideoMessage(Level level)
    {
        // Thumbnail entries aren't rewritten for copying here, only marked as outdated below.
        PrepareAssetFilesForCopying(level);
        await GiveLocalIds(level);
        InvalidateEventThumbnails(level);
    }

    public void InvalidateEventThumbnails(Level level)
    {
        foreach (var ev in level.Event) ev.HasActualThumbnail = false;
    }

    /// <summary>Comes last: the files name their source by its old id.</summary>
    private static async Task GiveLocalIds(Level level)
    {
        // The old ids have to be cleared first, since ReplaceEmptyIds fills only empty ones.
        await level.ResetIdsAsync();
        level.RenewDraftKey();
        level.ReplaceEmptyIds(LocalStorageManager.GetNextLocalId);
    }

    private static void PrepareAssetFilesForCopying(Level level)
    {
        var places = level.Event.SelectMany(ev => ev.SetLocationController).ToArray();
        IFilesAttachedEntity[] owners =
        [
            .. level.Event.SelectMany(ev => ev.CameraController).Select(camera => camera.CameraAnimation).OfType<IFilesAttachedEntity>(),
            .. FirstOfEachId(level.Event.SelectMany(ev => ev.GetFaceAnimations())),
            .. level.Event.SelectMany(ev => ev.GetVoiceTracks()),
            .. FirstOfEachId(places.Select(place => place.VideoClip)),
            .. FirstOfEachId(places.Select(place => place.Photo)),
        ];

        // Characters in group focus may share one record, and a copy of a copy would name no version.
        foreach (var owner in owners.Distinct()) owner.Files = [new FileInfo(owner, owner.Files[0])];
    }

    private static void PrepareEventThumbnailsForCopying(Level level)
    {
        // All thumbnails of an event are kept here, and null Files stay null.
        foreach (var ev in level.Event) ev.Files = ev.Files?.ConvertAll(file => new FileInfo(ev, file));
    }

    /// <summary>
    /// Nulls are dropped before ids are compared. Photos with the ids 7, 7 and 9 give two records,
    /// and the second 7 keeps its files unchanged.
    /// </summary>
    private static IEnumerable<IFilesAttachedEntity> FirstOfEachId(IEnumerable<IFilesAttachedEntity?> records) =>
        records.OfType<IFilesAttachedEntity>().DistinctBy(record => record.Id);
}
