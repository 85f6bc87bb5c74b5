using Engine.Rendering;
using Engine.Windowing;

namespace Engine;

/// <summary>
/// Reads pictures of a window's cameras for films. The graphics device lays them out as films store them, in less than half the bytes, and
/// beside the picture itself, so that the next one can be drawn at once.
/// </summary>
internal sealed class FilmPictures(GameWindow window)
{
    private readonly Stack<GpuTexture> _free = [];

    /// <returns>An array of the shared pool, which may be longer.</returns>
    public Task<byte[]> ReadAsync(RenderTexture picture)
    {
        var film = Take(picture.Width / 4, picture.Height * 3 / 2);
        SceneRenderer.Of(window).DrawForFilm(picture, film);
        return TextureReadback.StartWhenDrawn(film, () => _free.Push(film));
    }

    private GpuTexture Take(int width, int height)
    {
        while (_free.TryPop(out var known))
        {
            if ((known.Width, known.Height) == (width, height)) return known;

            known.Dispose();
        }

        return new GpuTexture(window, width, height, hasMipmaps: false);
    }
}
