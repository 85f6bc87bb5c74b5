/*
 * Turns a distance function, negative inside and positive outside, into a triangle mesh. Mesh lays
 * a grid around the area, Measure fills it with distances, FindSurface sets a vertex in each
 * crossed cell and joins them by quads, and Settle evens them out on the surface. The steps must
 * run in that order, as each reads what the one before left. The result is a Skin, which can later
 * be fitted to another form while its triangles stay as they are. Distances and normals are asked
 * from many threads at once, so a form must not change meanwhile.
 */
using System.Numerics;
using Engine;

namespace ContentBuilder.Shapes;

/// <summary>The skin of a form as triangles.</summary>
public sealed record Skin(Vector3[] Positions, Vector3[] Normals, int[] Corners)
{
    /// <summary>
    /// Takes the three vertex indexes of one triangle, not the triangle's number.
    /// </summary>
    public Vector3 MiddleOf(int[] triangle) => (Positions[triangle[0]] + Positions[triangle[1]] + Positions[triangle[2]]) / 3;

    /// <summary>The same triangles with each vertex exactly on the surface of a form.</summary>
    public Skin PulledOnto(Form form)
    {
        var positions = Positions.AsParallel().AsOrdered().Select(place =>
        {
            // Each step goes along the slope by the distance, but by 0.01 at most, so a vertex
            // moves no further than 0.03 in all. One that starts further from the form does not
            // reach it.
            for (var step = 0; step < 3; step++) place -= form.Normal(place) * Math.Clamp(form.Distance(place), -0.01f, 0.01f);
            return place;
        }).ToArray();
        // The new positions go in first, because WithNormalsOf measures the triangles where they
        // now lie.
        return (this with { Positions = positions }).WithNormalsOf(form);
    }

    /// <summary>In a narrow crease the form's slope jumps; there the triangles know better.</summary>
    public Skin WithNormalsOf(Form form)
    {
        var faces = Mesher.NormalsOf(Positions, Corners);
        return this with { Normals = [.. Positions.AsParallel().AsOrdered().Select(NormalAt)] };

        Vector3 NormalAt(Vector3 position, int index)
        {
            var slope = form.Normal(position);
            // 0.4 is the cosine of about 66 degrees. A slope that leans further than that from the
            // triangles around the vertex is not believed.
            return Vector3.Dot(slope, faces[index]) > 0.4f ? slope : faces[index];
        }
    }
}

/// <summary>Finds the surface of a form on a grid, one vertex for each cell that it crosses, and pulls it onto the exact surface.</summary>
public sealed class Mesher
{
    /// <summary>
    /// Rounds that even out; Settle adds one more that only pulls.
    /// </summary>
    private const int SMOOTHINGS = 3;
    /// <summary>
    /// Grid points along each side of a block in Measure.
    /// </summary>
    private const int BLOCK = 6;

    private readonly Func<Vector3, float> _distance;
    private readonly float _cell;
    private readonly Vector3 _origin;
    private readonly int _x, _y, _z;
    /// <summary>
    /// One value for each grid point, x running fastest; see Index.
    /// </summary>
    private readonly float[] _distances;

    /// <summary>
    /// The grid starts two cells before the area and ends at least two after it. FindSurface makes
    /// no quads at the outermost points, so a surface that came that far would be left open.
    /// </summary>
    private Mesher(Func<Vector3, float> distance, Bounds area, float cell)
    {
        (_distance, _cell, _origin) = (distance, cell, area.Min - new Vector3(cell * 2));
        (_x, _y, _z) = (SizeOf(area.Size.X), SizeOf(area.Size.Y), SizeOf(area.Size.Z));
        _distances = new float[_x * _y * _z];

        // A length of 0.1 with cells of 0.03 takes 4 cells, so 9 points: 5 for the area and 2 more
        // at each end.
        int SizeOf(float length) => (int)MathF.Ceiling(length / cell) + 5;
    }

    public static Skin Mesh(Form form, float cell) => Mesh(form.Distance, point => form.Normal(point), form.Bounds, cell);

    /// <summary>
    /// For shapes that are not a Form. The area must hold the whole surface, and the normal must
    /// point to where the distance grows and have length 1, since Settle steps along it.
    /// </summary>
    public static Skin Mesh(Func<Vector3, float> distance, Func<Vector3, Vector3> normal, Bounds area, float cell)
    {
        var mesher = new Mesher(distance, area, cell);
        mesher.Measure();
        var (positions, corners) = mesher.FindSurface();
        var settled = Settle(positions, corners, distance, normal, cell);
        return new Skin(settled, [.. settled.AsParallel().AsOrdered().Select(normal)], corners);
    }

