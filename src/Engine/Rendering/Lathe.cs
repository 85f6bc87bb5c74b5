using System.Numerics;

namespace Engine.Rendering;

/// <summary>Gives the mesh renderer on its object a surface of revolution around the y axis, such as a pedestal or a backdrop.</summary>
[Element("lathe", Is3D = true)]
[Needs(typeof(MeshRenderer))]
public sealed class Lathe : Component
{
    private const int SEGMENTS = 64;

    [Expected] private MeshRenderer _renderer = null!;

    /// <summary>Radius and height of each ring, from the middle of the top outwards and down.</summary>
    [Expected] private float[] _profile = [];

    /// <summary>The colours from the first ring to the last.</summary>
    [Expected] private Gradient _colors = null!;

    [Optional] private bool _isLit = true;

    protected override void OnCreated()
    {
        var rings = _profile.Chunk(2).ToArray();
        var vertices = Enumerable.Range(0, rings.Length * SEGMENTS).ToArray();
        var mesh = new Mesh
        {
            Positions = [.. vertices.Select(vertex => PositionOf(rings[vertex / SEGMENTS], vertex % SEGMENTS))],
            Colors = [.. vertices.Select(vertex => (Color32)_colors.Evaluate(vertex / SEGMENTS / (rings.Length - 1f)))],
            Parts = [[.. vertices[..^SEGMENTS].SelectMany(QuadAt)]],
        };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        _renderer.Mesh = mesh;
        _renderer.SharedMaterials = [new Material(_isLit ? Material.LIT : Material.UNLIT) { CastsShadow = false }];
    }

    private static Vector3 PositionOf(float[] ring, int segment)
    {
        var (sin, cos) = MathF.SinCos(segment * MathF.Tau / SEGMENTS);
        return new Vector3(ring[0] * sin, ring[1], ring[0] * cos);
    }

    private static int[] QuadAt(int vertex)
    {
        var next = vertex / SEGMENTS * SEGMENTS + (vertex + 1) % SEGMENTS;
        return [vertex, vertex + SEGMENTS, next + SEGMENTS, vertex, next + SEGMENTS, next];
    }
}
