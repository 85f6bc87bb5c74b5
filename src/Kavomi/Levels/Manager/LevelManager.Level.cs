using Common;
using Extensions;
using Models;
using Modules.AssetsManaging.LoadArgs;
using Modules.CameraSystem.CameraSystemCore;
using Modules.LevelManaging.Assets;
using Ravura.AssetManagerServer;

namespace Modules.LevelManaging.Editing.LevelManagement;

// The current level: its takes are added, deleted and saved here.
internal sealed partial class LevelManager
{
    /// <summary>The id of the one template, category and language that every new level names.</summary>
    private const long DEFAULT_ID = 1;

    public event Action? CurrentLevelChanged;
    public event Action? EventSaved;
    public event Action? EventDeletionStarted;
    public event Action? EventDeleted;

    public Level CurrentLevel
    {
        get => context.CurrentLevel;
        set
        {
            context.SetCurrentLevel(value);
            value.Event = [.. (value.Event ?? []).OrderBy(ev => ev.LevelSequence)];
            LinkLoadedCaptions(value);
            CurrentLevelChanged?.Invoke();
        }
    }

    public float LevelDurationSeconds => CurrentLevel?.GetEventsDurationSec() ?? 0;

    public float LevelDurationSec => LevelDurationSeconds;

    public float MaxLevelDurationSec =>
        dataHolder.IsStarCreator ? Constants.LevelDefaults.MAX_LEVEL_DURATION_STAR : Constants.LevelDefaults.MAX_LEVEL_DURATION;

    public float MinEventDurationMs => Constants.LevelDefaults.MIN_EVENT_DURATION_MS;

    public bool IsLevelEmpty => CurrentLevel?.Event is not { Count: > 0 };

    public bool IsDeletingEvent { get; private set; }

    private int NextSequenceNumber => (GetLastEvent()?.LevelSequence ?? 0) + 1;

    public Level CreateLevelInstance()
    {
        var groupId = ravura.Profile!.GroupId;
        return new Level
        {
            LevelTemplateId = DEFAULT_ID, VerticalCategoryId = DEFAULT_ID, LanguageId = DEFAULT_ID,
            GroupId = groupId, OriginalGroupId = groupId,
        };
    }

    public Event? GetLastEvent() => CurrentLevel?.GetLastEvent();

    public void ReplaceEvent(Event @event) => CurrentLevel.Event = [.. CurrentLevel.Event.Select(ev => ev.Id == @event.Id ? @event : ev)];

    public void SaveRecordedEvent()
    {
        activationCueManager.SetupEndCues(TargetEvent);
        eventSaver.SaveEvent(CurrentLevel, TargetEvent);
        UnloadFaceAndVoice();
        CurrentLevel = eventSaver.CurrentLevel;
        amplitudeManager.LogEventWithEventProperties("create_event", new Dictionary<string, object> { ["Level ID"] = CurrentLevel.Id });
        PrepareNewEventBasedOnTarget();
        EventSaved?.Invoke();
        KeepLevelForRecovery();
    }

    public void SaveEditingEvent()
    {
        KeepLevelForRecovery();
        EventSaved?.Invoke();
    }

    public void SaveLevel(Level level, Action<Level>? onSaved, Action<string>? onFailure) =>
        levelSaver.SaveLevel(level, onSaved, onFailure);

    public Task<bool> IsLevelModified(Level original, Level current) => Task.Run(() =>
    {
        var difference = new DifferenceDeepUpdateReq<Level>(original, current);
        difference.CompareObjects(compareFilesData: true);
        return difference.HasDataToUpdate;
    });

    public void DeleteEvent(long eventId)
    {
        EventDeletionStarted?.Invoke();
        eventDeleter.DeleteEvent(eventId, CurrentLevel);
        EventDeleted?.Invoke();
    }

    public async Task DeleteLastEvent()
    {
        if (IsDeletingEvent) return;

        var last = GetLastEvent() ?? throw new InvalidOperationException("The level has no event to delete");
        IsDeletingEvent = true;
        try
        {
            EventDeletionStarted?.Invoke();
            var cameraStart = await LoadCameraStart(last);

            // The user may have left the editor meanwhile.
            if (!IsDeletingEvent) return;

            var deleted = eventDeleter.DeleteLastEvent(CurrentLevel.Event);
            if (IsLevelEmpty) CurrentLevel = CreateSuccessor(CurrentLevel);
            KeepLevelForRecovery();
            PlayEvent(CurrentPlayMode, deleted, () => FinishDeletion(cameraStart));
        }
        catch
        {
            // Nobody can record while a deletion runs.
            if (IsDeletingEvent) FinishDeletion(null);
            throw;
        }
    }

    /// <summary>What a video is made for, such as a task or a hashtag, outlives its takes.</summary>
    private Level CreateSuccessor(Level emptied)
    {
        var level = CreateLevelInstance();
        (level.LevelTypeId, level.SchoolTaskId, level.Description) = (emptied.LevelTypeId, emptied.SchoolTaskId, emptied.Description);
        return level;
    }

    /// <summary>The next take begins where the deleted one began.</summary>
    private void FinishDeletion(CameraAnimationClip? deletedCameraMove)
    {
        IsDeletingEvent = false;
        UseSameFaceFx = TargetEvent.IsGroupFocus();
        if (deletedCameraMove is not null)
        {
            cameraTemplatesManager.SetStartFrameForTemplates(deletedCameraMove.GetFrame(0));
            cameraSystem.Simulate(deletedCameraMove, 0);
        }

        if (TargetEvent.HasMusic()) TargetEvent.SetMusicEndCue(0);
        PrepareNewEventBasedOnTarget();
        EventDeleted?.Invoke();
    }

    private async Task<CameraAnimationClip?> LoadCameraStart(Event ev)
    {
        if (ev.GetCameraAnimation() is not { } animation) return null;

        var (asset, error) = await assetManager.LoadAsync(animation, new CameraAnimLoadArgs { DeactivateOnLoad = true });
        if (error is not null) Log.Warning(error);
        return (asset as ICameraAnimationAsset)?.Clip;
    }

    /// <summary>The copy is only for a crash: a full disk must not stop the editing.</summary>
    private void KeepLevelForRecovery()
    {
        try
        {
            if (IsLevelEmpty) tempFileManager.RemoveTempFile(Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
            else tempFileManager.SaveDataLocally(CurrentLevel, Constants.FileDefaultPaths.LEVEL_TEMP_PATH);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The unfinished level cannot be kept on this device: {exception.Message}");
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
