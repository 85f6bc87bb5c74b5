/*
 * Splits the triangles of a skin where the surface of a region's solids passes through them;
 * nothing is removed, and both sides stay joined. The solids are cut one after the other, each
 * working on the result of the last. For each, near corners are first drawn onto the edge, then
 * distances are measured, and triangles with corners on both sides are divided.
 */
using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>Cuts triangles along the edge of a region, so that another colour or print begins there in a clean line.</summary>
public static class Seam
{
    /// <summary>A corner this near to the edge is drawn onto it; cutting beside it would only leave splinters.</summary>
    private const float NEAR_EDGE = 0.006f;
    /// <summary>
    /// Corners within this distance belong to both sides and need no cut.
    /// </summary>
    private const float ON_EDGE = 0.0001f;

    public static Skin Cut(Skin skin, Form region) => region.Steps.Aggregate(skin, Cut);

    private static Skin Cut(Skin skin, Solid solid)
    {
        var edge = new Form();
        edge.Apply(Change.Add, solid);
        var normals = new List<Vector3>(skin.Normals);
        var positions = skin.Positions
            .Select((place, i) => Math.Abs(solid.Distance(place)) < NEAR_EDGE ? DrawOnto(edge, place, normals[i]) : place).ToList();
        // Measured after the drawing, so that drawn corners count as lying on the edge. New
        // vertices have no entry, as only old corners are looked up.
        float[] distances = [.. positions.Select(solid.Distance)];
        var cuts = new Dictionary<(int, int), int>();
        var corners = new List<int>();
        foreach (var triangle in skin.Corners.Chunk(3))
        {
            if (triangle.Any(corner => distances[corner] > ON_EDGE) && triangle.Any(corner => distances[corner] < -ON_EDGE))
            {
                AddSide(triangle, 1);
                AddSide(triangle, -1);
            }
            else
            {
                corners.AddRange(triangle);
            }
        }

        return new Skin([.. positions], [.. normals], [.. corners]);

        void AddSide(int[] triangle, int side)
        {
            // Distances of 0.02, -0.01 and -0.01 give three corners on the outer side and four on
            // the inner one, which the fan below splits into two triangles. The winding stays.
            var outline = new List<int>(4);
            for (var i = 0; i < 3; i++)
            {
                var (from, to) = (triangle[i], triangle[(i + 1) % 3]);
                var (here, there) = (distances[from] * side, distances[to] * side);
                if (here >= -ON_EDGE) outline.Add(from);
                if ((here > ON_EDGE && there < -ON_EDGE) || (here < -ON_EDGE && there > ON_EDGE)) outline.Add(CutEdge(from, to));
            }

            for (var i = 1; i + 1 < outline.Count; i++) corners.AddRange([outline[0], outline[i], outline[i + 1]]);
        }

        int CutEdge(int from, int to)
        {
            // Neighbours run a shared edge in opposite directions. Ordering the key gives both the
            // same new vertex, without which the surface would come apart there.
            if (from > to) (from, to) = (to, from);
            if (cuts.TryGetValue((from, to), out var known)) return known;

            // The signs differ, so this is never a division by zero: 0.02 and -0.01 cut at two
            // thirds.
            var share = distances[from] / (distances[from] - distances[to]);
            positions.Add(Vector3.Lerp(positions[from], positions[to], share));
            normals.Add(Vector3.Normalize(Vector3.Lerp(normals[from], normals[to], share)));
            return cuts[(from, to)] = positions.Count - 1;
        }
    }

    /// <summary>It stays on the cloth.</summary>
    private static Vector3 DrawOnto(Form edge, Vector3 place, Vector3 normal)
    {
        var way = edge.Normal(place);
        way -= normal * Vector3.Dot(way, normal);
        // Sliding along a slanting cloth takes a longer way: with a remaining length of 0.5, a
        // distance of 0.004 needs a slide of 0.008. Where cloth and edge run nearly parallel the
        // slide would grow too long, so the place stays.
        return way.LengthSquared() < 0.1f ? place : place - way / way.LengthSquared() * edge.Distance(place);
    }
}
