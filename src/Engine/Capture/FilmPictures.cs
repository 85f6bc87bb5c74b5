using Engine.Rendering;
using Engine.Windowing;

namespace Engine;

/// <summary>
/// Frame readback: reads pictures of a window's cameras for films. The graphics device lays them out as films store them, in less than half the bytes.
/// Whoever asks a renderer on the processor for something that it is still drawing has to wait, so each step is taken one scene later.
/// </summary>
internal sealed class FilmPictures(GameWindow window)
{
    private readonly Stack<GpuTexture> _free = [];
    private readonly Queue<(GpuTexture Picture, GpuTexture Film, TextureReadback Readback)> _drawn = [];
    private readonly List<TextureReadback> _laidOut = [];
    private bool _hadScene;

    /// <returns>The picture as it stands, in an array of the shared pool, which may be longer.</returns>
    public Task<byte[]> ReadAsync(GpuTexture picture)
    {
        var film = Take(picture.Width / 4, picture.Height * 3 / 2);
        var readback = new TextureReadback(film, () => _free.Push(film));
        _drawn.Enqueue((picture, film, readback));
        return readback.Pixels;
    }

    /// <summary>Call it halfway through a scene: the device has finished what came before by then, and what it gets now keeps it busy.</summary>
    public void Continue()
    {
        if (!_hadScene) _laidOut.RemoveAll(readback => readback.TryFinish());
        _hadScene = true;
        LayOut();
    }

    /// <summary>Goes on where no scene is drawn any more.</summary>
    public void FinishFrame()
    {
        if (!_hadScene) Continue();
        _hadScene = false;
    }

    /// <summary>Call it before a picture changes or is deleted in another way than by a scene.</summary>
    public void Save(GpuTexture picture)
    {
        foreach (var next in _drawn)
        {
            if (next.Picture != picture) continue;

            LayOut();
            return;
        }
    }

    public void Cancel()
    {
        foreach (var (_, _, readback) in _drawn) readback.Cancel();
        foreach (var readback in _laidOut) readback.Cancel();
        _drawn.Clear();
    }

    private void LayOut()
    {
        while (_drawn.TryDequeue(out var next))
        {
            SceneRenderer.Of(window).DrawForFilm(next.Picture, next.Film);
            next.Readback.StartWhenDrawn();
            _laidOut.Add(next.Readback);
        }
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
