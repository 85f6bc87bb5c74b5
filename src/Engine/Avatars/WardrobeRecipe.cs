using Engine.Rendering;

namespace Engine.Avatars;

/// <summary>Something that avatars can wear, found in a loaded bundle.</summary>
public sealed class WardrobeRecipe(string name, string slot, string bundle, SceneObject template, GarmentTint? tint)
{
    /// <summary>The lowest point of what is worn, in metres below (or above) the bare sole.</summary>
    private readonly Lazy<float> _lowestPoint = new(() => template.GetComponentsInChildren<SkinnedMeshRenderer>(true)
        .Select(renderer => renderer.Mesh).OfType<Mesh>().SelectMany(mesh => mesh.Positions).Select(place => place.Y).DefaultIfEmpty(0).Min());

    public string Name { get; } = name;

    public string Slot { get; } = slot;

    /// <summary>The colours that make it a variant of what the template shows.</summary>
    public GarmentTint? Tint { get; } = tint;

    /// <summary>Null from the moment when its bundle is unloaded.</summary>
    public SceneObject Template { get; } = template;

    public float LowestPoint => _lowestPoint.Value;

    internal string Bundle { get; } = bundle;
}

/// <summary>Makes another item of a garment: by the colours of its surfaces, such as "Cloth=#FFC94A", or by other cloth.</summary>
[Downloadable]
public sealed class GarmentTint : DataAsset
{
    [Expected]
    public string[] Colors { get; set; } = [];

    /// <summary>Each takes the place of the garment's own surface of that name, for instance with another print.</summary>
    [Optional]
    public Material[] Surfaces { get; set; } = [];

    public void Cover(Garment garment)
    {
        foreach (var renderer in garment.GetComponentsInChildren<SkinnedMeshRenderer>(true))
        {
            renderer.SharedMaterials =
                [.. renderer.SharedMaterials.Select(own => Array.Find(Surfaces, surface => surface.Name == own.Name) ?? own)];
        }
    }
}
