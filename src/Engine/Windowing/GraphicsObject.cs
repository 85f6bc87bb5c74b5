using Silk.NET.OpenGL;

namespace Engine.Windowing;

/// <summary>
/// Something that lies in the graphics device's memory. The window keeps it alive, so that an owner's finalizer,
/// which runs on another thread, can hand it back safely.
/// </summary>
internal abstract class GraphicsObject : IDisposable
{
    protected GraphicsObject(GameWindow window)
    {
        Window = window;
        window.Keep(this);
    }

    public GameWindow Window { get; }

    /// <summary>Frees it after the frame that may still draw it. Any thread may call.</summary>
    public void Dispose() => Window.FreeLater(this);

    /// <summary>Runs on the main thread.</summary>
    public abstract void Free(GL gl);
}
