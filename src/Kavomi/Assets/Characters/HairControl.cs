/*
 * Switches the spring bones of a body off when its animator enters a state and on again once that
 * state has moved a few times. Both setup methods are called anew for another body, as the
 * listener belongs to the animator and the bones to the spine.
 */
using Extensions;
using Modules.KavomiUMA;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

/// <summary>Holds the hair still while the body jumps from one movement into another.</summary>
public sealed class HairControl
{
    private const int MOVES_TO_SETTLE = 2;

    private int _moveCount;
    private SpringBones? _springBone;
    private AnimatorEventsListener? _animatorEventsListener;

    public void SetupHairPhysics(Animator? animator)
    {
        if (_animatorEventsListener is not null)
        {
            _animatorEventsListener.StateEntered -= OnStateEntered;
            _animatorEventsListener.StateMoved -= OnStateMoved;
        }

        _animatorEventsListener = animator?.GetOrAddBehaviour<AnimatorEventsListener>();
        if (_animatorEventsListener is not null) _animatorEventsListener.StateEntered += OnStateEntered;
    }

    public void SetupHairPhysicsBones(SceneObject? spine, PhysicsSettings? settings)
    {
        _springBone = spine?.GetComponentInChildren<SpringBones>();
        if (settings is not null) _springBone?.ApplyPhysicsSettings(settings);
    }

    public void ResetHairPosition() => _springBone?.ResetPose();

    public void ChangePhysicsState(bool enable)
    {
        if (_springBone != null) _springBone!.Enabled = enable;
    }

    private void OnStateEntered(AnimatorStateInfo state)
    {
        ChangePhysicsState(false);
        _moveCount = 0;
        // Taken off before it is added, so that a state entered while still counting does not
        // subscribe twice.
        _animatorEventsListener!.StateMoved -= OnStateMoved;
        _animatorEventsListener.StateMoved += OnStateMoved;
    }

    private void OnStateMoved(AnimatorStateInfo state)
    {
        // The count is compared before it grows, so the first two moves pass and the third
        // switches the hair on.
        if (_moveCount++ < MOVES_TO_SETTLE) return;

        _animatorEventsListener!.StateMoved -= OnStateMoved;
        ChangePhysicsState(true);
    }
}
