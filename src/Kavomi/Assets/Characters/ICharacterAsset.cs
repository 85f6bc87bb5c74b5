using System.Numerics;
using Engine.Avatars;
using Engine.Rendering;
using Modules.FaceAndVoice.Face.Playing;
using Modules.KavomiUMA.ViewManagement;
using Ravura.Models.ClientServer.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Assets;

/// <summary>A character of an event, wherever it stands and whatever it wears.</summary>
public interface ICharacterAsset : IAsset<CharacterFullInfo>, IAttachableAsset
{
    /// <summary>It has another body, or its body was built anew.</summary>
    event Action? Updated;

    event Action? RequestPlayerCenterFaceStarted;

    event Action? RequestPlayerCenterFaceFinished;

    event Action? RequestPlayerNeedsBetterLightingStarted;

    event Action? RequestPlayerNeedsBetterLightingFinished;

    SkinnedMeshRenderer? SkinnedMeshRenderer { get; }

    Animator? Animator { get; }

    /// <summary>What cameras look at.</summary>
    SceneObject? LookAtBoneSceneObject { get; }

    SceneObject? HeadBoneSceneObject { get; }

    SceneObject? RightHandBoneSceneObject { get; }

    SceneObject? LeftHandBoneSceneObject { get; }

    SceneObject? SpineBoneSceneObject { get; }

    SceneObject? MouthBoneSceneObject { get; }

    FaceAnimPlayer FaceAnimPlayer { get; }

    /// <summary>Seconds into the present loop of the body animation.</summary>
    float PlaybackTime { get; }

    CharacterView? View { get; }

    Avatar? Avatar { get; }

    bool HasView { get; }

    bool HasAnyWardrobe { get; }

    long? OutfitId { get; }

    long GenderId { get; }

    /// <summary>Keeps the bare soles on the floor, whatever the shoes.</summary>
    bool IgnoreHeightHeels { get; set; }

    float Height { get; }

    float Width { get; }

    Vector3 LowestMiddleWorldPoint { get; }

    Transform? HipTransform { get; }

    /// <exception cref="InvalidOperationException">The view is of another character.</exception>
    void ChangeView(CharacterView view);

    /// <summary>Takes a copy of a spawn position's lights, which shines on this character alone and goes where it goes.</summary>
    void ChangeLightSource(LightGuidOwnersParent? lightSourceParent, LightSettingsInfo[] lightSettings);

    void UpdateSpawnPositionLightsIntensity(float timeOfDay);

    /// <param name="layer">A layer's number, not a mask.</param>
    void SetLayer(int layer);

    /// <summary>In the world, whatever its parent's scale.</summary>
    void SetScale(float scale);

    void StartMirroringTrackedUserFace(ARFace? face);

    void StopMirroringTrackedUserFace();

    void ResetHairPosition();
}
