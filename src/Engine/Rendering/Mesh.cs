using System.Numerics;
using Engine.Windowing;

namespace Engine.Rendering;

/// <summary>
/// A surface of triangles, clockwise as seen from outside. Arrays beside the positions may be empty, else they have one entry a vertex.
/// </summary>
public sealed class Mesh : EngineObject
{
    private GpuMesh? _gpu;
    private bool _isUploaded;
    private Bounds? _bounds;

    ~Mesh() => _gpu?.Dispose();

    public Vector3[] Positions { get; init; } = [];

    public Vector3[] Normals { get; set; } = [];

    public Vector2[] Coordinates { get; init; } = [];

    /// <summary>Tints the surface; alpha darkens where little light from the sky arrives.</summary>
    public Color32[] Colors { get; init; } = [];

    public BoneWeights[] Weights { get; init; } = [];

    /// <summary>One list of triangle corners for each material.</summary>
    public int[][] Parts { get; init; } = [];

    public MeshBlendShape[] BlendShapes { get; init; } = [];

    /// <summary>The bones that <see cref="Weights"/> count.</summary>
    public string[] BoneNames { get; init; } = [];

    /// <summary>For each bone, the way from the mesh's own space into the bone's at rest.</summary>
    public Matrix4x4[] BindPoses { get; init; } = [];

    public Bounds Bounds
    {
        get => _bounds ??= Bounds.Of(Positions);
        set => _bounds = value;
    }

    /// <summary>The same vertices with other triangles, and in other places if any are given.</summary>
    public Mesh WithParts(int[][] parts, Vector3[]? positions = null) => new()
    {
        Name = Name, Positions = positions ?? Positions, Normals = Normals, Coordinates = Coordinates, Colors = Colors, Weights = Weights,
        Parts = parts, BlendShapes = BlendShapes, BoneNames = BoneNames, BindPoses = BindPoses
    };

    /// <summary>−1 when there is none.</summary>
    public int FindBlendShape(string name) => Array.FindIndex(BlendShapes, shape => shape.Name == name);

    public void RecalculateBounds() => _bounds = null;

    /// <summary>Smooth normals from the triangles around each vertex.</summary>
    public void RecalculateNormals()
    {
        var normals = new Vector3[Positions.Length];
        foreach (var part in Parts)
        {
            for (var corner = 0; corner + 2 < part.Length; corner += 3)
            {
                var (a, b, c) = (part[corner], part[corner + 1], part[corner + 2]);
                var area = Vector3.Cross(Positions[b] - Positions[a], Positions[c] - Positions[a]);
                normals[a] += area;
                normals[b] += area;
                normals[c] += area;
            }
        }

        for (var i = 0; i < normals.Length; i++)
        {
            normals[i] = normals[i].LengthSquared() > 1e-20f ? Vector3.Normalize(normals[i]) : Vector3.UnitY;
        }

        Normals = normals;
        MarkChanged();
    }

    /// <summary>Call after writing into the arrays.</summary>
    public void MarkChanged() => _isUploaded = false;

    protected override void Release() => _gpu?.Dispose();

    internal GpuMesh GetGpu(GameWindow window)
    {
        if (_gpu is null || _gpu.Window != window)
        {
            _gpu = new GpuMesh(window);
            _isUploaded = false;
        }

        if (_isUploaded) return _gpu;

        _gpu.Upload(this);
        _isUploaded = true;
        return _gpu;
    }
}

/// <summary>Up to four bones that move a vertex, with shares that add up to 255.</summary>
public record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, byte Share0, byte Share1, byte Share2, byte Share3);

/// <summary>How a mesh changes when one expression is fully on. Only the vertices that move are listed.</summary>
/// <param name="Detours">
/// How far each vertex leaves the straight way at half strength, as a lid does that slides over an eye; may be empty.
/// </param>
public sealed record MeshBlendShape(string Name, int[] Vertices, Vector3[] Moves, Vector3[] NormalChanges, Vector3[] Detours);
