/*
 * Scatters box houses over a ring or a slice of one, and returns them as one mesh. Build reads the
 * ranges from a row, draws place, size and tint for each house from one seeded generator, and
 * hands them to Houses. Houses gathers four walls and a roof per box in parallel lists, which
 * ToMesh passes on at the end. Because all draws share one generator, adding, dropping or
 * reordering a draw changes every later house of the same seed.
 */
using System.Numerics;
using ContentBuilder.Figures;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Places;

/// <summary>Houses around a place, strewn from a seed: "seed 3 count 90 near 40 far 160 low 10 high 50 base -30 window 3".</summary>
public static class Town
{
    public static Mesh Build(string name, Row row)
    {
        var random = new Random((int)row.Option("seed", 1));
        var (near, far, low, high) = (row.Option("near", 40), row.Option("far", 160), row.Option("low", 10), row.Option("high", 50));
        var (ground, window, arc) = (row.Option("base", -30), row.Option("window", 3), float.DegreesToRadians(row.Option("arc", 360)));
        var towards = float.DegreesToRadians(row.Option("towards"));
        var houses = new Houses(window, row.Option("shade", 0.35f));
        Color[] paints = [.. row.TextOption("tints", "#FFFFFF").Split(',').Select(text => Color.Parse(text))];
        for (var i = 0; i < (int)row.Option("count", 80); i++)
        {
            // The root pushes houses outwards, where there is more ground to fill: only a quarter
            // of them fall in the inner half of the band. With near 40 and far 160, a draw of 0.25
            // gives share 0.5 and distance 100.
            var share = MathF.Sqrt(random.NextSingle());
            var distance = near + (far - near) * share;
            // Angles run evenly over the arc, half to each side of "towards". 0 degrees looks
            // along +Z and 90 along +X, since the sine goes to X.
            var angle = (random.NextSingle() - 0.5f) * arc + towards;
            var place = new Vector3(MathF.Sin(angle) * distance, ground, MathF.Cos(angle) * distance);
            // Low and high are heights of the roof above zero, not of the wall, so the depth of
            // the ground is added: with base -30 a roof at 10 needs a wall of 40. The product of
            // two draws averages a quarter, so most houses stay low and few come near the high
            // limit.
            var size = new Vector3(7 + random.NextSingle() * 9, low + (high - low) * random.NextSingle() * random.NextSingle() - ground,
                7 + random.NextSingle() * 9);
            // Houses stand in streets, not askew.
            place = new Vector3(MathF.Round(place.X / 4) * 4, place.Y, MathF.Round(place.Z / 4) * 4);
            var shade = 0.82f + random.NextSingle() * 0.18f;
            var paint = paints[i % paints.Length];
            var green = shade * (0.94f + random.NextSingle() * 0.06f);
            // Green is dimmed by up to 6 percent and blue raised by up to 4, so greys differ a
            // little from house to house. The cap at 1 keeps blue from passing the paint's own
            // value.
            var tint = new Color(shade * paint.R, green * paint.G, MathF.Min(shade * 1.04f, 1) * paint.B);
            houses.Add(place, size, tint, random.Next(16), random.Next(16));
            // Nearly half of the houses carry a smaller box on the roof. It reaches from -0.15 to
            // 0.35 of the width, so it stays within the roof's edges at 0.5. Its draws are made
            // only when it is built.
            if (random.NextSingle() < 0.45f)
                houses.Add(place + new Vector3(size.X * 0.1f, size.Y, 0),
                    new Vector3(size.X * 0.5f, 2 + random.NextSingle() * 6, size.Z * 0.5f), tint, random.Next(16), random.Next(16));
        }

        return houses.ToMesh(name);
    }

    /// <param name="footShade">How light the foot of a wall is beside its top.</param>
    private sealed class Houses(float window, float footShade)
    {
        /// <summary>
        /// The first four lists run in step, one entry per vertex; the corners are indexes into
        /// them, three to a triangle.
        /// </summary>
        private readonly List<Vector3> _positions = [];
        private readonly List<Vector3> _normals = [];
        private readonly List<Vector2> _coordinates = [];
        private readonly List<Color32> _colors = [];
        private readonly List<int> _corners = [];

        /// <summary>
        /// The foot is the middle of the underside. No underside is built.
        /// </summary>
        public void Add(Vector3 foot, Vector3 size, Color tint, int column, int floor)
        {
            var (x, z) = (new Vector3(size.X / 2, 0, 0), new Vector3(0, 0, size.Z / 2));
            var up = new Vector3(0, size.Y, 0);
            // For each quad the cross product of high and along must point the way of its normal,
            // because AddQuad takes the winding from them. Here Y cross X gives -Z; swapping the
            // two would turn the wall inside out.
            AddWall(foot - x - z, x * 2, up, -Vector3.UnitZ);
            AddWall(foot + x + z, -x * 2, up, Vector3.UnitZ);
            AddWall(foot - x + z, -z * 2, up, -Vector3.UnitX);
            AddWall(foot + x - z, z * 2, up, Vector3.UnitX);
            // The roof shows a spot of the drawing without windows.
            AddQuad(foot + up - x - z, x * 2, z * 2, Vector3.UnitY, Vector2.Zero, Vector2.Zero, 1, 1);

            void AddWall(Vector3 corner, Vector3 along, Vector3 high, Vector3 normal)
            {
                // Whole windows only, so none is cut at a corner: a wall of 10 with windows of 3
                // gets 3 cells, each stretched to 3.33.
                var cells = new Vector2(MathF.Round(along.Length() / window), MathF.Round(high.Length() / window));
                // The drawing counts as 16 by 16 cells, and column and floor choose where a wall
                // begins. Coordinates can pass 1: column 15 with 5 cells ends at 20/16.
                AddQuad(corner, along, high, normal, new Vector2(column, floor) / 16, cells / 16, footShade, 1);
            }

            void AddQuad(
                Vector3 corner, Vector3 along, Vector3 high, Vector3 normal, Vector2 from, Vector2 extent, float lowOpen, float highOpen)
            {
                var first = _positions.Count;
                _positions.AddRange([corner, corner + high, corner + along + high, corner + along]);
                _normals.AddRange(Enumerable.Repeat(normal, 4));
                _coordinates.AddRange([from, from + extent with { X = 0 }, from + extent, from + extent with { Y = 0 }]);
                // Alpha carries the openness, not transparency: footShade at the two low corners
                // and 1 at the two high ones, in the same order as the positions.
                _colors.AddRange(
                    [tint with { A = lowOpen }, tint with { A = highOpen }, tint with { A = highOpen }, tint with { A = lowOpen }]);
                _corners.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
            }
        }

        public Mesh ToMesh(string name)
        {
            var mesh = new MeshParts();
            mesh.Add(name, _positions, _corners, _colors, coordinates: _coordinates, normals: _normals);
            return mesh.ToMesh(name);
        }
    }
}
