using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>All that a scene shows in one frame. Refilled each frame, without new memory once it has grown.</summary>
public sealed class DrawList
{
    private readonly List<DrawItem> _items = [];
    private readonly List<LightSource> _lights = [];
    private readonly List<QuadBatch> _quads = [];
    private readonly List<Material> _overlays = [];

    /// <summary>Where the first camera stands, for flat things that turn towards it.</summary>
    public Vector3 Eye { get; set; }

    /// <summary>How wide that camera's picture is at one metre before it.</summary>
    public float Breadth { get; set; }

    public ReadOnlySpan<DrawItem> Items => CollectionsMarshal.AsSpan(_items);

    public ReadOnlySpan<LightSource> Lights => CollectionsMarshal.AsSpan(_lights);

    public ReadOnlySpan<QuadBatch> Quads => CollectionsMarshal.AsSpan(_quads);

    public ReadOnlySpan<Material> Overlays => CollectionsMarshal.AsSpan(_overlays);

    public void Clear()
    {
        _overlays.Clear();
        _items.Clear();
        _lights.Clear();
        _quads.Clear();
    }

    public void Add(in DrawItem item) => _items.Add(item);

    /// <summary>Drops the items that were added after the first ones.</summary>
    public void KeepItems(int count) => _items.RemoveRange(count, _items.Count - count);

    public void Add(in LightSource light) => _lights.Add(light);

    /// <summary>For passes: a rectangle that its shader places on the finished picture, above the camera's canvases.</summary>
    public void AddOverlay(Material material) => _overlays.Add(material);

    public void Add(QuadBatch quads)
    {
        if (quads.Count > 0) _quads.Add(quads);
    }
}

/// <summary>The six sides of what a camera sees.</summary>
internal readonly struct Frustum
{
    private readonly Vector4 _left, _right, _bottom, _top, _near;

    public Frustum(in Matrix4x4 viewProjection)
    {
        var m = viewProjection;
        var (x, y, z, w) = (new Vector4(m.M11, m.M21, m.M31, m.M41), new Vector4(m.M12, m.M22, m.M32, m.M42),
            new Vector4(m.M13, m.M23, m.M33, m.M43), new Vector4(m.M14, m.M24, m.M34, m.M44));
        (_left, _right, _bottom, _top, _near) = (w + x, w - x, w + y, w - y, w + z);
    }

    public bool Touches(in Bounds bounds) =>
        IsInside(_left, bounds) && IsInside(_right, bounds) && IsInside(_bottom, bounds) && IsInside(_top, bounds)
            && IsInside(_near, bounds);

    private static bool IsInside(Vector4 plane, in Bounds bounds)
    {
        var normal = new Vector3(plane.X, plane.Y, plane.Z);
        return Vector3.Dot(normal, bounds.Center) + Vector3.Dot(Vector3.Abs(normal), bounds.Size / 2) + plane.W >= 0;
    }
}
