using System.Numerics;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>Turns the tables of a figure into its two meshes: a face that can express itself, and the rest of the body.</summary>
public sealed class FigureModel
{
    /// <summary>Where the face's mesh ends and the body's begins; they overlap a little, on the same surface.</summary>
    private const float NECK = 1.18f;
    private const float OVERLAP = 0.022f;

    /// <summary>Skin that reaches far under a hem comes out of the cloth when the body is bent or grows.</summary>
    private const float LONGEST_EDGE = 0.05f;

    /// <summary>The middle of the square that the picture of the face covers, and half its side.</summary>
    private static readonly Vector3 PAINTED = new(0, 1.34f, 0.13f);
    private static readonly Color INSIDE_OF_MOUTH = new(0.45f, 0.12f, 0.15f, 0.35f);

    private readonly Form _modelled = new();
    private readonly Face _face;
    private readonly Lazy<(Mesh Face, Mesh Body)> _meshes;

    public FigureModel(string folder)
    {
        Skeleton = new Skeleton(Table.Read(Path.Combine(folder, "skeleton.txt")));
        var head = new Form();
        foreach (var name in new[] { "body", "head" })
        {
            foreach (var row in Table.Read(Path.Combine(folder, name + ".txt")).Rows)
            {
                ShapeReader.Apply(row.Again(0), Body);
                ShapeReader.Apply(row.Again(0), _modelled);
                if (name == "head") ShapeReader.Apply(row.Again(0), head);
            }
        }

        Head = head;
        Sizes = new BodySizes(Table.Read(Path.Combine(folder, "sizes.txt")), Table.Read(Path.Combine(folder, "builds.txt")));
        Weights = new SkinWeights(Skeleton, Body);
        _face = new Face(Table.Read(Path.Combine(folder, "face.txt")), head);
        _face.CutInto(_modelled);
        _meshes = new Lazy<(Mesh, Mesh)>(Build);
    }

    public Skeleton Skeleton { get; }

    /// <summary>The whole body without openings.</summary>
    public Form Body { get; } = new();

    public Form Head { get; }

    public Face Face => _face;

    public BodySizes Sizes { get; }

    public SkinWeights Weights { get; }

    public Mesh FaceMesh => _meshes.Value.Face;

    public Mesh BodyMesh => _meshes.Value.Body;

    private (Mesh Face, Mesh Body) Build()
    {
        var face = new MeshParts();
        AddSkin(face, 0.0032f, 3500, point => NECK - point.Y);
        var body = new MeshParts();
        AddSkin(body, 0.005f, 3400, point => point.Y - NECK - OVERLAP, LONGEST_EDGE);
        new FaceDetails(_face, Head, face).Add();
        return (face.ToMesh("Face", Weights, Sizes, _face), body.ToMesh("Body", Weights, Sizes));
    }

    /// <param name="beyond">How far a point lies outside the part of the figure that is wanted.</param>
    private void AddSkin(
        MeshParts parts, float cell, int triangles, Func<Vector3, float> beyond, float longest = float.PositiveInfinity)
    {
        var bounds = _modelled.Bounds;
        var area = beyond(new Vector3(0, 9, 0)) < 0
            ? bounds with { Min = bounds.Min with { Y = NECK - 0.01f } }
            : bounds with { Max = bounds.Max with { Y = NECK + OVERLAP + 0.01f } };
        var whole = Mesher.Mesh(Distance, Normal, area, cell);
        var reduced = Simplifier.Reduce(whole, triangles, Importance, longest);
        // The lid that closes the cut is not wanted; but triangles that come up to it from far away belong to the neck.
        var parted = reduced.Corners.Chunk(3).ToLookup(triangle => triangle.All(corner => beyond(reduced.Positions[corner]) < -0.0012f));
        var kept = parted[true].SelectMany(triangle => triangle).ToHashSet();
        var reaching = parted[false].Where(triangle => triangle.Any(corner => beyond(reduced.Positions[corner]) < -OVERLAP * 0.4f))
            .Select(triangle => Array.ConvertAll(triangle, FindKept)).Where(triangle => triangle.Distinct().Count() == 3);
        int[] corners = [.. parted[true].Concat(reaching).SelectMany(triangle => triangle)];
        var skin = (reduced with { Corners = corners }).PulledOnto(_modelled);
        Color32[] colors = [.. skin.Positions.AsParallel().AsOrdered().Select((position, i) => ColorOf(position, skin.Normals[i]))];
        parts.Add("Skin", skin.Positions, skin.Corners, colors, isSkin: true, normals: skin.Normals,
            coordinates: [.. skin.Positions.Select(PaintedAt)]);

        float Distance(Vector3 point) => MathF.Max(_modelled.Distance(point), beyond(point));

        Vector3 Normal(Vector3 point) =>
            beyond(point) > _modelled.Distance(point) ? SlopeOf(beyond, point) : _modelled.Normal(point);

        int FindKept(int corner) => kept.Contains(corner) ? corner
            : kept.MinBy(other => Vector3.DistanceSquared(reduced.Positions[other], reduced.Positions[corner]));
    }

    /// <summary>Where a place finds its paint in the picture of the face, which lies before it like a mask.</summary>
    private static Vector2 PaintedAt(Vector3 point)
    {
        var place = new Vector2(point.X - PAINTED.X, point.Y - PAINTED.Y) / (2 * PAINTED.Z) + new Vector2(0.5f);
        // Behind the mask one leaves it by the nearest edge.
        return point.Z > 0 ? place : place + new Vector2(0, point.Y > PAINTED.Y ? 10 : -10);
    }

    private static Vector3 SlopeOf(Func<Vector3, float> beyond, Vector3 point) => new(0, beyond(point + Vector3.UnitY) - beyond(point), 0);

    private float Importance(Vector3 point)
    {
        // Hands are seen, and what lies under clothes is not.
        if (point.Y < 1.2f)
            return point.Y < 0.86f && MathF.Abs(point.X) > 0.3f ? 4 : point.Y < 1.1f && MathF.Abs(point.X) < 0.14f ? 0.7f : 1;

        var eyes = MathF.Min(Vector3.Distance(point, _face.LeftEye.Center), Vector3.Distance(point, _face.RightEye.Center));
        var mouth = Vector3.Distance(point, _face.Mouth);
        return 1 + 5 * MathF.Exp(-eyes * eyes / 0.0045f) + 14 * MathF.Exp(-mouth * mouth / 0.0022f);
    }

    /// <summary>Dark where little light arrives.</summary>
    private Color32 ColorOf(Vector3 point, Vector3 normal)
    {
        // What lies under the closed skin is the inside of the mouth.
        if (point.Y > 1.2f && Body.Distance(point) < -0.006f && Vector3.Distance(point, _face.Mouth) < 0.09f) return INSIDE_OF_MOUTH;

        // Eyes and lids fill what was cut for them, so the whole body tells.
        return new Color(1, 1, 1, 0.25f + 0.75f * Body.Openness(point, normal, 0.06f));
    }
}
