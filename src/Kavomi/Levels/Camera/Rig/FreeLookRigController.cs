/*
 * Drives the camera through three orbits of a free-look rig and reads the result back as animated
 * properties. Enable takes over the camera's present pose, then listens to the rig system's
 * updates and passes them on as AppliedStateToSceneObject. Set writes single properties to the
 * rig, while GetValue and GetFrame read them, with position and rotation taken from the real
 * camera relative to the anchor. Reading those two therefore needs SetCamera and SetAnchor first.
 * Values can also be set while the rig is disabled, and they stay on it.
 */
using System.Numerics;
using Engine.CameraRig;
using Engine.Rendering;
using static Modules.CameraSystem.CameraSystemCore.CameraAnimationProperty;
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants.FreeLookCamera;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Drives the camera through the free-look rig, and translates between the rig and the animated properties.</summary>
internal sealed class FreeLookRigController : ICameraController, ILateTickable
{
    private const float COLLIDER_DAMPING = 0.1f;
    private const float COLLIDER_OCCLUDED_DAMPING = 0.1f;
    private const float COLLIDER_SMOOTHING_TIME = 0.2f;
    private const float BOTTOM_ORBIT_HEIGHT = 0.1f;
    private const float TOP_RIG_RADIUS = 0.5f;
    private const float LOWEST_TOP_ORBIT = 2;

    private readonly FreeLookRig _rig;
    private readonly RigTargets _targets;
    private readonly CameraDofManager _dofManager;
    private readonly RigCollider _collider;
    private readonly RigRelativeRotationKeeper _rotationKeeper;

    private Camera? _camera;
    private RigBrain? _brain;
    private Transform? _anchor;

    public FreeLookRigController(FreeLookRig rig, RigTargets targets, CameraDofManager dofManager)
    {
        (_rig, _targets, _dofManager) = (rig, targets, dofManager);
        _rotationKeeper = new RigRelativeRotationKeeper(rig.Transform);
        // The rig rests until Enable is called, so that creating the controller does not move the
        // camera.
        rig.Enabled = false;
        rig.Bottom.Height = BOTTOM_ORBIT_HEIGHT;
        rig.Top.Radius = TOP_RIG_RADIUS;

        _collider = rig.SceneObject.GetOrAddComponent<RigCollider>();
        _collider.Obstacles = Layers.MaskOf("Environment");
        _collider.Damping = COLLIDER_DAMPING;
        _collider.DampingWhenOccluded = COLLIDER_OCCLUDED_DAMPING;
        _collider.SmoothingTime = COLLIDER_SMOOTHING_TIME;
    }

    public event Action? AppliedStateToSceneObject;

    public AnimationType TargetAnimationType => AnimationType.RigBased;

    public bool IsActive => _rig.Enabled;

    /// <summary>How high the top orbit may follow a growing radius.</summary>
    public float MaxRigHeight { get; set; } = float.PositiveInfinity;

    /// <summary>Once a recorded move has set an axis, taking over the camera uses that value instead of the camera's position.</summary>
    public float? OverrideXAxis { get; set; }

    public float? OverrideYAxis { get; set; }

    public Vector3? CameraPosition => _camera != null ? _camera.Transform.Position : null;

    /// <summary>
    /// Measured from the rig's computed state, not from the camera's transform; 0 when there is no
    /// target.
    /// </summary>
    public float DistanceToTarget => _targets.Target is { } target ? Vector3.Distance(_rig.State.Position, target.Position) : 0;

    public Composer RigComposer => _rig.Bottom.Composer;

    public float HeadingBias => _rig.HeadingBias;

    public float RigRadius => _rig.Middle.Radius;

    public void SetCamera(Camera? camera, RigBrain? brain)
    {
        (_camera, _brain) = (camera, brain);
        _targets.SetCamera(camera?.Transform);
    }

    /// <summary>
    /// An active rig is turned at once. A resting one keeps the difference between the last two
    /// anchors until Enable applies it, and a further switch before then replaces that difference.
    /// The old anchor has to be tracked before the field is overwritten.
    /// </summary>
    public void SetAnchor(Transform? anchor)
    {
        if (anchor != null) _targets.TurnGroups(anchor.Rotation);
        _rotationKeeper.TrackSwitchedAnchors(_anchor, anchor);
        if (IsActive) _rotationKeeper.AdaptRotationToNewAnchor();
        _anchor = anchor;
    }

    /// <summary>
    /// The value is stored shifted by half a turn: 180 becomes 0 on the rig, and 270 becomes 90.
    /// </summary>
    public void SetHeadingBias(float value) => _rig.HeadingBias = value - HEADING_BIAS;

    public void EnableCollider(bool isOn) => _collider.Enabled = isOn;

    public void Enable(bool isOn)
    {
        // Enabling twice would subscribe OnStateApplied twice and raise the event twice for each
        // camera update.
        if (isOn == IsActive) return;

        _rig.Enabled = isOn;
        if (!isOn)
        {
            CameraRigs.Current.CameraUpdated -= OnStateApplied;
            return;
        }

        // Pose and lens come from the camera before the first rig update, so the picture continues
        // where the other controller left it.
        InheritCameraSceneObjectPosition();
        if (_camera != null) _rig.FieldOfView = _camera.FieldOfView;
        // Applies the turn that SetAnchor recorded while the rig was off; without such a switch it
        // does nothing.
        _rotationKeeper.AdaptRotationToNewAnchor();
        // Without following, this puts the temporary target where the followed object is now,
        // instead of where it was when following stopped.
        _targets.UpdateFollowingState();
        CameraRigs.Current.CameraUpdated += OnStateApplied;
    }

