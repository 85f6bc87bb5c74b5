using System.Numerics;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Tests;

/// <summary>Finds where the skin of a dressed figure comes out of the clothes that cover it when it stands at rest.</summary>
internal sealed class Fitting
{
    private const float WIDEST = 0.10f;
    private const float DEEPEST = 0.02f;

    /// <summary>At a hem skin may be seen: so far around a point cloth must lie over it.</summary>
    private const float HEM = 0.012f;

    /// <summary>Cloth farther away never comes to lie over a point.</summary>
    private const float NEAR = 0.16f;

    private static readonly Vector3[] SHARES =
        [new(1, 0, 0), new(0, 1, 0), new(0, 0, 1), new(.5f, .5f, 0), new(0, .5f, .5f), new(.5f, 0, .5f), new(1 / 3f)];

    private readonly SkinnedMeshRenderer _skin;
    private readonly SkinnedMeshRenderer[] _clothes;
    private readonly Point[] _points;

    /// <param name="below">Only what lies lower, in metres above the floor.</param>
    public Fitting(Figure figure, float below = float.PositiveInfinity)
    {
        _skin = figure.Skins[1];
        _clothes = [.. figure.Worn.Values.Select(garment => garment.GetComponent<SkinnedMeshRenderer>()!)];
        var (skin, cloth) = (_skin.Mesh!, _clothes.SelectMany(each => each.Mesh!.Positions).ToArray());
        var triangles = new List<int[]>();
        var first = 0;
        foreach (var mesh in _clothes.Select(each => each.Mesh!))
        {
            var before = first;
            triangles.AddRange(mesh.Parts.SelectMany(part => part.Chunk(3)).Select(corners => Array.ConvertAll(corners, corner => corner + before)));
            first += mesh.Positions.Length;
        }

        var middles = triangles.ConvertAll(corners => (cloth[corners[0]] + cloth[corners[1]] + cloth[corners[2]]) / 3);
        var reaches = triangles.Select((corners, i) => corners.Max(corner => Vector3.Distance(cloth[corner], middles[i])) + NEAR).ToArray();
        _points =
        [
            .. skin.Parts[0].Chunk(3).Where(corners => Array.TrueForAll(corners, corner => skin.Positions[corner].Y < below))
                .SelectMany(corners => SHARES.Select(shares => (corners, shares))).AsParallel().AsOrdered().Select(point =>
            {
                var (place, normal) = At(point.corners, point.shares, skin.Positions, skin.Normals);
                int[] near =
                [
                    .. Enumerable.Range(0, triangles.Count).Where(i => Vector3.DistanceSquared(middles[i], place) < reaches[i] * reaches[i])
                        .SelectMany(i => triangles[i])
                ];
                return new Point(point.corners, point.shares, near, place);
            }).Where(point => IsCovered(point, skin, cloth))
        ];
    }

    /// <summary>Places of the body at rest, and how far they are outside now.</summary>
    public IEnumerable<(Vector3 Place, float Depth)> FindBare()
    {
        var (skin, normals) = Pose(_skin);
        Vector3[] cloth = [.. _clothes.SelectMany(each => Pose(each).Positions)];
        foreach (var point in _points)
        {
            var (place, normal) = At(point.Corners, point.Shares, skin, normals);
            var depth = DistanceTo(cloth, point.Near, place, -normal, DEEPEST, isFromOutside: true);
            if (depth > 0 && DistanceTo(cloth, point.Near, place, normal, NEAR) == 0) yield return (point.Place, depth);
        }
    }

    private static bool IsCovered(Point point, Mesh skin, Vector3[] cloth)
    {
        var (place, normal) = At(point.Corners, point.Shares, skin.Positions, skin.Normals);
        var aside = Vector3.Normalize(Vector3.Cross(normal, new Vector3(0.3f, 0.2f, 0.9f))) * HEM;
        var along = Vector3.Cross(normal, aside);
        return Array.TrueForAll([default, aside, -aside, along, -along],
            way => DistanceTo(cloth, point.Near, place + way, normal, WIDEST) > 0);
    }

    private static (Vector3 Place, Vector3 Normal) At(int[] corners, Vector3 shares, Vector3[] places, Vector3[] normals)
    {
        return (Mix(places), Vector3.Normalize(Mix(normals)));

        Vector3 Mix(Vector3[] values) => values[corners[0]] * shares.X + values[corners[1]] * shares.Y + values[corners[2]] * shares.Z;
    }

    /// <summary>How far it is to the nearest of the triangles; 0 when there is none on the way.</summary>
    private static float DistanceTo(Vector3[] places, int[] triangles, Vector3 from, Vector3 way, float reach, bool isFromOutside = false)
    {
        var nearest = reach;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var corner = places[triangles[i]];
            var (u, v) = (places[triangles[i + 1]] - corner, places[triangles[i + 2]] - corner);
            var slope = Vector3.Cross(way, v);
            var area = Vector3.Dot(u, slope);
            if (MathF.Abs(area) < 1e-12f || (isFromOutside && Vector3.Dot(Vector3.Cross(u, v), way) > 0)) continue;

            var to = from - corner;
            var across = Vector3.Cross(to, u);
            var (x, y) = (Vector3.Dot(to, slope) / area, Vector3.Dot(way, across) / area);
            var distance = Vector3.Dot(v, across) / area;
            if (x >= 0 && y >= 0 && x + y <= 1 && distance > 0 && distance < nearest) nearest = distance;
        }

        return nearest < reach ? nearest : 0;
    }

    private static (Vector3[] Positions, Vector3[] Normals) Pose(SkinnedMeshRenderer renderer)
    {
        var mesh = renderer.Mesh!;
        Vector3[] places = [.. mesh.Positions];
        Vector3[] normals = [.. mesh.Normals];
        foreach (var (i, shape) in mesh.BlendShapes.Index())
        {
            var weight = renderer.GetBlendShapeWeight(i) / 100;
            for (var vertex = 0; weight != 0 && vertex < shape.Vertices.Length; vertex++)
                places[shape.Vertices[vertex]] += shape.Moves[vertex] * weight;
        }

        Matrix4x4[] bones = [.. renderer.Bones.Select((bone, i) => mesh.BindPoses[i] * bone.LocalToWorld)];
        for (var i = 0; i < places.Length; i++)
        {
            var held = mesh.Weights[i];
            var matrix = (bones[held.Bone0] * held.Share0 + bones[held.Bone1] * held.Share1 + bones[held.Bone2] * held.Share2
                + bones[held.Bone3] * held.Share3) * (1 / 255f);
            (places[i], normals[i]) = (Vector3.Transform(places[i], matrix), Vector3.TransformNormal(normals[i], matrix));
        }

        return (places, normals);
    }

    private sealed record Point(int[] Corners, Vector3 Shares, int[] Near, Vector3 Place);
}
