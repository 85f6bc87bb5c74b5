/*
 * Keeps a copy of a mesh's positions and normals in main memory and bends it by weighted blend
 * shapes. Apply rebuilds the moving part from the mesh at rest and marks it stale; GetVertexArray,
 * called when drawing, sends that part to the graphics device and returns the array to bind. The
 * two share _vertices and _isUploaded, so several Apply calls before a draw cost one upload.
 */
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>One figure's own copy of a mesh, with its present expression worked in.</summary>
public sealed class MorphedMesh
{
    private readonly Mesh _mesh;
    private readonly MorphedVertex[] _vertices;
    private readonly float[] _applied;
    /// <summary>
    /// Half-open range around the vertices that shapes list: shapes moving 5, 9 and 7 give 5 to 10,
    /// no moves give 0 to 0. Vertices outside it keep what the constructor gave them.
    /// </summary>
    private readonly int _first, _end;

    private GpuMorphs? _gpu;
    private bool _isUploaded;

    public MorphedMesh(Mesh mesh)
    {
        _mesh = mesh;
        _applied = new float[mesh.BlendShapes.Length];
        _vertices = new MorphedVertex[mesh.Positions.Length];
        for (var i = 0; i < _vertices.Length; i++) Reset(i);

        var moved = mesh.BlendShapes.SelectMany(shape => shape.Vertices).ToArray();
        (_first, _end) = moved.Length == 0 ? (0, 0) : (moved.Min(), moved.Max() + 1);
    }

    ~MorphedMesh() => _gpu?.Dispose();

    /// <param name="weights">One for each shape, 0 to 100; not limited.</param>
    public void Apply(ReadOnlySpan<float> weights)
    {
        if (weights.SequenceEqual(_applied)) return;

        weights.CopyTo(_applied);
        // Shapes add onto the vertices, so the range goes back to rest first, or earlier weights
        // would pile up.
        for (var i = _first; i < _end; i++) Reset(i);
        for (var shape = 0; shape < weights.Length; shape++)
        {
            if (weights[shape] != 0) Add(_mesh.BlendShapes[shape], weights[shape] / 100);
        }

        _isUploaded = false;
    }

    /// <summary>The vertex array to draw the mesh with.</summary>
    internal uint GetVertexArray(GameWindow window)
    {
        if (_gpu is null || _gpu.Window != window)
        {
            _gpu = new GpuMorphs(window, _mesh.GetGpu(window), _vertices);
            // The constructor of GpuMorphs has just sent all vertices, so no range is left to
            // send.
            _isUploaded = true;
        }

        if (!_isUploaded) _gpu.Upload(_vertices.AsSpan(_first, _end - _first), _first);
        _isUploaded = true;
        return _gpu.VertexArray;
    }

    private void Reset(int vertex)
    {
        _vertices[vertex].Position = _mesh.Positions[vertex];
        if (vertex < _mesh.Normals.Length) _vertices[vertex].Normal = _mesh.Normals[vertex];
    }

    private void Add(BlendShape shape, float share)
    {
        for (var i = 0; i < shape.Vertices.Length; i++)
        {
            ref var vertex = ref _vertices[shape.Vertices[i]];
            vertex.Position += shape.Moves[i] * share;
            vertex.Normal += shape.NormalChanges[i] * share;
        }

        // A parabola: 0 at shares 0 and 1, 1 at one half, 0.75 at a quarter. Beyond that range the
        // moves keep growing, but the clamp leaves no detour.
        var bend = 4 * Math.Clamp(share, 0, 1) * (1 - Math.Clamp(share, 0, 1));
        if (bend == 0) return;
        for (var i = 0; i < shape.Detours.Length; i++) _vertices[shape.Vertices[i]].Position += shape.Detours[i] * bend;
    }

    private sealed class GpuMorphs : GraphicsObject
    {
        private readonly uint _buffer;

        public GpuMorphs(GameWindow window, GpuMesh mesh, ReadOnlySpan<MorphedVertex> vertices) : base(window)
        {
            var gl = window.GL;
            _buffer = gl.GenBuffer();
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
            gl.BufferData(BufferTargetARB.ArrayBuffer, vertices, BufferUsageARB.DynamicDraw);
            VertexArray = mesh.CreateMorphedArray(_buffer);
        }

        public uint VertexArray { get; }

        public unsafe void Upload(ReadOnlySpan<MorphedVertex> vertices, int first)
        {
            Window.GL.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
            // Overwrites part of the store that the constructor sized for all vertices; the offset
            // counts in bytes.
            Window.GL.BufferSubData(BufferTargetARB.ArrayBuffer, first * sizeof(MorphedVertex), vertices);
        }

        public override void Free(GL gl)
        {
            gl.DeleteVertexArray(VertexArray);
            gl.DeleteBuffer(_buffer);
        }
    }
}
