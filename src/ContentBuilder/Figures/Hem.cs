/*
 * Turns a closed surface into cloth with finished openings. Open has Seam cut the triangles along
 * the openings, drops those inside, and finds the border that is left. Border vertices are drawn
 * onto the line where both surfaces meet, and two new rings of vertices carry a strip around the
 * edge and back under the cloth.
 */
using System.Numerics;
using ContentBuilder.Shapes;

namespace ContentBuilder.Figures;

/// <summary>Cloth around a form, with openings whose edges are turned inwards.</summary>
public static class Hem
{
    private const float TURNED_IN = 0.012f;

    /// <summary>Cuts the openings into a closed surface and gives their edges a thickness.</summary>
    public static Skin Open(Skin closed, Form form, Form openings, float thickness)
    {
        var cut = Seam.Cut(closed, openings).WithNormalsOf(form);
        var positions = new List<Vector3>(cut.Positions);
        var normals = new List<Vector3>(cut.Normals);
        var corners = new List<int>();
        foreach (var triangle in cut.Corners.Chunk(3))
        {
            // After the cut a triangle's middle tells its side. Vertices of dropped triangles stay
            // in the lists, but no corner names them.
            if (openings.Distance(cut.MiddleOf(triangle)) > 0) corners.AddRange(triangle);
        }

        var edges = FindEdges(corners);
        var inner = new Dictionary<int, int>();
        foreach (var vertex in edges.SelectMany(edge => (int[])[edge.From, edge.To]).Distinct())
        {
            var place = Settle(positions[vertex], form, openings);
            var normal = form.Normal(place);
            var inwards = openings.Normal(place);
            inwards = Vector3.Normalize(inwards - normal * Vector3.Dot(inwards, normal));
            (positions[vertex], normals[vertex]) = (place, normal);

            // The first of two new vertices; the turned-in one follows at + 1.
            inner[vertex] = positions.Count;
            positions.AddRange([place - normal * thickness - inwards * thickness * 0.2f, place - normal * thickness + inwards * TURNED_IN]);
            normals.AddRange([-inwards, -normal]);
        }

        foreach (var (from, to) in edges)
        {
            Bridge(from, to, inner[from], inner[to]);
            Bridge(inner[from], inner[to], inner[from] + 1, inner[to] + 1);
        }

        return new Skin([.. positions], [.. normals], [.. corners]);

        // It runs the border edge backwards, so that the strip faces the same way as the triangle
        // it joins.
        void Bridge(int from, int to, int innerFrom, int innerTo) => corners.AddRange([from, innerFrom, to, to, innerFrom, innerTo]);
    }

    /// <summary>
    /// An edge is on the border if no triangle runs it the other way: of 0, 1, 2 and 2, 1, 3 only
    /// the edge between 1 and 2 drops out.
    /// </summary>
    private static List<(int From, int To)> FindEdges(List<int> corners)
    {
        var known = new HashSet<(int, int)>();
        for (var i = 0; i < corners.Count; i++) known.Add((corners[i], corners[i % 3 == 2 ? i - 2 : i + 1]));
        return [.. known.Where(edge => !known.Contains((edge.Item2, edge.Item1)))];
    }

    /// <summary>Draws a point onto the line where the cloth meets the opening.</summary>
    private static Vector3 Settle(Vector3 place, Form form, Form openings)
    {
        // The form comes last in each round, so that the place ends on the cloth rather than
        // beside it.
        for (var step = 0; step < 8; step++)
        {
            place -= openings.Normal(place) * Math.Clamp(openings.Distance(place), -0.004f, 0.004f);
            place -= form.Normal(place) * Math.Clamp(form.Distance(place), -0.004f, 0.004f);
        }

        return place;
    }
}
