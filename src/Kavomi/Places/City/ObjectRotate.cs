/*
 * Swings the object between its angles at the start and _endAngles without end. Time.Now sets the
 * place on the way, so objects with the same speed move in step; Slerp then blends the two angle
 * triples as vectors.
 */
using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Turns an object to other angles and back, softly at both ends.</summary>
[Downloadable]
public sealed class ObjectRotate : Component
{
    [Optional] private Vector3 _endAngles;

    /// <summary>Ways a second.</summary>
    [Optional] private float _speed = 0.5f;

    private Vector3 _startAngles;

    protected override void OnStarted() => _startAngles = Transform.EulerAngles;

    protected override void OnUpdate()
    {
        // Rises from 0 to 1 and falls back: at speed 0.5, second 1 gives 0.5, second 2 gives 1 and
        // second 4 gives 0.
        var along = 1 - Math.Abs(1 - Time.Now * _speed % 2);
        // The cubic flattens both ends: 0.25 becomes about 0.16.
        Transform.EulerAngles = Slerp(_startAngles, _endAngles, (float)(along * along * (3 - 2 * along)));
    }

    /// <summary>Turns one vector into another, its length growing evenly.</summary>
    private static Vector3 Slerp(Vector3 from, Vector3 to, float share)
    {
        var (fromLength, toLength) = (from.Length(), to.Length());
        if (fromLength < 1e-5f || toLength < 1e-5f) return Vector3.Lerp(from, to, share);

        var (start, end) = (from / fromLength, to / toLength);
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(start, end), -1, 1));
        // Parallel or opposite vectors would divide by nearly zero below.
        if (MathF.Sin(angle) < 1e-4f) return Vector3.Lerp(from, to, share);

        var direction = (start * MathF.Sin((1 - share) * angle) + end * MathF.Sin(share * angle)) / MathF.Sin(angle);
        return direction * float.Lerp(fromLength, toLength, share);
    }
}
