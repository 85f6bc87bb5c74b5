namespace Engine;

/// <summary>Lends render textures for a while, so that the graphics device need not make them again and again.</summary>
public static class RenderTexturePool
{
    private const int MOST_KEPT = 4;

    private static List<RenderTexture> Free => World.Current.Get<Stock>().Textures;

    /// <summary>It may still hold the picture of its last user.</summary>
    public static RenderTexture Take(int width, int height)
    {
        var index = Free.FindLastIndex(texture => texture != null && texture.Width == width && texture.Height == height);
        if (index < 0) return new RenderTexture(width, height);

        var found = Free[index];
        Free.RemoveAt(index);
        return found;
    }

    public static void GiveBack(RenderTexture texture)
    {
        if (Free.Contains(texture)) return;

        Free.Add(texture);
        if (Free.Count <= MOST_KEPT) return;

        Free[0].DestroyNow();
        Free.RemoveAt(0);
    }

    private sealed class Stock
    {
        public List<RenderTexture> Textures { get; } = [];
    }
}
