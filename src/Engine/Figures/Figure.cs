using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A body that can be dressed, coloured and shaped.</summary>
[Downloadable]
public sealed class Figure : Component
{
    private readonly Dictionary<string, Garment> _worn = [];
    private readonly Dictionary<string, Color> _colors = [];
    private readonly Dictionary<string, float> _sizes = [];
    private Mesh?[] _wholeSkins = [];

    /// <summary>The meshes with skin that garments may cover: the face, then the body.</summary>
    [Expected]
    public List<SkinnedMeshRenderer> Skins { get; set; } = [];

    /// <summary>What can be made larger and smaller.</summary>
    [Optional]
    public List<FigureSize> Sizes { get; set; } = [];

    public IReadOnlyDictionary<string, Garment> Worn => _worn;

    /// <summary>Puts on a copy of a garment in place of what the figure wears in its slot.</summary>
    public Garment Wear(SceneObject template)
    {
        var garment = template.Copy(Transform).GetComponent<Garment>() ?? throw new ArgumentException($"'{template.Name}' is nothing to wear.", nameof(template));
        TakeOff(garment.Slot);
        _worn[garment.Slot] = garment;
        garment.SceneObject.Layer = SceneObject.Layer;
        foreach (var (name, color) in _colors) Paint(garment.SceneObject, name, color);
        CoverSkins();
        return garment;
    }

    public void TakeOff(string slot)
    {
        if (!_worn.Remove(slot, out var garment)) return;

        garment.SceneObject.DestroyNow();
        CoverSkins();
    }

    /// <summary>Colours all that has this name: "Skin", "Hair", "Brow", "Iris" and what garments bring along.</summary>
    public void SetColor(string name, Color color)
    {
        _colors[name] = color;
        Paint(SceneObject, name, color);
    }

    /// <summary>0 is smallest, 1 largest, 0.5 as the body was made. An unknown name changes nothing.</summary>
    public void SetSize(string name, float amount)
    {
        _sizes[name] = amount;
        foreach (var bone in Sizes.Select(size => size.Bone).Distinct()) Resize(bone);
    }

    private static void Paint(SceneObject part, string name, Color color)
    {
        foreach (var renderer in part.GetComponentsInChildren<SkinnedMeshRenderer>(true))
        {
            if (!renderer.SharedMaterials.Any(material => material.Name == name)) continue;
            foreach (var material in renderer.Materials.Where(material => material.Name == name)) material.Color = color;
        }
    }

    private static Mesh WithoutCovered(Mesh skin, IEnumerable<byte[]> covers)
    {
        var all = covers.ToArray();
        var triangles = skin.Parts[0].Chunk(3).Where((_, index) => !all.Any(bits => index / 8 < bits.Length && (bits[index / 8] & (1 << (index % 8))) != 0));
        return skin.WithParts([[.. triangles.SelectMany(triangle => triangle)], .. skin.Parts.Skip(1)]);
    }

    private void Resize(string bone)
    {
        var scale = Vector3.One;
        foreach (var size in Sizes.Where(size => size.Bone == bone))
        {
            scale *= Vector3.One + size.Growth * ((_sizes.GetValueOrDefault(size.Name, 0.5f) - 0.5f) * 2);
        }

        if (Transform.FindDeep(bone) is { } found) found.LocalScale = scale;
    }

    private void CoverSkins()
    {
        if (_wholeSkins.Length == 0) _wholeSkins = [.. Skins.Select(skin => skin.Mesh)];
        for (var i = 0; i < Skins.Count; i++)
        {
            var covers = _worn.Values.Where(garment => garment.Covers.Length > i).Select(garment => Convert.FromBase64String(garment.Covers[i]));
            if (_wholeSkins[i] is { } whole) Skins[i].ExchangeMesh(WithoutCovered(whole, covers));
        }
    }
}

/// <summary>A part of the body that can grow: at its largest a bone is bigger by these shares, at its smallest smaller.</summary>
public sealed class FigureSize
{
    [Expected]
    public string Name { get; set; } = "";

    [Expected]
    public string Bone { get; set; } = "";

    [Expected]
    public Vector3 Growth { get; set; }
}
