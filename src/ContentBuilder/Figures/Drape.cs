using System.Numerics;
using Engine;
using Engine.Rendering;

namespace ContentBuilder.Figures;

/// <summary>
/// How clothes move with the body: like the skin below them. Loose cloth takes part in what its wider surroundings do, so that
/// no fold breaks under a raised arm; a skirt goes over from the hips to the thighs.
/// </summary>
/// <param name="Waist">From this height down a skirt hangs free.</param>
/// <param name="Thighs">From this height down it lies on the thighs.</param>
/// <param name="Above">On a seat it lies so far above the layers below it.</param>
public sealed record Drape(float Waist = -1, float Thighs = -1, float Above = 0)
{
    private const float LEAST_SPREAD = 0.004f;
    private const float WIDEST_SPREAD = 0.05f;

    /// <summary>How far from the middle both thighs share a skirt.</summary>
    private const float LAP = 0.10f;

    /// <summary>
    /// Cloth mostly hangs on the bones that turn half as far as the thighs: it lies on a lap, and covers the seat at the back.
    /// </summary>
    private const float BACK_SHARE = 0.35f;
    private const float ON_THIGHS = 0.22f;

    /// <summary>What lies nearer to the skin does not hang.</summary>
    private const float TIGHT = 0.007f;

    private const float ARM_SHARE = 0.2f;

    /// <summary>
    /// On a seat a skirt lies around both thighs, each so thick at its upper end and at the knee. Below them it is pressed flat, and
    /// drawn up between the legs, where one would see it from the front.
    /// </summary>
    private const float THIGH = 0.104f, KNEE = 0.087f, KEPT = 0.03f, PRESSED = 0.55f, DRAWN_UP = 0.06f;

    /// <summary>By which share it is pulled towards the knees, as people do who sit down in a short one.</summary>
    private const float PULLED = 0.35f;

    private const float THIGH_HEIGHT = 0.66f, KNEE_HEIGHT = 0.38f, THIGHS_APART = 0.078f, DIP = 0.055f;

    private static readonly Vector3[] AROUND =
    [
        .. new[] { (1, 1, 1), (1, 1, -1), (1, -1, 1), (1, -1, -1), (-1, 1, 1), (-1, 1, -1), (-1, -1, 1), (-1, -1, -1) }
            .Select(way => Vector3.Normalize(new Vector3(way.Item1, way.Item2, way.Item3)))
    ];

    /// <param name="hasSleeves">Cloth without sleeves hardly follows the arms.</param>
    public void Apply(Mesh mesh, Range vertices, FigureModel figure, bool hasSleeves)
    {
        var places = mesh.Positions;
        var isSkirt = Waist > Thighs && places[vertices].Min(place => place.Y) < Thighs;
        Parallel.For(vertices.Start.Value, vertices.End.Value, i => mesh.Weights[i] = WeightsAt(places[i], figure, hasSleeves, isSkirt));
    }

    /// <summary>How far a point of a skirt goes to lie on a thigh that is raised as on a seat.</summary>
    /// <param name="normal">Where the cloth looks there; the turned-in side of a hem stays below the cloth.</param>
    /// <param name="cloth">How thick the cloth is.</param>
    /// <param name="resize">What the kind of body changes at a place.</param>
    public Vector3 OnLap(Vector3 place, Vector3 normal, float cloth, bool isLeft, Func<Vector3, Vector3> resize)
    {
        // Above the thighs it stays before the belly.
        var free = Smoothing.SmoothStep((Thighs + 0.05f - place.Y) / 0.08f);
        if (Waist <= Thighs || free <= 0) return default;

        var below = 1 - Smoothing.SmoothStep(place.Z / 0.1f + 0.55f);
        var pulled = place - Vector3.UnitY * (MathF.Max(Thighs - place.Y, 0) * PULLED * (1 - below));
        var along = Math.Clamp((pulled.Y - KNEE_HEIGHT) / (THIGH_HEIGHT - KNEE_HEIGHT), 0, 1);
        // In the middle it sinks in between the legs, below the belly.
        var between = MathF.Exp(-place.X * place.X / 0.0025f);
        var dip = DIP * between * Smoothing.SmoothStep((Thighs - place.Y) / 0.1f);
        var middle = new Vector3(Math.Clamp(place.X, -THIGHS_APART, THIGHS_APART), pulled.Y, -dip);
        var away = pulled - middle;
        var thickness = float.Lerp(KNEE, THIGH, along) * float.Lerp(1, PRESSED, below) - DRAWN_UP * below * between + Above;
        if (Vector3.Dot(normal, Vector3.Normalize(away)) < 0.3f) thickness -= cloth;
        var slack = MathF.Max(away.Length() - thickness, 0);
        var lying = pulled - Vector3.Normalize(away) * (slack * (1 - KEPT));
        return (lying + resize(lying) - place - resize(place)) * (free * ShareOf(place, isLeft));
    }

