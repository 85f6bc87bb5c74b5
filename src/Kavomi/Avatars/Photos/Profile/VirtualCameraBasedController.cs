using System.Numerics;
using Engine.CameraRig;
using Extensions;
using Modules.InputHandling;
using Modules.LevelManaging.Assets;
using Modules.PhotoBooth.Profile;

namespace Modules.ProfilePhotoEditing;

/// <summary>Keeps the set location's camera before the character's head; two fingers bring it nearer or take it away.</summary>
public sealed class VirtualCameraBasedController : Component
{
    private const float NEAREST = 0.5f;
    private const float FARTHEST = 1.5f;

    /// <summary>For the leaf that may grow on a small head.</summary>
    private static readonly Vector3 ROOM_ABOVE_SMALL = new(0, 0.15f, 0);

    [Expected] private VirtualCamera _virtualCamera = null!;
    [Expected] private Transform _target = null!;
    [Expected] private ProfilePhotoBoothPreset[] _presets = [];

    [Inject] private IInputManager _inputManager = null!;

    private ICharacterAsset? _character;
    private Vector3 _targetOffset;
    private float _distance = 1;

    public ProfilePhotoBoothPreset Preset { get; private set; } = null!;

    /// <param name="character">Whose head is in the middle.</param>
    /// <param name="photoType">How much of it is seen.</param>
    /// <param name="isSmall">Of a race with short bodies and large heads.</param>
    public void Follow(ICharacterAsset character, ProfilePhotoType photoType, bool isSmall)
    {
        (_character, _distance, Preset) = (character, 1, _presets.First(preset => preset.PhotoType == photoType));
        _targetOffset = Preset.TargetOffset + (isSmall ? ROOM_ABOVE_SMALL : Vector3.Zero);
        _virtualCamera.FieldOfView = Preset.FieldOfView;
        _virtualCamera.SetActive(true);
        Zoom(1);
    }

    public void LetGo()
    {
        _character = null;
        if (_virtualCamera != null) _virtualCamera.SetActive(false);
    }

    protected override void OnCreated() => _inputManager.ZoomExecuting += Zoom;

    protected override void OnDestroyed() => _inputManager.ZoomExecuting -= Zoom;

    /// <summary>A pose or a place may put the head anywhere.</summary>
    protected override void OnUpdate()
    {
        if (_character is not { HeadBoneSceneObject: { } head, View: { } view }) return;

        _target.Position = head.Transform.Position + _targetOffset;
        _target.EulerAngles = Vector3.UnitY * view.SceneObject.Transform.EulerAngles.Y;
        if (_virtualCamera.IsLive) return;

        // In a place of another size the level's own rig takes the camera.
        _virtualCamera.SetActive(false);
        _virtualCamera.SetActive(true);
    }

    private void Zoom(float factor)
    {
        if (_character is null) return;

        _distance = Math.Clamp(_distance * factor, NEAREST, FARTHEST);
        _virtualCamera.FollowOffset = Preset.FollowOffset * _distance;
    }
}
