using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.Level.Shuffle;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;
using IAsset = Modules.LevelManaging.Assets.IAsset;

namespace Modules.LevelManaging.Editing;

/// <summary>The set location that is shown now, and the other kinds of assets that the change replaced with it.</summary>
public delegate void SetLocationChanged(ISetLocationAsset? asset, params DbModelType[] updatedDependantAssetTypes);

/// <summary>Holds the event that the scene shows, and changes what is around its cast.</summary>
public interface IEventEditor
{
    event Action<DbModelType>? Updated;

    /// <summary>Also raised, before <see cref="EventLoadingComplete"/>, when an event's set location or a character is missing.</summary>
    event Action<DbModelType>? AssetUpdatingFailed;

    /// <summary>A change has ended without a result, since a newer one took its place.</summary>
    event Action<DbModelType>? AssetUpdatingCancelled;

    event Action<DbModelType, long>? AssetStartedUpdating;

    event Action<long?>? SpawnFormationSetup;

    event Action<long?>? SpawnFormationChanged;

    event Action? UseSameFaceFxChanged;

    event Action? EventLoadingStarted;

    event Action? EventLoadingComplete;

    event Action? CharactersOutfitsUpdatingBegan;

    event Action<Event>? TargetEventChanged;

    /// <summary>Null until the first event is set.</summary>
    Event? TargetEvent { get; }

    /// <summary>Whom the camera looks at; -1 for the group.</summary>
    int TargetCharacterSequenceNumber { get; set; }

    int LastNonGroupTargetCharacterSequenceNumber { get; set; }

    /// <summary>Whom outfits and body animations are given to; -1 for all.</summary>
    int EditingCharacterSequenceNumber { get; set; }

    ICharacterAsset? TargetCharacterAsset { get; }

    CharacterController? TargetCharacterController { get; }

    bool UseSameBodyAnimation { get; set; }

    bool UseSameFaceFx { get; set; }

    bool IsChangingAsset { get; }

    bool IsChangingOutfit { get; }

    /// <summary>Ends inside the call when all assets of the event are loaded. A newer call drops the callback.</summary>
    void SetTargetEvent(Event target, Action? onEventLoaded = null, bool refocusCamera = true);

    /// <summary>The task ends when the new event is the target, which is before it has loaded.</summary>
    Task CreateFreshEventBasedOnTemplate(ApplyingTemplateArgs args);

    /// <summary>Changes the camera animation or its template, the music, the effect or the voice filter.</summary>
    /// <param name="next">The record that was chosen.</param>
    /// <param name="onCompleted">Not called when the change has failed, or was dropped for a newer one.</param>
    void Change<T>(T? next, Action<IAsset?>? onCompleted = null) where T : class, IEntity;

    void ApplyCharacterSpawnFormation(CharacterSpawnPositionFormation nextFormation);

    void ChangeCameraFilter(CameraFilterInfo? cameraFilter, long variantId, Action<IAsset?>? onCompleted = null);

    void ChangeSetLocation(
        SetLocationFullInfo nextLocation, long? nextSpawnPointId, SetLocationChanged? onCompleted, bool allowChangingAnimations = true);

    /// <summary>A shuffle that fails or is overtaken calls back with no asset and no kinds.</summary>
    void Shuffle(
        ShuffleAssets assetTypesFlag, EventShuffleResult shuffleResult, SetLocationFullInfo[] setLocations,
        BodyAnimationInfo[] bodyAnimations, SetLocationChanged? callback);

    void ChangeCharacterSpawnPosition(
        CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations, Action<DbModelType[]>? callback = null);

    void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback = null);

    void RemoveCameraFilter(Action? onRemoved = null);

    void RemoveVfx();

    /// <summary>Cancels the changes that are still loading.</summary>
    void Cleanup();

    void ResetEventLoadingCallback();

    /// <summary>Makes the event of the next take the target: an unsaved copy that starts where the target event ended.</summary>
    void ResetEditingEvent();

    void UnloadFaceAndVoice();

    void SetFilterValue(float value);

    void SetLevelSequenceNumber(int number);

    void ChangeCameraAnimation(CameraAnimationFullInfo next, string animationText);

    void ApplySetLocationBackground(PhotoFullInfo photo, Action? onApplied = null);

    void ApplySetLocationBackground(SetLocationBackground background, Action? onApplied = null);

    void ApplySetLocationBackground(VideoClipFullInfo videoClip);

    void ResetSetLocationBackground();
}