    /// <summary>Normals of the triangles around each vertex.</summary>
    public static Vector3[] NormalsOf(Vector3[] positions, int[] corners)
    {
        var normals = new Vector3[positions.Length];
        for (var i = 0; i < corners.Length; i += 3)
        {
            var (a, b, c) = (corners[i], corners[i + 1], corners[i + 2]);
            // Left at its length, which is twice the area, so that large triangles count for more
            // in the sum.
            var area = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
            foreach (var corner in (ReadOnlySpan<int>)[a, b, c]) normals[corner] += area;
        }

        return Array.ConvertAll(normals, normal => normal.LengthSquared() > 1e-20f ? Vector3.Normalize(normal) : Vector3.UnitY);
    }

    private int Index(int x, int y, int z) => (z * _y + y) * _x + x;

    private Vector3 At(float x, float y, float z) => _origin + new Vector3(x, y, z) * _cell;

    /// <summary>Blocks far from the surface get one distance for all their points.</summary>
    private void Measure()
    {
        // 10.5 cells, while the furthest point of a block lies about 5.2 from its middle. So a
        // skipped block holds no surface, even if the distance function overstates by up to
        // double. Only the signs of its points are then right, which is enough because no edge
        // there is crossed.
        var reach = _cell * BLOCK * 1.75f;
        // Every task writes its own six layers of z, so the threads never share an entry. The
        // count is rounded up, and Fill cuts the last block off at the end of the grid.
        Parallel.For(0, (_z + BLOCK - 1) / BLOCK, blockZ =>
        {
            for (var y = 0; y < _y; y += BLOCK)
            {
                for (var x = 0; x < _x; x += BLOCK)
                {
                    var z = blockZ * BLOCK;
                    var middle = _distance(At(x + BLOCK / 2f, y + BLOCK / 2f, z + BLOCK / 2f));
                    Fill(x, y, z, MathF.Abs(middle) > reach ? middle : null);
                }
            }
        });
    }

    private void Fill(int fromX, int fromY, int fromZ, float? known)
    {
        for (var z = fromZ; z < Math.Min(fromZ + BLOCK, _z); z++)
        {
            for (var y = fromY; y < Math.Min(fromY + BLOCK, _y); y++)
            {
                for (var x = fromX; x < Math.Min(fromX + BLOCK, _x); x++) _distances[Index(x, y, z)] = known ?? _distance(At(x, y, z));
            }
        }
    }

    private (Vector3[] Positions, int[] Corners) FindSurface()
    {
        // The vertex number of each cell, under the index of its lowest corner. Cells without a
        // crossing keep 0, which is also a real vertex, so only cells that touch a crossed edge
        // may be looked up.
        var vertices = new int[_distances.Length];
        var positions = new List<Vector3>();
        for (var z = 0; z < _z - 1; z++)
        {
            for (var y = 0; y < _y - 1; y++)
            {
                for (var x = 0; x < _x - 1; x++)
                {
                    if (!TryCross(x, y, z, out var place)) continue;
                    vertices[Index(x, y, z)] = positions.Count;
                    positions.Add(At(place.X, place.Y, place.Z));
                }
            }
        }

        var corners = new List<int>();
        // Looks at the three edges that lead from each point to higher x, y and z, so each edge is
        // met once. A crossed edge is shared by four cells, and their vertices form a quad around
        // it. Starting at 1 keeps the x - 1, y - 1 and z - 1 cells on the grid.
        for (var z = 1; z < _z - 1; z++)
        {
            for (var y = 1; y < _y - 1; y++)
            {
                for (var x = 1; x < _x - 1; x++)
                {
                    // Zero counts as outside. TryCross must draw the same line, or a quad could
                    // ask for a cell that has no vertex.
                    var isInside = _distances[Index(x, y, z)] < 0;
                    if (isInside != _distances[Index(x + 1, y, z)] < 0)
                        AddQuad(isInside, Index(x, y - 1, z - 1), Index(x, y, z - 1), Index(x, y, z), Index(x, y - 1, z));
                    if (isInside != _distances[Index(x, y + 1, z)] < 0)
                        AddQuad(isInside, Index(x - 1, y, z - 1), Index(x - 1, y, z), Index(x, y, z), Index(x, y, z - 1));
                    if (isInside != _distances[Index(x, y, z + 1)] < 0)
                        AddQuad(isInside, Index(x - 1, y - 1, z), Index(x, y - 1, z), Index(x, y, z), Index(x - 1, y, z));
                }
            }
        }

        return ([.. positions], [.. corners]);

        void AddQuad(bool isInside, int a, int b, int c, int d)
        {
            var (va, vb, vc, vd) = (vertices[a], vertices[b], vertices[c], vertices[d]);
            // The corners are listed for one direction of crossing. Swapping two of them turns the
            // quad, so that the cross product of its triangles points outwards either way.
            if (isInside) (vb, vd) = (vd, vb);

            // The shorter diagonal keeps triangles round.
            if (Vector3.DistanceSquared(positions[va], positions[vc]) < Vector3.DistanceSquared(positions[vb], positions[vd]))
                corners.AddRange([va, vc, vb, va, vd, vc]);
            else corners.AddRange([va, vd, vb, vb, vd, vc]);
        }
    }

