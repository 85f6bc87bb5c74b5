/*
 * Decides which transforms the free-look rig follows and looks at. The look-at side does not use
 * the target itself but a child of it, which LiftFocus raises by a curve over the camera's
 * distance on each camera update. The follow side uses the follow target or, while following is
 * off, a temporary object left at its place. The wanted targets and the two switches are kept
 * apart from the rig's own fields, so a target can be set before its switch is turned on.
 */
using System.Collections;
using System.Numerics;
using Engine.CameraRig;
using static Modules.CameraSystem.CameraSystemCore.CameraSystemConstants.CameraComposer;

namespace Modules.CameraSystem.CameraSystemCore;

/// <summary>Whom the rig follows and looks at, and whether it does.</summary>
internal sealed class RigTargets
{
    private static readonly Vector2 DEAD_ZONE_SIZE = new(DEAD_ZONE_WIDTH, DEAD_ZONE_HEIGHT);

    private readonly FreeLookRig _rig;

    /// <summary>Stays behind where the character was, while the camera does not follow it.</summary>
    private SceneObject? _tempTarget;
    private SceneObject? _followTarget;

    /// <summary>Hangs below the target, lifted by the focus curve, and goes when the target goes.</summary>
    private SceneObject? _adjustedTarget;
    private Transform? _camera;

    public RigTargets(FreeLookRig rig)
    {
        _rig = rig;
        SetDeadZones(DEAD_ZONE_SIZE);
        // The lift depends on the camera's distance, so it is worked out again whenever the camera
        // has been updated.
        CameraRigs.Current.CameraUpdated += LiftFocus;
    }

    public TargetGroup LookAtGroup { get; } = CreateLasting("LookAtTargetGroup").AddComponent<TargetGroup>();

    public TargetGroup FollowGroup { get; } = CreateLasting("FollowTargetGroup").AddComponent<TargetGroup>();

    /// <summary>What the rig is to look at; null once it is destroyed.</summary>
    public Transform? Target { get => field != null ? field : null; private set; }

    public bool IsLookingAt { get; private set; }

    public bool IsFollowing { get; private set; }

    public AnimationCurve? FocusAdjustmentCurve { get; set; }

    public static void SetMembers(TargetGroup group, IEnumerable<Transform> members)
    {
        // Old members go first, so the list replaces them, and the position is updated last so
        // that the group stands at its new members at once.
        group.Clear();
        foreach (var member in members) group.AddMember(member);
        group.UpdatePosition();
    }

    public void SetCamera(Transform? camera) => _camera = camera;

    public void TurnGroups(Quaternion rotation) => LookAtGroup.Transform.Rotation = FollowGroup.Transform.Rotation = rotation;

    public void SetTarget(Transform? target)
    {
        Target = target;
        // Running the switch again with its present value hands the new target to the rig, or
        // clears LookAt when the target is null.
        SetLookAt(IsLookingAt);
    }

    public void SetLookAt(bool value)
    {
        IsLookingAt = value;
        _rig.LookAt = value && Target is { } target ? AttachAdjustedTarget(target) : null;
    }

    public void SetFollowTarget(SceneObject? target, bool recenter)
    {
        // Clearing leaves IsFollowing as it is, so the next target is followed at once if
        // following was on.
        if (target == null)
        {
            (_followTarget, _rig.Follow) = (null, null);
            return;
        }

        if (_rig.Follow == target.Transform) return;

        _followTarget = target;
        // The target is only remembered here; SetFollow(true) hands it to the rig later.
        if (!IsFollowing) return;

        _rig.Follow = target.Transform;
        if (recenter) RecenterFocus();
    }

    public void SetFollow(bool value)
    {
        IsFollowing = value;
        UpdateFollowingState();
    }

    /// <summary>
    /// Brings the rig's Follow in line with IsFollowing. Calling it again while following is off
    /// moves the temporary target to the follow target's present place.
    /// </summary>
    public void UpdateFollowingState()
    {
        if (_followTarget == null) return;

        if (IsFollowing)
        {
            ForgetTemporaryTarget();
            _rig.Follow = _followTarget.Transform;
            return;
        }

        if (_tempTarget == null) _tempTarget = CreateLasting("TempLookAtTarget");
        // The follow target may be this group, whose position has to be current before it is
        // copied below.
        FollowGroup.UpdatePosition();
        _rig.Follow = _tempTarget.Transform;
        (_rig.Follow.Position, _rig.Follow.Rotation) = (_followTarget.Transform.Position, _followTarget.Transform.Rotation);
    }

    public void ForgetTemporaryTarget()
    {
        // The temporary object survives scene loads, so it has to be destroyed explicitly.
        _tempTarget?.DestroyNow();
        _tempTarget = null;
    }

    public void Update()
    {
        LookAtGroup.UpdatePosition();
        FollowGroup.UpdatePosition();
    }

    /// <summary>A frame without dead zone brings the target back to its place in the picture.</summary>
    public void RecenterFocus() => _rig.StartRoutine(Recenter());

    private static SceneObject CreateLasting(string name)
    {
        var created = new SceneObject(name);
        created.SurviveSceneLoads();
        return created;
    }

    private Transform AttachAdjustedTarget(Transform target)
    {
        // A child of an earlier target is reused and moved to the new one; if it was destroyed, or
        // is about to be, along with that target, a new one is made.
        if (_adjustedTarget == null || _adjustedTarget.IsDying) _adjustedTarget = new SceneObject("Adjusted Target", target);
        _adjustedTarget.Transform.SetParent(target, keepWorldPlace: false);
        // Lifts the focus before the rig gets the transform, so that it need not wait for the next
        // camera update.
        LiftFocus();
        return _adjustedTarget.Transform;
    }

    private void LiftFocus()
    {
        if (_adjustedTarget == null || Target is not { } target) return;
        if (_camera == null || FocusAdjustmentCurve is not { } curve) return;

        // Sets the local height outright instead of adding to it, so repeated updates do not pile
        // up. A curve value of 0.5 puts the focus half a unit above the target's origin, in the
        // target's own space.
        _adjustedTarget.Transform.LocalPosition = Vector3.UnitY * curve.Evaluate(Vector3.Distance(_camera.Position, target.Position));
    }

    /// <summary>
    /// The zero dead zone has to last until the end of the frame, so that a camera update can act
    /// on it before the normal size returns.
    /// </summary>
    private IEnumerator Recenter()
    {
        SetDeadZones(Vector2.Zero);
        yield return Wait.EndOfFrame;
        SetDeadZones(DEAD_ZONE_SIZE);
    }

    private void SetDeadZones(Vector2 size)
    {
        foreach (var orbit in _rig.Orbits) orbit.Composer.DeadZone = size;
    }
}
