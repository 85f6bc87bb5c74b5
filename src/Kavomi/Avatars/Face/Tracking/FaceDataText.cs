using System.Numerics;

namespace Modules.FaceAndVoice.Face.Tracking;

/// <summary>How measured vectors are logged: as source code, so that they can become recorded takes.</summary>
internal static class FaceDataText
{
    public static void LogVector(Vector3 vector, string name) =>
        Log.Info(FormattableString.Invariant($" new Vector3({vector.X}f, {vector.Y}f, {vector.Z}f), // {name}"));

    public static void LogLandmark(Vector3[] vertices, int index, string name) =>
        LogVector(vertices[index], $"{nameof(ARCoreFaceMeshConstants)}.{name}");
}
