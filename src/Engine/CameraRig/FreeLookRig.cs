using System.Numerics;

namespace Engine.CameraRig;

/// <summary>One of the three rings of a free-look rig, with the way the camera aims and shakes on it.</summary>
public sealed class Orbit(float height, float radius)
{
    /// <summary>Metres above the followed target.</summary>
    public float Height { get; set; } = height;

    public float Radius { get; set; } = radius;

    public Composer Composer { get; } = new();

    public NoiseProfile? Noise { get; set; }

    internal Vector2 Shape => new(Radius, Height);
}

/// <summary>
/// A camera that moves on the surface spanned by three orbits around the followed target. Its object carries the pose without
/// roll, shake and obstacles; with nothing to look at it keeps the rotation that the object has.
/// </summary>
public sealed class FreeLookRig : RigCamera
{
    public const float FULL_TURN = 360;

    private const int SEARCH_STEPS = 16;
    private const int SEARCH_ROUNDS = 5;

    private readonly Framing _framing = new();
    private Transform? _framedTarget;
    private Vector3 _formerTargetOffset;
    private double _noiseTime;
    private bool _isContinued;

    public FreeLookRig() => Orbits = [Top, Middle, Bottom];

    public Orbit Top { get; } = new(4.5f, 0.5f);

    public Orbit Middle { get; } = new(2.3f, 4);

    public Orbit Bottom { get; } = new(0.1f, 4);

    /// <summary>From the top to the bottom.</summary>
    public IReadOnlyList<Orbit> Orbits { get; }

    /// <summary>Degrees around the target, 0 to 360. With the heading bias added, 0 is the target's -Z side in the world.</summary>
    public float AxisX { get; set => field = value is >= 0 and <= FULL_TURN ? value : value - FULL_TURN * MathF.Floor(value / FULL_TURN); }

    /// <summary>0 is the bottom orbit, 1 the top one.</summary>
    public float AxisY { get; set => field = Math.Clamp(value, 0, 1); } = 0.5f;

    public float HeadingBias { get; set; }

    /// <summary>Takes over a pose: the axes go to the nearest point of the orbits, unless their values are given.</summary>
    public void Inherit(Vector3 position, Quaternion rotation, float? axisX = null, float? axisY = null)
    {
        if (Follow != null)
        {
            var offset = position - Follow.Position;
            AxisX = axisX ?? float.RadiansToDegrees(MathF.Atan2(-offset.X, -offset.Z)) - HeadingBias;
            AxisY = axisY ?? FindNearestAxisY(new Vector2(new Vector2(offset.X, offset.Z).Length(), offset.Y));
        }
        else
        {
            (AxisX, AxisY) = (axisX ?? AxisX, axisY ?? AxisY);
        }

        (Transform.Position, Transform.Rotation) = (position, rotation);
        _isContinued = false;
        UpdateState(0);
    }

    public override void UpdateState(float deltaTime)
    {
        var position = Follow != null ? Follow.Position + GetOrbitOffset() : Transform.Position;
        var rotation = LookAt != null ? Aim(position, LookAt) : Transform.Rotation;
        (Transform.Position, Transform.Rotation) = (position, rotation);

        if (LookAt != null && GetComponent<RigCollider>() is { Enabled: true } collider)
            position = collider.Resolve(position, LookAt.Position, deltaTime, _isContinued);

        _noiseTime += deltaTime;
        var (move, turn) = GetShake();
        State = new CameraState(position + Vector3.Transform(move, rotation), Roll(rotation * Rotations.FromEuler(turn)));
        (_isContinued, _framedTarget) = (true, LookAt);
    }

    /// <summary>The two orbits that the camera is between, and how far it is on the way from the first to the second.</summary>
    private (Orbit From, Orbit To, float Blend) Between => AxisY < 0.5f ? (Bottom, Middle, AxisY * 2) : (Middle, Top, AxisY * 2 - 1);

    private Vector3 GetOrbitOffset()
    {
        var shape = GetShape(AxisY);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(AxisX + HeadingBias));
        return new Vector3(-sin * shape.X, shape.Y, -cos * shape.X);
    }

    /// <summary>Radius and height: straight from the bottom to the middle orbit, then bending over to the top one without a kink.</summary>
    private Vector2 GetShape(float axisY)
    {
        var rise = Middle.Shape - Bottom.Shape;
        var fromMiddle = axisY * 2 - 1;
        var straight = Middle.Shape + rise * fromMiddle;
        return fromMiddle <= 0 ? straight : straight + (Top.Shape - Middle.Shape - rise) * fromMiddle * fromMiddle;
    }

    private float FindNearestAxisY(Vector2 shape)
    {
        var (best, reach) = (0.5f, 0.5f);
        for (var round = 0; round < SEARCH_ROUNDS; round++)
        {
            var (start, step) = (best - reach, reach * 2 / SEARCH_STEPS);
            for (var i = 0; i <= SEARCH_STEPS; i++)
            {
                var tried = Math.Clamp(start + step * i, 0, 1);
                if (Vector2.DistanceSquared(GetShape(tried), shape) < Vector2.DistanceSquared(GetShape(best), shape)) best = tried;
            }

            reach = step;
        }

        return best;
    }

    private Quaternion Aim(Vector3 position, Transform target)
    {
        var (from, to, blend) = Between;
        var screenPosition = Vector2.Lerp(from.Composer.ScreenPosition, to.Composer.ScreenPosition, blend);
        _framing.SetUp(screenPosition, Vector2.Lerp(from.Composer.DeadZone, to.Composer.DeadZone, blend), FieldOfView, Aspect);

        // Measured from the followed target, so that walking along with it leaves the picture as it is.
        var origin = Follow != null ? Follow.Position : Vector3.Zero;
        (var formerOffset, _formerTargetOffset) = (_formerTargetOffset, target.Position - origin);
        return _isContinued && ReferenceEquals(target, _framedTarget)
            ? _framing.Continue(origin + formerOffset - position, origin + _formerTargetOffset - position)
            : _framing.Begin(target.Position - position, Transform.Rotation);
    }

    private (Vector3 Move, Vector3 Turn) GetShake()
    {
        var (from, to, blend) = Between;
        var first = from.Noise?.Evaluate(_noiseTime) ?? default;
        var second = to.Noise?.Evaluate(_noiseTime) ?? default;
        return (Vector3.Lerp(first.Position, second.Position, blend), Vector3.Lerp(first.Rotation, second.Rotation, blend));
    }
}
