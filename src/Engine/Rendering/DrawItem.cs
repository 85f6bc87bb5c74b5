using System.Numerics;

namespace Engine.Rendering;

/// <summary>One mesh as it is to be drawn in this frame, with a material for each of its parts.</summary>
public struct DrawItem
{
    public Mesh Mesh;
    public Material[] Materials;
    public Matrix4x4 Matrix;

    /// <summary>For a mesh that bends. It is in the world already, so <see cref="Matrix"/> is the identity.</summary>
    public PosedMesh? Pose;

    public Bounds Bounds;
    public int Layer;
    public bool CastsShadow;

    /// <summary>How often the mesh is drawn in one call, its shader placing each by its number; 0 draws it once.</summary>
    public int Instances;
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

    /// <summary>The pattern that a spot light throws, upright along <see cref="Right"/>.</summary>
    public Texture? Cookie;

    public Vector3 Right;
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

    /// <summary>A picture that stands in for the sky.</summary>
    public Texture? Backdrop;

    public readonly bool Shows(int layer) => (CullingMask & (1 << layer)) != 0;

    /// <summary>An upright picture for eyes that look along +z, with +x to the right.</summary>
    public static View Perspective(Vector3 position, Quaternion rotation, float fieldOfView, float aspect, float near, float far)
    {
        var yScale = 1 / MathF.Tan(float.DegreesToRadians(fieldOfView) / 2);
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
