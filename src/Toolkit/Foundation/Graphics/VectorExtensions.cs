/*
 * Converts vectors part by part between the model types, the numeric ones and whole numbers. Each
 * method returns a new value and leaves its argument as it was.
 */
using System.Numerics;
using Ravura.Models.ClientServer.Assets;
using Vector2Dto = Ravura.Models.ClientServer.Level.Full.Vector2Dto;

namespace Extensions;

public static class VectorExtensions
{
    public static Vector3 ToEngineVector3(this Vector3Dto vector3Dto) => new(vector3Dto.X, vector3Dto.Y, vector3Dto.Z);

    public static Vector2Dto ToVector2Dto(this Vector2 vector) => new() { X = vector.X, Y = vector.Y };

    /// <summary>
    /// Drops the sign of each part: (-3, 2) gives (3, 2).
    /// </summary>
    public static Vector2 Abs(this Vector2 vector2) => Vector2.Abs(vector2);

    /// <summary>Cuts both parts towards zero.</summary>
    public static Vector2Int ToVector2Int(this Vector2 vector2) => new((int)vector2.X, (int)vector2.Y);
}
