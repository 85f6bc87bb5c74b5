using Extensions;
using Models;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Modules.LevelManaging.Editing;

/// <summary>Holds the event that the scene shows, who of it is in focus, and how they stand and move.</summary>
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

    void ApplyCharacterSpawnFormation(CharacterSpawnPositionFormation nextFormation);

    /// <param name="spawnPosition">One of the event's set location.</param>
    /// <param name="allowChangingAnimations">False leaves all body animations as they are.</param>
    /// <param name="callback">With the kinds that were changed too. Not called when the change has failed or was dropped.</param>
    void ChangeCharacterSpawnPosition(
        CharacterSpawnPositionInfo spawnPosition, bool allowChangingAnimations, Action<DbModelType[]>? callback = null);

    void ChangeBodyAnimation(BodyAnimationInfo bodyAnimation, Action? callback = null);

    /// <summary>Cancels the changes that are still loading.</summary>
    void Cleanup();

    void ResetEventLoadingCallback();

    /// <summary>Makes the event of the next take the target: an unsaved copy that starts where the target event ended.</summary>
    void ResetEditingEvent();

    void UnloadFaceAndVoice();

    void SetLevelSequenceNumber(int number);
}
