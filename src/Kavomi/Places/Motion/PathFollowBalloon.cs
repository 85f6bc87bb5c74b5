/*
 * In each fixed step, moves the object in a straight line towards the current waypoint and then
 * lets Waypoints decide whether to go on to the next. The waypoints are gathered in OnStarted;
 * before that, or without a path, a step does nothing.
 */
namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Glides from point to point of a path, round and round.</summary>
[Downloadable]
public sealed class PathFollowBalloon : Component
{
    /// <summary>
    /// The next point is taken as soon as this one is less than 1 away, so the object cuts corners
    /// instead of touching each point.
    /// </summary>
    private const float REACH = 1;

    [Optional] private Transform? _path;

    /// <summary>Metres in each fixed step.</summary>
    [Optional] private float _velocity = 0.05f;

    private Waypoints? _waypoints;

    protected override void OnStarted() => _waypoints = _path != null ? new Waypoints(_path) : null;

    protected override void OnEnabled() => Physics.FixedStep += Step;

    protected override void OnDisabled() => Physics.FixedStep -= Step;

    private void Step()
    {
        if (_waypoints?.Current is not { } next) return;

        var way = next.Position - Transform.Position;
        var distance = way.Length();
        // Landing on the point avoids overshooting, and also dividing by a distance of 0. With
        // 0.03 left and a velocity of 0.05, it lands.
        Transform.Position = distance <= _velocity ? next.Position : Transform.Position + way / distance * _velocity;
        _waypoints.PassWhenNear(Transform.Position, REACH);
    }
}
