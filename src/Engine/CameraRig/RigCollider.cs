using System.Numerics;

namespace Engine.CameraRig;

/// <summary>Pulls the camera of the free-look rig on its object forward, in front of whatever hides the target.</summary>
public sealed class RigCollider : Component
{
    private const float CAMERA_RADIUS = 0.15f;
    private const float NEAREST_DISTANCE = 0.2f;

    /// <summary>ln 100: a damping time is the time in which all but a hundredth of the way is gone.</summary>
    private const float DECAY = 4.605f;

    private float _pull;
    private float _heldPull;
    private float _holdTime;

    /// <summary>A bit for each layer that is in the way.</summary>
    public int Obstacles { get; set; } = -1;

    /// <summary>Seconds for the way back, once the view is free.</summary>
    public float Damping { get; set; }

    /// <summary>Seconds for the way forward.</summary>
    public float DampingWhenOccluded { get; set; }

    /// <summary>Seconds for which the camera stays at its nearest point, so that a row of posts does not make it pump.</summary>
    public float SmoothingTime { get; set; }

    internal Vector3 Resolve(Vector3 camera, Vector3 target, float deltaTime, bool isContinued)
    {
        var distance = Vector3.Distance(camera, target);
        if (distance <= NEAREST_DISTANCE) return camera;

        var direction = (camera - target) / distance;
        var hit = Physics.Raycast(target, direction, distance + CAMERA_RADIUS, Obstacles);
        var needed = hit is { } obstacle ? distance + CAMERA_RADIUS - obstacle.Distance : 0;
        if (!isContinued) (_pull, _heldPull, _holdTime) = (needed, needed, 0);
        if (deltaTime > 0) Advance(needed, deltaTime);

        var pull = deltaTime > 0 ? _pull : MathF.Max(_pull, needed);
        return target + direction * MathF.Max(distance - pull, NEAREST_DISTANCE);
    }

    private void Advance(float needed, float deltaTime)
    {
        _holdTime -= deltaTime;
        if (needed > _heldPull) _holdTime = SmoothingTime;
        if (needed > _heldPull || _holdTime <= 0) _heldPull = needed;

        var damping = _heldPull > _pull ? DampingWhenOccluded : Damping;
        _pull = damping > 0 ? float.Lerp(_heldPull, _pull, MathF.Exp(-DECAY * deltaTime / damping)) : _heldPull;
    }
}
