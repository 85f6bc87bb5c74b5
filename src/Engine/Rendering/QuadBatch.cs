using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

[StructLayout(LayoutKind.Sequential)]
public record struct QuadVertex(Vector3 Position, Vector2 Coordinates, Color32 Color)
{
    /// <summary>Metres to the right and up as the camera sees it, for quads that always face it.</summary>
    public Vector2 Offset { get; init; }
}

/// <summary>Flat rectangles that change every frame: particles, lines, dark spots on the floor.</summary>
public sealed class QuadBatch(Material material)
{
    private QuadVertex[] _vertices = new QuadVertex[64];

    public Material Material { get; set; } = material;

    public int Layer { get; set; }

    public int Count { get; private set; }

    public ReadOnlySpan<QuadVertex> Vertices => _vertices.AsSpan(0, Count * 4);

    /// <summary>Where the batch stands among other transparent things.</summary>
    public Vector3 Center => Count == 0 ? default : (_vertices[0].Position + _vertices[Count * 4 - 1].Position) / 2;

    public void Clear() => Count = 0;

    /// <summary>Adds a rectangle; corners in the order of the texture's lower left, upper left, upper right, lower right.</summary>
    public void Add(Vector3 lowerLeft, Vector3 upperLeft, Vector3 upperRight, Vector3 lowerRight, Color32 color) =>
        Add(new QuadVertex(lowerLeft, new Vector2(0, 0), color), new QuadVertex(upperLeft, new Vector2(0, 1), color),
            new QuadVertex(upperRight, new Vector2(1, 1), color), new QuadVertex(lowerRight, new Vector2(1, 0), color));

    /// <summary>Adds a square that faces whichever camera draws it.</summary>
    /// <param name="half">From its middle to an edge.</param>
    /// <param name="turn">Radians.</param>
    public void AddFacing(Vector3 center, float half, float turn, Color32 color)
    {
        var right = new Vector2(MathF.Cos(turn), MathF.Sin(turn)) * half;
        var up = new Vector2(-right.Y, right.X);
        Add(Corner(0, 0, -right - up), Corner(0, 1, up - right), Corner(1, 1, right + up), Corner(1, 0, right - up));

        QuadVertex Corner(float u, float v, Vector2 offset) => new(center, new Vector2(u, v), color) { Offset = offset };
    }

    public void Add(QuadVertex a, QuadVertex b, QuadVertex c, QuadVertex d)
    {
        var next = Count * 4;
        if (next + 4 > _vertices.Length) Array.Resize(ref _vertices, _vertices.Length * 2);
        _vertices[next] = a;
        _vertices[next + 1] = b;
        _vertices[next + 2] = c;
        _vertices[next + 3] = d;
        Count++;
    }
}
