/*
 * Makes a copy of a mesh that keeps just the bones to which some vertex gives a share above zero.
 * One sorted list of those bones picks the names and bind poses and renumbers the weights, so the
 * three must go on using the same list to stay in step.
 */
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>Each bone of a mesh is worked out for every frame, and a shoe needs three of fifty.</summary>
internal static class UsedBones
{
    public static Mesh WithUsedBones(this Mesh mesh, params MeshBlendShape[] moreShapes)
    {
        byte[] used = [.. mesh.Weights.SelectMany(BonesOf).Distinct().Order()];
        return new Mesh
        {
            Name = mesh.Name, Positions = mesh.Positions, Normals = mesh.Normals, Coordinates = mesh.Coordinates, Colors = mesh.Colors,
            Parts = mesh.Parts,
            BlendShapes = [.. mesh.BlendShapes, .. moreShapes],
            BoneNames = [.. used.Select(bone => mesh.BoneNames[bone])],
            BindPoses = [.. used.Select(bone => mesh.BindPoses[bone])],
            Weights = Array.ConvertAll(mesh.Weights, weights => weights with
            {
                Bone0 = NumberOf(weights.Bone0, weights.Share0), Bone1 = NumberOf(weights.Bone1, weights.Share1),
                Bone2 = NumberOf(weights.Bone2, weights.Share2), Bone3 = NumberOf(weights.Bone3, weights.Share3)
            })
        };

        // With bones 4 and 9 in use, 9 becomes 1. An empty slot may name a dropped bone, for which
        // IndexOf gives -1 and the cast 255, so it gets 0.
        byte NumberOf(byte bone, byte share) => share == 0 ? (byte)0 : (byte)Array.IndexOf(used, bone);
    }

    private static IEnumerable<byte> BonesOf(BoneWeights weights) =>
        new[] { (weights.Bone0, weights.Share0), (weights.Bone1, weights.Share1), (weights.Bone2, weights.Share2), (weights.Bone3, weights.Share3) }
            .Where(held => held.Item2 > 0).Select(held => held.Item1);
}
