/*
 * Copies a mesh into one interleaved vertex buffer and one index buffer and draws it part by part.
 * The constructor only creates the device's objects; Upload fills both buffers and notes where the
 * indices of each part lie, which Draw then reads. Vertex and PosedVertex describe their layouts
 * to the device, and CreatePosedArray combines the two, so that a bent mesh shares coordinates,
 * colours and indices with the resting one. Draw binds no vertex array: the caller must bind
 * VertexArray or a posed array first.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>A mesh in the graphics device's memory.</summary>
internal sealed unsafe class GpuMesh : GraphicsObject
{
    private readonly uint _vertices, _corners;
    /// <summary>
    /// Byte offset and number of indices of each part in the index buffer. Empty until Upload, so
    /// Draw does nothing before then.
    /// </summary>
    private (nint Offset, int Count)[] _parts = [];

    public GpuMesh(GameWindow window) : base(window)
    {
        var gl = window.GL;
        VertexArray = gl.GenVertexArray();
        _vertices = gl.GenBuffer();
        _corners = gl.GenBuffer();
    }

    public uint VertexArray { get; }

    public void Upload(Mesh mesh)
    {
        var gl = Window.GL;
        gl.BindVertexArray(VertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, Vertex.ListOf(mesh), BufferUsageARB.StaticDraw);
        Vertex.DescribeTo(gl);

        int[] corners = [.. mesh.Parts.SelectMany(part => part)];
        // A vertex array remembers the index buffer that is bound while it is bound itself, so
        // this must come before the unbinding at the end.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, corners, BufferUsageARB.StaticDraw);

        _parts = new (nint, int)[mesh.Parts.Length];
        // Offsets count bytes, not indices: parts of 6 and 3 corners start at 0 and 24.
        nint offset = 0;
        for (var part = 0; part < _parts.Length; part++)
        {
            _parts[part] = (offset, mesh.Parts[part].Length);
            offset += mesh.Parts[part].Length * sizeof(int);
        }

        gl.BindVertexArray(0);
    }

    /// <summary>A vertex array that takes places and normals from another buffer, for a mesh that bends.</summary>
    public uint CreatePosedArray(uint posedVertices)
    {
        var gl = Window.GL;
        var array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        Vertex.DescribeTo(gl);
        // An attribute keeps the buffer that was bound when its pointer was set. The first
        // description takes all four attributes from the mesh, and this second one redirects only
        // place and normal, so the order matters.
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, posedVertices);
        PosedVertex.DescribeTo(gl);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners);
        gl.BindVertexArray(0);
        // The array is not kept here, so deleting it is up to the caller.
        return array;
    }

    public void Draw(int part, int instances = 0)
    {
        // A part past the end or without corners is skipped, so a caller may go through more
        // materials than the mesh has parts.
        if (part >= _parts.Length || _parts[part].Count == 0) return;

        var (offset, count) = _parts[part];
        if (instances > 0)
        {
            Window.GL.DrawElementsInstanced(
                PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)offset, (uint)instances);
        }
        else Window.GL.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)offset);
    }

    public override void Free(GL gl)
    {
        gl.DeleteVertexArray(VertexArray);
        gl.DeleteBuffer(_vertices);
        gl.DeleteBuffer(_corners);
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Vertex
    {
        /// <summary>
        /// Order and sizes must match the offsets in DescribeTo: 12, 12, 8 and 4 bytes.
        /// </summary>
        private Vector3 _position;
        private Vector3 _normal;
        private Vector2 _coordinates;
        private Color32 _color;

        public static Vertex[] ListOf(Mesh mesh)
        {
            // Positions decide the count. Where another list is shorter, the vertex gets an upward
            // normal, zero coordinates or white.
            var vertices = new Vertex[mesh.Positions.Length];
            for (var i = 0; i < vertices.Length; i++)
            {
                vertices[i] = new Vertex
                {
                    _position = mesh.Positions[i],
                    _normal = i < mesh.Normals.Length ? mesh.Normals[i] : Vector3.UnitY,
                    _coordinates = i < mesh.Coordinates.Length ? mesh.Coordinates[i] : default,
                    _color = i < mesh.Colors.Length ? mesh.Colors[i] : new Color32(255, 255, 255)
                };
            }

            return vertices;
        }

        public static void DescribeTo(GL gl)
        {
            var size = (uint)sizeof(Vertex);
            Describe(VertexAttribute.Position, 3, VertexAttribPointerType.Float, false, 0);
            Describe(VertexAttribute.Normal, 3, VertexAttribPointerType.Float, false, 12);
            Describe(VertexAttribute.Coordinates, 2, VertexAttribPointerType.Float, false, 24);
            // Normalized, so that bytes from 0 to 255 reach the shader as 0 to 1.
            Describe(VertexAttribute.Color, 4, VertexAttribPointerType.UnsignedByte, true, 32);

            void Describe(VertexAttribute attribute, int count, VertexAttribPointerType type, bool isNormalized, nint offset)
            {
                gl.EnableVertexAttribArray((uint)attribute);
                gl.VertexAttribPointer((uint)attribute, count, type, isNormalized, size, (void*)offset);
            }
        }
    }
}

/// <summary>Place and normal of a vertex after blend shapes and bones have moved it.</summary>
[StructLayout(LayoutKind.Sequential)]
internal unsafe struct PosedVertex
{
    public Vector3 Position;
    public Vector3 Normal;

    /// <summary>
    /// Enables no attribute itself, but relies on Vertex.DescribeTo having done so for the same
    /// vertex array.
    /// </summary>
    public static void DescribeTo(GL gl)
    {
        var size = (uint)sizeof(PosedVertex);
        gl.VertexAttribPointer((uint)VertexAttribute.Position, 3, VertexAttribPointerType.Float, false, size, null);
        gl.VertexAttribPointer((uint)VertexAttribute.Normal, 3, VertexAttribPointerType.Float, false, size, (void*)12);
    }
}

/// <summary>The places at which shaders find the parts of a vertex.</summary>
internal enum VertexAttribute : uint
{
    Position = 0,
    Normal = 1,
    Coordinates = 2,
    Color = 3,

    /// <summary>Only for quads.</summary>
    Offset = 4
}
