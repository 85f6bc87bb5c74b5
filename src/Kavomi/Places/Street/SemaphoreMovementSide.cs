/*
 * Links the lamps of a crossing with those who pass through its trigger area. Lamp events set the
 * move states, which walkers outside consult before they cross; those inside are told by Stay
 * whether it is red. Enter and Exit keep the list of walkers from which the two queries answer,
 * after dropping those who were hit. Leaving takes a walker off the list at once, but his own
 * flags are cleared a second later.
 */
using System.Collections;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>One side of a crossing: tells all inside what its lights show, and drivers whether somebody walks there.</summary>
[Needs(typeof(Collider))]
[Downloadable]
public sealed class SemaphoreMovementSide : Component
{
    /// <summary>
    /// Speed from which a walker counts as moving.
    /// </summary>
    private const float WALKING = 0.1f;

    [Optional] private ViewCarSemaphore[] _carSemaphores = [];
    [Optional] private ViewPeopleSemaphore[] _peopleSemaphores = [];

    private readonly List<Passersby> _passersbies = [];

    public bool ArrowMoveState { get; private set; }

    public bool ForwardMoveState { get; private set; }

    public bool PeopleMoveState { get; private set; }

    public bool Flicker { get; set; }

    public int PassersbiesOnCrosswalk
    {
        get
        {
            // Needed before each answer, since a walker whose component was disabled by a hit
            // would otherwise still be counted.
            ForgetStruckOnes();
            return _passersbies.Count;
        }
    }

    public bool IsPassersbiesMoving()
    {
        ForgetStruckOnes();
        foreach (var passersby in _passersbies)
        {
            if (passersby.CurrentSpeed >= WALKING) return true;
        }

        return false;
    }

    protected override void OnCreated()
    {
        foreach (var light in _carSemaphores)
        {
            // The states are false until a lamp reports a change. Where several lamps are listed,
            // the last report counts.
            light.OnCarGreenChanged += isGreen => ForwardMoveState = isGreen;
            light.OnArrowChanged += isGreen => ArrowMoveState = isGreen;
        }

        foreach (var light in _peopleSemaphores) light.OnPeopleGreenChanged += isGreen => PeopleMoveState = isGreen;
        var area = GetComponent<Collider>()!;
        area.IsTrigger = true;
        area.TriggerEntered += Enter;
        area.TriggerStaying += Stay;
        area.TriggerExited += Exit;
    }

    /// <summary>An area that is hidden forgets who is inside, and meets them anew when it is shown again.</summary>
    protected override void OnDisabled() => _passersbies.Clear();

    /// <summary>
    /// The tag is read from the collider's own object, while the component may sit on a parent.
    /// </summary>
    private static T? Find<T>(Collider other, string tag) where T : Component =>
        other.SceneObject.Tag == tag ? other.GetComponentInParent<T>() : null;

    private void Enter(Collider other)
    {
        if (Find<Passersby>(other, "People") is { } passersby) _passersbies.Add(passersby);
    }

    private void Stay(Collider other)
    {
        // Repeated while he is inside, so that a light which changes under way reaches him;
        // Passersby.MustWait goes by RedSemaphore as long as InsideSemaphore is set.
        if (Find<Passersby>(other, "People") is { } passersby)
            (passersby.InsideSemaphore, passersby.RedSemaphore) = (true, !PeopleMoveState);
        else if ((Find<StreetVehicle>(other, "Car") ?? Find<StreetVehicle>(other, "Bcycle")) is { } vehicle) vehicle.InsideSemaphore = true;
    }

    private void Exit(Collider other)
    {
        if ((Find<StreetVehicle>(other, "Car") ?? Find<StreetVehicle>(other, "Bcycle")) is { } vehicle) vehicle.InsideSemaphore = false;
        if (Find<Passersby>(other, "People") is not { } passersby) return;

        // The delayed release runs on this component, not on the walker.
        StartRoutine(StopInside(passersby));
        _passersbies.Remove(passersby);
    }

    private static IEnumerator StopInside(Passersby passersby)
    {
        yield return Wait.Seconds(1);
        // He may have been destroyed during the wait.
        if (passersby == null) yield break;

        (passersby.InsideSemaphore, passersby.RedSemaphore) = (false, false);
        // Goes back to the state before the last change; his own OnUpdate sets it again by his
        // speed.
        passersby.AnimationState = passersby.LastState;
    }

    /// <summary>Their colliders are gone, so that nobody reports their leaving; cars would wait for ever.</summary>
    private void ForgetStruckOnes() => _passersbies.RemoveAll(static passersby => passersby == null || !passersby.Enabled);
}