    /// <summary>Puts the rig on the pose that the camera has, so that taking it over makes no jump.</summary>
    public void InheritCameraSceneObjectPosition()
    {
        if (_camera == null) return;

        var angles = _camera.Transform.EulerAngles;
        // Euler angles may come as 0 to 360, while the roll is wanted with a sign: 350 becomes
        // -10, and 10 stays 10.
        _rig.Dutch = angles.Z > 180 ? angles.Z - 360 : angles.Z;
        // The roll is already in Dutch, so it is taken out of the rotation here; otherwise it
        // would be handed over twice.
        _rig.Inherit(_camera.Transform.Position, Rotations.FromEuler(angles with { Z = 0 }), OverrideXAxis, OverrideYAxis);
    }

    /// <summary>Position, rotation and focus distance follow from the other values and are ignored.</summary>
    public void Set(CameraAnimationProperty property, float value)
    {
        switch (property)
        {
            case FieldOfView: _rig.FieldOfView = value; break;
            case DepthOfField: _dofManager.SetDepthOfField(value); break;
            case AxisX: _rig.AxisX = value; break;
            case AxisY: _rig.AxisY = value; break;
            // Setting the radius also overwrites the top and middle heights, so a HeightRadius
            // meant to last has to be set after it.
            case OrbitRadius: SetRigRadiusAndHeight(value); break;
            // Goes straight to the top orbit; neither MaxRigHeight nor the lowest height is
            // applied here.
            case HeightRadius: SetUpperRigHeight(value); break;
            case Dutch: _rig.Dutch = value; break;
        }
    }

    /// <summary>
    /// Position and rotation properties are turned into a vector index by subtracting the first of
    /// their group, so PositionY gives 1. This relies on X, Y and Z following one another in the
    /// enum. A property without a case throws.
    /// </summary>
    public float GetValue(CameraAnimationProperty property) => property switch
    {
        PositionX or PositionY or PositionZ => GetRelativePose().Position[property - PositionX],
        RotationX or RotationY or RotationZ => GetRelativePose().Rotation.ToEuler()[property - RotationX],
        FieldOfView => _rig.FieldOfView,
        DepthOfField => _dofManager.GetDepthOfField(),
        FocusDistance => DistanceToTarget,
        AxisX => _rig.AxisX,
        AxisY => _rig.AxisY,
        OrbitRadius => RigRadius,
        HeightRadius => _rig.Top.Height,
        Dutch => _rig.Dutch,
        _ => throw new ArgumentOutOfRangeException(nameof(property)),
    };

    /// <summary>
    /// A property listed twice throws, since each one becomes a dictionary key.
    /// </summary>
    public CameraAnimationFrame GetFrame(IEnumerable<CameraAnimationProperty> properties) =>
        new(properties.ToDictionary(property => property, GetValue));

    /// <summary>
    /// Only the two axes have a range; a zero vector for other properties means that none is given,
    /// not that the value must be 0.
    /// </summary>
    public static Vector2 GetMinMaxValues(CameraAnimationProperty property) => property switch
    {
        AxisX => new Vector2(X_AXIS_MIN, X_AXIS_MAX),
        AxisY => new Vector2(0, 1),
        _ => Vector2.Zero,
    };

    public void ForceUpdate()
    {
        // The groups move to their members first, so that the brain computes the camera from their
        // present positions.
        _targets.Update();
        if (_brain != null) _brain.ForceUpdate();
    }

    public void LateTick()
    {
        if (IsActive) _rig.UpdateState(0);
    }

    private void SetRigRadiusAndHeight(float radius)
    {
        _rig.Middle.Radius = _rig.Bottom.Radius = radius;
        // Below 2 the top orbit stays at 2 whatever the limit is; from there on it follows the
        // radius up to MaxRigHeight. Radius 1 gives height 2, and radius 5 with a limit of 3 gives
        // 3. A changed limit shows only when the radius is set again.
        SetUpperRigHeight(radius < LOWEST_TOP_ORBIT ? LOWEST_TOP_ORBIT : MathF.Min(radius, MaxRigHeight));
    }

    private void SetUpperRigHeight(float height)
    {
        _rig.Top.Height = height;
        // Keeps the middle orbit halfway up: a top of 3 and a bottom of 0.1 give 1.55.
        _rig.Middle.Height = MathF.Abs(height + _rig.Bottom.Height) / 2;
    }

    private CameraState GetRelativePose()
    {
        if (_camera == null || _anchor == null) throw new InvalidOperationException("The camera's pose needs a camera and an anchor.");

        var camera = _camera.Transform;
        // Undoes the anchor's place and rotation, the inverse of what TransformBasedController
        // does when it places the camera from recorded values.
        return new CameraState(_anchor.InverseTransformPoint(camera.Position), Quaternion.Inverse(_anchor.Rotation) * camera.Rotation);
    }

    private void OnStateApplied() => AppliedStateToSceneObject?.Invoke();
}
