/*
 * Stands an avatar on a placeholder under its own lights and shows it through a camera that
 * renders into the texture of a RawImage. SetRawImageRect must be called before Show, which needs
 * that view. The race and the body display mode choose a preset, and the camera controller eases
 * or jumps to it. While the avatar is attached, its events renew the bones that the camera looks
 * at and the height that its heels need. Hide only switches the room off, and DespawnAvatar
 * detaches and destroys the avatar.
 */
using System.Numerics;
using Engine.Avatars;
using Engine.Rendering;
using Extensions;
using Modules.KavomiUMA;
using Modules.PhotoBooth;
using Modules.PhotoBooth.Character;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.UmaEditorPage.Ui;

/// <summary>The lit room in which one avatar stands to be edited, looked at and photographed.</summary>
public sealed class UMACharacterEditorRoom : Component
{
    public const string IDLE_STATE = "Idle";

    private const float POSING_STEP = 0.0001f;

    /// <summary>Moments of the idle animation that look good on a photo.</summary>
    private static readonly float[] GOOD_ANIMATION_POINTS = [0, 0.1f, 0.25f, 0.3f, 0.4f, 0.55f, 0.6f, 0.7f, 0.85f, 0.9f];

    [Expected] private SceneObject _avatarPlaceholder = null!;
    [Expected] private AnimatorController _roomCharacterController = null!;
    [Expected] private Camera _roomCamera = null!;
    [Expected] private EditorCameraController _cameraController = null!;
    [Expected] private SceneObject _roomLights = null!;
    [Expected] private CharacterPhotoBooth _characterPhotoBooth = null!;
    [Expected] private SceneObject _confetti = null!;
    [Expected] private EditorZoomingPresetsContainer[] _presetsContainers = [];

    [Inject] private AvatarHelper _avatarHelper = null!;

    private RawImage? _view;
    private BodyDisplayMode _bodyDisplayMode;
    private float _placeHolderOriginLocalPosY;
    private Race? _race;

    public event Action<float>? ZoomChanged;

    public Avatar? Avatar { get; private set; }
    public Camera RoomCamera => _roomCamera;
    public AnimatorController RoomCharacterController => _roomCharacterController;

    public BodyDisplayMode BodyDisplayMode
    {
        get => _bodyDisplayMode;
        set
        {
            // Setting the same mode again does not move the camera, even after a pinch;
            // RefreshCamera does.
            if (_bodyDisplayMode == value) return;

            _bodyDisplayMode = value;
            RefreshCamera();
        }
    }

    /// <summary>
    /// A race without its own container, or no race, gets the first one, so at least one container
    /// must be set.
    /// </summary>
    private EditorZoomingPreset[] Presets =>
        (Array.Find(_presetsContainers, container => container.RaceId == _race?.Id) ?? _presetsContainers[0]).Presets;

    /// <summary>
    /// Null when the race has no preset for the mode; the camera controller then keeps its goals.
    /// </summary>
    private EditorZoomingPreset? CameraPreset => Array.Find(Presets, preset => preset.DisplayMode == _bodyDisplayMode);

    /// <summary>
    /// Only the fraction of the time counts, as the whole part is finished loops: 2.62 becomes 0.62
    /// and gives 0.6. The search does not wrap round, so 0.98 gives 0.9 and not 0.
    /// </summary>
    public static float GetNearestGoodAnimationPoint(float normalizedTime) =>
        GOOD_ANIMATION_POINTS.MinBy(point => Math.Abs(point - normalizedTime % 1));

    /// <summary>Where the camera's picture is shown, and where fingers zoom it.</summary>
    public void SetRawImageRect(RectTransform rect) => _view = rect.GetComponent<RawImage>();

