using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

internal static class Steering
{
    /// <summary>Turns a body towards a point, faster the more it lies aside.</summary>
    public static Quaternion TurnTowards(this Transform transform, Vector3 target, float gain)
    {
        var local = transform.InverseTransformPoint(target);
        // More than the whole angle would swing to and fro.
        var share = Math.Clamp(Physics.FixedDeltaTime * gain, 0, 1);
        return transform.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(local.X, local.Z) * share);
    }
}
