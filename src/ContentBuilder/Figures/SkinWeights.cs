using System.Numerics;
using ContentBuilder.Shapes;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>Says which bones move a point: those whose flesh is near. Clothes ask the same body, so that they move alike.</summary>
public sealed class SkinWeights(Skeleton skeleton, Form body)
{
    private const float REACH = 0.018f;
    private const float LEAST_SHARE = 0.03f;

    private readonly string[] _bones = [.. body.Solids.Select(solid => solid.Bone).Distinct()];
    private readonly Solid[] _solids = [.. body.Solids];

    public string[] BoneNames => _bones;

    public Matrix4x4[] BindPoses => [.. _bones.Select(bone => Matrix4x4.CreateTranslation(-skeleton[bone].Place))];

    public BoneWeights At(Vector3 point)
    {
        Span<float> shares = stackalloc float[_bones.Length];
        foreach (var solid in _solids)
        {
            var bone = Array.IndexOf(_bones, solid.Bone);
            var near = REACH / (MathF.Max(solid.Distance(point), 0) + REACH);
            shares[bone] = MathF.Max(shares[bone], near * near * near);
        }

        return Pack(shares);
    }

    /// <summary>All of it on one bone.</summary>
    public BoneWeights Only(string bone) => new((byte)Array.IndexOf(_bones, bone), 0, 0, 0, 255, 0, 0, 0);

    private static BoneWeights Pack(Span<float> shares)
    {
        Span<int> strongest = stackalloc int[4];
        Span<float> found = stackalloc float[4];
        var sum = 0f;
        for (var i = 0; i < 4; i++)
        {
            for (var bone = 0; bone < shares.Length; bone++)
            {
                if (shares[bone] > shares[strongest[i]]) strongest[i] = bone;
            }

            found[i] = shares[strongest[i]];
            shares[strongest[i]] = 0;
            if (found[i] < found[0] * LEAST_SHARE) found[i] = 0;
            sum += found[i];
        }

        // The first takes what rounding leaves, so that all add up to 255.
        var (second, third, fourth) = (Share(found[1]), Share(found[2]), Share(found[3]));
        return new BoneWeights((byte)strongest[0], (byte)strongest[1], (byte)strongest[2], (byte)strongest[3],
            (byte)(255 - second - third - fourth), second, third, fourth);

        byte Share(float share) => (byte)MathF.Round(share / sum * 255);
    }
}
