using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A body that can be dressed, coloured and shaped.</summary>
[Downloadable]
public sealed class Figure : Component
{
    /// <summary>Begins the names of the blend shapes that change the body's build.</summary>
    public const string SIZE = "size.";

    /// <summary>Begins the names of the blend shapes that make another kind of body.</summary>
    public const string BUILD = "build.";

    /// <summary>Ends the names of bones that turn half as far as the one beside them, so that skin bends without folding.</summary>
    public const string BEND = "Bend";

    /// <summary>
    /// Ends the names of bones that carry skirts: they follow a stepping leg a little, and one that is raised as on a seat wholly.
    /// Blend shapes of the same names, ending in the body's build, lay the cloth on the leg.
    /// </summary>
    public const string LAP = "Lap";

    /// <summary>How far skin draws back below clothes, so that what reaches under a hem does not cut through thin cloth.</summary>
    private const float TUCK = 0.008f;

    /// <summary>Clothes are fitted to a modest shape, and follow the body beyond it: by how much more the largest goes.</summary>
    private static readonly Dictionary<string, float> LARGEST = new() { ["weight"] = 2.2f };

    private readonly Dictionary<string, Garment> _worn = [];
    private readonly Dictionary<string, Color> _colors = [];
    private readonly Dictionary<string, float> _sizes = [];
    private readonly FollowingBones _followers = new();
    private readonly HandClearance _hands = new();
    private string _build = "";
    private Mesh?[] _wholeSkins = [];

    /// <summary>The meshes with skin that garments may cover: the face, then the body.</summary>
    [Expected]
    public List<SkinnedMeshRenderer> Skins { get; set; } = [];

    public IReadOnlyDictionary<string, Garment> Worn => _worn;

    /// <summary>Puts on a copy of a garment in place of what the figure wears in its slot.</summary>
    public Garment Wear(SceneObject template)
    {
        var garment = template.Copy(Transform).GetComponent<Garment>()
            ?? throw new ArgumentException($"'{template.Name}' is nothing to wear.", nameof(template));
        TakeOff(garment.Slot);
        _worn[garment.Slot] = garment;
        garment.SceneObject.Layer = SceneObject.Layer;
        foreach (var (name, color) in _colors) Paint(garment.SceneObject, name, color);
        foreach (var (name, amount) in _sizes) Resize(garment.SceneObject, name, amount);
        if (_build.Length > 0) Build(garment.SceneObject, _build, 1);
        if (garment.IsOnFace) garment.GetComponent<SkinnedMeshRenderer>()!.Follow(Skins[0]);
        if (garment.Swing is { } swing) Hang(swing);
        FindSkirts();
        CoverSkins();
        return garment;
    }

    public void TakeOff(string slot)
    {
        if (!_worn.Remove(slot, out var garment)) return;

        garment.Swing?.DestroyNow();
        garment.SceneObject.DestroyNow();
        FindSkirts();
        CoverSkins();
    }

    /// <summary>Colours all that has this name: "Skin", "Hair", "Brow", "Iris" and what garments bring along.</summary>
    public void SetColor(string name, Color color)
    {
        _colors[name] = color;
        Paint(SceneObject, name, color);
    }

    /// <summary>Gives the body more or less of something, such as "noseWidth": 0 is least, 1 most, 0.5 as it was made.</summary>
    public void SetSize(string name, float amount)
    {
        _sizes[name] = amount;
        Resize(SceneObject, name, amount);
    }

    /// <summary>Makes it another kind of body, such as "male"; empty is the body as it was modelled.</summary>
    public void SetBuild(string name)
    {
        if (_build.Length > 0) Build(SceneObject, _build, 0);
        _build = name;
        if (_build.Length > 0) Build(SceneObject, _build, 1);
        FindSkirts();
    }

    protected override void OnEnabled()
    {
        var bones = GetComponentsInChildren<Transform>(true);
        _followers.FindBones(bones);
        _hands.FindBones(bones);
        FindSkirts();
        World.Current.Frame.Add(FramePhase.Figures, CompletePose);
    }

    protected override void OnDisabled() => World.Current.Frame.Remove(FramePhase.Figures, CompletePose);

    protected internal override void OnUpdate() => _hands.Release();

    /// <summary>Before any late update: what is held in a hand follows it there.</summary>
    private void CompletePose()
    {
        _hands.Keep();
        _followers.Follow();
    }

    private void FindSkirts() => _followers.FindSkirts(_worn.Values, _build);

    private static void Paint(SceneObject part, string name, Color color)
    {
        foreach (var renderer in part.GetComponentsInChildren<SkinnedMeshRenderer>(true))
        {
            if (!renderer.SharedMaterials.Any(material => material.Name == name)) continue;
            foreach (var material in renderer.Materials.Where(material => material.Name == name)) material.Color = color;
        }
    }

    /// <summary>A triangle is not drawn when all of it lies under one garment. What only reaches under it draws back there.</summary>
    private Mesh WithoutCovered(Mesh skin, IReadOnlyList<Material> materials, byte[][] covers, float tuck)
    {
        int[] seen =
        [
            .. skin.Parts[0].Chunk(3).Where(triangle => !covers.Any(bits => triangle.All(corner => IsUnder(bits, corner))))
                .SelectMany(triangle => triangle)
        ];
        Vector3[] positions =
        [
            .. skin.Positions.Select((place, i) => covers.Any(bits => IsUnder(bits, i)) ? place - skin.Normals[i] * tuck : place)
        ];
        var details = skin.Parts.Skip(1)
            .Select((part, i) => _worn.Values.Any(garment => garment.Replaces == materials[i + 1].Name) ? [] : part);
        return skin.WithParts([seen, .. details], positions);

        static bool IsUnder(byte[] bits, int vertex) => vertex / 8 < bits.Length && (bits[vertex / 8] & (1 << (vertex % 8))) != 0;
    }

    private static void Resize(SceneObject part, string name, float amount)
    {
        var share = (amount - 0.5f) * 200;
        if (share > 0) share *= LARGEST.GetValueOrDefault(name, 1);
        foreach (var renderer in part.GetComponentsInChildren<SkinnedMeshRenderer>(true)) renderer.SetBlendShapeWeight(SIZE + name, share);
    }

    private static void Build(SceneObject part, string name, float share)
    {
        foreach (var renderer in part.GetComponentsInChildren<SkinnedMeshRenderer>(true))
            renderer.SetBlendShapeWeight(BUILD + name, share * 100);
    }

    private void Hang(SceneObject swing)
    {
        swing.Transform.SetParent(Transform.FindDeep(Garment.SWINGS_FROM), keepWorldPlace: false);
        if (swing.GetComponent<SpringBones>() is not { } spring) return;

        spring.Colliders = [.. GetComponentsInChildren<SpringCollider>()];
        spring.Recompute();
    }

    private void CoverSkins()
    {
        if (_wholeSkins.Length == 0) _wholeSkins = [.. Skins.Select(skin => skin.Mesh)];
        for (var i = 0; i < Skins.Count; i++)
        {
            byte[][] covers =
            [
                .. _worn.Values.Where(garment => garment.Covers.Length > i).Select(garment => Convert.FromBase64String(garment.Covers[i]))
            ];
            if (_wholeSkins[i] is { } whole)
                Skins[i].ExchangeMesh(WithoutCovered(whole, Skins[i].SharedMaterials, covers, i > 0 ? TUCK : 0));
        }
    }
}
