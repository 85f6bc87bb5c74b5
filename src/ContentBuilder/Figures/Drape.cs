using System.Numerics;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>
/// How clothes move with the body: like the skin below them. Loose cloth takes part in what its wider surroundings do, so that
/// no fold breaks under a raised arm; a skirt goes over from the hips to the thighs.
/// </summary>
/// <param name="Waist">From this height down a skirt hangs free.</param>
/// <param name="Thighs">From this height down it lies on the thighs.</param>
public sealed record Drape(float Waist = -1, float Thighs = -1)
{
    private const float LEAST_SPREAD = 0.004f;
    private const float WIDEST_SPREAD = 0.05f;

    /// <summary>How far from the middle both thighs share a skirt.</summary>
    private const float LAP = 0.10f;

    /// <summary>The back of a skirt follows the thighs only half, and covers the seat.</summary>
    private const float BACK_SHARE = 0.5f;

    private const float ARM_SHARE = 0.2f;

    private static readonly Vector3[] AROUND =
    [
        .. new[] { (1, 1, 1), (1, 1, -1), (1, -1, 1), (1, -1, -1), (-1, 1, 1), (-1, 1, -1), (-1, -1, 1), (-1, -1, -1) }
            .Select(way => Vector3.Normalize(new Vector3(way.Item1, way.Item2, way.Item3)))
    ];

    /// <param name="hasSleeves">Cloth without sleeves hardly follows the arms.</param>
    public void Apply(Mesh mesh, FigureModel figure, bool hasSleeves)
    {
        var places = mesh.Positions;
        Parallel.For(0, places.Length, i => mesh.Weights[i] = WeightsAt(places[i], figure, hasSleeves));
    }

    private BoneWeights WeightsAt(Vector3 place, FigureModel figure, bool hasSleeves)
    {
        Span<float> shares = stackalloc float[figure.Weights.BoneNames.Length];
        var spread = Math.Clamp(figure.Body.Distance(place) * 0.9f, LEAST_SPREAD, WIDEST_SPREAD);
        Add(shares, SkinBelow(place, figure), 2);
        foreach (var way in AROUND) Add(shares, SkinBelow(place + way * spread, figure), 1);
        for (var bone = 0; !hasSleeves && bone < shares.Length; bone++)
        {
            if (figure.Weights.BoneNames[bone].Contains("Arm")) shares[bone] *= ARM_SHARE;
        }

        if (Waist > Thighs) Hang(shares, place, figure.Weights.BoneNames);
        return SkinWeights.Pack(shares);
    }

    private void Hang(Span<float> shares, Vector3 place, string[] bones)
    {
        var free = Smooth((Waist - place.Y) / (Waist - Thighs));
        var all = 0f;
        foreach (ref var share in shares)
        {
            all += share;
            share *= 1 - free;
        }

        var thighs = free * float.Lerp(BACK_SHARE, 1, Smooth(place.Z / 0.12f + 0.5f));
        var left = Smooth(0.5f - place.X / (2 * LAP));
        shares[Array.IndexOf(bones, "LeftUpLeg")] += all * thighs * left;
        shares[Array.IndexOf(bones, "RightUpLeg")] += all * thighs * (1 - left);
        shares[Array.IndexOf(bones, "Hips")] += all * (free - thighs);
    }

    private static BoneWeights SkinBelow(Vector3 place, FigureModel figure)
    {
        for (var step = 0; step < 3; step++) place -= figure.Body.Normal(place) * MathF.Max(figure.Body.Distance(place), 0);
        return figure.Weights.At(place);
    }

    private static void Add(Span<float> shares, BoneWeights weights, float factor)
    {
        shares[weights.Bone0] += weights.Share0 * factor;
        shares[weights.Bone1] += weights.Share1 * factor;
        shares[weights.Bone2] += weights.Share2 * factor;
        shares[weights.Bone3] += weights.Share3 * factor;
    }

    private static float Smooth(float share) => Math.Clamp(share, 0, 1) is var x ? x * x * (3 - 2 * x) : 0;
}