    private static float ShareOf(Vector3 place, bool isLeft) => Smoothing.SmoothStep(0.5f + (isLeft ? -place.X : place.X) / (2 * LAP));

    private BoneWeights WeightsAt(Vector3 place, FigureModel figure, bool hasSleeves, bool isSkirt)
    {
        Span<float> shares = stackalloc float[figure.Weights.BoneNames.Length];
        var distance = figure.Body.Distance(place);
        var spread = Math.Clamp(distance * 0.9f, LEAST_SPREAD, WIDEST_SPREAD);
        Add(shares, SkinBelow(place, figure), 2);
        foreach (var way in AROUND) Add(shares, SkinBelow(place + way * spread, figure), 1);
        for (var bone = 0; bone < shares.Length; bone++)
        {
            if (!hasSleeves && figure.Weights.BoneNames[bone].Contains("Arm")) shares[bone] *= ARM_SHARE;
        }

        figure.Weights.KeepLegsApart(place, shares, isCloth: true);

        if (isSkirt && place.Y < Waist) Lie(shares, place, figure.Weights.BoneNames);
        else if (Waist > Thighs) Hang(shares, place, distance, figure.Weights.BoneNames);
        return SkinWeights.Pack(shares);
    }

    /// <summary>A skirt bends at the hips as trousers do, but below them it hangs on the laps, and in its middle on both.</summary>
    private static void Lie(Span<float> shares, Vector3 place, string[] bones)
    {
        var (bend, leg) = (0f, 0f);
        for (var bone = 0; bone < shares.Length; bone++)
        {
            if (!bones[bone].StartsWith("Left", StringComparison.Ordinal) && !bones[bone].StartsWith("Right", StringComparison.Ordinal))
                continue;

            if (bones[bone].EndsWith("UpLegBend", StringComparison.Ordinal)) bend += shares[bone];
            else leg += shares[bone];
            shares[bone] = 0;
        }

        foreach (var side in (ReadOnlySpan<string>)["Left", "Right"])
        {
            var share = ShareOf(place, side == "Left");
            shares[Array.IndexOf(bones, side + "UpLegBend")] = bend * share;
            shares[Array.IndexOf(bones, side + "UpLegLap")] = leg * share;
        }
    }

    private void Hang(Span<float> shares, Vector3 place, float distance, string[] bones)
    {
        var free = Smoothing.SmoothStep((Waist - place.Y) / (Waist - Thighs)) * Smoothing.SmoothStep(distance / TIGHT - 1);
        var all = 0f;
        foreach (ref var share in shares)
        {
            all += share;
            share *= 1 - free;
        }

        var front = Smoothing.SmoothStep(place.Z / 0.12f + 0.5f);
        var hips = 1 - float.Lerp(BACK_SHARE, 1, front);
        var left = ShareOf(place, isLeft: true);
        shares[Array.IndexOf(bones, "Hips")] += all * free * hips;
        foreach (var (side, share) in (ReadOnlySpan<(string, float)>)[("Left", left), ("Right", 1 - left)])
        {
            var follows = all * free * (1 - hips) * share;
            shares[Array.IndexOf(bones, side + "UpLeg")] += follows * ON_THIGHS * front;
            shares[Array.IndexOf(bones, side + "UpLegBend")] += follows * (1 - ON_THIGHS * front);
        }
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
}
