using System.Numerics;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine.FaceTracking;

/// <summary>A turned square on a picture, in pixels. It may reach beyond the picture.</summary>
/// <param name="Angle">Clockwise, as one sees it.</param>
public readonly record struct PictureSquare(Vector2 Center, float Side, float Angle)
{
    /// <summary>From places between 0 and 1 in the square to the picture.</summary>
    public Vector2 ToPicture(Vector2 place)
    {
        var (sin, cos) = MathF.SinCos(Angle);
        var (x, y) = ((place.X - 0.5f) * Side, (place.Y - 0.5f) * Side);
        return Center + new Vector2(x * cos - y * sin, x * sin + y * cos);
    }

    /// <summary>Writes what the square shows as planes of red, green and blue; black beyond the picture.</summary>
    /// <param name="lowest">What black becomes; white becomes 1.</param>
    public void Sample(CameraPicture picture, float[] planes, int side, float lowest)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(picture.Pixels);
        var (width, height, plane) = (picture.Width, picture.Height, side * side);
        var scale = (1 - lowest) / byte.MaxValue;
        var start = ToPicture(new Vector2(0.5f / side)) - new Vector2(0.5f);
        var right = (ToPicture(Vector2.UnitX) - ToPicture(Vector2.Zero)) / side;
        var down = new Vector2(-right.Y, right.X);
        for (var row = 0; row < side; row++)
        {
            var at = start + down * row;
            for (var i = row * side; i < (row + 1) * side; i++, at += right)
            {
                var (x, y) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y));
                if (x < 0 || y < 0 || x >= width - 1 || y >= height - 1)
                {
                    planes[i] = planes[i + plane] = planes[i + 2 * plane] = lowest;
                    continue;
                }

                var corner = y * width + x;
                var color = Blend(Blend(Unpack(pixels[corner]), Unpack(pixels[corner + 1]), at.X - x),
                    Blend(Unpack(pixels[corner + width]), Unpack(pixels[corner + width + 1]), at.X - x), at.Y - y);
                color = color * scale + new Vector4(lowest);
                (planes[i], planes[i + plane], planes[i + 2 * plane]) = (color.X, color.Y, color.Z);
            }
        }
    }

    /// <summary>All bytes at once, since a square has tens of thousands of pixels.</summary>
    private static Vector4 Unpack(uint pixel)
    {
        var words = Vector128.WidenLower(Vector128.CreateScalar(pixel).AsByte());
        return Vector128.ConvertToSingle(Vector128.WidenLower(words).AsInt32()).AsVector4();
    }

    private static Vector4 Blend(Vector4 from, Vector4 to, float share) => from + (to - from) * share;
}
