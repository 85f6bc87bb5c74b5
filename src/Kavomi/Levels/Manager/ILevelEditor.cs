using System.Diagnostics.CodeAnalysis;
using Common.RavuraAdapter;
using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.Players.EventPlaying;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Full;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.ClientServer.Template;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing.LevelManagement;

/// <summary>The current level, its target event, and every change of them.</summary>
public interface ILevelEditor
{
    event Action EventDeletionStarted;
    event Action EventDeleted;
    event Action TemplateApplyingStarted;
    event Action TemplateApplyingCompleted;
    event Action<ApplyingTemplateArgs> TemplateApplied;
    event Action<DbModelType, long> StartUpdatingAsset;
    event Action<DbModelType, long> StopUpdatingAsset;
    event Action<IEntity> AssetLoaded;
    event Action<DbModelType> AssetUpdateCompleted;
    event Action<DbModelType> AssetUpdateFailed;
    event Action<DbModelType> AssetUpdateCancelled;
    event Action<DbModelType, long> AssetUpdateStarted;
    event Action CharactersPositionsSwapped;
    event Action<long?> SpawnFormationSetup;
    event Action<long?> SpawnFormationChanged;
    event Action<ISetLocationAsset> SetLocationChangeFinished;
    event Action BodyAnimationChanged;
    event Action SpawnPositionChanged;

    /// <summary>Another song is in the target event, and has loaded.</summary>
    event Action SongChanged;
    event Action<Event> TargetEventChanged;
    event Action CurrentLevelChanged;
    event Action UseSameFaceFxChanged;
    event Action ShufflingBegun;
    event Action ShufflingDone;
    event Action ShufflingFailed;
    event Action PhotoOnSetLocationChanged;

    /// <summary>Null until an editing page has set one.</summary>
    [DisallowNull] Level? CurrentLevel { get; set; }

    float LevelDurationSeconds { get; }
    float MaxLevelDurationSec { get; }
    float MinEventDurationMs { get; }

    /// <summary>The event in the scene; null until the first one is set. It joins the level only when it was recorded.</summary>
    Event? TargetEvent { get; }

    bool IsSongSelected { get; }
    bool UseSameBodyAnimation { get; set; }
    bool UseSameFaceFx { get; set; }
    int VoiceVolume { get; }
    int MusicVolume { get; }
    bool IsLevelEmpty { get; }
    bool IsDeletingEvent { get; }
    bool IsChangingAsset { get; }

    /// <summary>The target event still has the former one.</summary>
    bool IsChangingSong { get; }

    bool IsFaceTrackingEnabled { get; }
    bool IsShuffling { get; }

    Event? GetLastEvent();

    /// <summary>Replaces the target event by a copy that goes on where it ended.</summary>
    void PrepareNewEventBasedOnTarget();

    Level CreateLevelInstance();

    /// <summary>Clears the local ids of the given level: hand over a copy when editing may go on after a failure.</summary>
    void SaveLevel(Level level, Action<Level>? onSaved, Action<LevelResult>? onFailure);

    /// <summary>Adds the recorded target event to the level and prepares the next take. Throws when its files cannot be kept.</summary>
    void SaveRecordedEvent();

    void SaveEditingEvent();
    Task DeleteLastEvent();
    void DeleteEvent(long eventId);
    void SetTargetEvent(Event @event, Action? onEventLoaded, PlayMode playMode);
    void RefreshTargetEventAssets();
    void CreateFreshEventBasedOnTemplate(ApplyingTemplateArgs args);
    void CreateFreshEventBasedOnTemplate(TemplateInfo info, CharacterFullInfo[] characters);
    void UnlinkEventFromTemplate();
    void ReplaceEvent(Event @event);
    bool CanUseForRecording(IPlayableMusic song, out string? reason);

    /// <summary>Below 0 when the licensed song may not be recorded any further.</summary>
    float GetAllowedDurationForNextRecordingInSec(long externalSongId);

    bool CanUseForReplacing(IPlayableMusic song, int activationCue, out string? reason);
    void ChangeSong(IPlayableMusic? song, int activationCue = 0, Action<IAsset?>? onCompleted = null);
    void SetVoiceVolume(int volume);
    void SetMusicVolume(int volume);
    int GetMusicActivationCue();

    /// <summary>From 0 to 1.</summary>
    float GetMusicVolume();

    void ApplySongStartingFromTargetEvent(IPlayableMusic? playableMusic, int activationCue, Action? onApplied, int? volume = null);
    void SaveDayNightControllerValues();
    void SetFaceTracking(bool isEnabled);

    /// <summary>For camera animations and their templates, music, effects and voice filters.</summary>
    void Change<T>(T next, Action<IAsset?>? onCompleted = null) where T : class, IEntity;

    void ChangeSetLocation(
        SetLocationFullInfo setLocation, Action<ISetLocationAsset, DbModelType[]>? onCompleted = null, long? spawnPositionId = null,
        bool allowChangingAnimations = true);

    void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback);
    void ChangeCharacterSpawnPosition(CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations);
    void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationString);
    void ApplyFormation(CharacterSpawnPositionFormation formation);
    void ChangeCameraFilter(CameraFilterInfo cameraFilter, long variantId, Action<IAsset?>? onCompleted = null);
    void RemoveCameraFilter(Action? onRemoved);
    void ApplySetLocationBackground(PhotoFullInfo photo);
    void ApplySetLocationBackground(SetLocationBackground background);
    void ApplySetLocationBackground(VideoClipFullInfo videoClip);
    void ResetSetLocationBackground();
    void ApplyRenderTextureToSetLocationCamera(RenderTexture? renderTexture);
    void AddCaption(CaptionFullInfo caption);
    void RemoveCaption(long captionId);
    void RefreshCaption(CaptionFullInfo caption);
    void Shuffle(ShuffleModel shuffleModel, Action? callback = null);

    /// <summary>Takes an <see cref="AIShuffleModel"/>.</summary>
    void ShuffleAI(ShuffleModel shuffleModel, Action? callback = null);

    /// <summary>Ends in <see cref="ShufflingFailed"/>.</summary>
    void CancelShuffling();

    void CleanUp();
    void ReplaceCharacter(
        CharacterFullInfo oldCharacter, Chosen<CharacterFullInfo> newCharacter, bool unloadOld, Action<ICharacterAsset>? onSuccess);
    void SpawnCharacter(Chosen<CharacterFullInfo> character, Action<ICharacterAsset>? onSuccess);
    void DestroyCharacter(CharacterFullInfo target, Action? onSuccess = null);
    void UnloadFaceAndVoice();
    void UnloadNotUsedByLevelAssets(Level? level = null);
    void UnloadNotUsedByTargetEventAssets();
    void UnloadNotUsedByEventsAssets(params Event[] events);
    void UnloadAllAssets();
    void UnloadAsset(IAsset asset);
    void UnloadAllAssets(params IAsset[] except);
    void DeactivateAllAssets();

    /// <summary>For whoever leaves an editor: an event that still loads there calls nobody back.</summary>
    void CancelLoadingCurrentAssets();

    /// <summary>Compares two objects of the same saved level; neither may change until it is done.</summary>
    Task<bool> IsLevelModified(Level original, Level current);

    void SetFilterValue(float value);
    void RemoveAllVfx();
    void PreventUnloadingUsedLicensedSongs();
    void ReleaseNotUsedLicensedSongs();
}
