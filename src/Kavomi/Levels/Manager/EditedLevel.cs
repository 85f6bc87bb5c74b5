using Common;
using Extensions;
using Models;
using Modules.AssetsManaging;
using Modules.LevelManaging.Assets;
using Modules.TempSaves.Manager;
using UIManaging.Pages.Common.UsersManagement;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The level that is being made, and its copy that outlives a crash.</summary>
internal sealed class EditedLevel(
    IContextControl context, IAssetManager assetManager, UnfinishedVideos unfinishedVideos, IRavura ravura, LocalUserDataHolder dataHolder)
{
    /// <summary>The id of the one template, category and language that every new level names.</summary>
    private const long DEFAULT_ID = 1;

    public event Action? Changed;

    public Level Current
    {
        get => context.GetRequiredLevel();
        set
        {
            context.SetCurrentLevel(value);
            OnTakesChanged();
        }
    }

    public float MaxDurationSeconds =>
        dataHolder.IsStarCreator ? Constants.LevelDefaults.MAX_LEVEL_DURATION_STAR : Constants.LevelDefaults.MAX_LEVEL_DURATION;

    public bool IsEmpty => context.CurrentLevel?.Event is not { Count: > 0 };

    public Event? LastEvent => context.CurrentLevel?.GetLastEvent();

    public int NextSequenceNumber => (LastEvent?.LevelSequence ?? 0) + 1;

    public Level CreateInstance()
    {
        var groupId = ravura.Profile!.GroupId;
        var level = new Level
        {
            LevelTemplateId = DEFAULT_ID, VerticalCategoryId = DEFAULT_ID, LanguageId = DEFAULT_ID,
            GroupId = groupId, OriginalGroupId = groupId,
        };
        level.RenewDraftKey();
        return level;
    }

    public void OnTakesChanged()
    {
        Current.Event = [.. (Current.Event ?? []).OrderBy(ev => ev.LevelSequence)];
        LinkLoadedCaptions(Current);
        Changed?.Invoke();
    }

    /// <summary>Begins anew, for the same task or hashtag and as the same draft.</summary>
    public void StartOver()
    {
        var (emptied, level) = (Current, CreateInstance());
        (level.Id, level.DraftKey, level.ModifiedTime) = (emptied.Id, emptied.DraftKey, emptied.ModifiedTime);
        (level.LevelTypeId, level.SchoolTaskId, level.Description) = (emptied.LevelTypeId, emptied.SchoolTaskId, emptied.Description);
        Current = level;
    }

    /// <summary>The copy is only for a crash: a full disk must not stop the editing.</summary>
    public void KeepForRecovery()
    {
        try
        {
            if (IsEmpty) unfinishedVideos.Forget();
            else unfinishedVideos.Keep(Current);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The unfinished level cannot be kept on this device: {exception.Message}");
        }
    }

    /// <summary>False while an earlier video still needs files. Nobody is kept in an editor by one that can't be deleted.</summary>
    public bool TryDeleteFiles()
    {
        _ = ravura.ClearCacheAsync(deleteUserLoginData: false, cachesToClear: CacheType.TranscodingFiles);
        try
        {
            return unfinishedVideos.TryDeleteFiles();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Files of the level stay on this device: {exception.Message}");
            return false;
        }
    }

    /// <summary>A level that comes back from saving has new caption objects, and the user edits those.</summary>
    private void LinkLoadedCaptions(Level level)
    {
        var captions = level.Event.SelectMany(ev => ev.Caption ?? []).ToList();
        foreach (var asset in assetManager.GetAllLoadedAssets<ICaptionAsset>())
        {
            var caption = captions.Find(caption => caption.Id == asset.Id);
            if (caption is not null && caption != asset.RepresentedModel) asset.RefreshModel(caption);
        }
    }
}
