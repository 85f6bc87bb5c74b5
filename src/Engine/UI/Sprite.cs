using System.Numerics;
using Engine.Files;

namespace Engine.UI;

/// <summary>A part of a texture, as images show it.</summary>
/// <param name="texture">The picture; it can be shared by many sprites.</param>
/// <param name="region">The part, in pixels from the lower left corner; the whole when left out.</param>
/// <param name="pivot">The point at which the sprite is placed, as a fraction of its size.</param>
/// <param name="border">Width of the edges that keep their size when the sprite is sliced.</param>
public sealed class Sprite(Texture texture, Rect? region = null, Vector2? pivot = null, Padding border = default)
    : EngineObject, IFileAsset<Sprite>
{
    public static string[] Endings => Texture.Endings;

    public Texture Texture { get; } = texture;

    public Rect Region => region ?? new Rect(0, 0, Texture.Width, Texture.Height);

    public Vector2 Pivot { get; } = pivot ?? new Vector2(0.5f);

    public Padding Border { get; } = border;

    public static Sprite Read(string fullPath) => new(Texture.Read(fullPath));
}
