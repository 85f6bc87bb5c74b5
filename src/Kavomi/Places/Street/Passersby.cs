using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Somebody who walks along and waits at a red light.</summary>
[Downloadable]
public sealed class Passersby : StreetMover
{
    private const float STRIDE = 7, SWING = 32;

    private Transform? _leftLeg, _rightLeg;

    /// <summary>The light is red for him.</summary>
    public bool RedSemaphore { get; set; }

    /// <summary>"walk" or "idle"; an animator hears of it as a trigger.</summary>
    public string AnimationState
    {
        get;
        set
        {
            if (field == value) return;

            (LastState, field) = (field, value);
            GetComponent<Animator>()?.SetTrigger(value);
        }
    } = "walk";

    public string LastState { get; private set; } = "walk";

    protected override bool MustWait(SemaphoreMovementSide crossing) =>
        InsideSemaphore ? RedSemaphore : !crossing.PeopleMoveState;

    protected override void OnCreated() => (_leftLeg, _rightLeg) = (Transform.FindDeep("LeftLeg"), Transform.FindDeep("RightLeg"));

    /// <summary>A crossing that was hidden with him may never have let him go.</summary>
    protected override void OnEnabled() => (InsideSemaphore, RedSemaphore) = (false, false);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        AnimationState = CurrentSpeed > 0 ? "walk" : "idle";
        var swing = CurrentSpeed > 0 ? MathF.Sin(Distance * STRIDE) * SWING : 0;
        if (_leftLeg != null) _leftLeg.LocalEulerAngles = new Vector3(swing, 0, 0);
        if (_rightLeg != null) _rightLeg.LocalEulerAngles = new Vector3(-swing, 0, 0);
    }
}
