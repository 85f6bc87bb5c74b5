using System.Numerics;
using ContentBuilder.Figures;

namespace ContentBuilder.Moves;

/// <summary>Two bones that bend so that their end reaches a place: an arm or a leg.</summary>
/// <param name="slack">The last part of its length, which it stretches ever more slowly: a joint would snap into a straight line.</param>
public sealed class Limb(Skeleton skeleton, string upper, string lower, string end, Vector3 restBend, float slack = 0)
{
    private readonly Vector3 _upper = skeleton[lower].Place - skeleton[upper].Place;
    private readonly Vector3 _lower = skeleton[end].Place - skeleton[lower].Place;

    /// <param name="start">Where the limb begins now.</param>
    /// <param name="target">Where its end is to be; too far away it stretches that way.</param>
    /// <param name="bend">The direction in which elbow or knee points.</param>
    public (Quaternion Upper, Quaternion Lower) Reach(Vector3 start, Vector3 target, Vector3 bend)
    {
        var (a, b) = (_upper.Length(), _lower.Length());
        var way = target - start;
        var distance = Math.Clamp(Stretch(way.Length(), a + b), MathF.Abs(a - b) + 0.001f, (a + b) * 0.9995f);
        var direction = Vector3.Normalize(way);
        bend = Vector3.Normalize(bend - direction * Vector3.Dot(bend, direction));

        var along = (a * a - b * b + distance * distance) / (2 * distance);
        var aside = MathF.Sqrt(MathF.Max(a * a - along * along, 0));
        var joint = direction * along + bend * aside;
        return (Turn(_upper, restBend, joint, bend), Turn(_lower, restBend, direction * distance - joint, bend));
    }

    private float Stretch(float distance, float length)
    {
        var (free, rest) = (length * (1 - slack), length * slack);
        return distance <= free || rest == 0 ? distance : free + rest * (1 - MathF.Exp((free - distance) / rest));
    }

    private static Quaternion Turn(Vector3 from, Vector3 fromBend, Vector3 to, Vector3 toBend) =>
        Quaternion.Normalize(Frame(to, toBend) * Quaternion.Conjugate(Frame(from, fromBend)));

    private static Quaternion Frame(Vector3 along, Vector3 bend)
    {
        var x = Vector3.Normalize(along);
        var y = Vector3.Normalize(bend - x * Vector3.Dot(bend, x));
        var z = Vector3.Cross(x, y);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }
}
