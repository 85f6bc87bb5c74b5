using System.Numerics;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>
/// The pictures of a moving sprite on one sheet. Places and sizes are fractions of the sheet, from its lower left corner.
/// </summary>
[Downloadable]
public sealed class SpriteAnimationData : DataAsset
{
    [Optional] public Texture? Texture { get; private set; }

    [Optional] public float MinFramesPerSecond { get; private set; } = 30;

    [Optional] public float MaxFramesPerSecond { get; private set; } = 30;

    [Optional] public Vector2[] SpritePosArray { get; private set; } = [];

    [Optional] public Vector2[] SpriteSizeArray { get; private set; } = [];

    /// <summary>Metres that the whole sheet measures for a member of size 1.</summary>
    [Optional] public Vector2 PixelsPerUnitNormalized { get; private set; } = Vector2.One;

    /// <summary>A pixel for each frame: its place and its size. Null when there is none.</summary>
    public FloatTexture? GetSpriteDataToTexture()
    {
        var count = Math.Min(SpritePosArray.Length, SpriteSizeArray.Length);
        if (count == 0) return null;

        var (width, height) = BakedRows.Measure(count);
        var pixels = new Vector4[width * height];
        for (var i = 0; i < count; i++) pixels[i] = new Vector4(SpritePosArray[i], SpriteSizeArray[i].X, SpriteSizeArray[i].Y);
        return new FloatTexture(width, height, pixels) { Name = Name };
    }
}

/// <summary>Long lists are folded into rows of this length.</summary>
internal static class BakedRows
{
    public const int MAX_TEXTURE_SIZE = 1024;

    public static (int Width, int Height) Measure(int count) =>
        count >= MAX_TEXTURE_SIZE ? (MAX_TEXTURE_SIZE, count / MAX_TEXTURE_SIZE + 1) : (count, 1);
}
