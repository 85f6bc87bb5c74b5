namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Knows which point of its path an object has reached. Other things move it.</summary>
[Downloadable]
public sealed class PathFollow : Component
{
    private const float REACH = 5;

    [Optional] private Transform? _path;

    private Waypoints? _waypoints;

    public Transform? NextWaypoint => _waypoints?.Current;

    protected override void OnStarted() => _waypoints = _path != null ? new Waypoints(_path) : null;

    protected override void OnEnabled() => Physics.FixedStep += Step;

    protected override void OnDisabled() => Physics.FixedStep -= Step;

    private void Step() => _waypoints?.PassWhenNear(Transform.Position, REACH);
}
