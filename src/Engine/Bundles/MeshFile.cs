/*
 * Turns a mesh into bytes and back. Write and Read share one fixed order of fields without names,
 * so both must change together. Read first takes in all lists, then checks that they agree with
 * each other and with the number of positions, and only then makes the mesh, so that code which
 * draws it can use its indices without checking them again.
 */
using System.Numerics;
using Engine.Rendering;

namespace Engine;

/// <summary>Meshes as they stand in asset bundles.</summary>
public static class MeshFile
{
    public const string ENDING = ".mesh";

    public static byte[] Write(Mesh mesh)
    {
        var writer = new PartWriter();
        writer.Write(mesh.Positions);
        // What WriteHalf writes must be read with HalfVectors, not with List; positions keep full
        // precision.
        writer.WriteHalf(mesh.Normals);
        writer.Write(mesh.Coordinates);
        writer.Write(mesh.Colors);
        writer.Write(mesh.Weights);
        writer.Write(mesh.Parts.Length);
        foreach (var part in mesh.Parts) writer.Write(part);
        writer.Write(mesh.BoneNames.Length);
        foreach (var name in mesh.BoneNames) writer.Write(name);
        writer.Write(mesh.BindPoses);
        writer.Write(mesh.BlendShapes.Length);
        foreach (var shape in mesh.BlendShapes)
        {
            writer.Write(shape.Name);
            writer.Write(shape.Vertices);
            writer.WriteHalf(shape.Moves);
            writer.WriteHalf(shape.NormalChanges);
            writer.WriteHalf(shape.Detours);
        }

        return writer.ToArray();
    }

    /// <exception cref="InvalidDataException">The bytes describe no mesh that can be drawn.</exception>
    public static Mesh Read(ReadOnlySpan<byte> bytes)
    {
        var reader = new PartReader(bytes);
        var positions = reader.List<Vector3>();
        var normals = reader.HalfVectors();
        var coordinates = reader.List<Vector2>();
        var colors = reader.List<Color32>();
        var weights = reader.List<BoneWeights>();
        var parts = new int[reader.Count(sizeof(int))][];
        for (var i = 0; i < parts.Length; i++) parts[i] = reader.List<int>();
        var boneNames = new string[reader.Count(sizeof(int))];
        for (var i = 0; i < boneNames.Length; i++) boneNames[i] = reader.Text();
        var bindPoses = reader.List<Matrix4x4>();
        var shapes = new MeshBlendShape[reader.Count(sizeof(int))];
        // The three vector lists look alike to the reader, so only this order tells moves, normal
        // changes and detours apart.
        for (var i = 0; i < shapes.Length; i++)
            shapes[i] = new MeshBlendShape(
                reader.Text(), reader.List<int>(), reader.HalfVectors(), reader.HalfVectors(), reader.HalfVectors());

        // The number of positions is the measure for the other lists and for the corners.
        var count = positions.Length;
        PartReader.Require(reader.IsAtEnd && Fits(normals) && Fits(coordinates) && Fits(colors) && Fits(weights), "A mesh is damaged.");
        PartReader.Require(
            Array.TrueForAll(positions, IsFinite) && Array.TrueForAll(normals, IsFinite), "A mesh holds places that are no numbers.");
        // Three corners make a triangle, so a part of 7 is refused; an empty part passes.
        PartReader.Require(
            Array.TrueForAll(parts, part => part.Length % 3 == 0 && IsWithin(part, count)), "A mesh names corners that it lacks.");
        // Each bone needs its bind pose, and 256 bones is the limit, as their indices 0 to 255 fit
        // in a byte.
        PartReader.Require(bindPoses.Length == boneNames.Length && boneNames.Length <= byte.MaxValue + 1, "A mesh has false bones.");
        // The largest of the four indices decides, even if its weight is zero. Without bones no
        // index is low enough, so such a mesh must have no weights.
        PartReader.Require(Array.TrueForAll(weights,
            weight => Math.Max(Math.Max(weight.Bone0, weight.Bone1), Math.Max(weight.Bone2, weight.Bone3)) < boneNames.Length),
            "A mesh names bones that it lacks.");
        PartReader.Require(Array.TrueForAll(shapes, shape => IsSound(shape, count)), "A mesh has false blend shapes.");
        // The other direction: a mesh with bones needs weights for each vertex, not an empty list,
        // which Fits would let through.
        PartReader.Require(boneNames.Length == 0 || weights.Length == count, "A mesh has bones that move nothing.");
        return new Mesh
        {
            Positions = positions, Normals = normals, Coordinates = coordinates, Colors = colors, Weights = weights,
            Parts = parts, BoneNames = boneNames, BindPoses = bindPoses, BlendShapes = shapes
        };

        bool Fits(Array list) => list.Length == 0 || list.Length == count;
    }

    /// <summary>
    /// NaN or infinity in one number carries into the sum, and opposite infinities give NaN, so one
    /// test covers all three. A sum too large for a float is refused too.
    /// </summary>
    private static bool IsFinite(Vector3 vector) => float.IsFinite(vector.X + vector.Y + vector.Z);

    /// <summary>
    /// As an unsigned number -1 becomes 4294967295, so one comparison refuses both negative corners
    /// and those at or above the count.
    /// </summary>
    private static bool IsWithin(int[] corners, int count) => Array.TrueForAll(corners, corner => (uint)corner < (uint)count);

    /// <summary>
    /// The lists run in parallel: entry i belongs to the vertex Vertices[i]. A shape of 10 vertices
    /// needs 10 moves, 10 normal changes, and 10 detours or none.
    /// </summary>
    private static bool IsSound(MeshBlendShape shape, int count) =>
        IsWithin(shape.Vertices, count) && shape.Moves.Length == shape.Vertices.Length
            && shape.NormalChanges.Length == shape.Vertices.Length &&
        (shape.Detours.Length == 0 || shape.Detours.Length == shape.Vertices.Length);
}
