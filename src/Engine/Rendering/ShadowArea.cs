using System.Numerics;

namespace Engine.Rendering;

/// <summary>The texels of a shadow map that fall on what the camera sees. The others are neither drawn nor read.</summary>
internal readonly record struct ShadowArea(int X, int Y, int Width, int Height)
{
    /// <summary>As far as a blurred texel reaches.</summary>
    private const int MARGIN = 10;

    /// <summary>Stands for a view that never leaves the map, since it looks along the light.</summary>
    private const float ENDLESS = 1e6f;

    public static ShadowArea SeenBy(in View view, in Matrix4x4 projection, int size)
    {
        var m = view.Matrix;
        var right = new Vector3(m.M11, m.M21, m.M31) / view.Projection.M11;
        var up = new Vector3(m.M12, m.M22, m.M32) / view.Projection.M22;
        ReadOnlySpan<Vector3> corners = [right + up, right - up, up - right, -right - up];

        var eye = Flatten(Vector3.Transform(view.Position, projection));
        var (least, most) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var corner in corners)
        {
            var way = Flatten(Vector3.TransformNormal(view.Forward + corner, projection));
            (least, most) = (Vector2.Min(least, way), Vector2.Max(most, way));
        }

        var depth = MathF.Min(FindExit(eye.X, least.X, most.X), FindExit(eye.Y, least.Y, most.Y));
        var low = ToTexels(Vector2.Min(eye, eye + least * depth), size);
        var high = ToTexels(Vector2.Max(eye, eye + most * depth), size);
        // Even numbers, as the blurred map is half as large.
        var (x, y) = (Math.Max((int)low.X - MARGIN, 0) & ~1, Math.Max((int)low.Y - MARGIN, 0) & ~1);
        return new ShadowArea(
            x, y, (Math.Min((int)high.X + MARGIN, size) - x + 1) & ~1, (Math.Min((int)high.Y + MARGIN, size) - y + 1) & ~1);
    }

    /// <summary>The lamp's view of this area alone.</summary>
    public Matrix4x4 Narrow(in Matrix4x4 projection, int size)
    {
        var middle = new Vector3((2 * X + Width) / (float)size - 1, (2 * Y + Height) / (float)size - 1, 0);
        return projection * Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateScale(size / (float)Width, size / (float)Height, 1);
    }

    /// <summary>The depth from which on all that the camera sees lies beyond one edge of the map.</summary>
    private static float FindExit(float eye, float least, float most)
    {
        if (least > 0) return MathF.Max((1 - eye) / least, 0);
        return most < 0 ? MathF.Max((-1 - eye) / most, 0) : ENDLESS;
    }

    private static Vector2 ToTexels(Vector2 place, int size) => (Vector2.Clamp(place, -Vector2.One, Vector2.One) + Vector2.One) / 2 * size;

    private static Vector2 Flatten(Vector3 place) => new(place.X, place.Y);
}
