using Engine;

namespace Ravura.Files;

/// <summary>Makes textures that are only shown, so that no copy of their pixels stays in main memory.</summary>
internal static class Pictures
{
    /// <summary>Null when the file is no picture that can be shown.</summary>
    public static Texture? Decode(byte[] file) => Unreadable(Texture.Decode(file));

    /// <summary>Decodes on a worker: a large picture takes longer than a frame.</summary>
    public static async Task<Texture?> DecodeAsync(byte[] file) => Unreadable(await Task.Run(() => Texture.Decode(file)));

    private static Texture? Unreadable(Texture? picture)
    {
        picture?.MakeUnreadable();
        return picture;
    }
}
