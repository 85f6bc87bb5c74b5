using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine.Rendering;

/// <summary>One mesh as it is to be drawn in this frame, with a material for each of its parts.</summary>
public struct DrawItem
{
    public Mesh Mesh;
    public Material[] Materials;
    public Matrix4x4 Matrix;

    /// <summary>For a skinned mesh the present place of each bone, which then replaces <see cref="Matrix"/>.</summary>
    public BoneRows[]? Bones;

    public MorphedMesh? Morphs;
    public Bounds Bounds;
    public int Layer;
    public bool CastsShadow;
}

/// <summary>The upper three rows of the matrix that takes a vertex at rest to where its bone is now.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct BoneRows
{
    public Vector4 X, Y, Z;

    public BoneRows(in Matrix4x4 matrix)
    {
        X = new Vector4(matrix.M11, matrix.M21, matrix.M31, matrix.M41);
        Y = new Vector4(matrix.M12, matrix.M22, matrix.M32, matrix.M42);
        Z = new Vector4(matrix.M13, matrix.M23, matrix.M33, matrix.M43);
    }
}

public enum LightKind
{
    Directional = 0,
    Point = 1,
    Spot = 2
}

/// <summary>A lamp as the renderer sees it in one frame.</summary>
public struct LightSource
{
    public LightKind Kind;
    public Vector3 Position;
    public Vector3 Direction;

    /// <summary>Amount of light in each channel.</summary>
    public Vector3 Light;

    public float Range;

    /// <summary>Full opening of a spot light in degrees.</summary>
    public float SpotAngle;

    public int CullingMask;
    public bool CastsShadow;
}

/// <summary>What a camera shows and how: one per picture.</summary>
public struct View
{
    public Matrix4x4 Matrix;
    public Matrix4x4 Projection;
    public Vector3 Position;
    public Vector3 Forward;
    public float Near, Far;
    public int CullingMask;

    /// <summary>Null draws the sky.</summary>
    public Color? Background;

    /// <summary>An upright picture for eyes that look along +z, with +x to the right.</summary>
    public static View Perspective(Vector3 position, Quaternion rotation, float fieldOfView, float aspect, float near, float far)
    {
        var yScale = 1 / MathF.Tan(fieldOfView * MathF.PI / 360);
        return new View
        {
            Matrix = Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation)),
            Projection = new Matrix4x4(
                yScale / aspect, 0, 0, 0,
                0, yScale, 0, 0,
                0, 0, (far + near) / (far - near), 1,
                0, 0, -2 * far * near / (far - near), 0),
            Position = position,
            Forward = Vector3.Transform(Vector3.UnitZ, rotation),
            Near = near,
            Far = far,
            CullingMask = -1
        };
    }
}
