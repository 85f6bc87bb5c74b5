using System.Numerics;
using ContentBuilder.Figures;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Places;

/// <summary>Meshes that are counted out, not modelled: they carry pictures, which need their coordinates.</summary>
internal static class PlaceMeshes
{
    private static readonly Color32[] WHITE = [new(255, 255, 255)];

    /// <summary>A square of one metre for a picture, seen from negative z.</summary>
    public static Mesh Quad()
    {
        var mesh = new MeshParts();
        mesh.Add("Quad", [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)], [0, 1, 2, 0, 2, 3],
            WHITE, coordinates: [new(0, 0), new(0, 1), new(1, 1), new(1, 0)]);
        return mesh.ToMesh("Quad");
    }

    /// <summary>Two crossing sheets between two points, for light that one sees in the air.</summary>
    /// <param name="near">Half of the breadth at the first point.</param>
    /// <param name="far">Half of the breadth at the second one.</param>
    public static Mesh Beam(string name, Vector3 from, Vector3 to, float near, float far)
    {
        var mesh = new MeshParts();
        var along = Vector3.Normalize(to - from);
        var side = Vector3.Normalize(Vector3.Cross(along, Vector3.UnitZ));
        var otherSide = Vector3.Normalize(Vector3.Cross(along, Vector3.Cross(along, Vector3.UnitZ)));
        foreach (var across in (ReadOnlySpan<Vector3>)[side, otherSide])
        {
            mesh.Add("Sheet", [from - across * near, from + across * near, to + across * far, to - across * far], [0, 1, 2, 0, 2, 3],
                WHITE, coordinates: [new(0.01f, 0.99f), new(0.99f, 0.99f), new(0.99f, 0.01f), new(0.01f, 0.01f)]);
        }

        return mesh.ToMesh(name);
    }

    /// <summary>A tunnel along z, seen from inside. Its picture goes around once; from end to end the tube covers a share of it.</summary>
    public static Mesh Tube(string name, float radius, float length, float share)
    {
        const int sides = 24;
        var positions = new List<Vector3>();
        var coordinates = new List<Vector2>();
        var corners = new List<int>();
        for (var side = 0; side <= sides; side++)
        {
            var (sine, cosine) = MathF.SinCos(side * MathF.Tau / sides);
            positions.AddRange(
                [new Vector3(cosine * radius, sine * radius, 0), new Vector3(cosine * radius * 0.3f, sine * radius * 0.3f, length)]);
            coordinates.AddRange([new Vector2((float)side / sides, 0), new Vector2((float)side / sides, share)]);
            if (side < sides) corners.AddRange([side * 2, side * 2 + 1, side * 2 + 2, side * 2 + 2, side * 2 + 1, side * 2 + 3]);
        }

        var mesh = new MeshParts();
        mesh.Add(name, positions, corners, WHITE, coordinates: coordinates);
        return mesh.ToMesh(name);
    }

    /// <summary>A level grid, fine enough to take a shade for each of its points.</summary>
    public static (List<Vector3> Positions, List<int> Corners) Grid(Vector3 min, Vector3 max, float step)
    {
        var (width, depth) = (Math.Max((int)((max.X - min.X) / step), 1), Math.Max((int)((max.Z - min.Z) / step), 1));
        var positions = new List<Vector3>();
        var corners = new List<int>();
        for (var z = 0; z <= depth; z++)
        {
            for (var x = 0; x <= width; x++)
                positions.Add(new Vector3(min.X + (max.X - min.X) * x / width, min.Y, min.Z + (max.Z - min.Z) * z / depth));
        }

        for (var z = 0; z < depth; z++)
        {
            for (var x = 0; x < width; x++)
            {
                var a = z * (width + 1) + x;
                corners.AddRange([a, a + width + 1, a + 1, a + 1, a + width + 1, a + width + 2]);
            }
        }

        return (positions, corners);
    }
}
