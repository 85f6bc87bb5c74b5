/*
 * Stands for one character in the scene: a holder object that keeps position, scale and layer,
 * with a body below it that can be exchanged. Init comes first, since it makes the holder, the
 * lights and the face components that the rest relies on; it ends in SetupView, which ChangeView
 * runs again for a later body. SetupView lets the former body go and ties animator, hair, layer,
 * bones, lights, face and height to the new one. When the avatar data reports a finished build,
 * OnAvatarBuilt repeats the steps that a rebuilt body needs and raises Updated.
 */
using System.Numerics;
using Engine.Avatars;
using Engine.Rendering;
using Extensions;
using Modules.FaceAndVoice.Face.Core;
using Modules.FaceAndVoice.Face.Playing;
using Modules.FaceAndVoice.Face.Tracking;
using Modules.KavomiUMA.ViewManagement;
using Ravura.Models.ClientServer.Assets;
using SharedAssetBundleScripts.Runtime.Character;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Modules.LevelManaging.Assets;

/// <summary>An empty object that stands where the character stands; the body hangs below it and can be exchanged.</summary>
public sealed class CharacterAsset : SceneObjectAsset<CharacterFullInfo>, ICharacterAsset
{
    private readonly HairControl _hairControl = new();
    private CharacterLights _lights = null!;
    private FaceBlendShapeMap _faceBlendShapeMap = null!;
    private BlendShapeVisualizer _arFaceVisualizer = null!;
    private SceneObject? _hipBone;
    private AvatarData? _avatarData;
    private bool _ignoreHeightHeels;

    public event Action? Updated;

    public event Action? RequestPlayerCenterFaceStarted;

    public event Action? RequestPlayerCenterFaceFinished;

    public event Action? RequestPlayerNeedsBetterLightingStarted;

    public event Action? RequestPlayerNeedsBetterLightingFinished;

    public override DbModelType AssetType => DbModelType.Character;

    public SkinnedMeshRenderer? SkinnedMeshRenderer { get; private set; }

    public Animator? Animator { get; private set; }

    public SceneObject? LookAtBoneSceneObject { get; private set; }

    public SceneObject? HeadBoneSceneObject { get; private set; }

    public SceneObject? RightHandBoneSceneObject { get; private set; }

    public SceneObject? LeftHandBoneSceneObject { get; private set; }

    public SceneObject? SpineBoneSceneObject { get; private set; }

    public SceneObject? MouthBoneSceneObject { get; private set; }

    public FaceAnimPlayer FaceAnimPlayer { get; private set; } = null!;

    public CharacterView? View { get; private set; }

    public Avatar? Avatar => View?.Avatar;

    public bool HasView => View is not null;

    public bool HasAnyWardrobe => Worn.Count > 0;

    public long? OutfitId => View?.OutfitId;

    public long GenderId => RepresentedModel.GenderId;

    public float Height => View?.Height ?? 0;

    public float Width => View?.Width ?? 0;

    /// <summary>
    /// The holder's own position, so the lift that ApplyHeight gives the body for its heels does
    /// not show here.
    /// </summary>
    public Vector3 LowestMiddleWorldPoint => Transform.Position;

    public Transform? HipTransform => _hipBone?.Transform;

    public float PlaybackTime
    {
        get
        {
            // The whole part of NormalizedTime counts finished loops, so only the fraction is
            // used: 2.25 in a state of 4 seconds gives 1 second. Without an animator the default
            // state gives 0.
            var state = Animator?.GetCurrentState() ?? default;
            return (state.NormalizedTime - MathF.Floor(state.NormalizedTime)) * state.Length;
        }
    }

    public bool IgnoreHeightHeels
    {
        get => _ignoreHeightHeels;
        set
        {
            if (_ignoreHeightHeels == value) return;

            _ignoreHeightHeels = value;
            ApplyHeight();
        }
    }

    private Transform Transform => SceneObject.Transform;

    /// <summary>
    /// The outfit of the present view goes before the wardrobes in the record, and a missing list
    /// counts as empty.
    /// </summary>
    private IReadOnlyList<WardrobeFullInfo> Worn =>
        View?.Outfit is { } outfit ? outfit.GetWardrobesFor(RepresentedModel) : RepresentedModel.Wardrobes ?? [];

    private PhysicsSettings? HairPhysics => Worn.FirstOrDefault(wardrobe => wardrobe.IsHair())?.PhysicsSettings;

    /// <summary>
    /// The order matters: SetupView compares the view with the record's Id and uses the lights, the
    /// face map and both face components, so all of them must exist before it runs. Updated is not
    /// raised here.
    /// </summary>
    public void Init(CharacterFullInfo represent, CharacterView view, FaceBlendShapeMap faceBlendShapeMap)
    {
        BasicInit(represent, new SceneObject($"Character {represent.Id}"));
        _faceBlendShapeMap = faceBlendShapeMap;
        _lights = new CharacterLights(Transform);
        SetupFaceComponents();
        SetupView(view);
    }

