/*
 * Draws quad batches as indexed triangles from one vertex array. The constructor records the
 * layout of QuadVertex once; each Draw replaces the vertices, while the corner indices follow a
 * fixed pattern and are rebuilt only when a batch exceeds _capacity. It needs a current OpenGL
 * context throughout.
 */
using Engine.Windowing;
using Silk.NET.OpenGL;

namespace Engine.Rendering;

/// <summary>Sends batches of quads to the graphics device, one after the other through the same buffers.</summary>
internal sealed unsafe class QuadRenderer
{
    private readonly GL _gl;
    private readonly uint _array, _vertices, _corners;

    /// <summary>
    /// Counted in quads, not indices or vertices.
    /// </summary>
    private int _capacity;

    public QuadRenderer(GL gl)
    {
        (_gl, _array, _vertices, _corners) = (gl, gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        _gl.BindVertexArray(_array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _corners);
        Describe(VertexAttribute.Position, 3, VertexAttribPointerType.Float, false, 0);
        Describe(VertexAttribute.Coordinates, 2, VertexAttribPointerType.Float, false, 12);
        // Four bytes scaled from 0–255 to 0–1. They end at byte 24, where Offset begins; these
        // offsets must follow the field order of QuadVertex.
        Describe(VertexAttribute.Color, 4, VertexAttribPointerType.UnsignedByte, true, 20);
        Describe(VertexAttribute.Offset, 2, VertexAttribPointerType.Float, false, 24);
        _gl.BindVertexArray(0);
    }

    public void Draw(QuadBatch quads)
    {
        _gl.Disable(EnableCap.CullFace);
        _gl.BindVertexArray(_array);
        // Comes after binding the array, because the element buffer binding belongs to it and
        // GrowCorners fills whichever is bound.
        if (quads.Count > _capacity) GrowCorners(quads.Count);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        _gl.BufferData(BufferTargetARB.ArrayBuffer, quads.Vertices, BufferUsageARB.StreamDraw);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)quads.Count * 6, DrawElementsType.UnsignedInt, null);
    }

    private void Describe(VertexAttribute attribute, int count, VertexAttribPointerType type, bool isNormalized, nint offset)
    {
        _gl.EnableVertexAttribArray((uint)attribute);
        _gl.VertexAttribPointer((uint)attribute, count, type, isNormalized, (uint)sizeof(QuadVertex), (void*)offset);
    }

    private void GrowCorners(int count)
    {
        // At least doubles: from 10 quads, a batch of 15 makes room for 20, which is 120 indices.
        _capacity = Math.Max(count, _capacity * 2);
        var corners = new int[_capacity * 6];
        for (var quad = 0; quad < _capacity; quad++)
        {
            // Two triangles sharing the diagonal from first to third corner; quad 1 gives 4, 5, 6
            // and 4, 6, 7.
            ReadOnlySpan<int> own = [quad * 4, quad * 4 + 1, quad * 4 + 2, quad * 4, quad * 4 + 2, quad * 4 + 3];
            own.CopyTo(corners.AsSpan(quad * 6));
        }

        _gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, corners, BufferUsageARB.StaticDraw);
    }
}
