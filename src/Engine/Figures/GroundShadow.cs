using System.Globalization;
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Soft dark spots on the floor below some bones, which tie a figure to the ground.</summary>
[Downloadable]
public sealed class GroundShadow : Component, IDrawable
{
    private static readonly Vector3 ABOVE_FLOOR = new(0, 0.004f, 0);

    private readonly List<(Transform Bone, float Radius)> _bones = [];
    private QuadBatch? _quads;

    /// <summary>The bones, each with the radius of its spot in metres.</summary>
    [Optional]
    public string Spots { get; set; } = "LeftFoot 0.16 RightFoot 0.16 Hips 0.36";

    /// <summary>From this height on a bone darkens the floor no more.</summary>
    [Optional]
    public float Reach { get; set; } = 1.2f;

    [Optional]
    public Color Color { get; set; } = new(0.07f, 0.04f, 0.16f, 0.42f);

    [Expected]
    public Material Material { get; set; } = null!;

    void IDrawable.AddTo(DrawList list)
    {
        _quads ??= new QuadBatch(Material);
        _quads.Clear();
        _quads.Layer = SceneObject.Layer;
        var ground = Transform.Position.Y;
        for (var i = 0; i < _bones.Count; i++)
        {
            var (bone, radius) = _bones[i];
            var place = bone.Position;
            if (place.Y < ground) continue; // the legs of who sits: a spot at the height of the seat would cut through them

            var strength = Math.Clamp(1 - (place.Y - ground) / Reach, 0, 1);
            var floor = place with { Y = ground } + ABOVE_FLOOR * (1 + i * 0.2f);
            var (x, z) = (new Vector3(radius, 0, 0), new Vector3(0, 0, radius));
            _quads.Add(floor - x - z, floor - x + z, floor + x + z, floor + x - z, Color.WithAlpha(Color.A * strength));
        }

        list.Add(_quads);
    }

    protected override void OnEnabled()
    {
        var words = Spots.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i + 1 < words.Length; i += 2)
        {
            if (Transform.FindDeep(words[i]) is { } bone) _bones.Add((bone, float.Parse(words[i + 1], CultureInfo.InvariantCulture)));
        }

        SceneDrawing.Current.Add(this);
    }

    protected override void OnDisabled()
    {
        SceneDrawing.Current.Remove(this);
        _bones.Clear();
    }
}
