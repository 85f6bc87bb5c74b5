/*
 * Refills one batch of quads whenever the draw list asks, with a quad for each three numbers in
 * Places, and hands it over. The current SceneDrawing holds the component while it is enabled.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Soft light in the air around lamps.</summary>
[Downloadable]
public sealed class Halos : Component, IDrawable
{
    private QuadBatch? _quads;

    /// <summary>Three numbers for each lamp, in the object's own axes.</summary>
    [Expected]
    public float[] Places { get; set; } = [];

    [Optional]
    public float Radius { get; set; } = 0.25f;

    [Optional]
    public Color Color { get; set; } = Color.WHITE;

    [Expected]
    public Material Material { get; set; } = null!;

    void IDrawable.AddTo(DrawList list)
    {
        _quads ??= new QuadBatch(Material);
        _quads.Clear();
        _quads.Layer = SceneObject.Layer;
        var matrix = Transform.LocalToWorld;
        // Numbers left over at the end are skipped: 7 of them make two halos. The matrix moves the
        // centres, while Radius is passed on unscaled.
        for (var i = 0; i + 2 < Places.Length; i += 3)
            _quads.AddFacing(Vector3.Transform(new Vector3(Places[i], Places[i + 1], Places[i + 2]), matrix), Radius, 0, Color);
        list.Add(_quads);
    }

    protected override void OnEnabled() => SceneDrawing.Current.Add(this);

    protected override void OnDisabled() => SceneDrawing.Current.Remove(this);
}
