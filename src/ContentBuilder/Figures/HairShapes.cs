using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>Hair that is made of many alike solids.</summary>
internal static class HairShapes
{
    private const float GOLDEN_ANGLE = 2.3999632f;

    /// <summary>How far locks lean aside, in radians.</summary>
    private const float LEAN = 0.6f;

    /// <summary>A lock is longer than wide.</summary>
    private static readonly Vector3 LOCK = new(0.82f, 1.32f, 0.95f);

    /// <summary>Short locks spread evenly over an ellipsoid: its middle, its radii, the locks' radius and their number.</summary>
    public static IEnumerable<Solid> ReadCurls(Row row)
    {
        var (bone, center, radii, size, count) = (row.Name(), row.Vector(), row.Vector(), row.Number(), (int)row.Number());
        var softness = row.Option("soft", 0.008f);
        for (var i = 0; i < count; i++)
        {
            var height = 1 - 2 * (i + 0.5f) / count;
            var (sine, cosine) = MathF.SinCos(i * GOLDEN_ANGLE);
            var way = new Vector3(cosine * MathF.Sqrt(1 - height * height), height, sine * MathF.Sqrt(1 - height * height));
            // No two neighbours are equal, or the hair looks like a berry.
            var radius = size * (1 + 0.18f * MathF.Sin(i * 2.1f));
            // Each lies flat on the head and leans to another side than the next one, as locks do.
            var down = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Asin(way.Y), 0);
            var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, i % 2 == 0 ? LEAN : -LEAN);
            yield return new Ball(center + way * radii, LOCK * radius, down * lean) { Bone = bone, Softness = softness };
        }
    }

    /// <summary>A plait along a bent line: its start, bend and end, its radius at both ends, and how many turns it shows.</summary>
    public static IEnumerable<Solid> ReadBraid(Row row)
    {
        var (bone, start, bend, end) = (row.Name(), row.Vector(), row.Vector(), row.Vector());
        var (thick, thin, count) = (row.Number(), row.Number(), (int)row.Number());
        var softness = row.Option("soft", 0.004f);
        for (var i = 0; i < count; i++)
        {
            var along = i / (count - 1f);
            var place = Vector3.Lerp(Vector3.Lerp(start, bend, along), Vector3.Lerp(bend, end, along), along);
            var way = Vector3.Normalize(Vector3.Lerp(bend - start, end - bend, along));
            var aside = Vector3.Normalize(Vector3.Cross(way, Vector3.UnitZ));
            var radius = float.Lerp(thick, thin, along);
            var side = i % 2 == 0 ? 1 : -1;
            // Each strand comes from outside and dives below the next one.
            var lean = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.X, -way.Y) + side * 0.62f);
            var radii = new Vector3(0.78f, 1.05f, 0.85f) * radius;
            yield return new Ball(place + aside * (side * radius * 0.42f), radii, lean) { Bone = bone, Softness = softness };
        }
    }
}
