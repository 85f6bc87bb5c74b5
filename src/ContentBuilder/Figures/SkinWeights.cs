using System.Numerics;
using ContentBuilder.Shapes;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>Says which bones move a point: those whose flesh is near. Clothes ask the same body, so that they move alike.</summary>
public sealed class SkinWeights
{
    /// <summary>What melts softly into its surroundings also bends softly: over how much of that distance.</summary>
    private const float SOFTNESS = 0.7f;
    private const float LEAST_REACH = 0.006f;
    private const float LEAST_SHARE = 0.03f;
    private const float CROTCH = 0.56f;
    private const float CROTCH_HEIGHT = 0.1f;

    private readonly Skeleton _skeleton;
    private readonly Form _body;
    private readonly IReadOnlyList<Swing> _swings;
    private readonly string[] _bones;
    private readonly (Solid Solid, int Bone)[] _solids;
    private readonly (int Bend, int Above, int Below)[] _bends;

    public SkinWeights(Skeleton skeleton, Form body, params IReadOnlyList<Swing> swings)
    {
        (_skeleton, _body, _swings) = (skeleton, body, swings);
        string[] withFlesh = [.. body.Solids.Select(solid => solid.Bone).Distinct()];
        _bones = [.. withFlesh, .. skeleton.Bends.Select(bend => bend.Bend.Name), .. skeleton.Laps, .. swings.SelectMany(swing => swing.Bones)];
        _solids = [.. body.Solids.Select(solid => (solid, Array.IndexOf(withFlesh, solid.Bone)))];
        _bends = [.. skeleton.Bends.Select(bend =>
            (Array.IndexOf(_bones, bend.Bend.Name), FleshAbove(bend.Joint), Array.IndexOf(withFlesh, bend.Joint.Name)))];

        int FleshAbove(Joint joint)
        {
            while (!withFlesh.Contains(joint.Parent)) joint = skeleton[joint.Parent];
            return Array.IndexOf(withFlesh, joint.Parent);
        }
    }

    public string[] BoneNames => _bones;

    public Matrix4x4[] BindPoses =>
    [
        .. _bones.SkipLast(_swings.Sum(swing => swing.Places.Length - 1))
            .Select(bone => Matrix4x4.CreateTranslation(-_skeleton[bone].Place)),
        .. _swings.SelectMany(swing => swing.Places.SkipLast(1)).Select(place => Matrix4x4.CreateTranslation(-place))
    ];

    /// <summary>The same body with chains for a garment that swings.</summary>
    public SkinWeights With(IReadOnlyList<Swing> chains) => chains.Count == 0 ? this : new SkinWeights(_skeleton, _body, chains);

    public BoneWeights At(Vector3 point)
    {
        Span<float> shares = stackalloc float[_bones.Length];
        if (_swings.Count > 0)
        {
            Hang(point, shares);
            return Pack(shares);
        }

        foreach (var (solid, bone) in _solids)
        {
            var reach = MathF.Max(solid.Softness * SOFTNESS, LEAST_REACH);
            var near = reach / (MathF.Max(solid.Distance(point), 0) + reach);
            shares[bone] = MathF.Max(shares[bone], near * near * near);
        }

        KeepLegsApart(point, shares);
        foreach (var (bend, above, below) in _bends)
        {
            var common = MathF.Min(shares[above], shares[below]);
            shares[above] -= common;
            shares[below] -= common;
            shares[bend] = 2 * common;
        }

        return Pack(shares);
    }

    /// <summary>Below the crotch neither skin nor cloth follows the other leg, however near it is.</summary>
    /// <param name="isCloth">Skin is never near the other foot, but a wide boot or trouser leg is.</param>
    public void KeepLegsApart(Vector3 point, Span<float> shares, bool isCloth = false)
    {
        var other = point.X < 0 ? "Right" : "Left";
        for (var bone = 0; bone < _bones.Length; bone++)
        {
            var isOnOtherSide = _bones[bone].StartsWith(other, StringComparison.Ordinal);
            if (isOnOtherSide && (isCloth || _bones[bone].Contains("Leg")))
                shares[bone] *= Smoothing.SmoothStep((point.Y - CROTCH) / CROTCH_HEIGHT);
        }
    }

    /// <summary>What hangs between two chains follows both, so that nothing tears there.</summary>
    private void Hang(Vector3 point, Span<float> shares)
    {
        (float Share, float Along)[] holds = [.. _swings.Select(swing => swing.Hold(point))];
        var strongest = holds.Max(hold => hold.Share);
        var sum = holds.Sum(hold => Favour(hold.Share));
        shares[Array.IndexOf(_bones, "Head")] = 1 - strongest;
        if (strongest <= 0) return;

        foreach (var (swing, hold) in _swings.Zip(holds))
        {
            var share = strongest * Favour(hold.Share) / sum;
            var (first, last) = (Array.IndexOf(_bones, swing.Bones.First()), swing.Places.Length - 2);
            // Each stretch gives way to the next one in its middle.
            var at = Math.Clamp(hold.Along - 0.5f, 0, last);
            var bone = Math.Min((int)at, last);
            shares[first + bone] += share * (1 - (at - bone));
            if (bone < last) shares[first + bone + 1] += share * (at - bone);
        }

        static float Favour(float share) => MathF.Pow(share, 4);
    }

    public static BoneWeights Pack(Span<float> shares)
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
