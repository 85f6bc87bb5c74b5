/*
 * Builds round solids by turning a profile, a line of points with normals, about an axis. Add
 * reads a solid from a row, while AddBall and AddCone can also be called directly. Each solid
 * makes its profile, mostly out of Arc, and Turn sweeps it into vertices and triangles; TurnAbout
 * first lays the axis in space for solids that have one. All solids add to the same three lists,
 * so one object collects a whole surface.
 */
using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Places;

/// <summary>Balls, cones, drums and rings as a lathe makes them: round, with few triangles. They do not melt into each other.</summary>
/// <param name="detail">1 for what stands near; less for what is only seen from afar.</param>
internal sealed class TurnedSolids(float detail)
{
    private const float QUARTER = MathF.PI / 2;
    private const int FEWEST_SIDES = 6, MOST_SIDES = 80, MOST_STEPS = 16;

    /// <summary>
    /// Runs in step with Normals. Corners holds three indexes into both for each triangle.
    /// </summary>
    public List<Vector3> Positions { get; } = [];

    public List<Vector3> Normals { get; } = [];

    public List<int> Corners { get; } = [];

    /// <summary>
    /// Arguments are evaluated from left to right, so the order of the calls here is the order in
    /// which the row must give its values.
    /// </summary>
    public void Add(Row row)
    {
        switch (row.Word())
        {
            case "ball":
                var turn = row.VectorOption("turn") * MathF.PI / 180;
                AddBall(row.Vector(), row.Vector(), Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z));
                break;
            case "cone":
                AddCone(row.Vector(), row.Vector(), row.Number(), row.Number());
                break;
            case "drum":
                AddDrum(row.Vector(), row.Vector(), row.Number(), row.Number());
                break;
            case "ring":
                AddRing(row.Vector(), row.Vector(), row.Number(), row.Number(), row.Option("flat", 1));
                break;
            default:
                throw row.Wrong("only balls, cones, drums and rings can be turned");
        }
    }

    /// <summary>
    /// The profile is a half circle from the lower to the upper pole, stretched by the radii.
    /// Normals are divided by the radii instead: on a flattened ball they must lean towards the
    /// short axis, and multiplying would tilt them the wrong way. Turn brings them back to length
    /// 1.
    /// </summary>
    public void AddBall(Vector3 center, Vector3 radii, Quaternion turn) => Turn(
        Arc(-QUARTER, QUARTER, StepsFor(MathF.Max(radii.Y, radii.Z))), MathF.Max(radii.X, radii.Z),
        at => center + Vector3.Transform(at * radii, turn), normal => Vector3.Transform(normal / radii, turn));

    public void AddCone(Vector3 from, Vector3 to, float nearRadius, float farRadius)
    {
        var length = Vector3.Distance(from, to);
        // The angle at which a straight side touches both end balls: radii 2 and 1 at a distance
        // of 2 give asin(0.5), 30 degrees. When one ball lies within the other the ratio passes 1,
        // and the clamp keeps the angle from becoming NaN; the smaller ball's arc then shrinks to
        // its pole.
        var slant = MathF.Asin(Math.Clamp((nearRadius - farRadius) / length, -1, 1));
        var steps = StepsFor(MathF.Max(nearRadius, farRadius)) / 2;
        // The near ball goes up to the slant and the far ball on from there. The side is simply
        // the gap between the two arcs, and looks smooth because both its ends have the same
        // normal.
        TurnAbout(from, to - from, MathF.Max(nearRadius, farRadius), [
            .. Arc(-QUARTER, slant, steps).Select(point => (point.Place * nearRadius, point.Normal)),
            .. Arc(slant, QUARTER, steps).Select(point => (point.Place * farRadius + new Vector2(0, length), point.Normal))]);
    }

    /// <summary>
    /// The root keeps the gap between the true circle and its straight pieces about equal for all
    /// sizes. At detail 1 a radius of 0.25 gives 10 steps, and a radius of 1 would give 20 but is
    /// held to 16. The lower limit of 2 leaves AddCone at least one step after halving.
    /// </summary>
    private int StepsFor(float radius) => Math.Clamp((int)(MathF.Sqrt(radius) * 20 * detail), 2, MOST_STEPS);

    /// <summary>Points of a circle's edge, and where they look; x leads away from the axis.</summary>
    private static IEnumerable<(Vector2 Place, Vector2 Normal)> Arc(float from, float to, int steps) =>
        Enumerable.Range(0, steps + 1).Select(i => from + (to - from) * i / steps)
            .Select(angle => new Vector2(MathF.Cos(angle), MathF.Sin(angle))).Select(point => (point, point));

    /// <summary>
    /// The profile runs from the middle of the bottom, round the lower edge, up the wall, round the
    /// upper edge and to the middle of the top. The rounding must not exceed the radius or half the
    /// length, or the profile folds back over itself.
    /// </summary>
    private void AddDrum(Vector3 from, Vector3 to, float radius, float round)
    {
        var (length, inner) = (Vector3.Distance(from, to), radius - round);
        TurnAbout(from, to - from, radius, [
            (Vector2.Zero, -Vector2.UnitY),
            .. Arc(-QUARTER, 0, 3).Select(point => (point.Place * round + new Vector2(inner, round), point.Normal)),
            .. Arc(0, QUARTER, 3).Select(point => (point.Place * round + new Vector2(inner, length - round), point.Normal)),
            (new Vector2(0, length), Vector2.UnitY)]);
    }

    private void AddRing(Vector3 center, Vector3 axis, float radius, float thickness, float flatness)
    {
        var across = new Vector2(1, flatness);
        // A full circle, whose last point repeats the first and so closes the tube. At least 6
        // steps are needed here, as 2 would press the tube flat. Flatness scales the tube along
        // the axis, and the normals are divided by it as for a ball.
        TurnAbout(center, axis, radius, [.. Arc(0, MathF.Tau, Math.Max(StepsFor(thickness), 6))
            .Select(point => (point.Place * thickness * across + new Vector2(radius, 0), point.Normal / across))]);
    }

    private void TurnAbout(Vector3 foot, Vector3 axis, float radius, IEnumerable<(Vector2 Place, Vector2 Normal)> profile)
    {
        var up = Vector3.Normalize(axis);
        // The helper direction must not be parallel to the axis, or the cross product would
        // vanish; Z steps in for axes that are nearly upright.
        var right = Vector3.Normalize(Vector3.Cross(up, MathF.Abs(up.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY));
        // Right, up and ahead must keep this handedness. With ahead reversed, the solid would be
        // mirrored and its triangles would face inwards.
        var ahead = Vector3.Cross(right, up);
        Turn(profile, radius, at => foot + Lay(at), Lay);

        Vector3 Lay(Vector3 at) => right * at.X + up * at.Y + ahead * at.Z;
    }

    /// <summary>
    /// The profile must run upwards on its outer side, since the winding of the triangles follows
    /// from that. Place moves a point, direct only turns a normal and must not shift it.
    /// </summary>
    private void Turn(IEnumerable<(Vector2 Place, Vector2 Normal)> profile, float radius,
        Func<Vector3, Vector3> place, Func<Vector3, Vector3> direct)
    {
        var (first, points) = (Positions.Count, profile.ToArray());
        // Radius 0.25 at detail 1 gives 25 sides; 0.01 would give 5 and is raised to 6.
        var sides = Math.Clamp((int)(MathF.Sqrt(radius) * 50 * detail), FEWEST_SIDES, MOST_SIDES);
        for (var side = 0; side < sides; side++)
        {
            var (sine, cosine) = MathF.SinCos(side * MathF.Tau / sides);
            foreach (var (at, normal) in points)
            {
                Positions.Add(place(new Vector3(at.X * cosine, at.Y, at.X * sine)));
                Normals.Add(Vector3.Normalize(direct(new Vector3(normal.X * cosine, normal.Y, normal.X * sine))));
            }
        }

        for (var side = 0; side < sides; side++)
        {
            // Each side owns points.Length vertices in a row. The remainder joins the last side to
            // the first without a doubled seam.
            var (here, next) = (first + side * points.Length, first + (side + 1) % sides * points.Length);
            for (var i = 0; i + 1 < points.Length; i++)
            {
                AddTriangle(here + i, here + i + 1, next + i);
                AddTriangle(next + i, here + i + 1, next + i + 1);
            }
        }
    }

    /// <summary>At the poles of a ball two corners fall together.</summary>
    private void AddTriangle(int a, int b, int c)
    {
        // Compares the squared length of the cross product, which is twice the area. Only the
        // triangle is dropped; its vertices stay, so the index arithmetic in Turn holds.
        if (Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]).LengthSquared() > 1e-16f) Corners.AddRange([a, b, c]);
    }
}
