/*
 * Finds the rotation, scale and shift that lay a model head over seen points with the least
 * weighted squared error. Fit centres both point sets, sums their products into a matrix, and
 * takes the rotation from it through ToRotation; scale and position follow from that rotation.
 * ToHead undoes the result for a single point.
 */
using System.Numerics;

namespace Engine.FaceTracking;

/// <summary>How a head is turned, moved and scaled.</summary>
internal readonly record struct HeadPose(Matrix4x4 Rotation, float Scale, Vector3 Position)
{
    private const int ROUNDS = 12;

    // Points that hardly move with expressions, and how much each can be trusted.
    private static readonly (int Vertex, float Weight)[] STEADY_POINTS =
    [
        (4, 0.071f), (6, 0.032f), (10, 0.008f), (33, 0.059f), (54, 0.008f), (67, 0.009f), (117, 0.010f), (119, 0.015f), (121, 0.019f),
        (127, 0.005f), (129, 0.121f), (133, 0.053f), (143, 0.015f), (198, 0.025f), (263, 0.059f), (284, 0.008f), (297, 0.009f),
        (346, 0.010f),
        (348, 0.015f), (350, 0.019f), (356, 0.005f), (358, 0.121f), (362, 0.053f), (372, 0.015f), (420, 0.025f),
    ];

    /// <summary>Lays a head over points that were seen, as well as they allow.</summary>
    public static HeadPose Fit(ReadOnlySpan<Vector3> head, ReadOnlySpan<Vector3> seen)
    {
        var (headCenter, seenCenter, sum) = (Vector3.Zero, Vector3.Zero, 0f);
        foreach (var (vertex, weight) in STEADY_POINTS)
        {
            headCenter += head[vertex] * weight;
            seenCenter += seen[vertex] * weight;
            sum += weight;
        }

        // The weights add up to about 0.79, not 1, hence the division.
        headCenter /= sum;
        seenCenter /= sum;

        var (relation, headSize) = (default(Matrix4x4), 0f);
        foreach (var (vertex, weight) in STEADY_POINTS)
        {
            // The weight goes into one factor only, so that each product below carries it once.
            var (from, to) = ((head[vertex] - headCenter) * weight, seen[vertex] - seenCenter);
            relation += new Matrix4x4(
                from.X * to.X, from.X * to.Y, from.X * to.Z, 0,
                from.Y * to.X, from.Y * to.Y, from.Y * to.Z, 0,
                from.Z * to.X, from.Z * to.Y, from.Z * to.Z, 0,
                0, 0, 0, 0);
            headSize += Vector3.Dot(from, head[vertex] - headCenter);
        }

        var rotation = ToRotation(relation);
        // Sums how far the seen points reach along the turned head's. For points seen at twice the
        // size this is twice headSize, which gives a scale of 2.
        var scale = (relation.M11 * rotation.M11 + relation.M12 * rotation.M12 + relation.M13 * rotation.M13
            + relation.M21 * rotation.M21 + relation.M22 * rotation.M22 + relation.M23 * rotation.M23
            + relation.M31 * rotation.M31 + relation.M32 * rotation.M32 + relation.M33 * rotation.M33) / headSize;
        return new(rotation, scale, seenCenter - Vector3.Transform(headCenter, rotation) * scale);
    }

    /// <summary>From what was seen to the head's own frame.</summary>
    public Vector3 ToHead(Vector3 seen) => Vector3.Transform((seen - Position) / Scale, Matrix4x4.Transpose(Rotation));

    /// <summary>The nearest rotation, by Newton's method for the polar decomposition.</summary>
    private static Matrix4x4 ToRotation(Matrix4x4 relation)
    {
        // Brings the matrix near size 1, where few rounds are enough, whatever the units were.
        var size = MathF.Abs(relation.M11) + MathF.Abs(relation.M22) + MathF.Abs(relation.M33);
        var rotation = relation * (1 / size);
        // The sums leave 0 here, and the matrix would have no inverse. A 1 stays 1 in each round.
        rotation.M44 = 1;
        // Averaging with the transposed inverse drives each stretch towards 1 and keeps the turn:
        // 2 becomes 1.25, 1.025, then 1.0003. A matrix without an inverse ends the loop early.
        for (var round = 0; round < ROUNDS && Matrix4x4.Invert(rotation, out var inverse); round++)
            rotation = (rotation + Matrix4x4.Transpose(inverse)) * 0.5f;
        return rotation;
    }
}