    /// <summary>
    /// Gives the mean of the points where the surface cuts the cell's 12 edges, in grid units,
    /// which At turns into a position. The place means nothing when the result is false.
    /// </summary>
    private bool TryCross(int x, int y, int z, out Vector3 place)
    {
        var sum = Vector3.Zero;
        var count = 0;
        for (var edge = 0; edge < 12; edge++)
        {
            var (from, to) = Edge(edge);
            var a = _distances[Index(x + (int)from.X, y + (int)from.Y, z + (int)from.Z)];
            var b = _distances[Index(x + (int)to.X, y + (int)to.Y, z + (int)to.Z)];
            if (a < 0 == b < 0) continue;

            // Distances of -0.01 and 0.03 put the crossing a quarter of the way along. One is
            // negative and the other is not, so the divisor cannot be 0.
            sum += Vector3.Lerp(from, to, a / (a - b));
            count++;
        }

        place = new Vector3(x, y, z) + sum / Math.Max(count, 1);
        return count > 0;
    }

    private static (Vector3 From, Vector3 To) Edge(int edge)
    {
        // Four edges run along each axis, and u and v choose among them. Edge 6 has axis 1, u 1
        // and v 0, so it leads from (1, 0, 0) to (1, 1, 0).
        var axis = edge / 4;
        var (u, v) = (edge % 4 / 2, edge % 2);
        return axis switch
        {
            0 => (new Vector3(0, u, v), new Vector3(1, u, v)),
            1 => (new Vector3(u, 0, v), new Vector3(u, 1, v)),
            _ => (new Vector3(u, v, 0), new Vector3(u, v, 1))
        };
    }

    /// <summary>Evens out the vertices and pulls them back onto the surface, in turns.</summary>
    private static Vector3[] Settle(
        Vector3[] positions, int[] corners, Func<Vector3, float> distance, Func<Vector3, Vector3> normal, float cell)
    {
        // The first three rounds move each vertex halfway to the mean of its neighbours, then one
        // step back to the surface. The last round leaves out the evening and takes three steps,
        // so that the vertices end close to the surface.
        for (var round = 0; round <= SMOOTHINGS; round++)
        {
            var sums = new Vector3[positions.Length];
            var counts = new int[positions.Length];
            for (var i = 0; i < corners.Length; i += 3)
            {
                for (var side = 0; side < 3; side++)
                {
                    var (from, to) = (corners[i + side], corners[i + (side + 1) % 3]);
                    // An edge between two triangles is counted from both. On a closed skin that
                    // holds for all edges, so the mean stays even.
                    sums[from] += positions[to];
                    sums[to] += positions[from];
                    counts[from]++;
                    counts[to]++;
                }
            }

            var isLast = round == SMOOTHINGS;
            var before = positions;
            // Written apart from the old positions, so every vertex sees its neighbours as they
            // were and the order of the threads does not matter.
            var after = new Vector3[positions.Length];
            Parallel.For(0, positions.Length, i =>
            {
                // A vertex that no triangle uses has no neighbours, and dividing by its count
                // would give NaN.
                var place = isLast || counts[i] == 0 ? before[i] : Vector3.Lerp(before[i], sums[i] / counts[i], 0.5f);
                // Held to one cell per step, so that an inexact distance cannot throw a vertex far
                // off.
                for (var step = 0; step < (isLast ? 3 : 1); step++) place -= normal(place) * Math.Clamp(distance(place), -cell, cell);
                after[i] = place;
            });
            positions = after;
        }

        return positions;
    }
}
