/*
 * Converts between Euler angles and quaternions, and builds a rotation from a direction to look
 * in. ToEuler undoes the turn order of FromEuler and passes its radians through Wrapped, which
 * turns them into degrees.
 */
using System.Numerics;

namespace Engine;

/// <summary>Angles in degrees to quaternions and back. Turns are made about Z, then X, then Y.</summary>
public static class Rotations
{
    private const float TO_RADIANS = MathF.PI / 180f;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * TO_RADIANS, degrees.X * TO_RADIANS, degrees.Z * TO_RADIANS);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>Angles from 0 to 360.</summary>
    public static Vector3 ToEuler(this Quaternion rotation)
    {
        var (x, y, z, w) = (rotation.X, rotation.Y, rotation.Z, rotation.W);
        var sinX = 2f * (w * x - y * z);
        // With X within about a quarter degree of 90 or -90, the Y and Z turns share one axis and
        // cannot be told apart; Y takes the whole turn and Z is 0.
        if (MathF.Abs(sinX) > 0.99999f)
        {
            var yaw = MathF.Atan2(2f * (w * y - x * z), 1f - 2f * (y * y + z * z));
            return Wrapped(MathF.CopySign(MathF.PI / 2f, sinX), yaw, 0f);
        }

        return Wrapped(
            MathF.Asin(sinX),
            MathF.Atan2(2f * (x * z + w * y), 1f - 2f * (x * x + y * y)),
            MathF.Atan2(2f * (x * y + w * z), 1f - 2f * (x * x + z * z)));
    }

    /// <summary>The rotation that looks along <paramref name="forward"/> with its top towards <paramref name="up"/>.</summary>
    public static Quaternion LookAlong(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-12f) return Quaternion.Identity;

        var z = Vector3.Normalize(forward);
        var side = Vector3.Cross(up, z);
        // When up is parallel to forward the cross product vanishes, so another axis stands in: Z
        // if forward is nearly vertical, otherwise Y.
        if (side.LengthSquared() < 1e-10f) side = Vector3.Cross(MathF.Abs(z.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY, z);
        var x = Vector3.Normalize(side);
        var y = Vector3.Cross(z, x);
        // The rows are the images of the X, Y and Z axes, as System.Numerics multiplies row
        // vectors from the left.
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    private static Vector3 Wrapped(float x, float y, float z) => new(Wrap(x), Wrap(y), Wrap(z));

    private static float Wrap(float radians)
    {
        var degrees = radians / TO_RADIANS;
        // -90 becomes 270, while rounding noise such as -0.00005 becomes 0 instead of jumping to
        // nearly 360.
        return degrees < -0.0001f ? degrees + 360f : MathF.Max(0f, degrees);
    }
}
