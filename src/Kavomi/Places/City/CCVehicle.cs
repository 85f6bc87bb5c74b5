/*
 * Drives along the points of a CCRoute. OnStarted picks the nearest point as the first target;
 * each physics step then turns towards it, moves forward and, once near, asks FindNext for the
 * next index. Steps run only while the component is enabled.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Drives a body along a route, round and round or to and fro.</summary>
[Needs(typeof(Rigidbody))]
[Downloadable]
public sealed class CCVehicle : Component
{
    /// <summary>
    /// Points this far away or farther are not considered; if no point is nearer, the vehicle never
    /// sets off.
    /// </summary>
    private const float FARTHEST_START = 10_000;

    [Optional] private CCRoute? _route;
    [Optional] private bool _isLoop;

    /// <summary>Metres a second.</summary>
    [Optional] private float _speedMove = 1.1f;

    /// <summary>How near a point counts as reached.</summary>
    [Optional] private float _hitDistance = 0.7f;

    private Rigidbody _body = null!;
    private float _speedLook;
    private int _k;
    private bool _direction = true, _found;

    private Transform CurrentTarget => _route!.RoutePoints[_k];

    protected override void OnStarted()
    {
        _speedLook = _speedMove;
        _body = GetComponent<Rigidbody>()!;
        var best = FARTHEST_START;
        for (var i = 0; i < (_route?.RoutePoints.Length ?? 0); i++)
        {
            var distance = Vector3.Distance(Transform.Position, _route!.RoutePoints[i].Position);
            if (distance < best) (best, _k, _found) = (distance, i, true);
        }
    }

    protected override void OnEnabled() => Physics.FixedStep += Step;

    protected override void OnDisabled() => Physics.FixedStep -= Step;

    private void Step()
    {
        // _found is set only after _body, so a step that comes before OnStarted does nothing.
        if (!_found || _route == null) return;

        var rotation = Transform.TurnTowards(CurrentTarget.Position, _speedLook);
        _body.MoveTo(Transform.Position + Transform.Forward * (_speedMove * Physics.FixedDeltaTime), rotation);
        // Height is left out, so a point above or below the body still counts as reached.
        var way = Vector3.Abs(CurrentTarget.Position - Transform.Position);
        if (way.X < _hitDistance && way.Z < _hitDistance) _k = FindNext(_route.RoutePoints.Length);
    }

    private int FindNext(int count)
    {
        var next = _k + (_direction ? 1 : -1);
        if (next >= 0 && next < count) return next;
        if (_isLoop) return (next + count) % count;

        // Turns round at an end: with 4 points, 4 becomes 2 and -1 becomes 1. The clamp keeps a
        // route of one point at index 0.
        _direction = !_direction;
        return Math.Clamp(_direction ? 1 : count - 2, 0, count - 1);
    }
}