    public void ChangeView(CharacterView view)
    {
        SetupView(view);
        Updated?.Invoke();
    }

    public void ChangeLightSource(LightGuidOwnersParent? lightSourceParent, LightSettingsInfo[] lightSettings)
    {
        // A null source leaves the present lights as they are; it does not remove them.
        if (lightSourceParent != null && SceneObject != null) _lights.Change(lightSourceParent, lightSettings, HipTransform);
    }

    public void UpdateSpawnPositionLightsIntensity(float timeOfDay) => _lights.UpdateIntensity(timeOfDay);

    public void SetLayer(int layer)
    {
        SetLayer(Transform, layer);
        // The mask of the lights is taken from the holder's layer, so it has to be set again after
        // that layer changes.
        _lights.ShineOnOwnLayer();
    }

    public void SetScale(float scale)
    {
        var parent = Transform.Parent;
        // Without a parent the local scale is the world scale, and hanging the holder back keeps
        // it. Under a parent of scale 2, a scale of 1 ends as a local scale of 0.5.
        Transform.SetParent(null);
        Transform.LocalScale = new Vector3(scale);
        Transform.SetParent(parent);
    }

    public void StartMirroringTrackedUserFace(ARFace? face)
    {
        // With null the visualizer keeps the face it had and is switched on all the same.
        if (face != null) _arFaceVisualizer.SetArFace(face);
        _arFaceVisualizer.Enabled = true;
    }

    public void StopMirroringTrackedUserFace() => _arFaceVisualizer.Enabled = false;

    public void ResetHairPosition() => _hairControl.ResetHairPosition();

    /// <summary>
    /// Takes back only the handlers of the face visualizer. The body is let go through RemoveView
    /// when its view reports that it is destroyed.
    /// </summary>
    public override void CleanUp()
    {
        _arFaceVisualizer.RequestPlayerCenterFaceStarted -= OnCenterFaceStarted;
        _arFaceVisualizer.RequestPlayerCenterFaceFinished -= OnCenterFaceFinished;
        _arFaceVisualizer.RequestPlayerNeedsBetterLightingStarted -= OnBetterLightingStarted;
        _arFaceVisualizer.RequestPlayerNeedsBetterLightingFinished -= OnBetterLightingFinished;
    }

    private static void SetLayer(Transform transform, int layer)
    {
        transform.SceneObject.Layer = layer;
        foreach (var child in transform.Children) SetLayer(child, layer);
    }

    private void SetupFaceComponents()
    {
        FaceAnimPlayer = SceneObject.AddOrGetComponent<FaceAnimPlayer>();
        _arFaceVisualizer = SceneObject.AddOrGetBlendShapeVisualizer();
        _arFaceVisualizer.Enabled = false;
        _arFaceVisualizer.RequestPlayerCenterFaceStarted += OnCenterFaceStarted;
        _arFaceVisualizer.RequestPlayerCenterFaceFinished += OnCenterFaceFinished;
        _arFaceVisualizer.RequestPlayerNeedsBetterLightingStarted += OnBetterLightingStarted;
        _arFaceVisualizer.RequestPlayerNeedsBetterLightingFinished += OnBetterLightingFinished;
    }

    private void OnCenterFaceStarted() => RequestPlayerCenterFaceStarted?.Invoke();

    private void OnCenterFaceFinished() => RequestPlayerCenterFaceFinished?.Invoke();

    private void OnBetterLightingStarted() => RequestPlayerNeedsBetterLightingStarted?.Invoke();

    private void OnBetterLightingFinished() => RequestPlayerNeedsBetterLightingFinished?.Invoke();

    /// <summary>
    /// Needs a view. It runs for a new body and again after each build, so that both face
    /// components work on the renderer that is there now. The seed comes from the character's Id
    /// and so is the same for each of its bodies.
    /// </summary>
    private void SetupFace()
    {
        SkinnedMeshRenderer = View!.SceneObject.GetComponentInChildren<SkinnedMeshRenderer>(includeInactive: true);
        SkinnedMeshRenderer?.GetComponent<LivelyFace>()?.Restart(seed: (int)Id);
        FaceAnimPlayer.Init(_faceBlendShapeMap, SkinnedMeshRenderer);
        _arFaceVisualizer.Init(SkinnedMeshRenderer);
    }

