using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Windowing;

/// <summary>The program's one window, with an OpenGL context that the 3D renderer and Skia share.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    private const uint RGBA8 = 0x8058;

    /// <summary>The room that the system takes above the window.</summary>
    private const int TITLE_BAR = 40;

    /// <summary>The room that a desktop's own bar takes, where the system doesn't tell. Wayland never does.</summary>
    private const int PANEL = 48;

    private const int LEAST_WIDTH = 270;
    private const int LEAST_HEIGHT = 480;

    private static readonly string[] SOFTWARE_RENDERERS = ["llvmpipe", "softpipe", "swiftshader", "software"];

    [ThreadStatic]
    private static GameWindow? t_current;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly bool _suspendsOnlyHidden, _minimizesUnheard;
    private readonly WindowSight _sight = new();
    private readonly Dictionary<SDL_SystemCursor, nint> _cursors = [];

    private readonly HashSet<GraphicsObject> _kept = [];
    private readonly ConcurrentQueue<GraphicsObject> _unused = new();
    private readonly List<TextureReadback> _readbacks = [];

    /// <summary>Without a display no events come, and SDL would look for them a thousand times a second.</summary>
    private readonly AutoResetEvent _wakeUp = new(false);

    private SKSurface? _surface;
    private bool _isScreenKeptOn = true;

    /// <param name="title">Shown in the title bar.</param>
    /// <param name="width">Width in screen units.</param>
    /// <param name="height">Height in screen units.</param>
    /// <param name="offscreen">True needs no display: the picture can only be read back.</param>
    /// <exception cref="GraphicsUnavailableException">The machine offers no OpenGL 3.3.</exception>
    public GameWindow(string title, int width = 540, int height = 960, bool offscreen = false)
    {
        SetHints(title);
        if (OperatingSystem.IsLinux()) SetLinuxHints(offscreen);
        FrameMemory.KeepFreed();

        try
        {
            if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw Unavailable("No display was found");

            _window = Open(title, width, height, offscreen);
            _context = SDL_GL_CreateContext(_window);
            if (_context == null) throw Unavailable("This computer offers no OpenGL 3.3; update its graphics driver");

            SDL_GL_SetSwapInterval(0);
            GL = GL.GetApi(name => SDL_GL_GetProcAddress(name));
            var renderer = GL.GetStringS(StringName.Renderer);
            HasSoftwareRenderer = SOFTWARE_RENDERERS.Any(name => renderer.Contains(name, StringComparison.OrdinalIgnoreCase));
            if (HasSoftwareRenderer) DriverLocks.WaitForWorkers();
            ReadbackBuffers = new ReadbackBuffers(GL);
            FilmPictures = new FilmPictures(this);
            using var skiaInterface = GRGlInterface.Create(name => SDL_GL_GetProcAddress(name));
            GRContext = GRContext.CreateGl(skiaInterface) ?? throw Unavailable("Skia cannot draw with this graphics driver");
        }
        catch
        {
            ReleaseNative();
            throw;
        }

        IsOffscreen = offscreen;
        var isOnWayland = SDL_GetCurrentVideoDriver() == "wayland";
        var isOnGnome = Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP")?.Split(':').Contains("GNOME") == true;
        // GNOME also suspends a window that is merely covered: that would end a take.
        _suspendsOnlyHidden = isOnWayland && !isOnGnome;
        _minimizesUnheard = isOnWayland && isOnGnome;
        ReadSize();
        Current = this;
    }

    /// <summary>The window that this thread draws into; none when the program runs without picture, and on any other thread.</summary>
    public static GameWindow? Current
    {
        get => t_current;
        private set => t_current = value;
    }

    public GL GL { get; }

    public GRContext GRContext { get; }

    public bool IsOffscreen { get; }

    /// <summary>The processor draws, since there is no graphics card.</summary>
    public bool HasSoftwareRenderer { get; }

    /// <summary>Size of the picture in pixels.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Pixels for each unit in which the system measures windows.</summary>
    public float PixelDensity => Math.Max(SDL_GetWindowPixelDensity(_window), 0.1f);

    /// <summary>False while the window is minimised or shown nowhere, as far as the desktop tells. It stays in sight behind others.</summary>
    public bool IsInSight { get; private set; } = true;

    public bool Visible
    {
        get => !Is(SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        set
        {
            if (value) SDL_ShowWindow(_window);
            else SDL_HideWindow(_window);
        }
    }

    /// <summary>The window's frame buffer as Skia sees it. Made anew when the size changes: do not keep it.</summary>
    public SKSurface Surface => _surface ??= CreateSurface();

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public void SetIcon(SKBitmap icon)
    {
        using var pixels = icon.Copy(SKColorType.Rgba8888);
        var surface = SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888,
            pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    public void SetCursor(SDL_SystemCursor cursor)
    {
        if (!_cursors.TryGetValue(cursor, out var handle)) _cursors[cursor] = handle = (nint)SDL_CreateSystemCursor(cursor);
        SDL_SetCursor((SDL_Cursor*)handle);
    }

    /// <summary>Asks for a file in the system's own dialog; null when none was chosen.</summary>
    public Task<string?> ChooseFileAsync(IEnumerable<string> endings) => FileDialog.ChooseAsync(_window, endings);

    public void Minimize()
    {
        SDL_MinimizeWindow(_window);
        // SDL tells it once only where it doesn't hear that the window has come back.
        if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) _sight.Minimize(Now);
    }

    public void ComeToFront()
    {
        // A maximised window would lose its size.
        if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED)) SDL_RestoreWindow(_window);
        SDL_RaiseWindow(_window);
    }

    /// <summary>Lets the user type; input methods open their suggestions beside the given rectangle, in pixels.</summary>
    /// <param name="area">Where the next letter goes.</param>
    /// <param name="isSecret">Input methods stay out, who would show and learn a password.</param>
    public void StartTextInput(SKRectI area, bool isSecret = false)
    {
        var density = PixelDensity;
        var rectangle = new SDL_Rect
        {
            x = (int)(area.Left / density), y = (int)(area.Top / density),
            w = (int)(area.Width / density), h = (int)(area.Height / density)
        };
        SDL_SetTextInputArea(_window, &rectangle, 0);
        var properties = SDL_CreateProperties();
        var type = isSecret ? SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT_PASSWORD_HIDDEN : SDL_TextInputType.SDL_TEXTINPUT_TYPE_TEXT;
        SDL_SetNumberProperty(properties, SDL_PROP_TEXTINPUT_TYPE_NUMBER, (long)type);
        SDL_StartTextInputWithProperties(_window, properties);
        SDL_DestroyProperties(properties);
    }

    public void StopTextInput() => SDL_StopTextInput(_window);

    /// <summary>Adds everything that happened since the last call, in order.</summary>
    public void PumpEvents(ICollection<WindowEvent> events)
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            if (Translate(next) is { } translated) events.Add(translated);
        }

        var isHidden = _suspendsOnlyHidden && Is(SDL_WindowFlags.SDL_WINDOW_OCCLUDED);
        var hasKeys = Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);
        IsInSight = _sight.IsInSight(isHidden, hasKeys, Now);

        // From the start SDL keeps the screen on, which is wanted only while one sees the window. GNOME doesn't tell when it is minimised,
        // but then the keys go elsewhere.
        var isScreenWanted = IsInSight && (hasKeys || !_minimizesUnheard);
        if (isScreenWanted != _isScreenKeptOn) _ = isScreenWanted ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        _isScreenKeptOn = isScreenWanted;
    }

    /// <summary>
    /// Sleeps until something happens to the window, <see cref="WakeUp"/> is called, or the time is up: then it answers false.
    /// </summary>
    public bool WaitForEvent(TimeSpan atMost) =>
        IsOffscreen ? _wakeUp.WaitOne(atMost) : SDL_WaitEventTimeout(null, (int)atMost.TotalMilliseconds);

    /// <summary>Ends <see cref="WaitForEvent"/> from any thread.</summary>
    public void WakeUp()
    {
        if (IsOffscreen)
        {
            _wakeUp.Set();
            return;
        }

        var nothing = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_USER };
        SDL_PushEvent(&nothing);
    }

    /// <summary>Shows what was drawn, without waiting for the screen.</summary>
    public void Present()
    {
        GRContext.Flush();
        SDL_GL_SwapWindow(_window);
        FinishFrame();
    }

    /// <summary>Hands out pixels that have arrived and frees what is no longer used; <see cref="Present"/> does the same.</summary>
    public void FinishFrame()
    {
        _readbacks.RemoveAll(readback => readback.TryFinish());
        FilmPictures.FinishFrame();
        FreeUnused();
    }

    /// <summary>The picture as it stands; call it before <see cref="Present"/>.</summary>
    public SKBitmap ReadPixels()
    {
        GRContext.Flush();
        var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        if (Surface.ReadPixels(bitmap.Info, bitmap.GetPixels(), bitmap.RowBytes, 0, 0)) return bitmap;

        bitmap.Dispose();
        throw new InvalidOperationException("The window's picture could not be read.");
    }

    public void SaveScreenshot(string path)
    {
        using var bitmap = ReadPixels();
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public void Dispose()
    {
        if (Current == this) Current = null;
        _surface?.Dispose();
        foreach (var readback in _readbacks) readback.Cancel();
        FilmPictures.Cancel();
        foreach (var kept in _kept) kept.Free(GL);
        _kept.Clear();
        GRContext.Dispose();
        GL.Dispose();
        foreach (var cursor in _cursors.Values) SDL_DestroyCursor((SDL_Cursor*)cursor);
        _cursors.Clear();
        ReleaseNative();
    }

    internal ReadbackBuffers ReadbackBuffers { get; }

    internal FilmPictures FilmPictures { get; }

    /// <summary>
    /// To be called before other processes are started. Where no session bus is named, SDL starts a program that looks for one, and
    /// reads from it until nobody holds the other end: a process that began meanwhile would, for as long as it runs.
    /// </summary>
    public static void FindSessionBus()
    {
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS") is null) SDL_InitSubSystem(0);
    }

    /// <summary>
    /// The window is as large as the system wants things to be on this display. Where it has no room for that, the whole window becomes
    /// smaller, and keeps its shape.
    /// </summary>
    /// <param name="width">Wanted at a scale of 1.</param>
    /// <param name="height">Wanted at a scale of 1.</param>
    /// <param name="display">The whole display.</param>
    /// <param name="room">What of it the system leaves to windows.</param>
    /// <param name="contentScale">More than 1 only where the system measures windows in pixels; 0 when it cannot tell.</param>
    internal static (int Width, int Height) Fit(int width, int height, SDL_Rect display, SDL_Rect room, float contentScale)
    {
        var wanted = Math.Max(1f, contentScale);
        var bars = (room.h == display.h ? TITLE_BAR + PANEL : TITLE_BAR) * wanted;
        var scale = Math.Min(wanted, Math.Min(room.w / (float)width, (room.h - bars) / height));
        return ((int)(width * scale), (int)(height * scale));
    }

    internal void Keep(GraphicsObject used) => _kept.Add(used);

    /// <summary>Looks after each frame whether the pixels have arrived.</summary>
    internal void Await(TextureReadback readback) => _readbacks.Add(readback);

    internal void FreeLater(GraphicsObject unused) => _unused.Enqueue(unused);

    private static TimeSpan Now => Stopwatch.GetElapsedTime(0);

    private static void SetHints(string title)
    {
        SDL_SetHint(SDL_HINT_APP_ID, title);
        SDL_SetAppMetadataProperty(SDL_PROP_APP_METADATA_NAME_STRING, title);
        SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
        // A pen is a mouse already; as a finger too, each of its taps would count twice.
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        // A click that also brings the window to the front would be lost, or not, by a few milliseconds.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        // Text fields show words that are still being composed. Else they would never hear of them, nor take them over.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        // SDL's own choice, and the keypad's keys are what they do: arrows without NumLock.
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "french_numbers,latin_letters,hide_numpad");
    }

    private static void SetLinuxHints(bool offscreen)
    {
        // Skia's own look-up of OpenGL functions crashes on contexts that X11 makes without EGL.
        SDL_SetHint(SDL_HINT_VIDEO_FORCE_EGL, "1");
        // Some desktops would switch off the shadows and transparency of all windows, as for a game.
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        X11Presses.CountOnce();
        if (offscreen) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        // Asking for a Wayland that isn't there prints an error.
        else if (Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,kmsdrm");
    }

    private static SDL_Window* Open(string title, int width, int height, bool offscreen)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (offscreen && !OperatingSystem.IsLinux()) flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        if (!offscreen) (width, height) = FitOnDisplay(width, height);
        var window = SDL_CreateWindow(title, width, height, flags);
        if (window == null) throw Unavailable("The window could not be opened");

        if (!offscreen) SDL_SetWindowMinimumSize(window, LEAST_WIDTH, LEAST_HEIGHT);
        return window;
    }

    private static (int Width, int Height) FitOnDisplay(int width, int height)
    {
        SDL_Rect all = default, room = default;
        var display = SDL_GetPrimaryDisplay();
        var isKnown = SDL_GetDisplayBounds(display, &all) && SDL_GetDisplayUsableBounds(display, &room) && room.h > 0;
        return isKnown ? Fit(width, height, all, room, SDL_GetDisplayContentScale(display)) : (width, height);
    }

    private static GraphicsUnavailableException Unavailable(string message) => new($"{message} ({SDL_GetError()}).");

    private bool Is(SDL_WindowFlags flag) => (SDL_GetWindowFlags(_window) & flag) != 0;

    private WindowEvent? Translate(in SDL_Event next)
    {
        var density = PixelDensity;
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when ButtonOf(next.button) is var button and not PointerButton.None:
                return new PointerDown(0, button, new Vector2(next.button.x, next.button.y) * density);
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when ButtonOf(next.button) is var button and not PointerButton.None:
                return new PointerUp(0, button, new Vector2(next.button.x, next.button.y) * density);
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                return new PointerMoved(0, new Vector2(next.motion.x, next.motion.y) * density);
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                return new WheelTurned(new Vector2(next.wheel.x, next.wheel.y),
                    new Vector2(next.wheel.mouse_x, next.wheel.mouse_y) * density);
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                return new PointerDown(FingerOf(next.tfinger), PointerButton.Left, PositionOf(next.tfinger));
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                return new PointerMoved(FingerOf(next.tfinger), PositionOf(next.tfinger));
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                return new PointerUp(FingerOf(next.tfinger), PointerButton.Left, PositionOf(next.tfinger));
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                return new PointerCanceled(FingerOf(next.tfinger), PositionOf(next.tfinger));
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                return new KeyDown(next.key.key, next.key.mod, next.key.repeat);
            case SDL_EventType.SDL_EVENT_KEY_UP:
                return new KeyUp(next.key.key, next.key.mod);
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                return new TextTyped(next.text.GetText() ?? "");
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                return new TextComposed(next.edit.GetText() ?? "", next.edit.start, next.edit.length);
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                ReadSize();
                return new WindowResized(Width, Height);
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                return new WindowExposed();
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                _sight.Minimize(Now);
                return null;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                _sight.Restore();
                return null;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                return new WindowActivated();
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED or SDL_EventType.SDL_EVENT_QUIT:
                return new CloseRequested();
            case SDL_EventType.SDL_EVENT_DROP_FILE:
                return new FileDropped(next.drop.GetData() ?? "", new Vector2(next.drop.x, next.drop.y) * density);
            default:
                return null;
        }
    }

    private static PointerButton ButtonOf(in SDL_MouseButtonEvent pressed) =>
        pressed.button <= 3 ? (PointerButton)pressed.button : PointerButton.None;

    private static long FingerOf(in SDL_TouchFingerEvent finger) => (long)(ulong)finger.fingerID + 1;

    private Vector2 PositionOf(in SDL_TouchFingerEvent finger) => new(finger.x * Width, finger.y * Height);

    private void FreeUnused()
    {
        while (_unused.TryDequeue(out var unused))
        {
            if (_kept.Remove(unused)) unused.Free(GL);
        }
    }

    private void ReadSize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        if (width == Width && height == Height) return;

        (Width, Height) = (Math.Max(width, 1), Math.Max(height, 1));
        _surface?.Dispose();
        _surface = null;
    }

    private SKSurface CreateSurface()
    {
        using var target = new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(0, RGBA8));
        return SKSurface.Create(GRContext, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888) ??
               throw new InvalidOperationException("Skia cannot draw into the window.");
    }

    private void ReleaseNative()
    {
        if (_context != null) SDL_GL_DestroyContext(_context);
        if (_window != null) SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
