using System.Numerics;

namespace Engine.CameraRig;

/// <summary>Says where in the picture a rig keeps the target it looks at.</summary>
public sealed class Composer
{
    /// <summary>From 0, 0 in the upper left to 1, 1 in the lower right corner.</summary>
    public Vector2 ScreenPosition { get; set; } = new(0.5f, 0.5f);

    /// <summary>The part of the picture around that point in which the target moves without turning the camera.</summary>
    public Vector2 DeadZone { get; set; }
}

/// <summary>Turns a camera just enough to keep a target inside a dead zone, and remembers where in it the target was.</summary>
internal sealed class Framing
{
    /// <summary>Shake and rounding must not make an inherited pose count as one that lost its target.</summary>
    private const float TOLERANCE = 0.05f;

    /// <summary>From the middle of the dead zone, in parts of the picture.</summary>
    private Vector2 _drift;

    /// <summary>The picture's size at a distance of one metre; y is negative because screen positions count downwards.</summary>
    private Vector2 _pictureSize;
    private Vector2 _center;
    private Vector2 _reach;

    public void SetUp(Vector2 screenPosition, Vector2 deadZone, float fieldOfView, float aspect)
    {
        var height = 2 * MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);
        _pictureSize = new Vector2(height * aspect, -height);
        _center = screenPosition - new Vector2(0.5f);
        _reach = deadZone / 2;
    }

    /// <summary>Keeps a rotation that shows the target well enough, and centres the target otherwise.</summary>
    public Quaternion Begin(Vector3 toTarget, Quaternion rotation)
    {
        var drift = FindDrift(toTarget, rotation);
        var excess = Vector2.Abs(drift) - _reach;
        _drift = excess is { X: < TOLERANCE, Y: < TOLERANCE } ? Vector2.Clamp(drift, -_reach, _reach) : Vector2.Zero;
        return Aim(toTarget);
    }

    /// <summary>Only the target's own movement shifts it in the picture; that of the camera does not.</summary>
    public Quaternion Continue(Vector3 toFormerTarget, Vector3 toTarget)
    {
        if (toFormerTarget != toTarget) _drift = FindDrift(toTarget, Aim(toFormerTarget));
        _drift = Vector2.Clamp(_drift, -_reach, _reach);
        return Aim(toTarget);
    }

    private Vector2 FindDrift(Vector3 toTarget, Quaternion rotation)
    {
        var seen = Vector3.Transform(toTarget, Quaternion.Inverse(rotation));
        return new Vector2(seen.X, seen.Y) / MathF.Max(seen.Z, 0.001f) / _pictureSize - _center;
    }

    /// <summary>The level rotation (yaw, then pitch) under which the target shows at its place in the picture.</summary>
    private Quaternion Aim(Vector3 toTarget)
    {
        if (toTarget.LengthSquared() < 1e-10f) return Quaternion.Identity;

        var wanted = Vector3.Normalize(toTarget);
        var ray = Vector3.Normalize(new Vector3((_center + _drift) * _pictureSize, 1));
        var upright = MathF.Sqrt(ray.Y * ray.Y + ray.Z * ray.Z);
        var elevation = MathF.Asin(Math.Clamp(wanted.Y / upright, -1, 1));
        var pitch = MathF.Atan2(ray.Y, ray.Z) - elevation;
        var yaw = MathF.Atan2(wanted.X, wanted.Z) - MathF.Atan2(ray.X, upright * MathF.Cos(elevation));
        return Quaternion.CreateFromYawPitchRoll(yaw, pitch, 0);
    }
}
