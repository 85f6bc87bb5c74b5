using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine.Rendering;

/// <summary>Lists what a camera can see: solid things by material, then transparent ones from far to near.</summary>
internal sealed class DrawOrder
{
    // A sorting key is one number. Below the bit for transparent things are 13 bits for the order that the material asks for;
    // then solid things have a bit for figures, 15 for whole metres and 32 for the material, transparent ones 32 for the distance.
    private const ulong TRANSPARENT = 1ul << 62;
    private const int ORDER_SHIFT = 48;
    private const int FIRST_ORDER = -(1 << 12);
    private const int LAST_ORDER = (1 << 12) - 1;

    /// <summary>Drawn after what most likely hides it, so that hidden pixels cost nothing.</summary>
    private const ulong BEHIND_FIGURES = 1ul << 47;

    private const int DEPTH_SHIFT = 32;
    private const float MAX_SORTED_DEPTH = (1 << 15) - 1;

    /// <summary>Metres behind the camera that still count: only the bits of positive numbers can be sorted.</summary>
    private const float DEPTH_BEHIND = 1000;

    private Entry[] _entries = new Entry[256];
    private ulong[] _keys = new ulong[256];
    private int _count;
    private int _solidCount;

    public ReadOnlySpan<Entry> Solid => _entries.AsSpan(0, _solidCount);

    public ReadOnlySpan<Entry> Transparent => _entries.AsSpan(_solidCount, _count - _solidCount);

    public void Sort(DrawList list, in View view, in Matrix4x4 viewProjection)
    {
        (_count, _solidCount) = (0, 0);
        var frustum = new Frustum(viewProjection);
        var items = list.Items;
        for (var i = 0; i < items.Length; i++)
        {
            ref readonly var item = ref items[i];
            if (!view.Shows(item.Layer) || !frustum.Touches(item.Bounds)) continue;

            for (var part = 0; part < item.Materials.Length; part++)
            {
                var material = item.Materials[part];
                Add(new Entry(i, part, null), material, KeyOf(material, item.Bounds, view, isFigure: item.Pose is not null));
            }
        }

        foreach (var quads in list.Quads)
        {
            if (!view.Shows(quads.Layer)) continue;

            var key = KeyOf(quads.Material, new Bounds(quads.Center, quads.Center), view, isFigure: false);
            Add(new Entry(-1, 0, quads), quads.Material, key);
        }

        Array.Sort(_keys, _entries, 0, _count);
    }

    private void Add(Entry entry, Material material, ulong key)
    {
        if (_count == _keys.Length)
        {
            Array.Resize(ref _keys, _count * 2);
            Array.Resize(ref _entries, _count * 2);
        }

        _keys[_count] = key;
        _entries[_count++] = entry;
        if (material.Blending == Blending.Opaque) _solidCount++;
    }

    private static ulong KeyOf(Material material, in Bounds bounds, in View view, bool isFigure)
    {
        var order = (ulong)(Math.Clamp(material.Order, FIRST_ORDER, LAST_ORDER) - FIRST_ORDER) << ORDER_SHIFT;
        var depth = Math.Max(Vector3.Dot(bounds.Center - view.Position, view.Forward) + DEPTH_BEHIND, 0);
        if (material.Blending != Blending.Opaque) return TRANSPARENT | order | (uint.MaxValue - BitConverter.SingleToUInt32Bits(depth));

        // Solid things go by their far side: a town all round lies behind the floor that one stands on.
        var farSide = Math.Min(depth + Vector3.Dot(bounds.Size, Vector3.Abs(view.Forward)) / 2, MAX_SORTED_DEPTH);
        return order | (isFigure ? 0 : BEHIND_FIGURES) | ((ulong)(uint)farSide << DEPTH_SHIFT) | (uint)RuntimeHelpers.GetHashCode(material);
    }

    /// <summary>A part of a mesh, or a batch of quads.</summary>
    internal readonly record struct Entry(int Item, int Part, QuadBatch? Quads)
    {
        public Material MaterialIn(DrawList list) => Quads?.Material ?? list.Items[Item].Materials[Part];

        public int LayerIn(DrawList list) => Quads?.Layer ?? list.Items[Item].Layer;
    }
}
