namespace Engine.Rendering;

/// <summary>The patterns that lamps throw, side by side in one texture, so that a shader needs only one for all of them.</summary>
internal sealed class LightCookies
{
    private const int SIDE = 128;
    private const int COUNT = 8;

    /// <summary>The first slot stays white, for lamps without a pattern.</summary>
    private readonly Texture?[] _known = new Texture?[COUNT];

    private int _next = 1;

    public LightCookies() => Strip.Fill(new Color32(255, 255, 255));

    public Texture Strip { get; } = new(SIDE * COUNT, SIDE);

    /// <summary>The slot of a pattern. The oldest gives way when there is no room.</summary>
    public int Find(Texture? cookie)
    {
        if (cookie is not { IsReadable: true }) return 0;

        var slot = Array.IndexOf(_known, cookie);
        if (slot > 0) return slot;

        slot = _next;
        _next = _next % (COUNT - 1) + 1;
        _known[slot] = cookie;
        Strip.SetPixels(slot * SIDE, 0, SIDE, SIDE, Shrink(cookie));
        return slot;
    }

    private static byte[] Shrink(Texture cookie)
    {
        var pixels = new byte[SIDE * SIDE * 4];
        for (var i = 0; i < SIDE * SIDE; i++)
        {
            var pixel = cookie.GetPixel(i % SIDE * cookie.Width / SIDE, i / SIDE * cookie.Height / SIDE);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) = (pixel.R, pixel.G, pixel.B, 255);
        }

        return pixels;
    }
}
