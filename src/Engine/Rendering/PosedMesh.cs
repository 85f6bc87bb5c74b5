/*
 * Works out a mesh's expression and skeleton pose on the processor and hands the finished vertices
 * to the graphics device. Data passes through two stages: Express blends shapes into _expressed,
 * then Pose moves those vertices by the bones into _posed. Express and MarkMoved only clear
 * _isPosed; the posing and upload wait for the next GetVertexArray and are then reused until
 * something changes. A caller fills Bones, calls MarkMoved, and only then asks for the vertex
 * array.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>
/// One figure's own copy of a mesh, in its present expression and pose. Worked out here once for the shadow and all cameras,
/// which on machines without graphics card is many times faster than in their shaders.
/// </summary>
public sealed class PosedMesh
{
    private readonly Mesh _mesh;
    /// <summary>
    /// Kept apart from _posed so that a bone movement can start again from the expression without
    /// blending the shapes anew.
    /// </summary>
    private readonly PosedVertex[] _expressed;
    private readonly PosedVertex[] _posed;
    private readonly float[] _expression;
    /// <summary>
    /// Half-open range around the vertices that shapes list, so a change of expression need not
    /// reset the whole mesh.
    /// </summary>
    private readonly int _first, _end;

    private GpuPose? _gpu;
    private bool _isPosed;

    public PosedMesh(Mesh mesh)
    {
        _mesh = mesh;
        _expression = new float[mesh.BlendShapes.Length];
        // Starts as zero matrices, which would draw every vertex at the origin, so the caller must
        // fill them before the first draw.
        Bones = new Matrix4x4[mesh.BoneNames.Length];
        _expressed = new PosedVertex[mesh.Positions.Length];
        _posed = new PosedVertex[mesh.Positions.Length];
        for (var i = 0; i < _expressed.Length; i++) Reset(i);

        var moved = mesh.BlendShapes.SelectMany(shape => shape.Vertices).ToArray();
        (_first, _end) = moved.Length == 0 ? (0, 0) : (moved.Min(), moved.Max() + 1);
    }

    ~PosedMesh() => _gpu?.Dispose();

    /// <summary>
    /// For each bone the way from the mesh at rest to where the bone takes it; call <see cref="MarkMoved"/> after changes.
    /// </summary>
    public Matrix4x4[] Bones { get; }

    /// <summary>
    /// Writing into the Bones array goes unnoticed by itself: without this call GetVertexArray goes
    /// on returning the former pose.
    /// </summary>
    public void MarkMoved() => _isPosed = false;

    /// <param name="weights">One for each shape, 0 to 100; not limited.</param>
    public void Express(ReadOnlySpan<float> weights)
    {
        // Both start at rest with zero weights, so a first call with only zeros rightly ends here
        // too.
        if (weights.SequenceEqual(_expression)) return;

        weights.CopyTo(_expression);
        for (var i = _first; i < _end; i++) Reset(i);
        for (var shape = 0; shape < weights.Length; shape++)
        {
            if (weights[shape] != 0) Add(_mesh.BlendShapes[shape], weights[shape] / 100);
        }

        _isPosed = false;
    }

    /// <summary>The vertex array to draw the mesh with, already in the world.</summary>
    internal uint GetVertexArray(GameWindow window)
    {
        if (_gpu is null || _gpu.Window != window)
        {
            _gpu = new GpuPose(window, _mesh.GetGpu(window));
            // The new buffer is still empty, so the pose must be sent even if no bone has moved.
            _isPosed = false;
        }

        if (_isPosed) return _gpu.VertexArray;

        Pose();
        _gpu.Upload(_posed);
        _isPosed = true;
        return _gpu.VertexArray;
    }

    private void Reset(int vertex)
    {
        _expressed[vertex].Position = _mesh.Positions[vertex];
        if (vertex < _mesh.Normals.Length) _expressed[vertex].Normal = _mesh.Normals[vertex];
    }

    private void Add(MeshBlendShape shape, float share)
    {
        for (var i = 0; i < shape.Vertices.Length; i++)
        {
            ref var vertex = ref _expressed[shape.Vertices[i]];
            vertex.Position += shape.Moves[i] * share;
            vertex.Normal += shape.NormalChanges[i] * share;
        }

        // Strength of the detour: a share of 0.5 gives 4 × 0.5 × 0.5 = 1, shares of 0 and 1 give
        // none. The straight moves above use the unclamped share.
        var bend = 4 * Math.Clamp(share, 0, 1) * (1 - Math.Clamp(share, 0, 1));
        if (bend == 0) return;
        for (var i = 0; i < shape.Detours.Length; i++) _expressed[shape.Vertices[i]].Position += shape.Detours[i] * bend;
    }

    /// <summary>
    /// Needs an entry in Weights for each vertex and bone numbers that lie within Bones; otherwise
    /// the indexing throws.
    /// </summary>
    private void Pose()
    {
        // Views the same memory as rows of four floats, without a copy, so that a whole row is
        // scaled or added at once.
        var bones = MemoryMarshal.Cast<Matrix4x4, BoneAxes>(Bones.AsSpan());
        var weights = _mesh.Weights;
        for (var i = 0; i < _posed.Length; i++)
        {
            ref readonly var weight = ref weights[i];
            var axes = bones[weight.Bone0];
            // The shares add up to 255, so a first share of 255 means one bone alone and its
            // matrix serves unblended. Shares of 128 and 127 instead weigh two matrices by about
            // 0.502 and 0.498.
            if (weight.Share0 != 255)
            {
                axes = BoneAxes.Scale(axes, weight.Share0);
                if (weight.Share1 != 0) axes = BoneAxes.Add(axes, bones[weight.Bone1], weight.Share1);
                if (weight.Share2 != 0) axes = BoneAxes.Add(axes, bones[weight.Bone2], weight.Share2);
                if (weight.Share3 != 0) axes = BoneAxes.Add(axes, bones[weight.Bone3], weight.Share3);
            }

            ref readonly var from = ref _expressed[i];
            ref var to = ref _posed[i];
            // A row vector times the matrix, written out. Normals are directions and leave out the
            // Position row; they are not brought back to length one here.
            to.Normal = (axes.X * from.Normal.X + axes.Y * from.Normal.Y + axes.Z * from.Normal.Z).AsVector3();
            to.Position = (axes.X * from.Position.X + axes.Y * from.Position.Y + axes.Z * from.Position.Z + axes.Position).AsVector3();
        }
    }

    /// <summary>The rows of a bone's matrix.</summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct BoneAxes
    {
        /// <summary>
        /// Order and size must match the rows of Matrix4x4, the last of which holds the
        /// translation, since Pose casts one to the other.
        /// </summary>
        public Vector4 X, Y, Z, Position;

        public static BoneAxes Scale(in BoneAxes axes, byte share)
        {
            var factor = share * (1 / 255f);
            return new BoneAxes { X = axes.X * factor, Y = axes.Y * factor, Z = axes.Z * factor, Position = axes.Position * factor };
        }

        public static BoneAxes Add(in BoneAxes sum, in BoneAxes axes, byte share)
        {
            var factor = share * (1 / 255f);
            return new BoneAxes { X = sum.X + axes.X * factor, Y = sum.Y + axes.Y * factor, Z = sum.Z + axes.Z * factor,
                Position = sum.Position + axes.Position * factor };
        }
    }

    private sealed class GpuPose : GraphicsObject
    {
        private readonly uint _buffer;

        public GpuPose(GameWindow window, GpuMesh mesh) : base(window)
        {
            _buffer = window.GL.GenBuffer();
            VertexArray = mesh.CreatePosedArray(_buffer);
        }

        public uint VertexArray { get; }

        public void Upload(ReadOnlySpan<PosedVertex> vertices)
        {
            Window.GL.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
            // Replaces the whole store each time, which also gives the buffer its size on the
            // first upload.
            Window.GL.BufferData(BufferTargetARB.ArrayBuffer, vertices, BufferUsageARB.StreamDraw);
        }

        public override void Free(GL gl)
        {
            gl.DeleteVertexArray(VertexArray);
            gl.DeleteBuffer(_buffer);
        }
    }
}