    public void Show(Avatar avatar, Race? race, bool disablePinchZoom)
    {
        (Avatar, _race) = (avatar, race);
        avatar.Transform.SetParent(_avatarPlaceholder.Transform, keepWorldPlace: false);
        (avatar.Transform.LocalPosition, avatar.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        avatar.GetComponent<Animator>()!.Controller = _roomCharacterController;

        CreateCameraTarget(_view!);
        // Comes before the camera is framed, because the controller ignores presets while it is
        // inactive.
        SetRoomActive(true);
        _cameraController.Setup(_view!.Rect, disablePinchZoom);

        // The events cover later changes of the avatar; for its present state both handlers are
        // called by hand below. Showing the same avatar again without DespawnAvatar would attach
        // them twice.
        avatar.CharacterCreated += UpdateCameraTargets;
        avatar.CharacterUpdated += UpdateHeight;
        UpdateCameraTargets(avatar.Data);
        UpdateHeight(avatar.Data);
        // UpdateCameraTargets has only set a goal to ease to; this jumps there, so the room does
        // not open with a moving camera.
        ResetZoomingSilent();
    }

    /// <summary>Throws confetti behind the avatar.</summary>
    public void Celebrate() => _confetti.SetActive(true);

    /// <summary>
    /// The avatar stays in place with its handlers attached; only DespawnAvatar lets go of it.
    /// </summary>
    public void Hide()
    {
        _confetti.SetActive(false);
        SetRoomActive(false);
        ReleaseCameraTarget();
    }

    public void DespawnAvatar()
    {
        if (Avatar == null) return;

        Avatar.CharacterUpdated -= UpdateHeight;
        Avatar.CharacterCreated -= UpdateCameraTargets;
        Avatar.SceneObject.Destroy();
        Avatar = null;
    }

    public void RefreshCamera() => _cameraController.SetDestination(CameraPreset);

    public void ResetZoomingSilent()
    {
        // Resets turn and zoom but not the stored zoom goal, which the next call replaces with
        // that of the preset.
        _cameraController.ResetZoom();
        _cameraController.SetPositionSilent(CameraPreset);
    }

    public void SetZoom(float newZoom) => _cameraController.SetZoom(newZoom);

    /// <summary>Holds the avatar in a good pose for the time of the photo. The texture belongs to the caller.</summary>
    public async Task<Texture?> GetSnapshot(BodyDisplayMode mode)
    {
        if (Avatar is not { } avatar) return null;

        var animator = avatar.GetComponent<Animator>()!;
        animator.Play(IDLE_STATE, 0, GetNearestGoodAnimationPoint(animator.GetCurrentState().NormalizedTime));
        // Done before the speed becomes 0, so that the animator still moves on into the state
        // chosen by Play.
        animator.Advance(POSING_STEP);
        animator.Speed = 0;
        try
        {
            await RoutineSource.Instance.ExecuteAtEndOfFrame(null);
            // Checked again, because the avatar may have been despawned while the frame ended.
            if (avatar == null) return null;

            avatar.GetComponentInChildren<LivelyFace>()?.OpenEyes();
            var (position, rotation) = (_avatarPlaceholder.Transform.Position, avatar.Transform.Rotation);
            return await _characterPhotoBooth.GetPhotoAsync(_race?.Id ?? 0, mode, position, rotation, changeRenderScale: true);
        }
        finally
        {
            // Runs after a failed photo or an early return too, so the avatar does not stay
            // frozen.
            animator.Speed = 1;
        }
    }

    protected override void OnCreated()
    {
        _placeHolderOriginLocalPosY = _avatarPlaceholder.Transform.LocalPosition.Y;
        _cameraController.ZoomChanged += zoom => ZoomChanged?.Invoke(zoom);
    }

    protected override void OnDestroyed() => ReleaseCameraTarget();

    private void SetRoomActive(bool isActive)
    {
        _avatarPlaceholder.SetActive(isActive);
        _roomLights.SetActive(isActive);
        _roomCamera.SetActive(isActive);
    }

    /// <summary>As many pixels as the view covers in the window.</summary>
    private void CreateCameraTarget(RawImage view)
    {
        ReleaseCameraTarget();
        // Turns units of the view into pixels: a height of 2400 pixels over 800 units gives 3, so
        // a view 360 units wide gets 1080 pixels. The cast keeps the fraction.
        var pixelsPerUnit = (float)_roomCamera.Height / Screen.HEIGHT;
        // A view without a size yet still gets a texture of one pixel by one.
        var size = Vector2.Max(view.Rect.GetSize() * pixelsPerUnit, Vector2.One);
        view.Texture = _roomCamera.Target = new RenderTexture((int)size.X, (int)size.Y);
    }

    private void ReleaseCameraTarget()
    {
        _roomCamera.Target?.Destroy();
        _roomCamera.Target = null;
    }

    private void UpdateCameraTargets(AvatarData data)
    {
        // A rebuilt avatar may have new bones, so they are looked up by name again. A name that is
        // not found keeps the earlier target.
        foreach (var preset in Presets.Where(preset => preset.TargetBoneName.Length > 0))
            preset.ZoomingTarget = data.Avatar.Transform.FindDeep(preset.TargetBoneName) ?? preset.ZoomingTarget;
        RefreshCamera();
    }

    /// <summary>
    /// Adds the heels to the height kept from the start, not to the present one, so repeated
    /// updates do not add up.
    /// </summary>
    private void UpdateHeight(AvatarData data) =>
        _avatarPlaceholder.Transform.SetLocalPositionY(_placeHolderOriginLocalPosY + _avatarHelper.GetHeelsHeight(data.Avatar));
}
