using System.Numerics;

namespace Modules.FaceAndVoice.Face.Facade;

/// <summary>What a native face tracker would deliver. There is none for desktops, so all of it is empty.</summary>
public static class NativeFaceVertexPlugin
{
    public static readonly Vector4[] centerTransform4X4 = new Vector4[4];
    public static bool lastFrameCapturedVerts;
    public static uint lastGyroCalulatedRotation;

    /// <summary>A new array each time; the transform is renewed along with it.</summary>
    public static Vector3[] faceVertices
    {
        get
        {
            Array.Clear(centerTransform4X4);
            return new Vector3[TrackedFace.VERTEX_COUNT];
        }
    }

    public static string HelloFromPlugin() => "There is no native face tracker here.";

    public static void viewDidLoad() { }
}