    private void SetupView(CharacterView view)
    {
        // Checked before anything is touched, so a view of another character leaves the present
        // body in place.
        if (view.CharacterId != Id) throw new InvalidOperationException($"Attempt to set view from character {view.CharacterId} to {Id}");

        RemoveView();
        View = view;
        view.SetActive(true);
        var body = view.SceneObject.Transform;
        // The local values are reset after the parenting, because only then do they place the body
        // exactly on the holder.
        body.SetParent(Transform);
        (body.LocalPosition, body.LocalRotation, body.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
        // RemoveView has cleared the bones and the view but not Animator, so the former animator
        // can still be read here for its state and speed.
        SetupAnimator(view.SceneObject.GetComponent<Animator>());
        _hairControl.SetupHairPhysics(Animator);
        SetLayer(SceneObject.Layer);
        // The hips and the spine are found here, so this must come before the lights are hung on
        // HipTransform.
        SetupBoneSceneObjects();
        _lights.HangOn(HipTransform);
        FollowBuilds(view.Avatar?.Data);
        SetupFace();
        ApplyHeight();
        view.Updated += ApplyHeight;
        view.Destroyed += OnViewDestroyed;
    }

    /// <summary>Another body goes on in the movement of the one before.</summary>
    private void SetupAnimator(Animator? animator)
    {
        // An animator that is already in use must not be subscribed a second time, or each step
        // would move the holder twice.
        if (animator == Animator || animator is null) return;

        animator.ApplyRootMotion = true;
        // Root motion is passed to the holder instead of moving the body inside it, so whatever
        // hangs on the holder comes along.
        animator.RootMoved += ApplyPositionChangesFromAnimator;
        if (Animator is { } former)
        {
            former.RootMoved -= ApplyPositionChangesFromAnimator;
            // The state is handed over only if the former animator has a controller, while the
            // speed is handed over in either case.
            if (former != null && former.Controller is not null) former.ApplyStateTo(animator);
            animator.Speed = former!.Speed;
        }

        Animator = animator;
    }

    private void SetupBoneSceneObjects()
    {
        // Bones named by the body itself are preferred, and the search by name covers bodies
        // without them. A bone found neither way stays null.
        var bones = View!.SceneObject.GetComponent<BakedViewRoot>();
        LookAtBoneSceneObject = bones?.Nose ?? Find("NoseAdjust");
        _hipBone = bones?.Hips ?? Find("Hips");
        HeadBoneSceneObject = bones?.Head ?? Find("HeadAdjust");
        RightHandBoneSceneObject = bones?.RightHandPinky1 ?? Find("RightHandPinky1");
        LeftHandBoneSceneObject = bones?.LeftHandPinky1 ?? Find("LeftHandPinky1");
        SpineBoneSceneObject = bones?.Spine ?? Find("Spine");
        MouthBoneSceneObject = bones?.Mouth ?? Find("MouthAdjust");
        _hairControl.SetupHairPhysicsBones(SpineBoneSceneObject, HairPhysics);

        SceneObject? Find(string name) => View.SceneObject.Transform.FindDeep(name)?.SceneObject;
    }

    /// <summary>
    /// Remembers whose event it listens to, so that the handler is taken off the same data later.
    /// Null only ends the listening.
    /// </summary>
    private void FollowBuilds(AvatarData? data)
    {
        if (_avatarData is not null) _avatarData.CharacterCompleted -= OnAvatarBuilt;
        _avatarData = data;
        if (_avatarData is not null) _avatarData.CharacterCompleted += OnAvatarBuilt;
    }

    private void OnAvatarBuilt(AvatarData data)
    {
        SetupFace();
        // What is worn now came without a layer.
        SetLayer(SceneObject.Layer);
        ApplyHeight();
        _hairControl.SetupHairPhysicsBones(SpineBoneSceneObject, HairPhysics);
        // Raised last, so that listeners already find the new renderer, layer, height and hair
        // settings.
        Updated?.Invoke();
    }

    /// <summary>
    /// Lifts the body within the holder by its heels: a HeelsHeight of 0.08 puts it 0.08 above the
    /// holder's origin, and with IgnoreHeightHeels it goes back to 0.
    /// </summary>
    private void ApplyHeight()
    {
        if (View is { } view) view.SceneObject.Transform.SetLocalPositionY(_ignoreHeightHeels ? 0 : view.HeelsHeight);
    }

    private void ApplyPositionChangesFromAnimator(Vector3 way, Quaternion turn)
    {
        Transform.Position += way;
        // Multiplying from the left applies the turn after the present rotation, about the axes of
        // the world.
        Transform.Rotation = turn * Transform.Rotation;
    }

    private void OnViewDestroyed(CharacterView view) => RemoveView();

    /// <summary>
    /// Does nothing without a view, as on the first SetupView. The handlers come off before
    /// Release, so that letting the view go cannot lead back here, and the lights move to the
    /// holder first, so that they do not go with the body. A view that is already destroyed is not
    /// released again.
    /// </summary>
    private void RemoveView()
    {
        if (View is not { } view) return;

        view.Destroyed -= OnViewDestroyed;
        view.Updated -= ApplyHeight;
        _lights.HangOn(null);
        if (!view.IsDestroyed) view.Release();
        FollowBuilds(null);
        SkinnedMeshRenderer = null;
        (LookAtBoneSceneObject, HeadBoneSceneObject, _hipBone, RightHandBoneSceneObject) = (null, null, null, null);
        (LeftHandBoneSceneObject, SpineBoneSceneObject, MouthBoneSceneObject, View) = (null, null, null, null);
    }
}
