/*
 * Turns neighbouring points into quads widened at right angles to the line of sight, so that the
 * strip faces the eye. The batch is kept between draws but refilled for each, since eye, points
 * and matrix may change.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>A line through points that always shows its full width, such as a beam or a trail.</summary>
[Element("line", Is3D = true)]
[Downloadable]
public sealed class LineRenderer : Component, IDrawable
{
    private QuadBatch? _quads;

    /// <summary>In the object's own axes.</summary>
    public Vector3[] Points { get; set; } = [];

    [Optional]
    public float StartWidth { get; set; } = 0.05f;

    [Optional]
    public float EndWidth { get; set; } = 0.05f;

    [Optional]
    public Color StartColor { get; set; } = Color.WHITE;

    [Optional]
    public Color EndColor { get; set; } = Color.WHITE;

    [Expected]
    public Material Material { get; set; } = null!;

    void IDrawable.AddTo(DrawList list)
    {
        _quads ??= new QuadBatch(Material);
        (_quads.Material, _quads.Layer) = (Material, SceneObject.Layer);
        _quads.Clear();
        var matrix = Transform.LocalToWorld;
        for (var i = 0; i + 1 < Points.Length; i++)
        {
            var (from, to) = (Vector3.Transform(Points[i], matrix), Vector3.Transform(Points[i + 1], matrix));
            // Vanishes when both points coincide or the eye looks straight along the segment.
            // Normalizing it would then give NaN, so such a segment is left out.
            var across = Vector3.Cross(to - from, list.Eye - from);
            if (across.LengthSquared() < 1e-12f) continue;

            // Half a unit long, so a width of 0.05 puts each edge 0.025 from the middle.
            across = Vector3.Normalize(across) / 2;
            // Shares go by the count of points, not by distance: with 5 points the second segment
            // runs from 0.25 to 0.5.
            var (near, far) = (i / (float)(Points.Length - 1), (i + 1) / (float)(Points.Length - 1));
            var (start, end) = (across * WidthAt(near), across * WidthAt(far));
            _quads.Add(
                new QuadVertex(from - start, new Vector2(near, 0), ColorAt(near)),
                new QuadVertex(from + start, new Vector2(near, 1), ColorAt(near)),
                new QuadVertex(to + end, new Vector2(far, 1), ColorAt(far)), new QuadVertex(to - end, new Vector2(far, 0), ColorAt(far)));
        }

        list.Add(_quads);
    }

    protected override void OnEnabled() => SceneDrawing.Current.Add(this);

    protected override void OnDisabled() => SceneDrawing.Current.Remove(this);

    private float WidthAt(float along) => StartWidth + (EndWidth - StartWidth) * along;

    private Color ColorAt(float along) => Color.Lerp(StartColor, EndColor, along);
}
